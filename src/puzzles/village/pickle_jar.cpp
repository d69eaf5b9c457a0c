#include "puzzles/village/pickle_jar.h"

#include "achievements/achievement_manager.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"

namespace Puzzle {

// ---- a place --------------------------------------------------------------------------------------------------------

void PickleItem::Show(std::shared_ptr<engine::Sprite> sprite, float fadeInTime) {
    object().SetActive(true);
    spriteRenderer->sprite = sprite;
    Fade(0, 1, fadeInTime);
}
void PickleItem::Hide(float fadeOutTime) { Fade(1, 0, fadeOutTime); }

/// One timer a picture: the last one of a wrong set is shown and hidden in one call.
void PickleItem::Fade(float from, float to, float time) {
    auto follow = [=, this](float passed, float sum) {
        SetAlpha(engine::Lerp(from, to, engine::Fraction(passed, sum)));
        if (to == 0 && passed == sum) object().SetActive(false);
    };
    StaticQvTimeCount::DoQvTimeCount(*this, time, follow, true);
}

void PickleItem::SetUpDefaults() {
    spriteRenderer = object().GetBelow<engine::SpriteRenderer>(engine::Search::All);
    group = object().Get<Sprite2dAnimationAdapterGroup>();
}

// ---- the jar --------------------------------------------------------------------------------------------------------

void PickleJar::OnDropItem(ItemInfo item) {
    items.at(dropScript->AlreadyDropedCount() - 1)->Show(configs.GetSprite(item.itemId()), fadeInTime);
}
void PickleJar::OnRecoverItem(ItemInfo) { items.at(dropScript->AlreadyDropedCount())->Hide(fadeOutTime); }

void PickleJar::HideAll() {
    for (auto& item : items) item->Hide(fadeOutTime);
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
