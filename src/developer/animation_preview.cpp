#include "engine/animation/animator.h"
#include "engine/names/register.h"
#include "engine/ui/hit_test.h"
#include "input/input.h"
#include "tool_core/pools/component_pool.h"
#include "tool_core/scene/singleton.h"
#include "ui/buttons.h"

/// Plays one state of the figure.
class UIBtnAnimPreview : public QvTool::UIButtonBase {
public:
    std::string curStateName;
    Ref<engine::Text> txtName;
    void Init(const std::string& n, const std::string& desc) {
        curStateName = n;
        txtName->text = desc.empty() ? n : desc;
    }
    void OnClick() override;
    DESCRIBE(UIBtnAnimPreview, (UIButtonBase), (curStateName, txtName))
};

/// Shows what a figure can do: that of the scene which was touched last, with a button for each of its states.
class UIAnimPreviewCtrl : public Singleton<UIAnimPreviewCtrl> {
public:
    Ref<engine::Animator> animator;
    int layerIndex = 0;
    Ref<engine::Text> txtSliderCross;
    Ref<UIBtnAnimPreview> btn01;     ///< The pattern of all of them.
    bool crossMode = true;           ///< The states lead over into each other.
    float curCrossFadeParam = 0.2f;  ///< For how much of the next one.
    Event<std::string> onFigure;     ///< Its name.

    void BtnPlay(const std::string& name) {
        if (!animator) return;
        crossMode ? animator->CrossFade(name, curCrossFadeParam, layerIndex) : animator->Play(name, 0, 0);
    }
    void OnModeChange(bool cross) { crossMode = cross; }
    void OnCrossSliderValue(float value) {
        curCrossFadeParam = value;
        txtSliderCross->text = fmt::format("{:.2f}", value);
    }
    void OnUpdate() override {
        auto* touch = QvTool::Input::GetTouch(0);
        if (touch && touch->phase == engine::TouchPhase::Began) return LookAt(touch->position.value);
        if (QvTool::Input::GetMouseButtonDown(0)) LookAt(QvTool::Input::mousePosition());
    }

private:
    void LookAt(engine::Vec2 place) {
        auto hits = engine::HitTest(place);
        if (hits.empty() || !hits.front().camera) return;  // a canvas lies over the scene there
        auto figure = hits.front().object->GetAbove<engine::Animator>();
        if (!figure) figure = hits.front().object->GetBelow<engine::Animator>();
        if (figure && figure != animator) SetFigure(figure);
    }
    void SetFigure(Ref<engine::Animator> figure) {
        animator = figure;
        buttons.item01 = btn01;
        buttons.HideAll();
        for (auto& state : figure->states) buttons.GetNextItem()->Init(state.name, "");
        onFigure.Raise(figure->object().name);
    }
    QvTool::ComponentPool<UIBtnAnimPreview> buttons;
    DESCRIBE(UIAnimPreviewCtrl, (Singleton<UIAnimPreviewCtrl>),
             (animator, layerIndex, txtSliderCross, btn01, crossMode, curCrossFadeParam, onFigure, BtnPlay,
              OnModeChange, OnCrossSliderValue))
};

void UIBtnAnimPreview::OnClick() { UIAnimPreviewCtrl::instance()->BtnPlay(curStateName); }

REGISTER(UIBtnAnimPreview)
REGISTER(UIAnimPreviewCtrl)
