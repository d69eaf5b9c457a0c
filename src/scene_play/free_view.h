#pragma once
#include "engine/ui/ui_rect.h"
#include "tool_core/scene/singleton.h"

namespace GameFlow {

/// Where the player touches a thing; its own place may be at its foot.
engine::Vec3 MiddleOf(const Object& thing);

/// What the display leaves free of the picture. Its own area is the middle, which no button reaches.
///     {"GameFlow.FreeView": {"covers": ["Buttons on the left", "Item strip"]}}
class FreeView : public Singleton<FreeView> {
public:
    std::vector<Ref<engine::UIRect>> covers;  ///< Where the display lies over the scene.

    // All in pixels.
    engine::Rect Middle() const;  ///< Its own area.
    // One cover may be left out.
    bool Shows(const Object& thing, const Object* leftOut = nullptr) const;  ///< In the window, and nothing covers it.
    /// From under the display, towards the middle.
    engine::Vec2 WayOut(engine::Rect place, const Object* leftOut = nullptr) const;

    DESCRIBE(FreeView, (Singleton<FreeView>), (covers))
};

/// Where the view has to stand so that whatever this hangs on is clear of the display. Most of the village stays in
/// sight as well: it moves up or down only as far as it must, and so it does to the sides if the place is in sight.
class ViewOfPlace : public Component {
public:
    float closeUp = 0;  ///< A view that is larger than this comes closer, too.
    void Aim();
    DESCRIBE(ViewOfPlace, (Component), (closeUp, Aim))
};

/// On a picture that has to be seen whole: as long as its parent's place is in the window, it steps aside where the
/// display would cover it or the window's edge would cut it off, but never so far that it points at somebody else.
class StepsAside : public Component {
public:
    void OnCreate() override { home = object().LocalPosition(); }
    void OnLateUpdate() override;

private:
    engine::Vec3 home;
    engine::Vec2 way;  // that it has gone, in pixels
    DESCRIBE(StepsAside, (Component), ())
};

}  // namespace GameFlow
