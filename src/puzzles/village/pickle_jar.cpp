/*
 * Mirrors in pictures what a Flow_OnDropItems holds, with that script's own count choosing the
 * place to fill or empty. Drops fade a picture in and recoveries fade one out, while a wrong set
 * stays visible for wrongTime before it fades.
 */
#include "puzzles/village/pickle_jar.h"

#include "achievements/achievement_manager.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "puzzles/framework/panel.h"
#include "tool_core/time/game_clock.h"

namespace Puzzle {

// ---- a place --------------------------------------------------------------------------------------------------------

void PickleItem::Show(std::shared_ptr<engine::Sprite> sprite, float fadeInTime) {
    object().SetActive(true);
    spriteRenderer->sprite = sprite;
    Fade(0, 1, fadeInTime);
}
void PickleItem::Hide(float fadeOutTime, float delay) { Fade(1, 0, fadeOutTime, delay); }

/// One timer a picture: the last one of a wrong set is shown and hidden in one call.
void PickleItem::Fade(float from, float to, float time, float delay) {
    // The timer runs for delay plus fade, and alpha stands at its start value until the delay is
    // over. With a delay of 1.4 and a fade of 0.2, the picture is half gone at 1.5 seconds.
    auto follow = [=, this](float passed, float sum) {
        SetAlpha(engine::Lerp(from, to, engine::Fraction(std::max(passed - delay, 0.0f), time)));
        if (to == 0 && passed == sum) object().SetActive(false);
    };
    StaticQvTimeCount::DoQvTimeCount(*this, delay + time, follow, true);
}

void PickleItem::SetUpDefaults() {
    spriteRenderer = object().GetBelow<engine::SpriteRenderer>(engine::Search::All);
    group = object().Get<Sprite2dAnimationAdapterGroup>();
}

// ---- the jar --------------------------------------------------------------------------------------------------------

void PickleJar::OnDropItem(ItemInfo item) {
    // The thing has to be counted already: the first drop makes the count 1 and fills place 0.
    items.at(dropScript->AlreadyDropedCount() - 1)->Show(configs.GetSprite(item.itemId()), fadeInTime);
}
// Here the count has to be down already: from 3 to 2, and place 2 is the one left empty.
void PickleJar::OnRecoverItem(ItemInfo) { items.at(dropScript->AlreadyDropedCount())->Hide(fadeOutTime); }

void PickleJar::HideAll() {
    for (auto& item : items) item->Hide(fadeOutTime, wrongTime);
}

void PickleJar::OnFailed() {
    failedCount++;
    // Pictures are compared, not ids, so two ids with the same sprite pass as equal.
    for (std::size_t i = 0; i < std::min(items.size(), dropScript->itemInfos.size()); i++)
        if (items[i]->spriteRenderer->sprite != configs.GetSprite(dropScript->itemInfos[i].itemId()))
            return PuzzlePanelBase::ShowReason(items[i]->object());
}

void PickleJar::OnFinished() {
    auto* achievement = QvSystem::AchievementManager::instance()->GetAchievement(achievementId);
    if (achievement && failedCount == 0 && achCondition.IsReached())
        achievement->CheckCountLessThanOrEqual(failedCount);
}

void PickleJar::SetUpDefaults() {
    items = object().GetAllInChildren<PickleItem>();
    dropScript = object().Get<Flow_OnDropItems>();
}

REGISTER(Puzzle::PickleItem)
REGISTER(Puzzle::PickleJar)

}  // namespace Puzzle
