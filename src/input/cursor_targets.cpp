/*
 * Moves the gamepad's cursor from target to target instead of steering it freely. Targets enter a
 * list by group number as they come on, and Enable chooses the group, starts listening to the
 * stick and sends the cursor to the nearest target. From then on a push measures the group's other
 * targets from the current one, and MoveCursor makes the winner current and glides there. The
 * state is shared by all targets and cleared at a reset.
 */
#include "input/cursor_targets.h"

#include <fmt/format.h>

#include "engine/data/scenes.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "input/gameplay_input.h"
#include "tool_core/lists.h"
#include "tool_core/time/game_clock.h"

using engine::Vec2, engine::Vec3;

namespace GameInput {

REGISTER(GameInput::CursorSelectable)

static constexpr float glideTime = 0.15f, leastPush = 0.3f;

/// What all targets share.
static struct Snapping {
    int group = 0;
    bool on = false;
    Ref<CursorSelectable> current;
    QvTimeCount glide;  // pushes wait for its end
    // By group number. OnDisable drops emptied lists, so GetList gives null rather than an empty
    // list.
    std::map<int, CursorSelectable::List> targets;
    int hearsMode = 0, hearsStick = 0, hearsScene = 0;
} snapping;
static const bool UNNAMED = engine::AtReset([] {
    snapping = {};
    CursorSelectable::IsScreenMode = false;
});

// ---- on and off -----------------------------------------------------------------------------------------------------

bool CursorSelectable::CurIsEnable() { return snapping.on; }
int CursorSelectable::CurGroup() { return snapping.group; }
// Moves nothing: the current target may still belong to the old group, and the next push is
// measured from it. Enable also sends the cursor over.
void CursorSelectable::SetCurGroup(int group) { snapping.group = group; }
Ref<CursorSelectable> CursorSelectable::CurSelectable() { return snapping.current; }

void CursorSelectable::SetCurIsEnable(bool on) {
    // A repeated call must not subscribe twice, because only one set of numbers is kept for
    // removal.
    if (std::exchange(snapping.on, on) == on) return;
    // Stops the steering in CursorCtrl::OnUpdate for the gamepad, which would otherwise pull the
    // cursor off its target.
    CursorCtrl::disableIfGamepad = on;
    GamePlayInput::Load();
    auto& stick = GamePlayInput::ActCursor()["Move"].performed;
    if (on) {
        snapping.hearsMode = GameInputManager::OnInputModeChange.Add({}, [](InputMode mode) {
            if (mode == InputMode::GamePad) DoRecentSelection();
        });
        snapping.hearsStick = stick.Add({}, [](auto& action) { OnPush(action.Value()); });
        // Or the next scene's cursor stood still.
        snapping.hearsScene = engine::sceneOpens.Add({}, [](auto&, engine::LoadMode) { DisableCurrent(); });
    } else {
        GameInputManager::OnInputModeChange.Remove(snapping.hearsMode);
        stick.Remove(snapping.hearsStick);
        engine::sceneOpens.Remove(snapping.hearsScene);
    }
}

void CursorSelectable::Enable(int group) {
    if (snapping.on && snapping.group == group) return;
    // Has to come before DoRecentSelection, which searches the current group. If snapping is on
    // already, only the group changes and the cursor moves.
    snapping.group = group;
    SetCurIsEnable(true);
    DoRecentSelection();
}

void CursorSelectable::OnEnable() { snapping.targets[group].push_back(*this); }
void CursorSelectable::OnDisable() {
    // Searches the lists of all groups, since the public group may have changed after OnEnable.
    for (auto& [number, list] : snapping.targets) std::erase(list, Ref<CursorSelectable>(*this));
    std::erase_if(snapping.targets, [](auto& entry) { return entry.second.empty(); });
    if (snapping.on && snapping.current == Ref<CursorSelectable>(*this)) DoRecentSelection();
}

auto CursorSelectable::GetList(int group) -> const List* {
    auto found = snapping.targets.find(group);
    return found == snapping.targets.end() ? nullptr : &found->second;
}

// ---- from target to target ------------------------------------------------------------------------------------------

void CursorSelectable::DoRecentSelection() {
    auto* list = GetCurList();
    if (!IsGamePad() || !list || !cursorCtrl()) return;
    auto camera = engine::Camera::Main();
    if (!IsScreenMode && !camera) return;
    auto pos = CursorCtrl::GetCursorPos();
    auto nearest = QvTool::QvExtension::GetRecent(*list, IsScreenMode ? Vec3(pos) : Vec3(camera->ToScene(pos).xy()));
    if (nearest) MoveCursor(nearest, glideTime);
}

void CursorSelectable::OnPush(Vec2 stick) {
    // A push during a glide is dropped, not kept for later.
    if (!IsGamePad() || snapping.glide.isInit() || Length(stick) < leastPush) return;
    if (!snapping.current) return engine::LogInfo("Move But current selectable is null!");
    auto* list = GetCurList();
    if (!list) return;
    Ref<CursorSelectable> nearest;
    for (auto& candidate : *list) {
        // Contains also stores the distance that Sort compares next, so it must run first.
        if (!candidate || candidate == snapping.current || !snapping.current->Contains(*candidate, stick)) continue;
        // Distance alone decides among those that pass: 4 units away at 25 degrees beats 6 units
        // straight ahead. On a tie the earlier in the list stays.
        if (!nearest || Sort(candidate, nearest) < 0) nearest = candidate;
    }
    if (nearest) MoveCursor(nearest, glideTime);
}

// Distance counts depth, the angle only x and y. With the default limits and a push of (1, 0), a
// target at (4, 1) is 4.1 away at 14 degrees and passes; one at (3, 3) lies at 45 degrees and
// fails.
bool CursorSelectable::Contains(CursorSelectable& candidate, Vec2 stick) const {
    auto away = candidate.object().Position() - object().Position();
    candidate.tmpDis = Length(away);
    if (candidate.tmpDis > maxDistance) return false;
    candidate.tmpDir = away.xy();
    auto direction = Normalised(away.xy());
    float lengths = Length(stick) * Length(direction);
    // Rounding can take the quotient just past 1, where acos gives NaN and a target straight ahead
    // would be refused. Lengths of almost zero count as straight ahead instead of being divided
    // by.
    float cosine = lengths < 1e-15f ? 1 : std::clamp(Dot(stick, direction) / lengths, -1.0f, 1.0f);
    candidate.tmpAngel = engine::Degrees(std::acos(cosine));
    return candidate.tmpAngel < maxAngel;
}

void CursorSelectable::MoveCursor(Ref<CursorSelectable> target, float time) {
    // Set before the cursor arrives. The end point below is also worked out just once, so a target
    // that moves meanwhile isn't followed.
    snapping.current = target;
    auto camera = engine::Camera::Main();
    auto position = target->object().Position();
    auto to = IsScreenMode || !camera ? position.xy() : camera->ToPixels(position);
    if (time <= 0) return CursorCtrl::SetCursorPos(to);
    // Two glides at a time would both set the cursor's position.
    snapping.glide.DestroyThis();
    auto step = [from = CursorCtrl::GetCursorPos(), to](float elapsed, float total) {
        CursorCtrl::SetCursorPos(engine::Lerp(from, to, engine::Fraction(elapsed, total)));
    };
    snapping.glide = StaticQvTimeCount::DoQvTimeCount(target, time, step);  // with the target it ends, too
}

// Reports what Contains measured last. The current target gives an empty text, as OnPush doesn't
// measure it.
std::string CursorSelectable::GetLog(Ref<CursorSelectable> target) {
    if (!target || target == snapping.current) return "";
    auto [x, y] = target->tmpDir;
    return fmt::format("\n{} -> angel <({:.1f}, {:.1f})>({:.1f}) dis <{:.1f}>", target->object().name, x, y,
                       target->tmpAngel, target->tmpDis);
}

}  // namespace GameInput
