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

    static std::vector<Ref<Object>> Steps();  ///< All that call.
    static std::vector<Ref<Object>> Now();    ///< They, and the wishes of the story.

    void OnEnable() override;
    void OnDisable() override;

private:
    Routine Begin();
    bool isCalling = false;
    static inline std::vector<Ref<Calls>> all;
    DESCRIBE(Calls, (Component), (after, comesIntoView))
};

/// For whoever sees nothing that calls, an arrow at the edge of the view: it points to what is nearest, and a tap on it
/// leads there. What lies in sight glints instead, once the player has done nothing for a while:
///     a wish, if he has what it asks for; then that shakes in his bar, too, and nothing leads away,
///     else what somebody wishes for, or what calls.
/// If he leaves it alone, the arrow comes for what else there is to do.
/// What calls from behind the display is freed by the view, once.
class WayToCalls : public Singleton<WayToCalls> {
public:
    Ref<engine::UIRect> view;                 ///< Around it there is room for the display; the arrow keeps inside.
    std::vector<Ref<engine::UIRect>> covers;  ///< Where the display lies over the scene.
    Ref<Object> arrow;                        ///< Points to the right.
    Ref<engine::Machine> guide;  ///< Template: in "Begin" the view goes where it stands, in "There" it glints.
    float patience = 8;          ///< Seconds before it comes. It is in nobody's way while he looks around.
    float searchTime = 16;       ///< Seconds without a deed before a thing glints that lies in sight.

    /// In the window, so far from its edge in parts of its height, and not behind the display.
    bool Shows(const Object& thing, float margin = 0.033f) const;
    void Lead(Object& thing) { Guide(thing, "Begin"); }
    void Go();  ///< Where the arrow points.
    /// From under the display, towards the middle; all in pixels.
    engine::Vec2 WayOut(engine::Rect place, bool alsoOfArrow = false) const;
    void Init() override;
    void OnLateUpdate() override;

private:
    float PartOfWay(const Object& thing, float margin = 0) const;
    /// Whoever leaves alone what glints here may look for something else.
    bool HasSeenGlints() const { return rest > searchTime * 1.5f; }
    std::vector<Ref<Object>> Callers() const;
    Ref<Object> Nearest() const;
    std::vector<Ref<Object>> InSight(std::vector<Ref<Object>>) const;
    Ref<Object> ToFindHere() const;
    void FreeFromDisplay();
    void Glint(const std::vector<Ref<Object>>&);  ///< The first of them.
    void Guide(Object& thing, std::string_view state);
    Ref<engine::Machine> ownGuide;
    Ref<Object> guided;  // what it is at
    Ref<Object> target;
    float sinceLook = 1;  // seconds: who asks for what isn't worth asking in every frame
    float alone = 0;      // seconds since something that calls was in sight
    float rest = 0;       // seconds since the view has moved, or the player has done anything for the story
    float idle = 0;       // seconds since the player has done anything for the story
    std::set<engine::Id> freed;
    engine::Vec3 viewedFrom;
    DESCRIBE(WayToCalls, (Singleton<WayToCalls>), (view, covers, arrow, guide, patience, searchTime, Go))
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
/// display would cover it or the window's edge would cut it off.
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
