#pragma once
#include "engine/machine/machine.h"
#include "engine/render/camera.h"
#include "engine/ui/ui_rect.h"
#include "tests/stage.h"

/// A room of the hall in which a puzzle is tried out, by somebody who has met it before: no help comes by itself.
///     PuzzleRoom stage{"puzzles/Flip"};
struct PuzzleRoom : Stage {
    explicit PuzzleRoom(const std::string& scene, engine::Platform platform = engine::Platform::Desktop)
        : Stage(scene, platform) {
        *engine::Machine::Global().Find<Ref<Object>>("gameFigure") = (*this)["Canvas"];
    }
    engine::Vec2 PlaceOf(const Object& object) const {  ///< Where it is seen, in pixels.
        bool isOnCanvas = bool(object.Get<engine::UIRect>());
        return isOnCanvas ? object.Position().xy() : engine::Camera::Main()->ToPixels(object.Position());
    }
    engine::Vec2 PlaceOf(std::string_view name) const { return PlaceOf((*this)[name]); }
    using Stage::Click, Stage::Drag;
    void Drag(const Object& from, const Object& to) { Stage::Drag(PlaceOf(from), PlaceOf(to)); }
    // By name, and on until what that has set in motion lies still again.
    void Click(std::string_view at) {
        Stage::Click(PlaceOf(at));
        Step(0.05f, 6);
    }
    void Drag(std::string_view from, std::string_view to) {
        Stage::Drag(PlaceOf(from), PlaceOf(to));
        Step(0.05f, 6);
    }

    /// The game of that card. Its board is ready afterwards.
    void Open(std::string_view card) {
        Click((*this)[card]);
        Step(0.25f, 4);
    }
};
