#include "engine/names/register.h"
#include "scene_play/item_bar.h"

// Small parts that scenes put beside the item bar.

/// A slot that runs down: scenes tell it how far, and it fills a ring or moves a hand.
class UIItem_CountDown : public UIItem {
public:
    Event<float> eventOnPercent;
    Event<float, float> eventOnCurByMax;

    void OnCountDown(float cur, float max) {
        if (max != 0) eventOnPercent.Raise(cur / max);
        eventOnCurByMax.Raise(cur, max);
    }
    DESCRIBE(UIItem_CountDown, (UIItem), (eventOnPercent, eventOnCurByMax, OnCountDown))
};
REGISTER(UIItem_CountDown)
REGISTER(UIUseItemPanel)

namespace GameFlow {

/// Makes the paper under an item's words as wide as these need: the description, if it shows, else the name.
class UIItemDescWidthCtrl : public QvTool::QvRectTransformMono {
public:
    Ref<engine::UIRect> rtName, rtDesc;
    float addWidth = 50;

    void DoRefresh() {
        auto& words = rtDesc && rtDesc->object().ActiveInScene() ? rtDesc : rtName;
        auto size = rectTransform()->Size();
        float width = addWidth + words->Size().x;
        if (std::abs(width - size.x) > 0.01f) rectTransform()->SetSize({width, size.y});
    }
    void OnFirstFrame() override {
        for (auto& area : {rectTransform(), rtName, rtDesc})
            if (area) area->onSizeChange.Add(*this, [this] { DoRefresh(); });
        DoRefresh();
    }
    DESCRIBE(UIItemDescWidthCtrl, (QvRectTransformMono), (rtName, rtDesc, addWidth, DoRefresh))
};
REGISTER(GameFlow::UIItemDescWidthCtrl)

/// While it is on, what was just found is drawn with the rest of the canvas, for example beneath a window.
class SetCollectItemCanvas : public Component {
public:
    void OnEnable() override { UIItemCtrl::SetItemOverrdeSorting(false); }
    void OnDisable() override { UIItemCtrl::SetItemOverrdeSorting(true); }
    DESCRIBE(SetCollectItemCanvas, (Component), ())
};
REGISTER(GameFlow::SetCollectItemCanvas)

}  // namespace GameFlow
