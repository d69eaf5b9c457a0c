#pragma once
#include "engine/machine/machine.h"
#include "engine/ui/ui_rect.h"
#include "tool_core/scene/singleton.h"

namespace GameFlow {

/// What is open in a season scene calls from its place: it glitters as long as it is on. Put it on particles:
///     {"GameFlow.Calls": {"after": 15}}
class Calls : public Component {
public:
    float after = 0;             ///< It keeps quiet for so many seconds.
    bool comesIntoView = false;  ///< The view goes there if it appears while the player looks elsewhere.

    static std::vector<Ref<Object>> Now();  ///< All that call, and the wishes of the story.

    void OnEnable() override;
    void OnDisable() override;

private:
    Routine Begin();
    bool isCalling = false;
    static inline std::vector<Ref<Calls>> all;
    DESCRIBE(Calls, (Component), (after, comesIntoView))
};

/// An arrow at the edge of the view, for whoever sees nothing that calls: it points to what is nearest, and a tap on it
/// leads there. It leads nobody past a thing that somebody wishes for: that glints after a while instead.
class WayToCalls : public Singleton<WayToCalls> {
public:
    Ref<engine::UIRect> view;    ///< What the display leaves free of the window.
    Ref<Object> arrow;           ///< Points to the right.
    Ref<engine::Machine> guide;  ///< Template: in "Begin" the view goes where it stands, in "There" it glints.
    float patience = 8;          ///< Seconds before it comes. It is in nobody's way while he looks around.
    float searchTime = 16;       ///< Seconds before a thing glints that lies in sight.

    bool Shows(const Object& thing) const { return PartOfWay(thing) >= 1; }
    void Lead(const Object& thing) { Guide(thing, "Begin"); }
    void Go();  ///< Where the arrow points.
    void OnLateUpdate() override;

private:
    float PartOfWay(const Object& thing, float margin = 0) const;
    Ref<Object> Nearest() const;
    Ref<Object> ToFindHere() const;
    void Guide(const Object& thing, std::string_view state);
    Ref<engine::Machine> ownGuide;
    Ref<Object> target;
    float alone = 0;  // seconds since something that calls was in sight
    float rest = 0;   // seconds since the view has moved
    engine::Vec3 viewedFrom;
    DESCRIBE(WayToCalls, (Singleton<WayToCalls>), (view, arrow, guide, patience, searchTime, Go))
};

/// Where the view has to stand so that whatever this hangs on is clear of the display. Most of the village stays in sight
/// as well: it moves up or down only as far as it must.
class ViewOfPlace : public Component {
public:
    void Aim();
    DESCRIBE(ViewOfPlace, (Component), (Aim))
};

}  // namespace GameFlow
