/*
 * Turns reports about controls into the phases of actions. Loading an asset parses its binding
 * strings into sources, and enabling a map puts it on the shared list that the static functions
 * walk. After a report, the actions with a changed source choose the value that leads, then
 * compare it with their earlier state and raise events. Handlers may enable or disable maps in the
 * middle of this, so loops that raise events walk a copy of the list, and state is tested again
 * after an event.
 */
#include "engine/input/actions.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/input/backend.h"
#include "engine/input/limits.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/time/clock.h"

namespace engine {

// The pointers own nothing, so a map must stay at its address while it is listed.
static std::vector<ActionMap*> enabledMaps;  // in the order in which they were enabled
static const bool UNNAMED = AtReset([] { enabledMaps.clear(); });

// What a binding reads

bool InputAction::Part::Counts() const {
    // A binding for another family of gamepad stays in place but reads as untouched until such a
    // pad is in use.
    return !isLeftOut && (!found.family || *found.family == devices.gamepad.family);
}
bool InputAction::Part::Held() const { return Counts() && found.control->held; }
Vec2 InputAction::Part::Value() const { return Counts() ? found.control->value : Vec2{}; }

bool InputAction::Source::Reads(const Control& control) const {
    return std::ranges::any_of(parts, [&](auto& part) { return part.Counts() && part.found.control == &control; });
}
bool InputAction::Source::Changed() const {
    return std::ranges::any_of(parts,
                               [](auto& part) { return part.Counts() && part.found.control->changed == lastReport; });
}
bool InputAction::Source::Held() const { return std::ranges::any_of(parts, &Part::Held); }

Vec2 InputAction::Source::Value() const {
    // A whole control is the sole part of its source, so the first part decides for all. Parts are
    // never empty, as Bind adds no source without one.
    if (parts[0].direction == Whole) {
        auto whole = parts[0].Value();
        if (!hasDeadZone) return whole;
        // Rescaled rather than cut off, so that movement starts from 0 at the edge of the zone.
        // With a rest of 0.125 and a full length of 0.925, 0.525 becomes 0.5.
        float length = Length(whole);
        return Normalised(whole) * std::clamp((length - stickRest) / (stickFull - stickRest), 0.0f, 1.0f);
    }
    float by[4] = {};
    // Controls for the same direction do not add up; the strongest counts. Two held keys that both
    // mean up still give 1.
    for (auto& part : parts)
        by[part.direction] = std::max(by[part.direction], isAnalogue ? part.Value().x : float(part.Held()));
    Vec2 sum{by[Right] - by[Left], by[Up] - by[Down]};
    // Two held keys at a right angle would give (1, 1), longer than a single one; normalised, it
    // is about (0.71, 0.71). Analogue input keeps its length.
    return !isAnalogue && sum.x != 0 && sum.y != 0 ? Normalised(sum) : sum;
}

// Directions from the whole string join into one source, wherever "analogue" stands in it. A plain
// path instead gives one source for each control it finds, so that these compete in Update.
void InputAction::Bind(std::string_view input) {
    static const std::map<std::string_view, Direction> directions{
        {"left", Left}, {"right", Right}, {"down", Down}, {"up", Up}, {"negative", Left}, {"positive", Right}};
    Source composite;
    bool hasDeadZone = false;
    std::vector<FoundControl> wholes;
    while (!input.empty()) {
        auto word = input.substr(0, input.find(' '));
        // The last word has no space after it, and removing more than is left would be undefined.
        input.remove_prefix(std::min(word.size() + 1, input.size()));
        auto equals = word.find('=');
        if (word == "analogue")
            composite.isAnalogue = true;
        else if (word == "deadzone")
            hasDeadZone = true;
        else if (equals == word.npos)
            wholes = FindControls(word);
        else if (auto direction = directions.find(word.substr(0, equals)); direction == directions.end())
            LogError(fmt::format("a binding of {} has no direction {}", name, word));
        else
            for (auto& found : FindControls(word.substr(equals + 1)))
                composite.parts.push_back({found, direction->second});
    }
    if (!composite.parts.empty()) sources.push_back(composite);
    for (auto& found : wholes) sources.push_back({{{found, Whole}}, false, hasDeadZone});
}

// What an action makes of it

bool InputAction::IsBoundTo(const Control& control) const {
    return std::ranges::any_of(sources, [&](auto& source) { return source.Reads(control); });
}
bool InputAction::PerformedNow() const { return performedIn == now.frame; }

/// Handlers may disable the action, or even enable it anew, meanwhile.
void InputAction::Tell(ActionPhase reported, ActionPhase after) {
    // The phase is set before the events, so that handlers read the one being reported. It moves
    // on to `after` only if they left it alone: a handler of Started that disables the action
    // leaves it Waiting, and that must stand.
    phase = reported;
    if (reported == ActionPhase::Performed) performedIn = now.frame;
    actionChanged.Raise(*this);
    auto& event = reported == ActionPhase::Started     ? started
                  : reported == ActionPhase::Performed ? performed
                                                       : canceled;
    event.Raise(*this);
    if (phase == reported) phase = after;
}

void InputAction::Enable() {
    // Assigned for every source, which also clears marks from an earlier time.
    for (auto& source : sources) source.isStale = kind == ActionKind::Button && source.Held();
}

void InputAction::Disable() {
    // Held is cleared before any handler runs. A tap that has already timed out is still held but
    // Waiting, so it is not cancelled twice.
    bool wasUnderWay = std::exchange(held, false) && phase != ActionPhase::Waiting && kind != ActionKind::PassThrough;
    value = {};
    if (wasUnderWay) Tell(ActionPhase::Canceled, ActionPhase::Waiting);
}

void InputAction::Update() {
    if (kind == ActionKind::PassThrough) return PassOn();
    auto old = std::exchange(value, {});
    auto last = driver;
    bool isHeld = false;
    for (std::size_t i = 0; i < sources.size(); i++) {
        auto& source = sources[i];
        // A stale source is ignored until it is found released; the next press then counts.
        source.isStale = source.isStale && source.Held();
        if (source.isStale) continue;
        isHeld |= source.Held();
        auto one = source.Value();
        float more = Length(one) - Length(value);
        // The longest value wins, and on a tie the source that drove last keeps the lead. With two
        // sources at length 1, the second takes over from the first only if it was already the
        // driver. At rest the driver stays as it was.
        if (more < 0 || (more == 0 && i != last)) continue;
        value = one;
        driver = i;
    }
    // Left alone at rest, so that the last device used remains known.
    if (value != Vec2{}) device = sources[driver].parts[0].found.device;
    if (kind != ActionKind::Value || interaction != Interaction::None)
        Press(isHeld);
    else if (value != old)
        Follow();
}

void InputAction::PassOn() {
    for (auto& source : sources) {
        // Each changed source performs by itself, without a contest for the longest value.
        if (!source.Changed()) continue;
        value = source.Value();
        held = source.Held();
        device = source.parts[0].found.device;
        Tell(ActionPhase::Performed, ActionPhase::Waiting);
    }
}

// A stick going from 0 to 0.5 starts and performs, going on to 0.7 performs again, and back at 0
// cancels. Each phase is read anew, because a handler of Started may have disabled the action.
void InputAction::Follow() {
    held = value != Vec2{};
    if (!held) return Tell(ActionPhase::Canceled, ActionPhase::Waiting);
    if (phase == ActionPhase::Waiting) Tell(ActionPhase::Started, ActionPhase::Started);
    if (phase == ActionPhase::Started) Tell(ActionPhase::Performed, ActionPhase::Started);
}

// Only a change between held and released counts. None and Press perform when pressed and cancel
// when released; PressAndRelease performs both times, Release at the end, and Tap at the end if
// that came within tapTime.
void InputAction::Press(bool isHeld) {
    if (isHeld == held) return;
    held = isHeld;
    bool onRelease = interaction == Interaction::Release || interaction == Interaction::PressAndRelease;
    if (held) {
        pressedAt = reportedAt;
        Tell(ActionPhase::Started, ActionPhase::Started);
        if (phase == ActionPhase::Started && interaction != Interaction::Release && interaction != Interaction::Tap)
            Tell(ActionPhase::Performed, ActionPhase::Started);
    } else if (phase == ActionPhase::Started) {
        bool performs = onRelease || (interaction == Interaction::Tap && float(reportedAt - pressedAt) <= tapTime);
        Tell(performs ? ActionPhase::Performed : ActionPhase::Canceled, ActionPhase::Waiting);
    }
}

void InputAction::EndSlowTap() {
    // Cancels while the control is still down. `held` stays true, so the later release finds the
    // phase Waiting and reports nothing.
    if (interaction == Interaction::Tap && phase == ActionPhase::Started && float(reportedAt - pressedAt) > tapTime)
        Tell(ActionPhase::Canceled, ActionPhase::Waiting);
}

// Maps

template<class T>
static T& ByName(std::vector<T>& all, std::string_view name) {
    auto found = std::ranges::find(all, name, &T::name);
    return found != all.end() ? *found
                              : throw std::out_of_range("no action, map or scheme is named " + std::string(name));
}

InputAction& ActionMap::operator[](std::string_view action) { return ByName(actions, action); }
ActionMap& ActionAsset::operator[](std::string_view map) { return ByName(maps, map); }

bool ActionMap::Enabled() const { return std::ranges::count(enabledMaps, this); }

void ActionMap::Enable() {
    // A second call must neither list the map twice nor mark held buttons as stale again.
    if (Enabled()) return;
    enabledMaps.push_back(this);
    isNew = true;
    for (auto& action : actions) action.Enable();
}

void ActionMap::Disable() {
    // Taken off the list first, so that handlers of the cancellation already see the map as
    // disabled.
    if (std::erase(enabledMaps, this))
        for (auto& action : actions) action.Disable();
}

void ActionMap::TakeUpNewOnes() {
    for (auto* map : std::vector(enabledMaps))
        if (std::exchange(map->isNew, false))
            for (auto& action : map->actions)
                if (action.kind == ActionKind::Value && map->Enabled()) action.Update();
}

void ActionMap::Withhold(const Control& control) {
    // Sources of every kind of action ignore the control until it is released. No events are
    // raised, so no copy of the list is needed.
    for (auto* map : enabledMaps)
        for (auto& action : map->actions)
            for (auto& source : action.sources) source.isStale |= source.Reads(control);
}

/// A map that a handler enables does not see the report under way.
void ActionMap::TellChanges() {
    for (auto* map : std::vector(enabledMaps))
        for (auto& action : map->actions)
            if (std::ranges::any_of(action.sources, &InputAction::Source::Changed) && map->Enabled() && !map->isNew)
                action.Update();
}

void ActionMap::EndSlowTaps() {
    for (auto* map : std::vector(enabledMaps))
        for (auto& action : map->actions) action.EndSlowTap();
}

/// A binding whose action does not exist does no harm.
void ActionMap::Bind() {
    // Sources are appended, so a second call would bind each input twice.
    for (auto& binding : bindings)
        for (auto& action : actions)
            if (action.name == binding.action)
                for (auto& input : binding.inputs) action.Bind(input);
}

void ActionMap::UseOnly(const std::vector<const Device*>& used) {
    bool wasEnabled = Enabled();
    // Cancels what is under way before its parts stop counting. Enabling again afterwards judges
    // held controls by the new selection and moves the map to the end of the list.
    Disable();
    for (auto& action : actions)
        for (auto& source : action.sources)
            for (auto& part : source.parts)
                part.isLeftOut = !used.empty() && !std::ranges::count(used, part.found.device);
    if (wasEnabled) Enable();
}

void ActionAsset::UseScheme(std::string_view scheme) {
    std::vector<const Device*> used;
    if (!scheme.empty())
        for (auto& device : ByName(controlSchemes, scheme).devices) used.push_back(FindDevice(device));
    for (auto& map : maps) map.UseOnly(used);
}

InputAction* ActionAsset::FindAction(std::string_view wanted) {
    // A bare name gives the first match in the order of the maps; "map/action" tells equal names
    // apart.
    for (auto& map : maps)
        for (auto& action : map.actions)
            if (action.name == wanted || map.name + "/" + action.name == wanted) return &action;
    return nullptr;
}

void ActionAsset::Enable() {
    for (auto& map : maps) map.Enable();
}
void ActionAsset::Disable() {
    for (auto& map : maps) map.Disable();
}
void ActionAsset::OnLoad() {
    for (auto& map : maps) map.Bind();
}

REGISTER(engine::ActionAsset)

}  // namespace engine
