#pragma once
#include "engine/animation/animator.h"
#include "engine/machine/machine.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"
#include "input/input_mode.h"
#include "scene_play/hints.h"
#include "tool_core/pools/component_pool.h"

namespace GameFlow {

/// The picture of a thing that a hint is about, or of a wish. A tap leads the view to it, until it is found.
class UIHintItem : public Component, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    std::string itemMarkId;
    Ref<engine::Image> imgIcon, imgIconPure;  ///< Both show it.
    Ref<Object> goHints, goCollected;         ///< The one until it is found, the other from then on.
    Ref<engine::Button> btnParent;            ///< What a gamepad selects; by default the one on its object.

    void Refresh(const std::string& markId);
    void ShowWish(Object& place, std::shared_ptr<engine::Sprite>);
    bool IsCollected() const;
    void OnClick();

    void SetUpDefaults() override { btnParent = object().Get<engine::Button>(); }
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override { OnClick(); }

private:
    void Show(std::shared_ptr<engine::Sprite>);
    Ref<Flow_CollectItem> item;  // none where the scene doesn't name it
    Ref<Object> wish;
    DESCRIBE(UIHintItem, (Component), (itemMarkId, imgIcon, imgIconPure, goHints, goCollected, btnParent, OnClick))
};

/// The window with all hints that are revealed, and the time until the next line. Lines that name things show their
/// pictures. As long as none has words, it shows who wishes for something. Who plays with a gamepad steps from picture
/// to picture, without a cursor.
class UIHintPanel : public Singleton<UIHintPanel> {
public:
    static constexpr std::string_view MarkIdStartWith = "id:";

    std::string head;  ///< Stands before every line.
    Ref<engine::Text> txtHint;
    Ref<engine::Text> txtHintEn;  ///< The same in another font; may be none.
    Ref<Object> goNone;           ///< Shows until the first line has come.
    Ref<Object> goTimer;          ///< Shows while another line is to come.
    Ref<engine::Text> txtTimerNext;
    Ref<engine::Animator> animTimer;  ///< Plays "Play" when the time first moves.
    QvTool::MonoPool<UIHintItem> itemPool;
    Ref<engine::Text> txtMobileAndMouseHint;   ///< Shows while one of the pictures leads somewhere.
    Ref<engine::Machine> prbFsmCameraCtrller;  ///< Template: where it stands in its state "Begin", there the view goes.

    void OnClickItem(Ref<Flow_CollectItem>);
    void LeadTo(Object& place);

    // For testers: leafs through the hints of all seasons, with all their lines.
    void GM_Next() { ShowAnyHint(1); }
    void GM_Pre() { ShowAnyHint(-1); }

    void OnEnable() override;
    void OnFirstFrame() override { FsmCamera(); }
    void OnUpdate() override;
    void OnDisable() override;

private:
    void ShowLines(const HintManager::Lines&);
    std::vector<std::string> ShowText(const HintManager::Lines&);  // the ids of things whose pictures belong to it
    void ShowAnyHint(int step);
    void ShowPictures(const std::vector<std::string>& markIds);
    void FollowMode(GameInput::InputMode);
    void SelectPicture() const;
    Ref<engine::Machine> FsmCamera();

    Ref<engine::Machine> mFsmCamera;
    int listening = 0, modeListening = 0;
    int gm_IdIndex = -1;
    std::string refreshTimer;  // as it stood when the window opened
    bool needRefresh = false;
    bool needSelection = false;  // the close button comes only after the window
    DESCRIBE(UIHintPanel, (Singleton<UIHintPanel>),
             (head, txtHint, txtHintEn, goNone, goTimer, txtTimerNext, animTimer, itemPool, txtMobileAndMouseHint,
              prbFsmCameraCtrller, GM_Next, GM_Pre))
};

}  // namespace GameFlow
