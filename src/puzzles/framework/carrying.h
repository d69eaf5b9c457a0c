#pragma once
#include "animation/tweener.h"
#include "input/hand.h"
#include "puzzles/framework/panel.h"
#include "puzzles/framework/touched_view.h"

/// Boards on which pieces are carried. A tap or a drag lifts one; it goes with the mouse or the finger, and with keys
/// and gamepad from view to view; a second tap or the end of the drag lays it down. Whatever else the player does, it
/// flies back. A kind says what may be lifted, where it may be laid, and what comes of it:
///     class PipeItem : public CarryingView<PipeItem, class PipeCtrl, PuzzleItemBase<PipeElement>> ...
///     class PipeCtrl : public CarryingPanel<PipePanel, PipeItem> {
///         bool CanPickUp(const PipeItem& from) const override { return from.IsMovable(); }
///         bool CanDrop(const PipeItem& onto) const override { return onto.IsFree(); }
///         void OnDrop(PipeItem& onto) override { Swap(onto, &PipeItem::curElement); }
namespace Puzzle {

/// Pieces in the player's hand or on their way, above everything else of their window.
class PiecesAloft {
public:
    using Arrived = std::function<void()>;
    using Way = QvTool::QvTweenParams;
    static constexpr float flight = 0.1f;          ///< Real seconds, unless told otherwise.
    float growTime = flight, returnTime = flight;  ///< For a change of size, and for the way home.

    void Lift(Object& piece, engine::Vec3 scale);  ///< The first one lies on top of the others.
    void Fly(Object& piece, engine::Vec3 to, Arrived = {}, const Way& = Way(flight));   ///< Wherever it flew before.
    void Hover(Object& piece, Object& over);                                            ///< High enough to see below.
    void Land(Object& piece, engine::Vec3 at, Arrived = {}, const Way& = Way(flight));  ///< And back to its own size.
    void Return(Object& piece, Arrived then = {}) { Land(piece, HomeOf(piece), std::move(then), Way(returnTime)); }
    engine::Vec3 HomeOf(const Object& piece);                                          ///< Where it was lifted.
    void SetHome(Object& piece, engine::Vec3 localPosition, engine::Vec3 localScale);  ///< It will stay elsewhere.
    void BringHome();                                                                  ///< All of them, at once.

private:
    struct Piece {
        Ref<Object> object;
        engine::Vec3 position, scale;  // at home
        Ref<Component> move, grow;     // on their way
    };
    Piece& Find(const Object&);
    void Grow(Object&, engine::Vec3 to);
    std::vector<Piece> pieces;
};

/// What lies on the board, or where something can be laid. A control on the same object lets keys find it.
///     {"Puzzle.PipeItem": {"piece": "Bamboo"}}
/// No picture of the piece may take the pointer, or it is always on itself that a piece is laid down.
template<class TSelf, class TPanel, class TBase>
class CarryingView : public TouchedView<TSelf, TPanel, TBase>, public engine::DropHandler {
public:
    Ref<Object> piece;  ///< The part of it that is carried.

    void HandleDrag(engine::PointerEvent& event) override {
        if (IsBrought(event)) this->Panel().Follow(event.position);
    }
    void HandleDrop(engine::PointerEvent& event) override {
        if (IsBrought(event)) this->Panel().OnDropItem(this->Self());
    }

private:
    static bool IsBrought(const engine::PointerEvent& event) {
        return GameInput::Hand::IsPressed() && GameInput::Hand::IsBroughtBy(event.pointer);
    }
    using Touched = TouchedView<TSelf, TPanel, TBase>;
    DESCRIBE(CarryingView, (Touched), (piece))
};

/// The panel of such a board. `TBase` is the panel class that the kind would derive from without it.
template<class TBase, class TItem>
class CarryingPanel : public TBase {
public:
    engine::Vec3 scaleTo{1.1f, 1.1f, 1.1f};  ///< Of a piece in the hand.
    bool useFollowWithGamePad = false;       ///< It goes along with the selection; else it waits where it was lifted.
    float cursorSpeed = 0;                   ///< Above 0 a gamepad carries it with the cursor, to any place.

    /// From where a piece was lifted; none: the hand is empty.
    static Ref<TItem> curPickUpItem() { return GameInput::Hand::Held<TItem>(); }

    // ---- what a kind answers ----

    virtual bool CanPickUp(const TItem& from) const = 0;
    virtual bool CanDrop(const TItem& onto) const = 0;    ///< Never asked for the view from which it was lifted.
    virtual void OnDrop(TItem& onto) = 0;                 ///< The piece is laid down there.
    virtual void OnLetGo(TItem& from) { FlyBack(from); }  ///< It was let go anywhere else.
    virtual void OnAllAtRest() {}                         ///< A piece has arrived, there or back.
    virtual bool StaysOnItself() const { return false; }  ///< Dragged onto its own view, it stays in the hand.

    // ---- what the player does with a view ----

