#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/assets.h"
#include "engine/input/devices.h"
#include "engine/time/event.h"

namespace engine {

enum class ActionKind {
    Value,       ///< Follows its controls. Takes up what is already held when its map is enabled.
    Button,      ///< What is already held does nothing until it is pressed anew.
    PassThrough  ///< Performs on every change of any control and never starts.
};
BOOST_DESCRIBE_ENUM(ActionKind, Value, Button, PassThrough)

/// When a press performs. Without one: when pressed, or, as a value, on every change.
BOOST_DEFINE_ENUM_CLASS(Interaction, None, Press, Release, PressAndRelease, Tap)

enum class ActionPhase { Waiting, Started, Performed, Canceled };

/// Something that the player can do, with whatever device: "Navigate", "Skip". Every key that is bound to it does it.
class InputAction {
public:
    std::string name;
    ActionKind kind = ActionKind::Button;
    Interaction interaction = Interaction::None;
    Event<const InputAction&> started, performed, canceled;

    /// Between these events an action that is under way reads as started, also after it has performed.
    ActionPhase Phase() const { return phase; }
    Vec2 Value() const { return value; }  ///< Of its most deflected control; 0 while its map is disabled.
    float Axis() const { return value.x; }
    bool Held() const { return held; }
    bool PerformedNow() const;                             ///< In this frame, also when it is over again.
    const Device* ActiveDevice() const { return device; }  ///< The one that drove it last.

private:
    friend class ActionMap;
    enum Direction { Left, Right, Down, Up, Whole };
    struct Part {
        FoundControl found;
        Direction direction;
        bool isLeftOut = false;
        bool Counts() const;
        bool Held() const;
        Vec2 Value() const;
    };
    struct Source {
        std::vector<Part> parts;
        bool isAnalogue = false, hasDeadZone = false;
        bool isStale = false;  // held since before its map was enabled

        bool Changed() const;
        bool Held() const;
        Vec2 Value() const;
    };

    void Bind(std::string_view input);
    void Enable();
    void Disable();
    void Update();
    void PassOn();
    void Follow();
    void Press(bool isHeld);
    void EndSlowTap();
    void Tell(ActionPhase, ActionPhase after);

    std::vector<Source> sources;
    std::size_t driver = 0;
    const Device* device = nullptr;
    Vec2 value;
    bool held = false;
    double pressedAt = 0;
    std::uint64_t performedIn = 0;  // frame
    ActionPhase phase = ActionPhase::Waiting;
    DESCRIBE(InputAction, (), (name, kind, interaction))
};

/// Tells every phase of every action. What follows the player's device listens here.
inline StaticEvent<const InputAction&> actionChanged;

/// Actions that are enabled together: of a panel, of the camera.
class ActionMap {
public:
    /// The ways in which an action can be done. As data:
    ///     "<Keyboard>/tab"                                   one control; see FindControls
    ///     "<Gamepad>/leftStick deadzone"                     lengths from 0.125 to 0.925 become 0 to 1
    ///     "negative=<Keyboard>/q positive=<Keyboard>/e"      -1 or 1; both together are 0
    ///     "up=<Keyboard>/w down=... left=... right=..."      a direction of length 1, or of any after "analogue"
    struct Binding {
        std::string action;
        std::vector<std::string> inputs;
        DESCRIBE(Binding, (), (action, inputs))
    };
    std::string name;
    std::vector<InputAction> actions;
    std::vector<Binding> bindings;

    void Enable();
    void Disable();  ///< Cancels what is under way.
    bool Enabled() const;
    InputAction& operator[](std::string_view action);  ///< Throws where there is none.

    // For the input step.
    static void TakeUpNewOnes();  ///< Values read what is held already.
    static void TellChanges();    ///< After a report.
    static void EndSlowTaps();

private:
    friend class ActionAsset;
    void Bind();
    void UseOnly(const std::vector<const Device*>&);  // none: all
    bool isNew = false;                               // enabled since the last report
    DESCRIBE(ActionMap, (), (name, actions, bindings))
};

/// Devices that one player uses together.
struct ControlScheme {
    std::string name;
    std::vector<std::string> devices;  ///< "<Keyboard>", "<Mouse>"
    DESCRIBE(ControlScheme, (), (name, devices))
};

/// The controls of the game as data.
class ActionAsset : public DataAsset {
public:
    std::vector<ActionMap> maps;
    std::vector<ControlScheme> controlSchemes;

    void Enable();
    void Disable();
    ActionMap& operator[](std::string_view map);       ///< Throws where there is none.
    InputAction* FindAction(std::string_view action);  ///< "Back" or "UI/Back"; none if there is none.
    void UseScheme(std::string_view name);             ///< Leaves out all other devices. "": all count, as at first.
    void OnLoad() override;
    DESCRIBE(ActionAsset, (DataAsset), (maps, controlSchemes))
};

}  // namespace engine
