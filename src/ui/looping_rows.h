#pragma once
#include <cmath>

#include "engine/maths/interpolate.h"
#include "engine/ui/layout.h"
#include "engine/ui/pointer_event.h"
#include "tool_core/lists.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/tools.h"

/// A row of slots whose contents go round: what is pushed out at one end comes in again at the other. The slots never
/// move. Each has a child that slides; at the end of a move that child is back, and the data has gone on to other
/// slots.
///     class DigitSlot : public ScrollChildItemOf<DigitSlot> { ... };      shows the data of other slots
///     class DigitRow : public ScrollChildCtrlOf<DigitSlot> { ... };       the row
namespace QvTool {

class ScrollChildCtrlBase : public Component,
                            public engine::BeginDragHandler,
                            public engine::DragHandler,
                            public engine::EndDragHandler {
public:
    bool isHorizontal = true;
    bool isSticky = false;         ///< Let go, it goes on to whole slots. Otherwise it stays as it lies.
    bool ignoreTimeScale = false;  ///< Moves run on the game clock.
    float stickyTime = 0.2f;       ///< Seconds of a move.

    // Along the row, in units of the slots' parent.
    float ElementSize() const { return elementSize; }  ///< From slot to slot.
    float LocalMin() const { return localMin; }        ///< The place of the lowest slot,
    float LocalMax() const { return localMax; }        ///< and of the highest.
    float LimitMin() const { return localMin - elementSize; }
    float LimitMax() const { return localMax + elementSize; }
    float SumLength() const { return localMax + elementSize - localMin; }  ///< Once round.
    bool IsBeginMoveing() const { return isBeginMoveing; }

    void HandleBeginDrag(engine::PointerEvent& event) override { OnBeginDrag(event.position); }
    void HandleDrag(engine::PointerEvent& event) override { OnDrag(event.position); }
    void HandleEndDrag(engine::PointerEvent& event) override { OnEndDrag(event.position); }
    // In window pixels.
    virtual void OnBeginDrag(engine::Vec2 position) = 0;
    virtual void OnDrag(engine::Vec2 position) = 0;
    virtual void OnEndDrag(engine::Vec2 position) = 0;

    float Along(engine::Vec3 v) const { return isHorizontal ? v.x : v.y; }

protected:
    float elementSize = 0, localMin = 0, localMax = 0;
    bool isBeginMoveing = false;  // a drag or a move is under way
    DESCRIBE(ScrollChildCtrlBase, (Component), (isHorizontal, isSticky, ignoreTimeScale, stickyTime))
};

class ScrollChildItemBase : public Component {
public:
    Ref<ScrollChildCtrlBase> scrollCtrl;
    Ref<engine::UIRect> parent;  ///< The child that slides; by default the first one.

    virtual Ref<ScrollChildCtrlBase> ScrollCtrl() const { return scrollCtrl; }
    void Init(Ref<ScrollChildCtrlBase> list) { scrollCtrl = list; }
    engine::Vec3 LocalPos() const;  ///< Where that child is, as the slots count.
    engine::Vec3 ParentLocalPos() const { return parent->object().LocalPosition(); }
    engine::Vec3 StartLocalPos() const { return object().LocalPosition(); }

