#pragma once
#include "engine/render/sprite_renderer.h"
#include "scene_play/item_manager.h"

/// What the scene shows of items that were found or used.
namespace GameFlow {

/// Base of what changes once the player has found enough.
class Item_CollectedBase : public Component {
public:
    int useCount = 1;
    ItemInfo iteminfo;  ///< With a mark of its own only that one counts, otherwise all of its kind.

    void OnFirstFrame() override;
    virtual void OnRefresh(bool isReached) = 0;

private:
    void OnCollected(const ModelCollection*, const std::string& markId);
    DESCRIBE(Item_CollectedBase, (Component), (useCount, iteminfo))
};

/// Shows one thing from then on, and another one until then.
///     {"GameFlow.Item_CollectedViewer": {"iteminfo": {"collectionId": "Shiitake"}, "useCount": 2, "goTarget": "Two"}}
class Item_CollectedViewer : public Item_CollectedBase {
public:
    Ref<Object> goTarget, offGoTarget;
    void OnRefresh(bool isReached) override;
    DESCRIBE(Item_CollectedViewer, (Item_CollectedBase), (goTarget, offGoTarget))
};

/// Base of what changes once the player has used enough, and then for good.
class Item_UsedBase : public Component {
public:
    int useCount = 1;
    ItemInfo iteminfo;

    void OnFirstFrame() override;
    void OnDestroy() override { LogoutEvent(); }
    virtual void OnRefresh(bool isReached) = 0;

private:
    void Check(const ModelCollection*, const std::string& markId);
    void LogoutEvent();
    bool isLoginEvent = false;
    int listening = 0;
    DESCRIBE(Item_UsedBase, (Component), (useCount, iteminfo))
};

class Item_UsedEvent : public Item_UsedBase {
public:
    Event<> onReached;  ///< Also when the scene opens and it was used before.
    void OnRefresh(bool isReached) override {
        if (isReached) onReached.Raise();
    }
    DESCRIBE(Item_UsedEvent, (Item_UsedBase), (onReached))
};

/// Shows one thing while an item lies where it was used, and another one while the player may still bring it. Unlike
/// the others, it also follows an item that comes back to him.
///     {"GameFlow.Item_LaidView": {"iteminfo": {"collectionId": "Feather"}, "goTarget": "Gift", "offGoTarget":
///     "Outline"}}
class Item_LaidView : public Component {
public:
    ItemInfo iteminfo;
    Ref<Object> goTarget, offGoTarget;
    void OnFirstFrame() override;

private:
    void Refresh();
    DESCRIBE(Item_LaidView, (Component), (iteminfo, goTarget, offGoTarget))
};

}  // namespace GameFlow

/// The same as Item_CollectedViewer, for items that were used.
class Item_UsedView : public GameFlow::Item_UsedBase {
public:
    Ref<Object> goTarget, offGoTarget;
    void OnRefresh(bool isReached) override;
    DESCRIBE(Item_UsedView, (GameFlow::Item_UsedBase), (goTarget, offGoTarget))
};

namespace QvTool::Fsm {

/// Also draws the season's icon of that token.
class Item_UsedView_Token : public Item_UsedView {
public:
    Ref<engine::SpriteRenderer> spriteRenderer;  ///< By default the one on its object.

    void SetUpDefaults() override { spriteRenderer = object().Get<engine::SpriteRenderer>(); }
    void OnFirstFrame() override;
    DESCRIBE(Item_UsedView_Token, (Item_UsedView), (spriteRenderer))
};

}  // namespace QvTool::Fsm
