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

/// On a picture that has to be seen whole: as long as whoever speaks is in the window, it steps aside where the display
/// or another such picture would cover it, or the window's edge would cut it off. Its tail goes on pointing at him.
///     {"GameFlow.StepsAside": {"tail": "Tail"}}, with {"from": "templates/speech-tail"} below it
class StepsAside : public Component {
public:
    Ref<Object> tail;                ///< One unit long, and points down.
    engine::Vec2 tip{-0.3f, -0.8f};  ///< On the picture in its own place: whoever speaks is there.

    void OnCreate() override { home = object().LocalPosition(); }
    void OnEnable() override { all.push_back(*this); }
    void OnDisable() override { std::erase(all, Ref(*this)); }
    void OnLateUpdate() override;

private:
    engine::Vec2 WayOut(engine::Rect place) const;
    void Point(engine::Vec3 speaker);
    engine::Vec3 home;
    // In pixels.
    engine::Vec2 way;      // that it has gone
    engine::Rect paper;    // where it lies; empty: nobody sees it
    float fromMiddle = 0;  // how far whoever speaks is from there
    static inline std::vector<Ref<StepsAside>> all;
    DESCRIBE(StepsAside, (Component), (tail, tip))
};

}  // namespace GameFlow