    /// Puts the child so far away from its slot; beyond the ends of the row it goes once round. Its place then.
    float SetPosTo(float value);
    float SetToX(float x) { return SetTo({x, 0, 0}); }
    float SetToY(float y) { return SetTo({0, y, 0}); }
    void SetUpDefaults() override;

private:
    float SetTo(engine::Vec3);
    DESCRIBE(ScrollChildItemBase, (Component), (parent))
};

/// All slots remember first and show then. So one that shows the data of another must copy it in CacheItem, and show
/// the copy in RefreshToCache.
template<class T>
class ScrollChildItemOf : public ScrollChildItemBase {
public:
    virtual void OnRefresh(Ref<T> source) = 0;  ///< Shows what that one has.
    virtual void RefreshTo(Ref<T> source) {
        OnRefresh(source);
        parent->object().SetLocalPosition({});
    }
    virtual void RefreshToCache() { RefreshTo(cacheItem); }
    virtual void CacheItem(Ref<T> source) { cacheItem = source; }
    virtual void ClearCache() { cacheItem = nullptr; }
    virtual void RefreshAndCache(Ref<T> target) {
        if (cacheItem == target) return;
        CacheItem(target);
        OnRefresh(target);
    }

protected:
    Ref<T> cacheItem;
    DESCRIBE(ScrollChildItemOf, (ScrollChildItemBase), ())
};

template<class T>
class ScrollChildCtrlOf : public ScrollChildCtrlBase {
public:
    std::vector<Ref<T>> items;         ///< The slots, in order along the row.
    std::function<void()> onGlide;     ///< It has begun to move by itself, on to whole slots.
    std::function<void()> onMoveDone;  ///< After every whole move.

    int ItemCount() const { return int(items.size()); }
    void SetItems(const auto& slots, bool isHor) {
        items.assign(slots.begin(), slots.end());
        isHorizontal = isHor;
        Init();
    }

    /// Measures the slots.
    void Init() {
        if (items.empty()) return;
        localMin = localMax = Along(items.front()->StartLocalPos());
        if (items.size() > 1) elementSize = std::abs(localMin - Along(items[1]->StartLocalPos()));
        for (auto& item : items) {
            item->Init(*this);
            localMin = std::min(localMin, Along(item->StartLocalPos()));
            localMax = std::max(localMax, Along(item->StartLocalPos()));
        }
    }
    void OnFirstFrame() override {
        Start([this]() -> Routine {
            co_await EndOfFrame();  // by then a layout has placed them
            Init();
        });
    }

    /// Goes on by so many slots. Ignored while it moves already.
    void MoveDir(int dirCount, float moveTime) {
        if (!isBeginMoveing) Glide(0, elementSize * float(dirCount), moveTime > 0 ? moveTime : stickyTime);
    }

    /// Puts all contents so far away from their slots.
    void MoveTo(float value) {
        if (!CanMove()) return;
        float sum = SumLength(), offset = std::fmod(value, sum);
        auto place = items.front()->StartLocalPos();
        Ref<T> wrapped;
        for (auto& item : items) {
            float end = item->SetPosTo(offset);
            if (wrapped || (end <= localMax && end >= localMin)) continue;
            (isHorizontal ? place.x : place.y) = end > localMax ? end - sum : end + sum;
            wrapped = item;
        }
        if (!wrapped) return Hide();  // it lies on whole slots
        auto clone = TmpItem();
        clone->object().SetLocalPosition(place);
        clone->RefreshAndCache(wrapped);
        QvExtension::SetActive(clone, true);
    }

    void OnBeginDrag(engine::Vec2 position) override {
        if (!CanMove()) return;
        if (isBeginMoveing) EndGlide();
        isBeginMoveing = true;
        beginDragPos = ToUnits(position);
        if (!isSticky) beginDragPos = beginDragPos - lastDragOffser;  // on from where the last one ended
    }
    void OnDrag(engine::Vec2 position) override {
        if (!isBeginMoveing) return;
        lastDragOffser = ToUnits(position) - beginDragPos;
        MoveTo(Along(lastDragOffser));
    }
    void OnEndDrag(engine::Vec2) override {
        if (!isBeginMoveing) return;
        isSticky ? Sticky() : void(isBeginMoveing = false);
    }

    /// On to whole slots.
    void Sticky() {
        if (!mTmpItem || !mTmpItem->IsOn()) return OnMoveDone();  // it lies on whole slots
        float place = Along(mTmpItem->LocalPos()), half = elementSize * 0.5f;
        float target = place < localMin - half   ? LimitMin()
                       : place <= localMin       ? localMin
                       : place > localMax + half ? LimitMax()
                                                 : localMax;
        float start = Along(lastDragOffser);
        Glide(start, target - place + start, stickyTime);
    }

