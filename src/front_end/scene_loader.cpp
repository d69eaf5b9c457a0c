/*
 * Carries the player from one scene to another behind a loading screen. A request passes Accept,
 * which allows one journey at a time, then Travel, which covers the screen and starts Load. Load
 * unloads the old scene, loads the new one without letting it in, follows the bar, and activates
 * it after the shortest loading time and, for a season, a tap. Then the screen is uncovered and
 * onShowDone raised. isLoading guards the journey up to the uncovering, isUncovering the part
 * after it.
 */
#include "front_end/scene_loader.h"

#include "content_tables/resource_assets.h"
#include "engine/data/assets.h"
#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/ui/navigation.h"
#include "front_end/loading_screen.h"
#include "fsm_actions/state_machines.h"
#include "input/input.h"
#include "presentation/lights/light_manager.h"
#include "progress/flow_data.h"
#include "tool_core/extensions.h"
#include "tool_core/platform.h"
#include "tool_core/scene/scene_manager.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/tools.h"
#include "ui/popup_windows.h"

using engine::now, engine::world;
using QvTool::PlatformBaseMono;

REGISTER(LoadingManager)

static const bool UNNAMED = engine::AtReset([] {
    Journey::CurSceneIsSeason = false;
    LoadingManager::CurrentLoadSceneKey.clear();
});
// Journey::GoTo is filled in here, so code that knows only Journey can travel through this
// manager.
static const bool UNNAMED =
    (Journey::GoTo = [](const std::string& nameKey) { LoadingManager::instance()->SyncLoadScene(nameKey); });

static constexpr LogSwitch LoadingManagerLog{"LoadingManagerLog"};

// ---- the one that there is ------------------------------------------------------------------------------------------

Ref<LoadingManager> LoadingManager::instance() {
    // While the world is closing no new manager is made, so the result can be null then.
    if (mInstance || world.closing) return mInstance;
    auto prefab = ResManager::GetLoadingPrefab();
    if (auto manager = prefab ? prefab->Get<LoadingManager>() : nullptr) {
        QvTools::AddChild(Ref<Object>(), manager, true, false);
        LoadingManagerLog("Loading manager created With ResManager!");
    }
    // OnCreate sets mInstance; if the prefab gave none, a bare manager is made. It has no screen
    // or bar, which is why goParent and bar are tested wherever they are used.
    if (!mInstance) world.NewObject("LoadingManager").Add<LoadingManager>();
    return mInstance;
}

void LoadingManager::OnCreate() {
    if (mInstance) return engine::LogInfo("Multi Loading manager", object());
    mInstance = *this;
    world.KeepForEver(object());
    curLoadName = world.ActiveScene().name;
    engine::sceneLoaded.Add(*this, [this](engine::Scene& scene, engine::LoadMode mode) {
        // Keeps curLoadName true to the scene on display, since the next journey unloads whatever
        // it names.
        if (mode == engine::LoadMode::Single) curLoadName = scene.name;  // somebody went there without a journey
    });
    auto prbBar = PlatformBaseMono::IsMobiles() ? prbBarMobile : prbBarOther;
    if (!prbBar) return;
    bar = QvTools::AddChild(goParentBar, prbBar);
    bar->object().SetSiblingIndex(0);
}

void LoadingManager::EditorSetScene(const std::string& key) {
    CurrentLoadSceneKey = key;
    CurSceneIsSeason = true;
}

// ---- requests -------------------------------------------------------------------------------------------------------

void LoadingManager::SyncLoadScene(Season season) {
    // CurSeason is changed only after Accept, so a refused request leaves the running season
    // alone.
    if (!Accept(engine::EnumName(season))) return;
    FlowData::CurSeason = season;
    CurSceneIsSeason = true;
    Travel("Begin");
}

void LoadingManager::SyncLoadScene(const std::string& nameKey, const std::string& state) {
    if (!Accept(nameKey)) return;
    CurSceneIsSeason = false;
    LoadingManagerLog("Loading - 开始场景异步加载");
    Travel(state);
}

// Turns the key into a scene name and books the journey. Refusals come before any state is
// changed. Going from "MainMenu" to "Spring", preLoadName becomes "MainMenu", to be unloaded, and
// curLoadName "Spring", to be loaded.
bool LoadingManager::Accept(const std::string& nameKey) {
    if (isLoading) return LoadingManagerLog("LoadingManager 当前正在加载中，不允许重复加载"), false;
    auto name = GlobalParams::GetString(nameKey);
    // Read before the old scene goes: else the player would stand in the dark.
    if (!engine::SceneIsSound(name)) return engine::LogError("there is no scene for " + nameKey), false;
    isLoading = true;
    CurrentLoadSceneKey = nameKey;
    preLoadName = std::exchange(curLoadName, name);
    return true;
}

