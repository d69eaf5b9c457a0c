#pragma once
#include <set>

#include "engine/machine/machine.h"
#include "engine/ui/ui_rect.h"
#include "tool_core/scene/singleton.h"

namespace GameFlow {

struct ById {
    bool operator()(const Ref<Object>& a, const Ref<Object>& b) const { return a.id() < b.id(); }
};
using Places = std::set<Ref<Object>, ById>;

/// Something that there is to do at its place, as long as it is on. Nobody sees it: the rules below say when the player
/// gets help. They find by themselves only things that are brought; what a wish wants tapped needs one of these:
///     {"from": "spring/cover", "children": [{"from": "season/something-to-find"}],
///      "parts": [{"CountItem": {"key": "M_Reeds1", "deactGoOnFinished": "Something to find"}}]}
/// spring/open-step switches one on and off by conditions.
class Calls : public Component {
public:
    bool isOpen = false;  ///< It lies there for everybody to see, as a token does; else one has to think of it.
    Event<> onGlint;      ///< The player has been shown this place, because he didn't come by himself.

    static inline StaticEvent<> onChange;  ///< One has come or gone.
    static Places Now(bool isOpen);
    static Places Open();  ///< These, and all that the story's people wish for.

    void OnEnable() override;
    void OnDisable() override;

private:
    static inline std::vector<Ref<Calls>> all;
    DESCRIBE(Calls, (Component), (isOpen, onGlint))
};

/// What glints to guide the player ends as soon as he gets on: it is sent DONE.
void EndWithNextStep(engine::Machine& guide);

/// All help beside the lantern. One clock counts the seconds since the player has found or given something, or has read
/// a hint, or since a step has begun or ended; it rests while the display is away.
///
///     seconds   open                                            hidden
///        20                                                     in sight for as long, in a cover that is open or has
///                                                               shown it: it glints
///        30     one that he hasn't seen yet, or a token that
///               alone is left, and none in sight: the arrow
///               leads to the nearest such
///        45     somebody in sight wishes for what he has:
///               the wish glints, the thing shakes in the bar
///        90     somebody elsewhere does, or a token lies        in sight: its place glints
///               there: the arrow leads there, before all else
///       150                                                     none in sight: the arrow leads there
///
/// Open is whoever wishes, and what `isOpen` says so of. Hidden is all else: what an open wish takes and the player
/// lacks, what a running hint names, and steps. What side stories wish for glints, too, but no arrow leads there. None
/// leads away from what can be taken or given here. Places glint for a while, one at a time, the next 20 seconds later.
class WayToCalls : public Singleton<WayToCalls> {
public:
    Ref<engine::UIRect> arrow;   ///< Keeps to the window's edge, where no button lies. A tap on it calls Go.
    Ref<Object> direction;       ///< Its part that turns; it points to the right.
    Ref<engine::Machine> guide;  ///< Template: in "Begin" the view goes where it stands, in "There" it glints.

    void Go();     ///< Where the arrow points. Whoever carries something takes it along.
    void Hurry();  ///< The player touches what only waits for other wishes: help that comes after 45 seconds comes now.
    void Init() override;
    void OnLateUpdate() override;

private:
    void LookAround(float time);
    void Glint(const Places&);
    void Guide(Object& place, std::string_view state);
    void Choose(const Places& ways);
    void ShowArrow();

    float calm = 0;                           // seconds since the player has got on
    float nextGlint = 0;                      // on the same clock
    float sinceLook = 0;                      // who asks for what isn't worth asking in every frame
    std::map<Ref<Object>, float, ById> seen;  // seconds for which each open or uncovered one was in the picture
    Ref<Object> target;                       // of the arrow
    Ref<Object> guided;                       // where it glints, or did last
    Ref<engine::Machine> ownGuide;
    DESCRIBE(WayToCalls, (Singleton<WayToCalls>), (arrow, direction, guide, Go, Hurry))
};

}  // namespace GameFlow
