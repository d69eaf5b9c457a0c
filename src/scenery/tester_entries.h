#pragma once
#include "engine/data/log.h"
#include "engine/object/object.h"

/// Two operations by which testers see whether a scene's wiring reaches a script.
class TesterEntries : public Component {
public:
    void ZqDebug() { engine::LogInfo(" ---------ZqDebug----------", object()); }
    void ZqEditor() { engine::LogInfo(" ---------ZqEditor----------", object()); }
    DESCRIBE(TesterEntries, (Component), (ZqDebug, ZqEditor))
};
