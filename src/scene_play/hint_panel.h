#pragma once
#include "engine/animation/animator.h"
#include "engine/text/text.h"
#include "scene_play/hints.h"

namespace GameFlow {

/// The window with all hints that are revealed, and the time until the next line.
class UIHintPanel : public Singleton<UIHintPanel> {
public:
    std::string head;  ///< Stands before every line.
    Ref<engine::Text> txtHint;
    Ref<Object> goTimer;  ///< Shows while another line is to come.
    Ref<engine::Text> txtTimerNext;
    Ref<engine::Animator> animTimer;  ///< Plays "Play" when the time first moves.

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void ShowLines(const HintManager::Lines&);
    int listening = 0;
    std::string refreshTimer;  // as it stood when the window opened
    bool needRefresh = false;
    DESCRIBE(UIHintPanel, (Singleton<UIHintPanel>), (head, txtHint, goTimer, txtTimerNext, animTimer))
};

}  // namespace GameFlow
