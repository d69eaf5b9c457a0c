#include "scene_play/calls.h"

#include "engine/names/register.h"
#include "engine/render/particles.h"
#include "engine/render/screen_size.h"
#include "engine/time/clock.h"
#include "input/hand.h"
#include "scene_play/bubbles.h"
#include "scene_play/hints.h"
#include "scene_play/scene_camera.h"
#include "tool_core/tools.h"
#include "ui/popup_windows.h"

using engine::Vec2;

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
    co_await Seconds(3);  // what brought it is worth a look
    co_await Until([] { return !QvTool::UIPopupWindowCtrl::HasWindow(); });
    if (auto way = WayToCalls::HasInstance() ? WayToCalls::instance() : nullptr; way && !way->Shows(object()))
        way->Lead(object());
}

std::vector<Ref<Object>> Calls::Now() {
    auto callers = BubbleManager::Wishes();
    for (auto& one : all)
        if (one && one->isCalling) callers.push_back(one->object());
    return callers;
}

// ---- the way there --------------------------------------------------------------------------------------------------

static Vec2 FromMiddle(const engine::UIRect& view, const Object& thing) {
    auto corners = view.Corners();
    return engine::Camera::Main()->ToPixels(thing.Position()) - (corners[0].xy() + corners[2].xy()) / 2;
}

/// How much of the way from the middle of the view to the thing lies within it, or even so far from its edge.
float WayToCalls::PartOfWay(const Object& thing, float margin) const {
    auto corners = view->Corners();
    Vec2 half = (corners[2].xy() - corners[0].xy()) / 2 - Vec2{margin, margin}, way = FromMiddle(*view, thing);
    return std::min(half.x / std::max(std::abs(way.x), 0.01f), half.y / std::max(std::abs(way.y), 0.01f));
}

Ref<Object> WayToCalls::Nearest() const {
    auto callers = Calls::Now();
    auto nearest = std::ranges::max_element(callers, {}, [this](auto& one) { return PartOfWay(*one); });
    return nearest == callers.end() ? nullptr : *nearest;
}

Ref<Object> WayToCalls::ToFindHere() const {
    if (!HintManager::HasInstance()) return nullptr;
    for (auto& item : HintManager::instance()->Missing())
        if (Shows(item->object())) return item->object();
    return nullptr;
}

void WayToCalls::OnLateUpdate() {
    auto camera = engine::Camera::Main();
    if (!camera) return;
    auto from = camera->object().Position();
    rest = Distance(from, std::exchange(viewedFrom, from)) > 0.005f ? 0 : rest + engine::now.delta;
    target = Nearest();
    alone = !target || Shows(*target) ? 0 : alone + engine::now.delta;
    bool isLost = alone > patience && rest > 1.5f;
    auto toFind = isLost ? ToFindHere() : nullptr;
    if (toFind && alone > searchTime) {
        Guide(*toFind, "There");
        alone = 0;
    }
    arrow->SetActive(isLost && !toFind);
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

void WayToCalls::Guide(const Object& thing, std::string_view state) {
    if (!ownGuide) ownGuide = QvTools::AddChild(Ref<Object>(), guide);
    ownGuide->object().SetPosition(thing.Position());
    ownGuide->SetState(state);
}

void ViewOfPlace::Aim() {
    auto& place = *object().Parent();
    auto camera = engine::Camera::Main();
    if (!WayToCalls::HasInstance() || !camera) return object().SetPosition(place.Position());
    auto& view = *WayToCalls::instance()->view;
    Vec2 way = FromMiddle(view, place), centre = engine::screenSize * 0.5f;
    float room = (view.Corners()[2].y - view.Corners()[0].y) / 3;
    way.y -= std::clamp(way.y, -room / 3, room);  // below a bubble stands whoever speaks
    object().SetPosition(camera->object().Position() + camera->ToScene(centre + way, 1) - camera->ToScene(centre, 1));
}

REGISTER(GameFlow::Calls)
REGISTER(GameFlow::WayToCalls)
REGISTER(GameFlow::ViewOfPlace)

}  // namespace GameFlow
