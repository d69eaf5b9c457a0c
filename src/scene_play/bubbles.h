#pragma once
#include <deque>

#include "engine/render/sprite_renderer.h"
#include "input/press.h"
#include "presentation/animation_player.h"
#include "scene_play/conditions.h"
#include "scene_play/pointer_objects.h"
#include "tool_core/scene/singleton.h"

/// A speech bubble with a small moving picture in it. It hangs where whoever speaks is: the tip of its tail is there.
class Bubble : public Component {
public:
    Ref<QvTool::QvAnim> anim;     ///< Its own: "BubbleEnter" comes and goes, "BubbleEnterStay" stays, "BubbleExit".
    Ref<QvTool::QvAnim> animTip;  ///< The picture's, with a state for each one.
    Ref<Object> follow;
    engine::Vec2 offser;
    bool isOfStory = true;  ///< What it says; false: of a side story.

    void Show(const std::string& tipName, bool isStay);
    void ShowBubble();
    void PlayAnim() { Play("BubbleEnterStay"); }
    void PlayOnce() { Play("BubbleEnter"); }
    void HideAnim();
    void HideAnim(std::function<void()> done);  ///< Tells when it is out of sight, unless it shows something by then.

    void SetFollow(Ref<Object> whom) { follow = whom; }
    void SetOffser(float x, float y) { offser = {x, y}; }
    void SetScale(float);  ///< Below 0 it leans to the other side.
    const std::string& CurTipName() const { return curTipName; }
    Ref<Object> Speaker() const;

    void SetUpDefaults() override;
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    void Play(const std::string& name);
    Ref<engine::SpriteRenderer> Picture() const;  // of the tip
    void PlayTip();
    void Resume();
    void HideDone();
    std::string curAnimName, curTipName;  // a bubble of the scene's own has its tip from there
    std::function<void()> onHideDone;
    DESCRIBE(Bubble, (Component),
             (anim, animTip, follow, offser, curTipName, ShowBubble, PlayAnim, PlayOnce, (void())HideAnim, SetFollow,
              SetScale, HideDone))
};

/// The paper of a bubble: whatever is given to it, or told by a tap, whoever speaks gets.
class BubblePaper : public InputBase,
                    public engine::DropHandler,
                    public engine::PointerDownHandler,
                    public GameInput::Refuser {
public:
    Ref<Bubble> bubble;
    void OnPointerClick() override;
    void HandleDrop(engine::PointerEvent&) override;
    void HandlePointerDown(engine::PointerEvent&) override;
    bool IsOffered() const override;
    void Refuse() override;

private:
    std::vector<Ref<InputBase>> Takers() const;  ///< Each is a DropHandler.
    DESCRIBE(BubblePaper, (InputBase), (bubble))
};

/// The dots beneath the picture of a wish for several things: one for each, filled once it is done.
///     {"WishDots": {"wishes": {"zhongzi": [{"conditionType": "UseItem", "itemId": "Seed"}, ...]}}}
/// Its object has as many children as the longest wish needs; what fills a dot is the dot's first child.
class WishDots : public Component {
public:
    Ref<Bubble> bubble;
    float distance = 0.3f;
    std::map<std::string, std::vector<ConditionInfo>> wishes;  ///< By the name of their picture.
    void OnLateUpdate() override;
    DESCRIBE(WishDots, (Component), (bubble, distance, wishes))
};

/// Lends a bubble to everybody in the scene who has something to say: one for the story, and one for a side story.
/// If the object that speaks is mirrored, its bubble leans to the other side.
class BubbleManager : public Singleton<BubbleManager> {
public:
    Ref<Bubble> preBubble, preBubble_Side;  ///< The patterns.

    /// A tip that shows already is left as it is; another one takes its place in the same bubble.
    static void ShowBubble(Ref<Object>, const std::string& tipName, engine::Vec2 offset = {}, float scale = 1);
    static void HideBubble(Ref<Object>);
    static void ShowBubble_Side(Ref<Object>, const std::string& tipName, engine::Vec2 offset = {}, float scale = 1);
    static void HideBubble_Side(Ref<Object>);

    /// The pictures of all that the story asks for now, or the side stories.
    static std::vector<Ref<Object>> Wishes(bool ofStory = true);

    void Init() override;
    void GM_ToggleBubbles() { object().SetActive(!object().Active()); }  ///< For testers.

private:
    struct Pool {
        std::deque<Ref<Bubble>> free;             // the one that has rested longest comes first
        std::map<engine::Id, Ref<Bubble>> inUse;  // by whoever speaks
    };
    void Show(Pool&, Ref<Object>, const std::string& tipName, engine::Vec2 offset, float scale);
    void Hide(Pool&, Ref<Object>);
    Ref<Bubble> Take(Pool&);
    Pool main, side;
    std::vector<std::shared_ptr<engine::Sprite>> pictures;  // drawn with the scene, not while somebody plays
    DESCRIBE(BubbleManager, (Singleton<BubbleManager>), (preBubble, preBubble_Side, GM_ToggleBubbles))
};

/// Says one thing when asked to by the scene's wiring.
class BubblePlay : public Component {
public:
    std::string bubbleName;
    Ref<Object> parent;  ///< For authors only.
    void Play();
    DESCRIBE(BubblePlay, (Component), (bubbleName, parent, Play))
};

namespace GameFlow {

/// Hangs a bubble of the scene's own on somebody.
class BubbleSetInfo : public Component {
public:
    Ref<Bubble> bubble;
    Ref<Object> target;
    std::string followName;  ///< Whoever is registered under this name comes first.
    engine::Vec2 offser{-0.5f, 1.71f};
    float scale = 1;
    void SetUpDefaults() override;
    void OnCreate() override;
    DESCRIBE(BubbleSetInfo, (Component), (bubble, target, followName, offser, scale))
};

}  // namespace GameFlow
