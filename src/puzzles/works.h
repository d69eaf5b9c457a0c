#pragma once
#include "engine/ui/image.h"
#include "progress/puzzle_data.h"
#include "puzzles/framework/panel.h"
#include "ui/carousel.h"
#include "ui/questions.h"

namespace Puzzle {

/// What players make of their own, and where they find it again: a shelf of small pictures with an empty sheet at its
/// end, which first shows the first work, and later stays where the player was; a table to work on, and a view that
/// shows one work large. Work i is text i of the player's record and card i of the shelf. What lies on the table is
/// kept as well, at every moment: if the game ends there, it stands on the shelf the next time. A kind says how its
/// things are written and where their templates are; content/puzzles/works has the look.
class Works : public Component {
public:
    enum class Place { Shelf, Table, Show };
    struct Thing {
        std::string name;
        engine::Vec2 at;
        float angle = 0, size = 1;
    };

    Ref<Object> goShelf, goTable, goShow;  ///< Each is seen only while the player is there.
    Ref<QvTool::QvCanvasScrollCtrl> shelf;
    Ref<Object> card;         ///< The pattern of all cards; its "Picture" shows the work small.
    Ref<Object> emptySheet;   ///< The last card.
    Ref<Object> cardButtons;  ///< They show and delete the work that rests in the middle.
    Ref<Object> goChange;     ///< Leads to the table with it.
    Ref<Object> things;                          ///< What lies on the table, in this order.
    Ref<Object> large;                           ///< Where a work is shown large.
    Ref<QvSystem::UICommonPopupPanel> question;  ///< Whether a changed work is to be kept.

    void Open();  ///< The player comes in, and stands before the shelf.
    bool IsAt(Place where) const { return place == where; }
    bool IsAsking() const { return asked && asked->object().ActiveInScene(); }  ///< Keys answer the question only.
    bool StepBack();  ///< To the shelf. What has changed isn't lost without a question. False: he is there.

    // On the shelf, for the card in the middle.
    void OnClickEdit();  ///< Lays it out on the table; the empty sheet begins a new one.
    void OnClickShare();
    void OnClickDelete();

    bool IsNew() const { return !Unkept().empty(); }  ///< What lies on the table isn't kept yet.
    void OnClickSave();                               ///< Keeps what lies on the table, and goes back to the shelf.
    void OnClickBack() { StepBack(); }
    void OnClickCloseShare() { StepBack(); }

    void OnFirstFrame() override;
    void OnUpdate() override;

protected:
    // ---- what a kind answers ----

    struct Writing {
        char betweenThings, betweenFields;
        int decimals;
        bool withSize;
    };
    virtual Writing HowWritten() const = 0;
    virtual QvTool::SavedList& Texts() const = 0;
    virtual Ref<Object> TemplateOf(const std::string& name) const = 0;  ///< None: there is no such thing any more.
    virtual bool CanSave() const { return true; }
    virtual bool Lies(const Object& /*thing*/) const { return true; }  ///< It doesn't hang, fall or lie in the hand.
    virtual void Settle() {}                   ///< What falls, or is in the hand, comes to its end.
    virtual void LetGo() {}                    ///< The player has done with the table.
    virtual void OnLaid(Object& /*thing*/) {}  ///< It was laid out again on the table.
    virtual void OnPlace() {}                  ///< The player has gone to another place.

    std::string Written() const;

private:
    std::size_t Chosen() const;  // the number of the card in the middle
    Ref<Object> CardOf(std::size_t work) const { return shelf->GetItems().at(work)->object(); }
    Ref<Object> AddCard();
    std::vector<Thing> Read(const std::string& text);
    void LayOut(const std::string& text);
    void Draw(Object& parent, const std::string& text);
    void GoTo(Place);
    void Append(const std::string& text);
    void Keep();
    std::string Unkept() const;  // what lies on the table, if that is kept nowhere else
    void KeepCopy(const std::string& text);

    Place place = Place::Shelf;
    std::size_t opened = 0;  // the number of the work on the table,
    std::string before;      // and how it was at first
    std::string copy;        // of the table, as it is kept
    bool hasCards = false;
    bool shelfRests = true;  // else another card is on its way to the middle
    Ref<QvSystem::UICommonPopupPanel> asked;
    DESCRIBE(Works, (Component),
             (goShelf, goTable, goShow, shelf, card, emptySheet, cardButtons, goChange, things, large, question,
              OnClickEdit, OnClickShare, OnClickDelete, OnClickSave, OnClickBack, OnClickCloseShare))
};

}  // namespace Puzzle
