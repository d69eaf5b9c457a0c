#include "scene_play/calls.h"

#include "engine/names/register.h"
#include "engine/render/camera.h"
#include "engine/render/screen_size.h"
#include "engine/time/clock.h"
#include "engine/ui/hit_test.h"
#include "input/hand.h"
#include "input/press.h"
#include "progress/collection_data.h"
#include "scene_play/bubbles.h"
#include "scene_play/count_item.h"
#include "scene_play/drop_slots.h"
#include "scene_play/free_view.h"
#include "scene_play/game_elements.h"
#include "scene_play/hint_panel.h"
#include "scene_play/item_bar.h"
#include "scene_play/scene_camera.h"
#include "tool_core/tools.h"
#include "ui/popup_windows.h"

using engine::Rect, engine::Vec2;

namespace GameFlow {

// ---- what there is to do --------------------------------------------------------------------------------------------

void Calls::OnEnable() {
    all.push_back(*this);
    onChange.Raise();
}
void Calls::OnDisable() {
    std::erase(all, Ref<Calls>(*this));
    onChange.Raise();
}

Places Calls::Now(bool isOpen) {
    Places places;
    for (auto& one : all)
        if (one && one->isOpen == isOpen) places.insert(one->object());
    return places;
}

static Places operator+(Places some, Places more) {
    some.merge(more);
    return some;
}
static Places Those(Places places, auto&& condition) {
    std::erase_if(places, [&](auto& place) { return !condition(place); });
    return places;
}

static Places Wishes(bool ofStory) {
    auto wishes = BubbleManager::Wishes(ofStory);
    return {wishes.begin(), wishes.end()};
}
Places Calls::Open() { return Wishes(true) + Now(true); }

/// Whoever wishes takes a thing wherever he is touched. Other places hang on what takes it.
static std::vector<Ref<Flow_OnDropItem>> TakersAt(const Object& place) {
    auto bubble = place.GetAbove<Bubble>();
    if (auto speaker = bubble ? bubble->Speaker() : nullptr) return speaker->GetAllBelow<Flow_OnDropItem>();
    auto taker = place.GetAbove<Flow_OnDropItem>();
    return taker ? taker->object().GetAll<Flow_OnDropItem>() : std::vector<Ref<Flow_OnDropItem>>();
}

/// What is wished for and nobody has found. Hints name things of their own.
static Places Missing(const Places& wishes) {
    Places places;
    for (auto& wish : wishes)
        for (auto& taker : TakersAt(*wish))
            for (auto& item : HintManager::instance()->hintItems)
                if (item && taker->Wants(item->iteminfo.itemId()) && !item->IsCollected() && item->Place())
                    places.insert(item->Place());
    return places;
}
static Places MissingForHints() {
    Places places;
    for (auto& item : HintManager::instance()->Missing()) places.insert(item->Place());
    return places;
}

/// Its cover is open, or has shown it, as a spring/hideout does. What has only stirred so far keeps its secret.
static bool IsUncovered(const Ref<Object>& place) {
    auto cover = place->GetAbove<CountItem>();
    if (!cover || cover->CurCount() == 0 || !cover->object().GetBelow<Flow_CollectItem>(engine::Search::All))
        return false;
    auto* shown = cover->fsm ? cover->fsm->Find<Ref<Object>>("inSight") : nullptr;
    return cover->IsFinished() || (shown && *shown);
}

static bool CanBeTaken(const Ref<Object>& place) { return bool(place->GetAbove<Flow_CollectItem>()); }

/// There the player has only to take what lies there, or to give what he has.
static Places Ready(const Places& places) {
    return Those(places, [](const Ref<Object>& place) {
        return CanBeTaken(place) ||
               std::ranges::any_of(TakersAt(*place), [](auto& taker) { return taker->TakesFromBag(); });
    });
}
static bool TakesWhatIsHeld(const Ref<Object>& place) {
    auto* taker = place.Get();
    while (taker && !engine::IsOfferedTo(*taker)) taker = taker->Parent();
    return taker;
}

/// What lies beneath the arrow needs none.
static bool IsHere(const Ref<Object>& place) {
    return FreeView::instance()->Shows(*place, &WayToCalls::instance()->arrow->object());
}
static Places Here(const Places& places) { return Those(places, IsHere); }
static Places Elsewhere(const Places& places) { return Those(places, std::not_fn(IsHere)); }

// ---- when the player gets help --------------------------------------------------------------------------------------

void WayToCalls::LookAround(float time) {
    auto wishes = Calls::Open(), asides = Wishes(false);
    auto hidden = Missing(wishes) + MissingForHints() + Calls::Now(false), toFind = hidden + Missing(asides);
    auto uncovered = Those(toFind, IsUncovered), known = wishes + uncovered;
    std::erase_if(seen, [&](auto& one) { return !known.contains(one.first); });
    for (auto& place : Here(known)) seen[place] += time;

    Places glints = Those(Here(toFind), [&](auto& place) {
        return uncovered.contains(place) ? calm > 20 && seen[place] > 20 : calm > 90;
    });
    Places ready = Here(Ready(wishes + asides)), ways;
    if (calm > 45) glints = glints + ready;

    if (calm > 90) ways = Elsewhere(Ready(wishes));
    bool onlyTakes = std::ranges::all_of(wishes, CanBeTaken);
    if (calm > 30 && ways.empty() && Here(wishes).empty())
        ways = Those(wishes, [&](auto& place) { return onlyTakes || seen[place] < 1; });
    if (calm > 150 && ways.empty() && Here(hidden).empty()) ways = hidden;
    if (!ready.empty()) ways.clear();  // nobody is led away from what he can do here

    if (!glints.empty() && calm > nextGlint) Glint(glints);
    Choose(UIItem::lastItem() ? Those(ways, TakesWhatIsHeld) : ways);
}

static void WithEachStep(Component& listener, auto&& getsOn) {
    CollectionData::instance().eventOnCollected.Add(listener, getsOn);
    CollectionData::instance().eventOnUseItem.Add(listener, getsOn);
    Calls::onChange.Add(listener, getsOn);
}
void WayToCalls::Init() {
    WithEachStep(*this, [this](auto&&...) { calm = nextGlint = 0; });
}
void EndWithNextStep(engine::Machine& guide) {
    WithEachStep(guide, [&guide](auto&&...) { guide.Send("DONE"); });
}

/// Whoever reads a riddle wants to try by himself what it has told him.
static bool IsReading() {
    return UIHintPanel::HasInstance() && UIHintPanel::instance()->IsOn() && HintManager::instance()->HasWords();
}

void WayToCalls::Hurry() {
    calm = std::max(calm, 45.1f);
    nextGlint = 0;
}

void WayToCalls::OnLateUpdate() {
    if (!engine::Camera::Main() || !HintManager::HasInstance()) return;
    if (IsReading()) calm = nextGlint = 0;
    auto display = object().GetAbove<UIGameElement>();
    if (!display || display->IsEnter()) calm += engine::now.delta;
    sinceLook = QvTool::UIPopupWindowCtrl::HasWindow() ? 0 : sinceLook + engine::now.delta;  // it covers the village
    if (sinceLook > 0.2f) LookAround(std::exchange(sinceLook, 0));
    if (ownGuide && guided) ownGuide->object().SetPosition(MiddleOf(*guided));  // a wish may step aside meanwhile
    ShowArrow();
}

// ---- places that glint ----------------------------------------------------------------------------------------------

void WayToCalls::Glint(const Places& places) {
    auto next = places.upper_bound(guided);  // one after another
    auto& place = **(next == places.end() ? places.begin() : next);
    Guide(place, "There");
    for (auto& taker : TakersAt(place))
        if (taker->TakesFromBag()) taker->ShowGift();
    if (auto step = place.Get<Calls>()) step->onGlint.Raise();
}

void WayToCalls::Guide(Object& place, std::string_view state) {
    if (!ownGuide) {
        ownGuide = QvTools::AddChild(Ref<Object>(), guide);
        EndWithNextStep(*ownGuide);
    }
    guided = place;
    nextGlint = calm + 20;
    ownGuide->object().SetPosition(MiddleOf(place));
    ownGuide->SetState(state);
}

// ---- the arrow ------------------------------------------------------------------------------------------------------

static Vec2 FromMiddle(const Object& place) {
    return engine::Camera::Main()->ToPixels(place.Position()) - engine::screenSize * 0.5f;
}

/// The nearest one. But it doesn't hop away from under the pointer.
void WayToCalls::Choose(const Places& ways) {
    if (ways.contains(target)) return;
    auto nearest = std::ranges::min_element(ways, {}, [](auto& place) { return Length(FromMiddle(*place)); });
    target = nearest == ways.end() ? nullptr : *nearest;
}

void WayToCalls::ShowArrow() {
    auto press = GameInput::PressedAt();  // on the arrow itself, or elsewhere
    arrow->object().SetActive(target && (!press || (arrow->object().Active() && arrow->Contains(*press))));
    if (!arrow->object().Active()) return;
    // Whoever has tapped it and rests there is not in the strip that moves the view.
    float strip = RTS_Camera::lastInstance ? RTS_Camera::lastInstance->mouseCurve.Length() : 0;
    Vec2 half = (arrow->Corners()[2] - arrow->Corners()[0]).xy() * 0.5f,
         room = engine::screenSize * (0.5f - strip) - half, way = FromMiddle(*target);
    // Where a button lies at the window's edge, it stands beside that.
    Vec2 at;
    for (int turn = 0; turn < 180; turn++) {
        float angle = std::atan2(way.y, way.x) + (turn % 2 ? turn : -turn) * engine::pi / 180;
        Vec2 towards{std::cos(angle), std::sin(angle)};
        at = towards * std::min(room.x / std::abs(towards.x), room.y / std::abs(towards.y));
        Vec2 middle = engine::screenSize * 0.5f + at;
        if (FreeView::instance()->WayOut(Rect::Between(middle - half, middle + half), &arrow->object()) == Vec2{})
            break;
    }
    arrow->object().SetPosition({engine::screenSize * 0.5f + at, arrow->object().Position().z});
    direction->SetLocalAngle(std::atan2(way.y - at.y, way.x - at.x) * 180 / engine::pi);
}

void WayToCalls::Go() {
    GameInput::Hand::Keep();  // whoever carries something takes it along
    if (target) Guide(*target, "Begin");
}

REGISTER(GameFlow::Calls)
REGISTER(GameFlow::WayToCalls)

}  // namespace GameFlow
