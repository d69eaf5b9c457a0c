#pragma once
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"

/// What looks different in every new game, and what stands elsewhere at every visit.
namespace GameFlow {

/// Draws an order of numbers for the pictures below. It is part of the player's progress: only a new game draws anew.
/// Its object must be on when the scene opens, or its pictures all show their first.
class RandomListCtrl : public Component {
public:
    std::string listId;
    int count = 5;
    std::vector<int> indexes;  ///< The order: every number below the count, once.

    void OnCreate() override;
    void OnDestroy() override;
    /// The number at a place of the order or, with isIndexOf, the place of a number. 0 if nobody knows.
    static int GetIndex(const std::string& id, int index, bool isIndexOf);

private:
    DESCRIBE(RandomListCtrl, (Component), (listId, count))
};

/// Takes its number from such an order.
class RandomListItem : public Component {
public:
    std::string listId;  ///< Of the order.
    int index = 0;
    bool isIndexOf = false;

    void OnFirstFrame() override { OnIndexRefresh(RandomListCtrl::GetIndex(listId, index, isIndexOf)); }
    virtual void OnIndexRefresh(int) {}

protected:
    using Sprites = std::vector<std::shared_ptr<engine::Sprite>>;
    bool Has(const Sprites&, int number);  ///< Else it says so, and the picture stays.

private:
    DESCRIBE(RandomListItem, (Component), (listId, index, isIndexOf))
};

/// Shows the picture of its number on a canvas.
class RandomListItemImage : public RandomListItem {
public:
    Sprites allSprite;
    Ref<engine::Image> image;  ///< By default the one on its object.

    void SetUpDefaults() override { image = object().Get<engine::Image>(); }
    void OnIndexRefresh(int) override;
    DESCRIBE(RandomListItemImage, (RandomListItem), (allSprite, image))
};

/// Shows it in the scene.
class RandomListItemSprite : public RandomListItem {
public:
    Sprites allSprite;
    Ref<engine::SpriteRenderer> sprRenderer;  ///< By default the one on its object.

    void SetUpDefaults() override { sprRenderer = object().Get<engine::SpriteRenderer>(); }
    void OnIndexRefresh(int) override;
    DESCRIBE(RandomListItemSprite, (RandomListItem), (allSprite, sprRenderer))
};

/// Lets objects trade places, once at every visit.
class RandomPoses : public Component {
public:
    std::vector<Ref<Object>> trans;  ///< By default its object's children.
    bool isWorld = false;            ///< False: places below their own parents.
    void GetChildren();

    void SetUpDefaults() override { GetChildren(); }
    void OnEnable() override;

private:
    bool isDone = false;
    DESCRIBE(RandomPoses, (Component), (trans, isWorld))
};

/// The same for pairs that stay together.
class RandomRowPoses : public Component {
public:
    struct RowTargets {
        Ref<Object> rowLeft, rowRight;
        DESCRIBE(RowTargets, (), (rowLeft, rowRight))
    };
    std::vector<RowTargets> rowTargets;
    void OnEnable() override;

private:
    bool isDone = false;
    DESCRIBE(RandomRowPoses, (Component), (rowTargets))
};

}  // namespace GameFlow
