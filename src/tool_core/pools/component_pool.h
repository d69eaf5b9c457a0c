#pragma once
#include <limits>
#include <span>

#include "engine/data/log.h"
#include "engine/names/type.h"
#include "engine/object/world.h"
#include "tool_core/lists.h"
#include "tool_core/tools.h"

namespace QvTool {

/// Copies of one item of the scene, handed out by index: tiles, slots, pages. The ones in use always come first, so
/// layouts show them in the order in which they were handed out. Hidden ones wait for their next use.
///     class ItemBar : public Component { MonoPool<ItemSlot> slots; ... };
///     {"ItemBar": {"slots": {"item01": "Slot"}}}
template<class T>
class ComponentPool {
public:
    Ref<T> item01;                ///< The pattern; it stands in the scene.
    bool useSource = true;        ///< Whether the pattern itself is handed out, as item 0.
    std::vector<Ref<T>> curList;  ///< All items so far.
    int lastIndex = -1;           ///< Up to here they are in use.

    virtual ~ComponentPool() = default;
    virtual bool UseSource() const { return useSource; }
    bool IsTemplateItem() const { return !UseSource(); }  ///< Whether the pattern only serves for copies.
    void SetUseSource(bool use) { useSource = use; }
    virtual void OnCreateItem(const Ref<T>&) {}  ///< Once for each item that the pool takes on.

    Ref<Object> Parent() const { return item01 ? item01->object().Parent() : nullptr; }
    int CurSpawnCount() const { return lastIndex + 1; }
    int Count() const { return int(curList.size()); }
    bool HasActivedObj() const { return lastIndex >= 0; }

    // ---- handing out ----

    Ref<T> GetItemSafe(int index) const {
        return index >= 0 && index < Count() ? curList[std::size_t(index)] : nullptr;
    }
    Ref<T> GetItem(int index, bool setAct = true) {  ///< Makes as many as it takes.
        if (UseSource() && curList.empty()) Take(item01);
        while (index >= Count()) Take(QvTool::QvExtension::Clone(item01));
        auto item = curList.at(std::size_t(index));
        lastIndex = std::max(lastIndex, index);
        if (setAct) QvExtension::SetActive(item, true);
        return item;
    }
    Ref<T> GetNextItem(bool setAct = true) { return GetItem(lastIndex + 1, setAct); }

    // ---- taking back: the count comes first, since an item that is switched off may return itself ----

    void HideAll() { HideAfter(0); }
    void HideAfter(int index) {
        index = std::max(index, 0);
        lastIndex = index - 1;
        if (index < Count()) QvExtension::SetActive(std::vector(curList.begin() + index, curList.end()), false);
    }
    virtual void HideLastItem() {
        if (lastIndex >= 0 && lastIndex < Count()) QvExtension::SetActive(curList[std::size_t(lastIndex--)], false);
    }
    virtual void HideItem(Ref<T> item) {
        DespawnItem(item);
        QvExtension::SetActive(item, false);
    }
    virtual void DespawnItem(Ref<T> item) {  ///< To the spare ones, without switching it off.
        int place = IndexOf(item);
        if (place < 0) return engine::LogInfo(fmt::format("回收失败 {} 不包含 ", lastIndex), item);
        if (place > lastIndex) return engine::LogInfo(fmt::format("回收失败 {} - {}", place, lastIndex));
        lastIndex--;
        QvExtension::MoveToLast(curList, item);
        item->object().SetSiblingIndex(std::numeric_limits<int>::max());
    }

    virtual void DestroyItem(Ref<T> item) {  ///< The pattern is only switched off.
        int place = IndexOf(item);
        if (place < 0) return;
        if (place <= lastIndex) lastIndex--;
        curList.erase(curList.begin() + place);
        End(item);
    }
    virtual void DestroyItem(int index) {  ///< Item 0 stays.
        if (index >= 1) DestroyItem(GetItemSafe(index));
    }
    virtual void DestroyAll() {
        lastIndex = -1;
        for (auto& item : std::exchange(curList, {})) End(item);
    }

    // ---- looking ----

    Ref<T> GetLastItem() const { return GetItemSafe(Count() - 1); }
    Ref<T> GetCenterItem() const { return GetItemSafe(lastIndex / 2); }
    int IndexOf(const Ref<T>& item) const { return item ? QvExtension::IndexOf(curList, item) : -1; }
    std::vector<Ref<T>> GetActiveList() const {
        auto active = curList;
        std::erase_if(active, [](auto& item) { return !item || !item->object().ActiveInScene(); });
        return active;
    }
    Ref<T> GetRecentItem(engine::Vec3 worldPos) const {  ///< The nearest in use.
        auto nearest = GetItemSafe(0);
        if (!nearest) return {};
        auto distance = [&](auto& item) { return Distance(item->object().Position(), worldPos); };
        for (auto& item : std::span(curList).subspan(1)) {
            if (!item || !item->object().Active()) break;
            if (distance(item) < distance(nearest)) nearest = item;
        }
        return nearest;
    }

    void Walk(engine::Archive& archive) {
        using engine::Named;
        WalkMembers(archive, Named{"item01", item01}, Named{"useSource", useSource}, Named{"curList", curList},
                    Named{"lastIndex", lastIndex});
    }

private:
    void Take(Ref<T> item) {
        OnCreateItem(item);
        curList.push_back(item);
    }
    void End(const Ref<T>& item) {
        if (!item) return;
        item == item01 ? QvExtension::SetActive(item, false) : engine::world.Destroy(item->object());
    }
};

/// A pool as a field of a panel or controller.
template<class T>
using MonoPool = ComponentPool<T>;

class DeactivePool;

/// An effect that ends by switching itself off, and so returns to its pool.
class DeactivePoolItem : public Component {
public:
    void Init(DeactivePool* itsPool) { pool = itsPool; }
    void OnDisable() override;

private:
    friend class DeactivePool;
    DeactivePool* pool = nullptr;  // which lets go of its items when it ends
    DESCRIBE(DeactivePoolItem, (Component), ())
};

/// Its pattern is never handed out.
class DeactivePool : public ComponentPool<DeactivePoolItem> {
public:
    ~DeactivePool() override;
    bool UseSource() const override { return false; }
    void OnCreateItem(const Ref<DeactivePoolItem>& item) override { item->Init(this); }
};

}  // namespace QvTool
