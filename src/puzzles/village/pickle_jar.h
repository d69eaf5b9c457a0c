#pragma once
#include "presentation/alpha_groups.h"
#include "scene_play/conditions.h"
#include "scene_play/drop_sets.h"

/// A jar in which one sees what has been put into it. The things are taken and judged by a Flow_OnDropItems; this shows
/// them, once that is wired to it. A wrong set goes back to the player all at once, so HideAll has to hear of it, too:
///     {"Flow_OnDropItems": {"itemInfos": [{"collectionId": "Mooli"}, {"collectionId": "Pear"}],
///                           "eventOnDrop": [{"on": "Jar", "call": "OnDropItem"}],
///                           "eventOnRecover": [{"on": "Jar", "call": "OnRecoverItem"}],
///                           "eventOnDropFailed": [{"on": "Jar", "call": "OnFailed"},
///                                                 {"on": "Jar", "call": "HideAll"}]}}
namespace Puzzle {

/// One place in the jar, and the picture of what lies there.
class PickleItem : public Component {
public:
    Ref<engine::SpriteRenderer> spriteRenderer;
    Ref<Sprite2dAnimationAdapterGroup> group;

    void Show(std::shared_ptr<engine::Sprite>, float fadeInTime);
    void Hide(float fadeOutTime, float delay = 0);
    void SetAlpha(float alpha) { group->SetAlpha(alpha); }
    void SetUpDefaults() override;

private:
    void Fade(float from, float to, float time, float delay = 0);
    DESCRIBE(PickleItem, (Component), (spriteRenderer, group))
};

class PickleJar : public Component {
public:
    struct Id_Sprite {
        std::string itemId;
        std::shared_ptr<engine::Sprite> sprite;
        DESCRIBE(Id_Sprite, (), (itemId, sprite))
    };
    struct TableId_Sprite : QvTool::DataTable<Id_Sprite> {
        std::shared_ptr<engine::Sprite> GetSprite(const std::string& id) const {
            return First(&Id_Sprite::itemId, id).sprite;
        }
    };

    TableId_Sprite configs;              ///< How things look in the jar.
    std::vector<Ref<PickleItem>> items;  ///< Its places, in the order in which they fill. By default its children.
    Ref<Flow_OnDropItems> dropScript;    ///< Wants no more things than there are places.
    float fadeInTime = 0.2f, fadeOutTime = 0.2f;
    float wrongTime = 1.4f;  ///< So long a wrong set can be seen, and its first wrong layer swells.
    int failedCount = 0;
    std::string achievementId;  ///< Reached at the first try, as long as the condition holds.
    ConditionInfo achCondition;

    void OnDropItem(ItemInfo);
    void OnRecoverItem(ItemInfo);
    void HideAll();
    void OnFailed();
    void OnFinished();
    void SetUpDefaults() override;
    DESCRIBE(PickleJar, (Component),
             (configs, items, dropScript, fadeInTime, fadeOutTime, wrongTime, failedCount, achievementId, achCondition,
              OnDropItem, OnRecoverItem, HideAll, OnFailed, OnFinished))
};

}  // namespace Puzzle
