/*
 * Finds places on the screen that the display doesn't cover, and moves things there. FreeView
 * answers how far a rectangle of pixels must go to be clear of the covers. ViewOfPlace uses its
 * middle to set a point for the view, and StepsAside shifts a picture a little each frame, away
 * from covers and other such pictures. Ways are reckoned in pixels and turned into scene distances
 * at the end.
 */
#include "scene_play/free_view.h"

#include "engine/names/register.h"
#include "engine/physics/collider.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "scene_play/scene_camera.h"

using engine::Rect, engine::Vec2;

namespace GameFlow {

engine::Vec3 MiddleOf(const Object& thing) {
    auto shape = thing.Get<engine::Collider>();
    return shape ? engine::Vec3(shape->Bounds().Centre(), thing.Position().z) : thing.Position();
}

// ---- under the display ----------------------------------------------------------------------------------------------

static Rect PixelsOf(const engine::UIRect& area) {
    auto corners = area.Corners();
    return Rect::Between(corners[0].xy(), corners[2].xy());
}

/// Sideways even if that is three times longer than up or down: below a bubble stands whoever speaks.
static Vec2 WayOutOf(Rect cover, Rect place) {
    if (!place.Overlaps(cover) || !cover.Overlaps(Rect::Between({}, engine::screenSize))) return {};
    Vec2 middle = engine::screenSize * 0.5f;
    // The way leads towards the middle of the screen: a cover from 0 to 200 at the left pushes a
    // place that begins at 150 by 50 to the right. Against 10 up or down, 50 sideways loses, since
    // it isn't below 30; 25 would win.
    float x = cover.Centre().x < middle.x ? cover.High().x - place.x : cover.x - place.High().x;
    float y = cover.Centre().y < middle.y ? cover.High().y - place.y : cover.y - place.High().y;
    return std::abs(x) < std::abs(y) * 3 ? Vec2{x, 0} : Vec2{0, y};
}

Vec2 FreeView::WayOut(Rect place, const Object* leftOut) const {
    Vec2 out;
    // The ways add up: each cover is tested against the place as the covers before it have already
    // moved it.
    for (auto& cover : covers)
        if (cover && cover->object().ActiveInScene() && &cover->object() != leftOut)
            out = out + WayOutOf(PixelsOf(*cover), Rect::Between(place.Low() + out, place.High() + out));
    return out;
}

Rect FreeView::Middle() const { return PixelsOf(*object().Get<engine::UIRect>()); }

bool FreeView::Shows(const Object& thing, const Object* leftOut) const {
    // The rim is a thirtieth of the height, 36 pixels of 1080. The point is then tested as a
    // rectangle without size, and no way out means that nothing covers it.
    Vec2 at = engine::Camera::Main()->ToPixels(thing.Position()), rim = Vec2(1, 1) * (engine::screenSize.y / 30);
    return Rect::Between(rim, engine::screenSize - rim).Contains(at) &&
           WayOut(Rect::Between(at, at), leftOut) == Vec2{};
}

// ---- the view goes to a place ---------------------------------------------------------------------------------------

void ViewOfPlace::Aim() {
    auto* parent = object().Parent();
    auto camera = engine::Camera::Main();
    if (!parent) return;
    auto& place = *parent;
    if (!FreeView::HasInstance() || !camera) return object().SetPosition(place.Position());
    auto middle = FreeView::instance()->Middle();
    // With `closeUp` 5 at camera size 10 this is 0.5: 100 pixels of today count as 200 in the
    // closer view, and `way * part` below turns them back. It never exceeds 1, so a close-up
    // doesn't zoom out.
    float part = closeUp > 0 ? std::min(closeUp / camera->size, 1.0f) : 1;  // of today's view
    if (auto player = RTS_Camera::lastInstance; player && part < 1) player->SetZoom(closeUp);
    Vec2 way = (camera->ToPixels(place.Position()) - middle.Centre()) / part, centre = engine::screenSize * 0.5f;
    float room = middle.height / 3, side = middle.width * 0.3f;
    // Taking off the clamped part leaves what lies beyond the free zone. With a middle 900 high, a
    // place 350 above its centre moves the view by 50, one 250 above by nothing; without a
    // close-up, 250 below gives 150.
    way.y -= std::clamp(way.y, closeUp > 0 ? -room : -room / 3, room);        // below a bubble stands whoever speaks
    if (std::abs(way.x) < centre.x) way.x -= std::clamp(way.x, -side, side);  // it is in sight already
    way = way * part;
    // The difference of two scene points gives the shift alone, whatever the camera's own
    // position.
    object().SetPosition(camera->object().Position() + camera->ToScene(centre + way, 1) - camera->ToScene(centre, 1));
}

// ---- pictures step aside --------------------------------------------------------------------------------------------

/// From beyond the window's edge, or from close to it.
static Vec2 WayIn(Rect place) {
    float rim = engine::screenSize.y / 40;
    Vec2 low = place.Low(), high = engine::screenSize - place.High();
    // At a height of 1080 the rim is 27: a gap of 7 at the low side gives 20 inwards, and 7 at
    // both sides cancels to 0.
    auto step = [rim](float before, float after) { return std::max(rim - before, 0.0f) - std::max(rim - after, 0.0f); };
    return {step(low.x, high.x), step(low.y, high.y)};
}

/// Of two that meet, the one whose speaker is nearer to the middle goes on towards it.
Vec2 StepsAside::WayOut(Rect place) const {
    Vec2 out = FreeView::instance()->WayOut(place);
    // The strict comparison lets at most one of a pair give way, and leaves out the picture
    // itself.
    for (auto& other : all)
        if (other->fromMiddle > fromMiddle)
            out = out + WayOutOf(other->paper, Rect::Between(place.Low() + out, place.High() + out));
    return out;
}

void StepsAside::OnLateUpdate() {
    auto camera = engine::Camera::Main();
    auto picture = object().Get<engine::SpriteRenderer>();
    if (!camera || !picture || !FreeView::HasInstance()) return;
    // Measured from home each frame; otherwise the shift of the last frame would be added again.
    object().SetLocalPosition(home);
    // Emptied before the returns below, so that a picture without width doesn't keep its former
    // place blocked for others.
    paper = {};
    auto speaker = object().ToScene({tip, 0});
    Vec2 spot = camera->ToPixels(speaker);
    fromMiddle = std::abs(spot.x - engine::screenSize.x / 2);
    auto bounds = picture->LocalBounds();
    Vec2 from = camera->ToPixels(object().ToScene({bounds.Low(), 0})),
         to = camera->ToPixels(object().ToScene({bounds.High(), 0}));
    float width = to.x - from.x;  // some are mirrored
    if (width == 0) return;       // it hasn't grown yet
    auto place = Rect::Between({std::min(from.x, to.x), from.y}, {std::max(from.x, to.x), to.y});
    auto at = [&](Vec2 moved) { return Rect::Between(place.Low() + moved, place.High() + moved); };
    Vec2 goal;
    // If the speaker is off the screen the goal stays zero, and the picture glides back home.
    if (Rect::Between({}, engine::screenSize).Contains(spot)) {
        auto isFree = [&](Vec2 moved) { return Length(WayIn(at(moved))) + Length(WayOut(at(moved))) < 1; };
        goal = WayIn(place);
        // Down from the upper edge it comes beside whoever speaks, not over his face.
        float aside = std::min(-2 * goal.y / std::abs(width), 0.4f) * width;
        // For a width of 200 and 30 down, `aside` is 60, and -60 if mirrored. The whole width to
        // the other side is taken only when `aside` isn't free and that side is.
        if (goal.y < 0) goal.x += isFree({goal.x + aside, goal.y}) || !isFree({-width, goal.y}) ? aside : -width;
        // The step aside may have crossed an edge, so the rim is asked again; covers come last and
        // have the final say.
        goal = goal + WayIn(at(goal));
        goal = goal + WayOut(at(goal));
        // From a way of 100, a goal of 80 isn't short enough to leave a free spot, while one of 60
        // is.
        if (Length(goal) > Length(way) * 0.7f && isFree(way)) goal = way;  // between two ways it would hop to and fro
    }
    // At 0.02 seconds a frame, 12% of the remaining way is covered; the limit of 1 keeps a long
    // frame from overshooting.
    way = way + (goal - way) * std::min(engine::now.delta * 6, 1.0f);
    object().SetPosition(object().Position() + camera->ToScene(way, 1) - camera->ToScene({}, 1));
    // Of 100 by 80 pixels, 14 go at each side and 20 above and below, so 72 by 40 remain for
    // others to avoid.
    Vec2 shadows = place.Size() * Vec2(0.14f, 0.25f);  // may lie over each other, and so may tails
    paper = Rect::Between(place.Low() + way + shadows, place.High() + way - shadows);
    // Comes after the move, since the tail's direction and length depend on where the picture now
    // stands.
    Point(speaker);
}

void StepsAside::Point(engine::Vec3 speaker) {
    if (!tail) return;
    Vec2 there = (object().ToLocal(speaker) - tail->LocalPosition()).xy();
    // Straight down is 0 degrees and to the right 90, both in the picture's own space, so
    // mirroring is already accounted for.
    tail->SetLocalAngle(std::atan2(there.x, -there.y) * 180 / engine::pi);
    tail->SetLocalScale({1, Length(there), 1});
}

REGISTER(GameFlow::FreeView)
REGISTER(GameFlow::ViewOfPlace)
REGISTER(GameFlow::StepsAside)

}  // namespace GameFlow