void LoadingManager::Travel(const std::string& state) {
    // Must come before goParent is shown below, because LoadingShowDone hides it.
    if (isUncovering) LoadingShowDone();  // whoever waits for that hears of it, however quick the player is
    SwitchInput(false);
    SetBar(0);
    if (goParent) goParent->SetActive(true);
    isSudden = state.empty();
    // With an empty state there is no covering animation and no tip: loading starts at once.
    if (isSudden) return void(Start(Load()));
    if (tip) tip->RandomShow();
    PM_Extensions::SetState(fsmCtrl, state, [this] { Start(Load()); });
}

/// On phones the old scene's buttons go on answering until they are covered.
void LoadingManager::SwitchInput(bool on) {
    // Only a real change gets through: switching off twice does nothing the second time, and
    // switching on works only if this manager had switched off, so navigation disabled by others
    // stays so.
    if (PlatformBaseMono::IsMobiles() || on == !tookInput) return;
    tookInput = !on;
    engine::navigation.enabled = on;
}

// ---- the journey ----------------------------------------------------------------------------------------------------

Routine LoadingManager::Load() {
    // The order matters: the old scene is gone before unused assets are released, and the scene in
    // between is active before the new one is asked for. The frames waited for let pending work
    // finish before the next step.
    GameFlow::LightManager::ForceReset();  // behind the curtain: nobody sees the village turn to day
    co_await EndOfFrame();
    co_await EndOfFrame();
    co_await LeaveOldScene();
    engine::ReleaseUnusedAssets();  // a phone has no room for the pictures of two seasons

    // What delayed calls of the old scene still make belongs to no scene, and goes when the new one comes.
    auto between = Ref(world.NewScene("Between scenes"));
    world.SetActiveScene(*between);
    curLimitProgressStartTime = now.real;
    curLimitCurve = loadTimeCurves.empty()
                        ? nullptr
                        : &loadTimeCurves[std::size_t(engine::random.Range(0, int(loadTimeCurves.size())))];
    co_await EndOfFrame();
    curProgress = 0;
    onSyncLoadStart.Raise();
    async = QvTool::QvSceneManager::instance()->LoadSceneAdditiveAsync(curLoadName);
    if (async) {
        // Holds the loaded scene back until EnterSyncScene sets it to true; otherwise it could
        // appear before the bar is full or the player has tapped.
        async->allowActivation = false;
        async->completed.Add(*this, [this] { Async_completed(); });
        co_await FollowProgress();
        co_await Until([this] { return async->Done(); });
        co_await EndOfFrame();
    }
    SwitchInput(true);
    // Must be cleared before the fallback to "MainMenu", which goes through Accept and would be
    // refused while a journey is still running.
    isLoading = false;
    if (between) world.DestroyScene(*between);
    if (!async || async->Failed()) co_return SyncLoadScene("MainMenu", "");  // the way back is open
    isUncovering = true;
    PM_Extensions::SetState(fsmCtrl, "End", [this] { LoadingShowDone(); });
}

Routine LoadingManager::LeaveOldScene() {
    if (preLoadName.empty()) co_return;
    // The flag is shared with the callback, so it stays valid whichever of the two ends first.
    auto isGone = std::make_shared<bool>(false);
    QvTool::QvSceneManager::instance()->UnloadSceneAsync(preLoadName, [isGone] { *isGone = true; });
    LoadingManagerLog("Unload Scene : {}", preLoadName);
    co_await Until([isGone] { return *isGone; });
}

/// Until the new scene may come.
Routine LoadingManager::FollowProgress() {
    while (!async->Done()) {
        float limit = GetLimitProgress();
        // The bar shows the smaller of real progress and time limit: 0.9 loaded at a limit of 0.5
        // shows 0.5. The outer max keeps it from moving back if the curve dips.
        curProgress = std::max(curProgress, std::min(async->Progress(), limit));
        SetBar(curProgress);
        // The limit must have reached 1 and CanEnterSyncScene must agree. Without a screen there
        // is nothing to wait behind, so the scene enters directly.
        if (limit >= 1 && CanEnterSyncScene()) {
            if (goParent) co_await WaitBehindTheScreen();
            break;
        }
        co_await NextFrame();
    }
    DoFinishPercent();
    co_await EndOfFrame();
    EnterSyncScene();
}

