#pragma once
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/application/platform.h"
#include "engine/frame.h"
#include "engine/object/world.h"
#include "tests/devices.h"

constexpr float shortFrame = 1 / 64.0f;  ///< Exact in binary, like the frame that a stage steps by itself.

/// The real engine with hand-stepped clocks and silent devices, as if just started.
///     Stage stage(R"([{"name": "Lamp", "parts": ["Lantern"]}])");   a scene as text, or the name of one of the game's
///     stage.Step(0.25f);                                            one frame; 0.25 is exact in binary
/// An error or exception in the log fails the test unless the test takes it.
class Stage {
public:
    explicit Stage(const std::string& scene = "[]", engine::Platform = engine::Platform::Desktop);
    ~Stage();

    Stage& Step(engine::Deltas deltas = 0.25f, int frames = 1);
    Object& operator[](std::string_view path) const;  ///< By name, or by path "Panel/Title"; inactive ones too.
    template<class T>
    T& Get(std::string_view path) const {
        return *(*this)[path].Get<T>();
    }

    // Each is plugged in by its first use.
    TestMouse Mouse() const;
    TestButtons Keyboard() const;                                            ///< Press("space")
    TestPad Pad(engine::GamepadFamily = engine::GamepadFamily::XBox) const;  ///< Press("buttonSouth")
    TestTouch Touch(int finger = 0) const;

    void Click(engine::Vec2 at);  ///< With the mouse, quickly.
    void Click(const Object& picture) { Click(picture.Position().xy()); }
    void Drag(engine::Vec2 from, engine::Vec2 to);

    std::vector<std::string> TakeErrors() {
        return std::exchange(errors, {});
    }  ///< Errors and exceptions since last asked.
    std::vector<std::string> TakeLog() { return std::exchange(lines, {}); }  ///< Every line, of any level.

private:
    std::vector<std::string> errors, lines;
    int listening;
};
