/*
 * Keeps players' works as texts and moves the player between shelf, table and large view. LayOut
 * and Draw turn a text into objects by way of Read, and Written turns the table back into text;
 * whether something has changed is decided by comparing such texts. GoTo makes each change of
 * place and drops the table's safety copy on leaving, so a work has to be in the record before it
 * is called. Card numbers and text numbers have to agree throughout.
 */
#include "puzzles/works.h"

#include "engine/data/store.h"
#include "engine/maths/numbers.h"
#include "engine/names/register.h"
#include "progress/save_coordinator.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"
#include "ui/popup_windows.h"

namespace Puzzle {

using engine::Image, engine::ParseNumber, engine::UIRect, QvTool::UIPopupWindowCtrl, QvTool::QvExtension::SetActiveSafe;

// ---- how a work is written ------------------------------------------------------------------------------------------

/// A turn that would be written as a whole round is none.
static std::string AngleText(float angle, int decimals) {
    // With one decimal, 359.97 rounds to 360 and is written as zero, so one and the same look
    // doesn't get two texts.
    auto text = engine::NumberText(engine::Turn(angle), decimals);
    return text.starts_with("360") ? engine::NumberText(0, decimals) : text;
}

std::string Works::Written() const {
    auto [betweenThings, betweenFields, decimals, withSize] = HowWritten();
    std::string text;
    for (auto& thing : things->Children()) {
        if (!Lies(*thing)) continue;
        auto at = thing->LocalPosition();
        if (!text.empty()) text += betweenThings;
        text += thing->name;
        for (auto& field : {engine::NumberText(at.x, decimals), engine::NumberText(at.y, decimals),
                            AngleText(thing->LocalAngles().z, decimals)})
            text += betweenFields + field;
        if (withSize) text += betweenFields + engine::NumberText(thing->LocalScale().x, decimals);
    }
    return text;
}

static std::vector<std::string> Split(const std::string& text, char at) {
    // An empty text gives no parts, which is how the empty sheet becomes an empty table.
    std::vector<std::string> parts;
    std::istringstream rest(text);
    for (std::string part; std::getline(rest, part, at);) parts.push_back(part);
    return parts;
}

std::vector<Works::Thing> Works::Read(const std::string& text) {
    std::vector<Thing> read;
    for (auto& entry : Split(text, HowWritten().betweenThings)) {
        auto fields = Split(entry, HowWritten().betweenFields);
        // Makes fields 1 to 4 readable in a short entry, too. An entry with a bad number or
        // without a template is logged and left out, and the others are still read.
        fields.resize(5);
        auto x = ParseNumber<float>(fields[1]), y = ParseNumber<float>(fields[2]), turn = ParseNumber<float>(fields[3]);
        auto size = HowWritten().withSize ? ParseNumber<float>(fields[4]) : 1;
        if (x && y && turn && size && TemplateOf(fields[0]))
            read.push_back({fields[0], {*x, *y}, *turn, *size});
        else
            engine::LogError("Don't Found SpriteName for " + fields[0], *this);
    }
    return read;
}

static void Put(Object& object, const Works::Thing& thing) {
    object.name = thing.name;
    object.SetLocalPosition(thing.at);
    object.SetLocalAngle(thing.angle);
    object.SetLocalScale({thing.size, thing.size, 1});
}

void Works::LayOut(const std::string& text) {
    QvTools::DestroyChildren(things);
    for (auto& thing : Read(text)) {
        auto laid = QvTools::AddGameObj(things, TemplateOf(thing.name));
        Put(*laid, thing);
        OnLaid(*laid);
    }
    // Taken from the table and not from the text, so that rounding or entries left out by Read
    // don't pass for a change by the player.
    before = Written();
}

/// As a still picture that nobody can touch.
void Works::Draw(Object& parent, const std::string& text) {
    QvTools::DestroyChildren(parent);
    for (auto& thing : Read(text)) {
        auto from = TemplateOf(thing.name);
        auto still = QvTools::AddGameObj(parent);
        auto& picture = still->Add<Image>();
        picture.sprite = from->Get<Image>()->sprite;
        picture.takesPointer = false;
        picture.Area().SetSize(from->Get<UIRect>()->Size());
        Put(*still, thing);
    }
}

/// Until it is kept or given up, what lies on the table stands under this key, beside the shelf that it belongs to.
static std::string CopyKey(const Works& works) {
    return QvTool::LocalTools::GetCurrentLocalKey(std::string(works.type().ShortName()) + "_Table");
}

// ---- the shelf ------------------------------------------------------------------------------------------------------

std::size_t Works::Chosen() const {
    // The empty sheet comes after the works, so its number equals Texts().size(); callers test for
    // that. An item that isn't found counts as 0.
    return std::size_t(std::max(QvTool::QvExtension::IndexOf(shelf->GetItems(), shelf->curShowItem()), 0));
}

Ref<Object> Works::AddCard() {
    auto added = QvTool::QvExtension::Clone(card);
    // Takes the sheet's place in the order and so pushes the sheet behind it.
    added->SetSiblingIndex(emptySheet->SiblingIndex());
    added->SetActive(true);
    return added;
}

/// The carousel takes up the cards that are there by its own first frame.
void Works::OnFirstFrame() {
    // Before this, Append adds the text alone, and the loop here makes its card. A work restored
    // by an early Open thus gets one card, not two.
    hasCards = true;
    for (auto& text : Texts()) Draw(*AddCard()->Child("Picture"), text);
    shelf->onClickCurSelectedItem.Add(*this, [this](auto&&) { OnClickEdit(); });
    shelf->onMoveStart.Add(*this, [this] { shelfRests = false; });
    shelf->onMoveEnd.Add(*this, [this] { shelfRests = true; });
    QvTool::QvExtension::LaunchForWaitFrame(*this, 2, [shelf = shelf] {
        if (shelf) shelf->SetSelectToDefault(true);
    });
}

void Works::OnUpdate() {
    if (place == Place::Table) KeepCopy(Unkept());
    SetActiveSafe(*cardButtons, shelfRests && Chosen() < Texts().size());
    SetActiveSafe(*goChange, shelfRests);
}

void Works::Append(const std::string& text) {
    Texts().push_back(text);
    if (!hasCards) return;
    shelf->AddItem(AddCard());
    shelf->ResortWithIndex();
    Draw(*CardOf(Texts().size() - 1)->Child("Picture"), text);
}

void Works::Keep() {
    PuzzleData::instance().SaveData();
    DynamicManager::SetSaveDirty();
}

void Works::OnClickDelete() {
    if (place != Place::Shelf || !shelfRests || Chosen() >= Texts().size()) return;
    // The text goes before the card: Chosen asks the shelf, and would name another work once the
    // card was gone.
    Texts().erase(Texts().begin() + std::ptrdiff_t(Chosen()));
    Keep();
    shelf->RemoveItem(shelf->curShowItem());
}

// ---- from place to place --------------------------------------------------------------------------------------------

std::string Works::Unkept() const {
    // An emptied table counts as nothing to keep, too: the player leaves without a question, and
    // the old work stays on the shelf.
    auto text = place == Place::Table ? Written() : "";
    return text == before ? "" : text;
}

void Works::KeepCopy(const std::string& text) {
    // OnUpdate calls this each frame at the table; the store is touched only when the text differs
    // from the last copy.
    if (std::exchange(copy, text) == text) return;
    text.empty() ? engine::store.Delete(CopyKey(*this)) : engine::store.SetText(CopyKey(*this), text);
}

void Works::GoTo(Place to) {
    place = to;
    if (to != Place::Table) KeepCopy("");
    SetActiveSafe(*goShelf, to == Place::Shelf);
    SetActiveSafe(*goTable, to == Place::Table);
    SetActiveSafe(*goShow, to == Place::Show);
    UIPopupWindowCtrl::SetCloseButton(to != Place::Show);
    OnPlace();
}

void Works::Open() {
    shelfRests = true;
    // Loading the member matters: GoTo calls KeepCopy(""), which would otherwise see no difference
    // and leave the key in the store. The restored work is added as a new one, even if it began as
    // a change to an old one. It is saved before the copy goes.
    copy = engine::store.GetText(CopyKey(*this));
    if (!copy.empty()) Append(copy), Keep();  // the game ended while the player was at the table
    GoTo(Place::Shelf);
}

void Works::OnClickEdit() {
    if (place != Place::Shelf || !shelfRests) return;
    // With 3 works the empty sheet is number 3, which is also the number Append will give the new
    // work. OnClickSave can therefore use opened for both cases.
    opened = Chosen();
    LayOut(opened < Texts().size() ? Texts()[opened] : "");
    GoTo(Place::Table);
}

void Works::OnClickShare() {
    if (place != Place::Shelf || !shelfRests || Chosen() >= Texts().size()) return;
    Draw(*large, Texts()[Chosen()]);
    GoTo(Place::Show);
}

void Works::OnClickSave() {
    if (place != Place::Table) return;
    // LetGo may change what lies there, so the text is taken and CanSave asked again after it. A
    // refusal leaves the player at the table.
    if (CanSave()) LetGo();
    auto text = Written();
    if (text.empty() || !CanSave()) return PuzzlePanelBase::PlayDisableSound();
    if (opened < Texts().size())
        Draw(*CardOf(opened)->Child("Picture"), Texts()[opened] = text);
    else
        Append(text);
    Keep();
    GoTo(Place::Shelf);
    shelf->SetAndStickItem(shelf->GetItems().at(opened), false);
}

bool Works::StepBack() {
    if (IsAsking()) {
        asked->HideCurrent();
        return true;
    }
    if (place == Place::Shelf) return false;
    // Comes before IsNew, because Written skips things that don't lie yet.
    Settle();
    bool isNew = IsNew();
    if (isNew) asked = UIPopupWindowCtrl::OpenDialogByTemplate(question, true, false);
    // The answer may come after this component is gone, hence the check. If the work is kept,
    // OnClickSave can call LetGo a second time, so a kind's LetGo has to bear that.
    auto leave = [self = Ref(*this)](bool keeps) {
        if (!self) return;
        self->LetGo();
        keeps ? self->OnClickSave() : self->GoTo(Place::Shelf);
    };
    // If no question could be opened, the player leaves without keeping.
    if (!isNew || !asked) return leave(false), true;
    asked->Init([leave] { leave(true); }, [leave] { leave(false); }, "", false);
    return true;
}

}  // namespace Puzzle