/// The bar comes to its end. A season may be entered from now on, by the first tap.
Routine LoadingManager::WaitBehindTheScreen() {
    canClickBg = CurSceneIsSeason;
    if (canClickBg && tip) tip->ShowTapContinue();
    LoadingManagerLog("{}", canClickBg ? "可以进入下一个场景，等待点击" : "首次直接进入下一个场景");
    DoLastBarShow();
    // Kept as a copy because a tap clears canClickBg. For other scenes canClickBg is false from
    // the start and IsTapped would be true at once, cutting the last stretch of the bar short; so
    // it is asked only for a season.
    bool isSeason = canClickBg;
    co_await Until([=, this, end = now.real + lastShowBarTime] {
        return (isSeason && IsTapped()) || async->Done() || now.real >= end;
    });
    SwitchInput(true);
    // A season that wasn't tapped while the bar ran out waits here without a time limit. A load
    // that is already done, as after a failure, ends the wait too.
    if (canClickBg) co_await Until([this] { return IsTapped() || async->Done(); });
    canClickBg = false;
}

/// By whatever the player has in hand.
bool LoadingManager::IsTapped() {
    // Asking has an effect: a key or click is passed to OnClickContinue, which clears canClickBg.
    // A tap from a wired button clears the same flag and is noticed here as well.
    if (QvTool::Input::anyKeyDown() || QvTool::Input::GetMouseButtonDown(0)) OnClickContinue();
    return !canClickBg;
}

void LoadingManager::OnClickContinue() {
    if (!canClickBg || !async) return;
    canClickBg = false;
    LoadingManagerLog("点击了屏幕，继续");
}

void LoadingManager::EnterSyncScene() {
    if (async) async->allowActivation = true;
}

void LoadingManager::Async_completed() {
    DoFinishPercent();
    // A failed load raises no onSceneLoadDone; Load sees the failure itself and goes to the main
    // menu.
    if (async->Failed()) return;
    onSceneLoadDone.Raise();
    LoadingManagerLog("Loading - 场景加载完成");
}

// Reached from the machine's "End" state, or early from Travel when a new journey begins during
// the uncovering.
void LoadingManager::LoadingShowDone() {
    isUncovering = false;
    DoFinishPercent();
    if (goParent) goParent->SetActive(false);
    onShowDone.Raise();
    LoadingManagerLog("Loading - 表现完成");
}

// ---- the bar --------------------------------------------------------------------------------------------------------

float LoadingManager::GetLimitProgress() const {
    // Returning 1 means no limit. Otherwise the share of minLoadTime that has passed counts: 2 of
    // 4 seconds give 0.5, which a curve, if one was drawn, turns into another value.
    if (minLoadTime <= 0 || !goParent) return 1;
    float part = float(now.real - curLimitProgressStartTime) / minLoadTime;
    return curLimitCurve ? curLimitCurve->Evaluate(part) : part;
}

void LoadingManager::SetBar(float percent) {
    if (bar) bar->SetPercent(percent);
}

void LoadingManager::DoLastBarShow() {
    if (!bar) return;
    curTimeCount = StaticQvTimeCount::DoQvTimeCount(*this, lastShowBarTime, [this](float current, float total) {
        // Fills what is left over lastShowBarTime: with heldProgress at 0.9, half the time gives
        // 0.95.
        SetBar(engine::Lerp(heldProgress, 1.0f, engine::Fraction(current, total)));
    });
}

void LoadingManager::DoFinishPercent() {
    if (!bar) return;
    SetBar(1);
    // The count is stopped, or its next tick would pull the full bar back. Several steps call this
    // method, so it must bear being repeated.
    if (curTimeCount.isInit()) curTimeCount.DestroyThis();
}

// ---- questions on the way -------------------------------------------------------------------------------------------

Ref<QvSystem::UICommonPopupPanel> LoadingManager::prbPanel() const {
    return PlatformBaseMono::IsMobiles() ? prbCommonPopupPanel : prbCommonPopupPanelPC;
}
Ref<QvSystem::UICommonPopupPanel> LoadingManager::OpenCommonPopup() {
    return QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(prbPanel());
}