    void OnPressItem(TItem&) {}
    virtual void OnClickItem(TItem& item, engine::Vec2 pointer) {
        if (!this->canInput() || IsDragged()) return;
        if (!curPickUpItem())
            TryPickUp(item, pointer);
        else if (CanDropOn(item))
            OnDrop(item);
        else
            GameInput::Hand::LetGo();
    }
    void OnSubmitItem(TItem& item) { OnClickItem(item, item.piece->Position().xy()); }
    void OnDragStart(TItem& item, engine::PointerEvent& event) {
        if (!this->canInput() || IsDragged()) return;  // another finger is at it
        if (auto held = curPickUpItem())
            Hold(*held, &event);
        else
            TryPickUp(item, event.pressPosition, &event);
    }
    void OnDrag(TItem&, engine::Vec2) {}
    void OnDragEnd(TItem&) {}
    virtual void OnDropItem(TItem& onto) {
        if (!curPickUpItem()) return;  // something from elsewhere
        if (CanDropOn(onto))
            OnDrop(onto);
        else if (curPickUpItem() != Ref(onto))
            this->PlayDisableSound();
        else if (StaysOnItself())
            Hold(onto);
    }
    virtual void OnSelect(TItem& item) {
        this->OnSelectItemWithGamePad(item, false);
        if (curPickUpItem() && useFollowWithGamePad && !HasCursor()) aloft.Hover(*curPickUpItem()->piece, *item.piece);
    }

    // ---- the hand ----

    virtual void OnPickUpItem(TItem& item, engine::Vec2 pointer) {
        this->PlayPointerDownSound();
        aloft.Lift(*item.piece, scaleTo);
        startPickupPos = pointer - item.piece->Position().xy();
        if (!HasCursor()) aloft.Hover(*item.piece, *item.piece);
    }
    void Follow(engine::Vec2 pointer) {
        if (auto item = curPickUpItem()) item->piece->SetPosition(pointer - startPickupPos);
    }
    void CannelItem() {  ///< What is in the hand flies back.
        if (auto item = EmptyHand()) FlyBack(*item);
    }

    void OnCursorPosChange(engine::Vec2 position) override {
        if (!IsDragged() && (!this->IsGamepad() || HasCursor())) Follow(position);
    }
    bool OnBackPrevious() override {
        bool carries = bool(curPickUpItem());
        CannelItem();
        return carries;
    }
    void OnHelpOpen() override { CannelItem(); }
    void OnKeyboardMouse() override { CannelItem(); }
    void OnTouch() override { CannelItem(); }
    void OnSkip() override {
        CannelItem();
        TBase::OnSkip();
    }
    void OnWindwowDoClose() override { this->DoPickDown(); }
    void OnDisable() override {  ///< Its scene may end while the window is open.
        if (curPickUpItem()) this->DoPickDown();
        TBase::OnDisable();
    }

protected:
    PiecesAloft aloft;
    static bool IsDragged() { return GameInput::Hand::IsPressed(); }  ///< What is in the hand; else it was clicked.

    void BeginCarrying() {  ///< In each load, before the board is laid out.
        aloft.BringHome();
        this->DoPickDown();
    }
    Ref<TItem> EmptyHand() {  ///< Of what was in it, the view. Until `Rest` no other piece is lifted.
        auto item = curPickUpItem();
        if (item) Leave();
        return item;
    }
    virtual void FlyBack(TItem& item) {
        aloft.Return(*item.piece, this->InRound([this] { Rest(); }));
    }
    void Rest() {
        aloft.BringHome();
        this->Ready();
        OnAllAtRest();
    }
    /// The piece in the hand changes places with the one that lies there. `content` is the field that says what lies in
    /// a view: true at once, so that a win is known, and shown by Refresh when both have arrived.
    void Swap(TItem& onto, auto content, PiecesAloft::Arrived arrived = {}) {
        auto from = EmptyHand();
        std::swap((*from).*content, onto.*content);
        aloft.Lift(*onto.piece, onto.piece->LocalScale());
        aloft.Land(*from->piece, aloft.HomeOf(*onto.piece));
        aloft.Land(*onto.piece, aloft.HomeOf(*from->piece), this->InRound([=, this, to = Ref(onto)] {
            from->Refresh((*from).*content);
            to->Refresh((*to).*content);
            if (arrived) arrived();
            Rest();
        }));
    }

private:
    /// Where keys only step from view to view, nothing can be let go beside them.
    bool HasCursor() const { return !this->needsSelection() || (this->IsGamepad() && cursorSpeed > 0); }
    bool CanDropOn(const TItem& onto) const { return curPickUpItem().Get() != &onto && CanDrop(onto); }
    void TryPickUp(TItem& item, engine::Vec2 pointer, engine::PointerEvent* press = nullptr) {
        if (!CanPickUp(item)) return this->PlayDisableSound();
        Hold(item, press);
        OnPickUpItem(item, pointer);
    }
    void Hold(TItem& item, engine::PointerEvent* press = nullptr) {
        auto wayBack = this->InRound([this, held = Ref(item)] {
            Leave();
            OnLetGo(*held);
        });
        GameInput::Hand::Empty();
        GameInput::Hand::Take(item, wayBack, press);
        if (HasCursor()) this->EnableMoveCursor(cursorSpeed);
    }
    void Leave() {
        this->PlayPointerUpSound();
        this->DoPickDown();
        this->Busy();
    }
    engine::Vec2 startPickupPos;  // from the middle of the piece to the pointer
    DESCRIBE(CarryingPanel, (TBase), (scaleTo, useFollowWithGamePad, cursorSpeed, CannelItem))
};

}  // namespace Puzzle
