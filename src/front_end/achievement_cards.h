#pragma once
#include "audio/sound_requests.h"
#include "front_end/achievement_page.h"

namespace QvSystem {

/// A card that slides into the picture, rests there, and slides out again.
class UIAchievementPopItem : public UIAchievementItem {
public:
    static constexpr float enterTime = 0.3f, stayTime = 2, exitTime = 0.8f;  ///< In seconds.
    static constexpr float noticeTime = 0.4f;  ///< It comes unasked: so long, clicks mean what lies beneath it.
    Ref<Object> moveParent;                    ///< What slides.
    Ref<Object> enterPos, exitPos;             ///< Where it rests, and where nobody sees it.
    void Show();
    void Exit();

private:
    enum class Phase { Hidden, Entering, Leaving };
    void Slide(float time, Ref<Object> from, Ref<Object> to, std::function<void()> then);
    Phase phase = Phase::Hidden;
    int visits = 0;
    DESCRIBE(UIAchievementPopItem, (UIAchievementItem), (moveParent, enterPos, exitPos, Exit))
};

/// Shows a card for whatever is achieved. It is made once and goes along from scene to scene.
class UIAchievementPopCtrl : public Component {
public:
    bool allowMutiple = false;  ///< All at once; else they wait for each other.
    QvTool::MonoPool<UIAchievementPopItem> itemPool;
    QvTool::SoundReference popSound;
    static inline Ref<UIAchievementPopCtrl> instance;

    static void Load();
    static void Hide(UIAchievementPopItem&);  ///< A card has slid out.

    void OnCreate() override {
        if (!instance) instance = *this;
    }
    void OnFirstFrame() override;

private:
    void ShowNext();
    std::deque<std::pair<AchievementInfo*, engine::Ticks>> needShow;  // and when each was reached
    bool isShowing = false;
    DESCRIBE(UIAchievementPopCtrl, (Component), (allowMutiple, itemPool, popSound))
};

}  // namespace QvSystem
