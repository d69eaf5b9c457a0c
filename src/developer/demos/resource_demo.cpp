/*
 * Shows two ways to a component that lives in a prefab: instance() gives the shared object,
 * GetPrefab() the template. On its first frame the asking component only logs what it finds, while
 * its two methods go through Tell, which stores the text, logs it and passes it on.
 */
#include "engine/names/register.h"
#include "tool_core/scene/resources.h"

namespace QvTool {

/// There is one, made from its template by whoever asks first.
class DemoReourcesPrefab : public ResourcesInstance<DemoReourcesPrefab> {
public:
    std::string desc;
    void QvDebug() { engine::LogInfo(" ---------QvDebug----------", object()); }
    void QvEditor() { engine::LogInfo(" ---------QvEditor----------", object()); }
    DESCRIBE(DemoReourcesPrefab, (ResourcesInstance<DemoReourcesPrefab>), (desc, QvDebug, QvEditor))
};

class DemoReourcesPrefabMono : public Component {
public:
    std::string desc;
    Event<std::string> onDesc;

    void OnFirstFrame() override {
        if (auto one = DemoReourcesPrefab::instance()) engine::LogInfo("instance is success load \n" + one->desc);
    }
    void LoadInstance() {
        if (auto one = DemoReourcesPrefab::instance()) Tell("instance is success load \n" + one->desc, one);
    }
    // Reads desc from the template itself, so changes made to the shared instance don't show here.
    void FindPrefab() {
        if (auto prefab = DemoReourcesPrefab::GetPrefab()) Tell("prefab is success load \n" + prefab->desc, prefab);
    }

private:
    void Tell(const std::string& text, AnyRef context) {
        // Stored before the event is raised, so a listener that reads desc finds the same text
        // that it was given.
        desc = text;
        engine::LogInfo(desc, context);
        onDesc.Raise(desc);
    }
    DESCRIBE(DemoReourcesPrefabMono, (Component), (desc, onDesc, LoadInstance, FindPrefab))
};

REGISTER(QvTool::DemoReourcesPrefab)
REGISTER(QvTool::DemoReourcesPrefabMono)

}  // namespace QvTool
