#pragma once
#include "engine/render/sprite_renderer.h"
#include "tool_core/scene/singleton.h"

namespace GameFlow {

/// Lower on the screen is further in front. A scene has one, and each thing that stands in it one of the components
/// below: its sorting order follows from its height, in the first frame and whenever it has moved up or down.
///     {"GameFlow.OrderLayerManager": {"layerParam": 100}}
class OrderLayerManager : public Singleton<OrderLayerManager> {
public:
    int layerParam = 1000;        ///< Orders to a unit of height.
    bool targetLayerOnly = true;  ///< Things on other sorting layers than these keep the order that they were given.
    std::vector<std::string> changeLayerName{"Default", "Sky"};
    int yOffset = 0;  ///< Units.

    static bool NeedChange(Ref<engine::SortingGroup>);
    static bool NeedChange(Ref<engine::SpriteRenderer>);
    static void SetOrder(Ref<engine::SortingGroup>, int offset);
    static void SetOrder(Ref<engine::SpriteRenderer>, int offset);

private:
    template<class T>
    static bool Sorts(Ref<T> target);
    template<class T>
    static void Sort(Ref<T> target, int offset);
    DESCRIBE(OrderLayerManager, (Singleton<OrderLayerManager>), (layerParam, targetLayerOnly, changeLayerName, yOffset))
};

/// Sorts one picture.
class OrderLayerSpriteRen : public Component {
public:
    Ref<engine::SpriteRenderer> spriteRenderer;  ///< By default its own.
    int frameUpdate = 10;                        ///< Looks at the height every so many frames. 0: only at first.
    int offset = 0;                              ///< Greater: further in front than its height says.
    float prePosY = 0;

    void RefreshOrder();
    void SetUpdate(int frame) { frameUpdate = frame; }

    void OnFirstFrame() override;
    void OnUpdate() override;
    DESCRIBE(OrderLayerSpriteRen, (Component), (spriteRenderer, frameUpdate, offset, prePosY, RefreshOrder, SetUpdate))
};

/// Sorts several pictures, each by its own height.
class OrderLayerSprRens : public Component {
public:
    std::vector<Ref<engine::SpriteRenderer>> spriteRens;  ///< By default those of its object and below.
    int offset = 0;
    int frameUpdate = 0;

    void Refresh();

    void SetUpDefaults() override;
    void OnFirstFrame() override { Refresh(); }
    void OnUpdate() override;
    DESCRIBE(OrderLayerSprRens, (Component), (spriteRens, offset, frameUpdate, Refresh))
};

/// Sorts a group of pictures that belong together, like the parts of a puppet.
class OrderLayerTarget : public Component {
public:
    Ref<engine::SortingGroup> sortingGroup;  ///< By default its own.
    int frameUpdate = 0;
    int offset = 0;
    float prePosY = 0;

    void RefreshOrder();
    void SetUpdate(int frame) { frameUpdate = frame; }
    static Ref<OrderLayerTarget> Add(Ref<Object>);  ///< For the nearest group at it or above. None, if there is none.
    static Ref<OrderLayerTarget> Add(Ref<engine::SortingGroup>);

    void OnFirstFrame() override;
    void OnUpdate() override;
    DESCRIBE(OrderLayerTarget, (Component), (sortingGroup, frameUpdate, offset, prePosY, RefreshOrder, SetUpdate))
};

}  // namespace GameFlow

/// Sorts its group right next to another one: in front of it while it stands lower, else behind it. Needs no manager.
class Sprite2dAutoSortGroup : public Component {
public:
    Ref<engine::SortingGroup> target;
    Ref<engine::SortingGroup> mySortGroup;  ///< By default its own.
    void OnFirstFrame() override;
    void OnLateUpdate() override;
    DESCRIBE(Sprite2dAutoSortGroup, (Component), (target, mySortGroup))
};
