#include "scene_play/calls.h"

#include "engine/names/register.h"
#include "engine/render/particles.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "input/hand.h"
#include "input/press.h"
#include "progress/collection_data.h"
#include "scene_play/bubbles.h"
#include "scene_play/drop_slots.h"
#include "scene_play/hints.h"
#include "scene_play/item_bar.h"
#include "scene_play/scene_camera.h"
#include "tool_core/tools.h"
#include "ui/popup_windows.h"

using engine::Rect, engine::Vec2;

namespace GameFlow {

// ---- what calls -----------------------------------------------------------------------------------------------------

void Calls::OnEnable() {
    all.push_back(*this);
    Start(Begin());
}
void Calls::OnDisable() {
    isCalling = false;
    StopRoutines();
    std::erase(all, Ref<Calls>(*this));
}

Routine Calls::Begin() {
    auto glitter = object().Get<engine::Particles>();
    auto camera = RTS_Camera::lastInstance;
    bool appears = camera && camera->LoadingIsFinished();  // and wasn't there when the scene opened
    if (after > 0) {
        if (glitter) glitter->emission = false;
        co_await Seconds(after);
        if (glitter) glitter->emission = true;
    }
    isCalling = true;
    if (!comesIntoView || !appears) co_return;
    co_await Seconds(4.5f);  // what brought it is worth a look
    co_await Until([] { return !QvTool::UIPopupWindowCtrl::HasWindow(); });
    if (auto way = WayToCalls::HasInstance() ? WayToCalls::instance() : nullptr; way && !way->Shows(object(), 0.13f))
        way->Lead(object());
}

std::vector<Ref<Object>> Calls::Steps() {
    std::vector<Ref<Object>> steps;
    for (auto& one : all)
        if (one && one->isCalling) steps.push_back(one->object());
    return steps;
}

std::vector<Ref<Object>> Calls::Now() {
    auto callers = BubbleManager::Wishes(), steps = Steps();
    callers.insert(callers.end(), steps.begin(), steps.end());
    return callers;
}

// ---- the way there --------------------------------------------------------------------------------------------------

static Vec2 FromMiddle(const engine::UIRect& view, const Object& thing) {
    auto corners = view.Corners();
    return engine::Camera::Main()->ToPixels(thing.Position()) - (corners[0].xy() + corners[2].xy()) / 2;
}

bool WayToCalls::Shows(const Object& thing, float margin) const {
    Vec2 at = engine::Camera::Main()->ToPixels(thing.Position()), rim = Vec2(1, 1) * (engine::screenSize.y * margin);
    return Rect::Between(rim, engine::screenSize - rim).Contains(at) && WayOut(Rect::Between(at, at)) == Vec2{};
}

/// How much of the way from the middle of the view to the thing lies within it, or even so far from its edge.
float WayToCalls::PartOfWay(const Object& thing, float margin) const {
    auto corners = view->Corners();
    Vec2 half = (corners[2].xy() - corners[0].xy()) / 2 - Vec2{margin, margin}, way = FromMiddle(*view, thing);
    return std::min(half.x / std::max(std::abs(way.x), 0.01f), half.y / std::max(std::abs(way.y), 0.01f));
}

/// What somebody wishes for and nobody has found.
static std::vector<Ref<Object>> Missing() {
    std::vector<Ref<Object>> missing;
    if (HintManager::HasInstance())
        for (auto& item : HintManager::instance()->Missing()) missing.push_back(item->Place());
    return missing;
}

/// What whoever wishes there takes; nothing, if this is no wish.
static std::vector<Ref<Flow_OnDropItem>> TakenFor(const Object& wish) {
    auto bubble = wish.GetAbove<Bubble>();
    auto speaker = bubble ? bubble->Speaker() : nullptr;
    return speaker ? speaker->GetAllBelow<Flow_OnDropItem>() : std::vector<Ref<Flow_OnDropItem>>();
}

/// Wishes that the player has only to fulfil.
static std::vector<Ref<Object>> ToGive(bool ofStory = true) {
    auto wishes = BubbleManager::Wishes(ofStory);
    std::erase_if(wishes, [](auto& wish) {
        return std::ranges::none_of(TakenFor(*wish), [](auto& slot) { return slot->TakesFromBag(); });
    });
    return wishes;
}

/// What side stories ask for and nobody has found. They have no hints.
static std::vector<Ref<Object>> MissingAside() {
    std::vector<Ref<Object>> missing;
    if (!HintManager::HasInstance()) return missing;
    for (auto& wish : BubbleManager::Wishes(false))
        for (auto& slot : TakenFor(*wish))
            for (auto& item : HintManager::instance()->hintItems)
                if (item && item->Place() && !item->IsCollected() && slot->Wants(item->iteminfo.itemId()))
                    missing.push_back(item->Place());
    return missing;
}

std::vector<Ref<Object>> WayToCalls::Callers() const {
    if (idle <= searchTime - patience) return Calls::Now();
    // Whoever has seen a wish for so long needs to see what can be done about it.
    auto toDo = Calls::Steps();
    std::ranges::copy(ToGive(), std::back_inserter(toDo));
    std::ranges::copy(InSight(ToGive(false)), std::back_inserter(toDo));
    auto missing = Missing();
    for (auto& thing : missing)
        if (!HasSeenGlints() || !Shows(*thing)) toDo.push_back(thing);
    if (toDo.empty()) toDo = missing;
    return toDo.empty() ? Calls::Now() : toDo;
}

Ref<Object> WayToCalls::Nearest() const {
    auto callers = Callers();
    auto nearest =
        std::ranges::max_element(callers, {}, [this](auto& one) { return std::pair(Shows(*one), PartOfWay(*one)); });
    if (nearest == callers.end()) return nullptr;
    // An arrow doesn't hop away from under the pointer.
    auto calls = [this](auto&& things) { return std::ranges::count(things, target) > 0; };
    bool stays = arrow->Active() && target && !Shows(**nearest) && (calls(Calls::Now()) || calls(Missing()));
    return stays ? target : *nearest;
}

std::vector<Ref<Object>> WayToCalls::InSight(std::vector<Ref<Object>> things) const {
    std::erase_if(things, [this](auto& thing) { return !Shows(*thing); });
    return things;
}

Ref<Object> WayToCalls::ToFindHere() const {
    if (HasSeenGlints() && !Shows(*target)) return nullptr;
    auto things = InSight(ToGive());
    std::ranges::copy(InSight(ToGive(false)), std::back_inserter(things));
    if (things.empty()) {
        things = InSight(Missing());
        if (things.empty()) things = InSight({target});
        if (things.empty()) return nullptr;
        std::ranges::copy(InSight(MissingAside()), std::back_inserter(things));
    }
    auto last = std::ranges::find(things, guided);  // one after another
    return last == things.end() || std::next(last) == things.end() ? things.front() : *std::next(last);
}

/// Not what the player leaves behind on purpose: he has stood still for a while, with empty hands, and has seen what
/// his last deed brought.
void WayToCalls::FreeFromDisplay() {
    if (rest < 2.5f || idle < 5 || GameInput::Hand::Held() || GameInput::PressedAt() ||
        QvTool::UIPopupWindowCtrl::HasWindow() || !InSight(ToGive()).empty())
        return;
    auto isCovered = [this](engine::Vec3 place) {
        Vec2 at = engine::Camera::Main()->ToPixels(place);
        return WayOut(Rect::Between(at, at)) != Vec2{};
    };
    auto wishes = BubbleManager::Wishes();
    engine::Vec3 toSpeaker{-0.5f, -2.2f, 0};  // he stands below, and wants to be given something
    for (auto& one : Calls::Now()) {
        bool speaks = std::ranges::count(wishes, one);
        if (!isCovered(one->Position()) && !(speaks && isCovered(one->Position() + toSpeaker))) continue;
        // There is something to do where the player looks.
        if (!speaks && target && Shows(*target) && !HasSeenGlints()) continue;
        if (freed.insert(one->id()).second) return Lead(*one);
    }
}

void WayToCalls::Init() {
    auto& story = CollectionData::instance();
    for (auto* deed : {&story.eventOnCollected, &story.eventOnUseItem, &story.eventOnMarkItem, &story.eventOnCount})
        deed->Add(*this, [this](auto&&...) { idle = rest = 0; });
}

/// Then the player is on his way to the stone: no arrow comes. One that is there may lead to it.
static bool HoldsToken() {
    auto held = UIItem::lastItem();
    return held && held->IsToken();
}

void WayToCalls::Glint(const std::vector<Ref<Object>>& things) {
    if (things.empty()) return;
    Guide(*things.front(), "There");
    for (auto& slot : TakenFor(*things.front()))
        if (slot->TakesFromBag()) slot->ShowGift();
    idle = searchTime - patience;  // and again
}

void WayToCalls::OnLateUpdate() {
    auto camera = engine::Camera::Main();
    if (!camera) return;
    auto from = camera->object().Position();
    rest = Distance(from, std::exchange(viewedFrom, from)) > 0.005f ? 0 : rest + engine::now.delta;
    idle = !target || QvTool::UIPopupWindowCtrl::HasWindow() ? 0 : idle + engine::now.delta;
    if (sinceLook += engine::now.delta; sinceLook > 0.2f) target = Nearest(), sinceLook = 0;
    if (!target || Shows(*target))
        alone = 0;
    else if (!HoldsToken())
        alone += engine::now.delta;
    bool isLost = alone > patience && rest > 1.5f, searches = idle > searchTime && rest > 1.5f;
    auto toFind = target && (isLost || searches) ? ToFindHere() : nullptr;
    FreeFromDisplay();
    arrow->SetActive(isLost && !toFind);
    if (searches) Glint(toFind ? std::vector{toFind} : InSight(MissingAside()));
    if (ownGuide && guided) ownGuide->object().SetPosition(guided->Position());  // a wish may step aside meanwhile
    if (!arrow->Active()) return;
    auto corners = view->Corners();
    Vec2 way = FromMiddle(*view, *target), middle = (corners[0].xy() + corners[2].xy()) / 2;
    // Inside the edge, and not over what it points to.
    float room = engine::screenSize.y, part = std::min(PartOfWay(*target, room / 12), 1 - room / 7 / Length(way));
    arrow->SetPosition({middle + way * part, arrow->Position().z});
    arrow->SetLocalAngle(std::atan2(way.y, way.x) * 180 / engine::pi);
}

void WayToCalls::Go() {
    GameInput::Hand::Keep();  // whoever carries something takes it along
    if (target) Lead(*target);
}

void WayToCalls::Guide(Object& thing, std::string_view state) {
    if (!ownGuide) ownGuide = QvTools::AddChild(Ref<Object>(), guide);
    guided = thing;
    ownGuide->object().SetPosition(thing.Position());
    ownGuide->SetState(state);
}

void ViewOfPlace::Aim() {
    auto* parent = object().Parent();
    auto camera = engine::Camera::Main();
    if (!parent) return;
    auto& place = *parent;
    if (!WayToCalls::HasInstance() || !camera) return object().SetPosition(place.Position());
    auto& view = *WayToCalls::instance()->view;
    float part = closeUp > 0 ? std::min(closeUp / camera->size, 1.0f) : 1;  // of today's view
    if (auto player = RTS_Camera::lastInstance; player && part < 1) player->SetZoom(closeUp);
    Vec2 way = FromMiddle(view, place) / part, centre = engine::screenSize * 0.5f;
    float room = (view.Corners()[2].y - view.Corners()[0].y) / 3,
          side = (view.Corners()[2].x - view.Corners()[0].x) * 0.3f;
    way.y -= std::clamp(way.y, closeUp > 0 ? -room : -room / 3, room);        // below a bubble stands whoever speaks
    if (std::abs(way.x) < centre.x) way.x -= std::clamp(way.x, -side, side);  // it is in sight already
    way = way * part;
    object().SetPosition(camera->object().Position() + camera->ToScene(centre + way, 1) - camera->ToScene(centre, 1));
}

// ---- under the display ----------------------------------------------------------------------------------------------

/// Sideways even if that is so many times longer than up or down.
static Vec2 WayOutOf(Rect cover, Rect place, float preference) {
    if (!place.Overlaps(cover) || !cover.Overlaps(Rect::Between({}, engine::screenSize))) return {};
    Vec2 middle = engine::screenSize * 0.5f;
    float x = cover.Centre().x < middle.x ? cover.High().x - place.x : cover.x - place.High().x;
    float y = cover.Centre().y < middle.y ? cover.High().y - place.y : cover.y - place.High().y;
    return std::abs(x) < std::abs(y) * preference ? Vec2{x, 0} : Vec2{0, y};
}

Vec2 WayToCalls::WayOut(Rect place, bool alsoOfArrow) const {
    Vec2 out;
    auto leave = [&](Vec2 low, Vec2 high, float preference) {
        auto now = Rect::Between(place.Low() + out, place.High() + out);
        out = out + WayOutOf(Rect::Between(low, high), now, preference);
    };
    for (auto& cover : covers) {
        if (!cover || !cover->object().ActiveInScene()) continue;
        auto corners = cover->Corners();
        leave(corners[0].xy(), corners[2].xy(), 3);  // below a bubble stands whoever speaks
    }
    Vec2 at = arrow->Position().xy(), half = Vec2(1, 1) * (engine::screenSize.y / 17);
    if (alsoOfArrow && arrow->Active()) leave(at - half, at + half, 1);
    return out;
}

/// From beyond the window's edge, or from close to it.
static Vec2 WayIn(Rect place) {
    float rim = engine::screenSize.y / 40;
    Vec2 low = place.Low(), high = engine::screenSize - place.High();
    auto step = [rim](float before, float after) { return std::max(rim - before, 0.0f) - std::max(rim - after, 0.0f); };
    return {step(low.x, high.x), step(low.y, high.y)};
}

void StepsAside::OnLateUpdate() {
    auto camera = engine::Camera::Main();
    auto picture = object().Get<engine::SpriteRenderer>();
    if (!camera || !picture || !WayToCalls::HasInstance()) return;
    object().SetLocalPosition(home);
    auto bounds = picture->LocalBounds();
    Vec2 from = camera->ToPixels(object().ToScene({bounds.Low(), 0})),
         to = camera->ToPixels(object().ToScene({bounds.High(), 0}));
    auto place = Rect::Between({std::min(from.x, to.x), from.y}, {std::max(from.x, to.x), to.y});  // some are mirrored
    auto at = [&](Vec2 moved) { return Rect::Between(place.Low() + moved, place.High() + moved); };
    Vec2 goal;
    if (Rect::Between({}, engine::screenSize).Contains(camera->ToPixels(object().Parent()->Position()))) {
        auto& display = *WayToCalls::instance();
        auto isFree = [&](Vec2 moved) {
            return Length(WayIn(at(moved))) + Length(display.WayOut(at(moved), true)) < 1;
        };
        goal = WayIn(place);
        // Down from the upper edge it comes beside whoever speaks, not over his face.
        float width = to.x - from.x, aside = std::min(-2 * goal.y / std::abs(width), 0.4f) * width;
        if (goal.y < 0) goal.x += isFree({goal.x + aside, goal.y}) || !isFree({-width, goal.y}) ? aside : -width;
        goal = goal + WayIn(at(goal));
        goal = goal + display.WayOut(at(goal), true);
    }
    way = way + (goal - way) * std::min(engine::now.delta * 6, 1.0f);
    object().SetPosition(object().Position() + camera->ToScene(way, 1) - camera->ToScene({}, 1));
}

REGISTER(GameFlow::Calls)
REGISTER(GameFlow::StepsAside)
REGISTER(GameFlow::WayToCalls)
REGISTER(GameFlow::ViewOfPlace)

}  // namespace GameFlow
