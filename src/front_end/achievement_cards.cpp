/*
 * Shows finished achievements as cards that slide in and out. The manager's event puts each one in
 * a queue, and ShowNext takes the first, fills a card from the pool and starts it. The card goes
 * from Hidden to Entering to Leaving by timers, then reports to UIAchievementPopCtrl::Hide, which
 * gives it back to the pool or starts the next in line.
 */
#include "front_end/achievement_cards.h"

#include "audio/sound_manager.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"

namespace QvSystem {

// ---- one card -------------------------------------------------------------------------------------------------------

/// By the game clock, from and to wherever the two are by then.
void UIAchievementPopItem::Slide(float time, Ref<Object> from, Ref<Object> to, std::function<void()> then) {
    // The caller sets the phase before the call, and the slide remembers it. When Exit changes the
    // phase during the entry, the old slide stops moving the card and never reaches its `then`.
    // Half-way through an entry, 0.15 of 0.3 seconds, part is 0.5.
    StaticQvTimeCount::DoQvTimeCount(*this, time, [=, this, during = phase](float passed, float whole) {
        if (phase != during) return;  // sent away while it came
        float part = std::clamp(passed / whole, 0.0f, 1.0f);
        moveParent->SetLocalPosition(engine::LerpUnclamped(from->LocalPosition(), to->LocalPosition(), part));
        if (passed == whole) then();
    });
}

void UIAchievementPopItem::Show() {
    if (phase != Phase::Hidden) return;
    phase = Phase::Entering;
    auto touch = moveParent->GetOrAdd<engine::CanvasGroup>();
    // Cards are used again, so each visit has to begin deaf to the pointer anew.
    touch->takesPointer = false;
    Slide(enterTime, exitPos, enterPos, [this, touch, visit = ++visits] {
        QvTool::QvExtension::LaunchAfterWait(*this, noticeTime, true, [touch] {
            if (touch) touch->takesPointer = true;
        });
        // The number tells visits apart. If a card is sent away early and comes back as visit 2,
        // the timer of visit 1 still fires, finds another number and leaves it alone.
        QvTool::QvExtension::LaunchAfterWait(*this, stayTime, true, [card = Ref(*this), visit] {
            if (card && card->visits == visit) card->Exit();
        });
    });
}
void UIAchievementPopItem::Exit() {
    // Both a click and the timer end up here; whichever comes second finds the card leaving and
    // does nothing.
    if (phase != Phase::Entering) return;
    phase = Phase::Leaving;
    Slide(exitTime, enterPos, exitPos, [this] {
        // Must come before the call below: Hide may show this same card again at once, and Show
        // refuses any phase but Hidden.
        phase = Phase::Hidden;
        UIAchievementPopCtrl::Hide(*this);
    });
}

// ---- all of them ----------------------------------------------------------------------------------------------------

void UIAchievementPopCtrl::Load() {
    if (instance) return;
    auto cards = ResAchievement::PrbPopCtrl();
    if (!cards)
        return engine::LogError(fmt::format("{} names no cards: achievements come without", ResAchievement::PATH));
    engine::world.KeepForEver(*QvTools::AddGameObj(nullptr, cards));
}

void UIAchievementPopCtrl::OnFirstFrame() {
    AchievementManager::onAchievementFinish.Add(*this, [this](AchievementInfo& info) {
        needShow.emplace_back(&info, info.reachTime);
        ShowNext();
    });
}

void UIAchievementPopCtrl::ShowNext() {
    std::erase_if(needShow, [](auto& earned) { return earned.first->reachTime < earned.second; });  // by another player
    // What has to wait stays in the queue until Hide calls again.
    if (needShow.empty() || (isShowing && !allowMutiple)) return;
    auto* info = needShow.front().first;
    needShow.pop_front();
    // One at a time, it is the same card 0 again and again; together, each takes another from the
    // pool.
    auto card = allowMutiple ? itemPool.GetNextItem() : itemPool.GetItem(0);
    card->Refresh(info);
    card->Show();
    isShowing = true;
    // Between two scenes nobody plays a sound.
    if (!popSound.IsNullOrEmpty() && QvTool::SoundManager::HasInstance()) popSound.Play();
}

void UIAchievementPopCtrl::Hide(UIAchievementPopItem& card) {
    if (!instance) return;
    if (instance->allowMutiple) return instance->itemPool.HideItem(card);
    // Cleared first, or ShowNext would return at its test and the queue would stand still.
    instance->isShowing = false;
    instance->ShowNext();
}

REGISTER(QvSystem::UIAchievementPopItem)
REGISTER(QvSystem::UIAchievementPopCtrl)

}  // namespace QvSystem
