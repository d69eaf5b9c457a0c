/*
 * Holds what the singleton templates need no type parameter for, their two error lines, and a
 * shared parent object that is made on demand.
 */
#include "tool_core/scene/singleton.h"

#include "engine/data/log.h"

namespace QvTool {

void LogMissingSingleton(const engine::Type& type) { engine::LogError(type.name + " - instance is null"); }

void LogSecondSingleton(Component& second) {
    engine::LogError(" multi-singleton in scene!!! - " + std::string(second.type().ShortName()), second.object());
}

}  // namespace QvTool

Ref<Object> Singleton_::goParent() {
    static Ref<Object> go;
    if (!go) go = engine::world.NewObject("_Singletons");
    return go;
}
