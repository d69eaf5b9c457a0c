/*
 * Sorts the engine's platform into three types and lets components act on it when they are
 * created. The first call of CurPlatformType keeps its answer in `decided`, which the platform
 * tests and OnCreate then share until an engine reset empties it. OnCreate passes control to one
 * of OnPC, OnConsole and OnMobiles, through which the components here copy templates, raise an
 * event or switch objects on and off.
 */
#include "tool_core/platform.h"

#include "engine/application/platform.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/reset.h"
#include "tool_core/extensions.h"
#include "tool_core/tables/global_params.h"

namespace QvTool {

static std::optional<PlatformType> decided;
static const bool UNNAMED = engine::AtReset([] { decided.reset(); });

static PlatformType Classify(engine::Platform platform) {
    if (platform == engine::Platform::Desktop) return PlatformType::PC;
    // Whatever is neither desktop nor phone counts as a console.
    return platform == engine::Platform::Phone ? PlatformType::Mobiles : PlatformType::Console;
}
PlatformType PlatformBaseMono::CurPlatformType() {
    if (!decided) decided = Classify(engine::platform);
    return *decided;
}

static constexpr const char* simulated = "SimulationPlatform";
bool PlatformBaseMono::isSimulationCustom() { return GlobalParams::HasInt(simulated); }
int PlatformBaseMono::customPlatform() { return GlobalParams::GetInt(simulated); }

void PlatformBaseMono::OnCreate() {
    if (IsPc()) return OnPC();
    IsConsole() ? OnConsole() : OnMobiles();
}

void PlatformCreatePrefab::CreatePrefab(Ref<Object> prefab) {
    if (!prefab) return;
    CurInstance = QvExtension::AddSceneObject(Parent(), prefab, isChangeLayer, isPrefabSize);
    if (siblingIndex >= 0) CurInstance->SetSiblingIndex(siblingIndex);
}

void PlatformCreatePrefabs::CreatePrefab(const Prefabs& prefabs) {
    int place = siblingStartIndex;
    for (auto& prefab : prefabs) {
        if (!prefab) continue;
        auto copy = QvExtension::AddSceneObject(Parent(), prefab, isChangeLayer, isPrefabSize);
        // An empty entry uses up no place: from 2, with the second of three templates empty, the
        // copies land at 2 and 3. Below 0 nothing is placed or counted.
        if (place >= 0) copy->SetSiblingIndex(place++);
    }
    engine::world.Destroy(*this);
}

void PlatformActiveObj::SetCurShowGo(Ref<Object> shown) {
    mShowGo = shown;
    if (shown) QvExtension::SetActive(shown, true);
}
void PlatformActiveObj::ShowOnly(Ref<Object> shown) {
    SetCurShowGo(shown);
    for (auto& other : {goConsole, goPC, goMobiles})
        if (other && other != shown) QvExtension::SetActive(other, false);
}

REGISTER(QvTool::PlatformBaseMono)
REGISTER(QvTool::PlatformCreatePrefab)
REGISTER(QvTool::PlatformCreatePrefabs)
REGISTER(QvTool::PlatformDoEvent)
REGISTER(QvTool::PlatformActiveObj)

}  // namespace QvTool
