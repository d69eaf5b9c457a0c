#include "tool_core/scene/find_objects.h"

#include "engine/names/register.h"
#include "engine/reset.h"

REGISTER(QvFindObj)
REGISTER(QvFindTarget)
REGISTER(QvTool::QvFindObjGetEvent)

static std::map<std::string, Ref<QvFindObj>> list;
static const bool UNNAMED = engine::AtReset([] { list.clear(); });

void QvFindObj::OnCreate() {
    if (!findName.empty()) list.try_emplace(findName, *this);
    if (deactiveOnAwake) GetGameObj()->SetActive(false);
}

/// Whichever marker holds the name, it is free from now on.
void QvFindObj::OnDestroy() { list.erase(findName); }

Ref<QvFindObj> QvFindObj::Get(const std::string& name) {
    auto found = list.find(name);
    return found == list.end() ? nullptr : found->second;
}

Ref<Object> QvFindObj::GetObj(const std::string& name) {
    auto marker = Get(name);
    return marker ? marker->GetGameObj() : nullptr;
}

void QvTool::QvFindObjGetEvent::DoGet() {
    auto marker = QvFindObj::Get(objName);
    if (!marker || Ref(marker->object()) == goTarget) return;
    goTarget = marker->object();
    eventOnGet.Raise(goTarget);
}
