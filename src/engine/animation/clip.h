#pragma once
#include <any>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "engine/maths/curve.h"
#include "engine/names/type.h"

namespace engine {

/// A call that a clip makes on the way: of that operation, on every component of the animator's object that has it.
struct ClipEvent {
    float time = 0;  ///< One at the very end also fires when the clip ends there.
    std::string call;
    std::vector<std::any> with;
    bool optional = false;  ///< It may be that no component has the operation.
    bool operator==(const ClipEvent& other) const { return time == other.time && call == other.call; }
    DESCRIBE(ClipEvent, (), (time, call, with, optional))
};

/// A movement: curves that write numbers, and values that are set at moments. content/clips/NAME.clip.json:
///     {"length": 2, "loop": true,
///      "curves": {"Arm.angle": [[0, -10], [1, 20], [2, -10]], "Face/SpriteRenderer.colour.a": [[0, 1], [2, 0]]},
///      "steps": {"Face/SpriteRenderer.sprite": [[0, "spring/face"], [1.8, "spring/face-blink"]]},
///      "events": [{"time": 2, "call": "HideDone"}]}
/// A name leads from the animator's object to a child ("Body/Arm"), then to its x, y, z, angle, scale, scale.x, scale.y
/// or active, or to a field of one of its components.
class AnimationClip {
public:
    std::string name;
    float length = 1;
    bool loop = false;
    std::map<std::string, Curve> curves;
    struct Step {
        float time = 0;
        std::any value;
        DESCRIBE(Step, (), (time, value))
    };
    std::map<std::string, std::vector<Step>> steps;
    std::vector<ClipEvent> events;
    DESCRIBE(AnimationClip, (), (length, loop, curves, steps, events))
};

/// A clip on its way over one object: the curves are shared, the events belong to this one alone.
class ClipPlayer {
public:
    ClipPlayer(std::shared_ptr<const AnimationClip> clip, Object& object);
    ~ClipPlayer();

    const AnimationClip& Source() const { return *clip; }
    std::vector<ClipEvent> events;
    std::string callAtEnd;  ///< One more call, when the clip ends. Empty: none.

    void Restart();                                        ///< Other clips may have written since.
    void Write(float time, float weight = 1);              ///< All values as they are at that time, over what is there.
    void Fire(float from, float to, bool includingStart);  ///< The events on the way, in their order.

private:
    struct Track;
    std::shared_ptr<const AnimationClip> clip;
    Ref<Object> object;
    std::vector<std::unique_ptr<Track>> tracks;
};

}  // namespace engine