    /// How many slots it has gone on.
    int GetMoveCount() const { return CanMove() ? CountTo(Along(items.front()->ParentLocalPos())) : 0; }
    /// The slot whose data that one will show once the row has glided to its goal; itself, if it isn't in the row.
    Ref<T> Coming(const Ref<T>& slot) const {
        int index = QvExtension::IndexOf(items, slot);
        return index < 0 ? slot : GetItem(index - CountTo(goal));
    }
    /// It goes round in either direction.
    Ref<T> GetItem(int index) const {
        int count = ItemCount();
        return items.at(std::size_t((index % count + count) % count));
    }

    /// Shows what comes in at one end while it still goes out at the other.
    Ref<T> TmpItem() {
        if (mTmpItem) return mTmpItem;
        mTmpItem = QvTool::QvExtension::Clone(items.front());
        mTmpItem->Init(*this);
        mTmpItem->object().template GetOrAdd<engine::LayoutElement>()->ignoresLayout = true;
        mTmpItem->parent->object().SetLocalPosition({});
        return mTmpItem;
    }

    virtual void OnMoveDone() {
        int moved = GetMoveCount();
        for (int i = 0; i < ItemCount(); i++) items[std::size_t(i)]->CacheItem(GetItem(i - moved));
        for (auto& item : items) item->RefreshToCache();
        isBeginMoveing = false;
        lastDragOffser = {};
        Hide();
        if (onMoveDone) onMoveDone();
    }

private:
    bool CanMove() const { return items.size() > 1 && elementSize > 0; }
    int CountTo(float away) const {
        int count = int(std::nearbyint(std::abs(away) / elementSize)) % ItemCount();
        if (away < 0 && count) count = ItemCount() - count;
        return isHorizontal ? count : ItemCount() - count;
    }
    /// So that what is dragged keeps to the finger, however large the window is.
    engine::Vec2 ToUnits(engine::Vec2 position) const {
        auto& slot = items.front()->object();
        return slot.ToLocal(engine::Canvas::ToScene(slot, position)).xy();
    }
    void Hide() {
        if (!mTmpItem) return;
        QvExtension::SetActive(mTmpItem, false);
        mTmpItem->ClearCache();
    }
    void Glide(float from, float to, float time) {
        isBeginMoveing = true;
        goal = to;
        glide = StaticQvTimeCount::DoQvTimeCount(
            *this, time,
            [=, this](float elapsed, float total) {
                MoveTo(from + engine::Fraction(elapsed, total) * (to - from));
                if (elapsed == total) OnMoveDone();
            },
            true, ignoreTimeScale);
        if (onGlide) onGlide();
    }
    /// The hand takes it while it still glides.
    void EndGlide() {
        if (!glide.isInit()) return;
        glide.DestroyThis();
        MoveTo(goal);
        OnMoveDone();
    }

    Ref<T> mTmpItem;
    engine::Vec2 beginDragPos, lastDragOffser;
    QvTimeCount glide;
    float goal = 0;
    DESCRIBE(ScrollChildCtrlOf, (ScrollChildCtrlBase), (items, Init, MoveDir, MoveTo, Sticky))
};

/// A slot that is wired in the scene.
class ScrollChildItem : public ScrollChildItemOf<ScrollChildItem> {
public:
    Event<Ref<ScrollChildItem>> onRefreshItem;  ///< The slot whose data it shows from now on.
    void OnRefresh(Ref<ScrollChildItem> source) override { onRefreshItem.Raise(source); }
    DESCRIBE(ScrollChildItem, (ScrollChildItemOf<ScrollChildItem>), (onRefreshItem))
};

class ScrollChildCtrl : public ScrollChildCtrlOf<ScrollChildItem> {
    DESCRIBE(ScrollChildCtrl, (ScrollChildCtrlOf<ScrollChildItem>), ())
};

}  // namespace QvTool
