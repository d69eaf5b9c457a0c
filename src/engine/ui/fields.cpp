/*
 * Lets the player write a line or choose one of several words. InputField filters keyboard text in
 * Type and stores it through Set, which also updates the visible line; leaving the field raises
 * onEndEdit, and Enter merely moves the selection on. DropDown builds its list anew at each
 * opening, and an entry's click sets the choice and closes the list. OnLateUpdate keeps the
 * caption in step with changed options and closes a list that the selection has left.
 */
#include "engine/ui/fields.h"

#include "engine/input/actions.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/ui/layout.h"
#include "engine/ui/navigation.h"
#include "engine/ui/quick_clicks.h"
#include "engine/ui/raise.h"
#include "engine/ui/selection.h"

namespace engine {

Ref<InputField> InputField::Listening() {
    auto selected = Selection::Current();
    return selected ? selected->Get<InputField>() : nullptr;
}

void InputField::OnCreate() {
    if (!value.empty()) Set(value);  // else its line may show a hint
}

void InputField::Set(const std::string& text) {
    value = text;
    if (line) line->text = text;
}

// Judges one character by the text before it: "-1.5" passes as a decimal, but a second point or a
// later minus doesn't.
static bool Fits(Typing typing, std::string_view before, char c) {
    if (typing == Typing::Anything || (c >= '0' && c <= '9')) return true;
    if (c == '-') return before.empty();
    return typing == Typing::Decimal && c == '.' && before.find('.') == before.npos;
}

void InputField::Type(std::string_view text) {
    auto next = value;
    for (char c : text) {
        if (c == '\b') {
            while (!next.empty() && (next.back() & 0xC0) == 0x80) next.pop_back();  // the rest of a long character
            // Takes the first byte, after the loop has taken the others: "é" loses two bytes in
            // all.
            if (!next.empty()) next.pop_back();
        } else if (Fits(typing, next, c)) {
            next += c;
        }
    }
    // Counts characters, not bytes, by leaving out UTF-8 continuation bytes.
    auto length = std::ranges::count_if(next, [](char c) { return (c & 0xC0) != 0x80; });
    // Text that is too long is refused whole, not cut. A shorter result passes even above the
    // limit, so the player can delete from a value that was set too long.
    if (longest == 0 || length <= longest || next.size() < value.size()) Set(next);
}

void InputField::HandleDeselect(PointerEvent& event) {
    Selectable::HandleDeselect(event);
    onEndEdit.Raise(value);
}
/// The line is written: on to what comes next, as one reads.
void InputField::HandleSubmit(PointerEvent&) {
    // Tried in this order: below, right, left, above.
    for (Vec2 way : {Vec2{0, -1}, Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}})
        if (auto next = Neighbour(way)) return Selection::Select(next->object());
    Selection::Clear();
}

void DropDown::OnCreate() {
    ShowChoice();
    if (list) list->SetActive(false);
    takesPress.Add(*this, [this](const Control& control, bool& taken) {
        if (!list || !list->ActiveInScene() || !navigation.GoesBack(control)) return;
        Close();
        taken = true;
    });
    pressBegins.Add(*this, [this](const Ref<Object>& met, bool& taken) {
        // A press on the control itself is left alone, since its click closes the list through
        // Open.
        if (!IsOpen() || (met && (met->IsWithin(object()) || met->IsWithin(*list)))) return;
        Close();
        taken = true;
    });
}

void DropDown::ShowChoice() {
    if (!caption) return;
    // Value gives -1 for a place beyond the options, so the index is valid here.
    auto& words = Value() < 0 ? noChoice : options[value];
    if (caption->text != words) caption->text = words;
}

void DropDown::SetQuietly(int wanted) {
    // With three options, 3 changes nothing, while -7 becomes -1, no choice.
    if (wanted >= int(options.size())) return;
    value = std::max(wanted, -1);
    ShowChoice();
}
void DropDown::Set(int wanted) {
    int before = Value();
    SetQuietly(wanted);
    if (Value() != before) onChange.Raise(Value());
}

void DropDown::Open() {
    if (!Answers() || !list) return;
    if (IsOpen()) return Close();
    Fill();
    list->SetActive(true);
    Raise(*list, 1);
    // Comes after filling and switching on, because the room needed depends on the entries.
    FindRoom();
    EndQuickClicks();
    Selection::Select(object());
}

void DropDown::Fill() {
    auto& pattern = *list->Children().at(0);
    for (auto& old : list->ChildList()) {
        if (!old || old == Ref(pattern)) continue;
        old->SetActive(false);
        world.Destroy(*old);
    }
    for (int i = 0; i < int(options.size()); i++) {
        auto& entry = world.Copy(pattern, list.Get());
        entry.name = options[i];
        entry.SetActive(true);
        if (auto words = entry.GetBelow<Text>()) words->text = options[i];
        if (auto button = entry.Get<Button>())
            button->onClick.Add(*this, [this, i] {
                Set(i);
                Close();
            });
    }
    // Only now, after the copying; it stays as the first child for the next filling.
    pattern.SetActive(false);
}

/// To the other side of what it hangs on, above or below.
void DropDown::Turn() {
    // Mirrors pivot, anchors and offset in height: pivot 1, anchors 0 and offset -5 become 0, 1
    // and 5. A second turn restores everything, which FindRoom relies on.
    isTurned = !isTurned;
    auto area = list->GetOrAdd<UIRect>();
    auto [low, high] = area->GetAnchors();
    auto place = area->AnchoredPosition();
    area->SetPivot({area->Pivot().x, 1 - area->Pivot().y});
    area->SetAnchors({{low.x, 1 - high.y}, {high.x, 1 - low.y}});
    area->SetAnchoredPosition({place.x, -place.y});
}

void DropDown::FindRoom() {
    if (isTurned) Turn();
    RebuildLayout(*list);
    auto hidden = [&] {
        auto corners = list->GetOrAdd<UIRect>()->Corners();
        float foot = Canvas::ToScreen(*list, corners[0]).y, top = Canvas::ToScreen(*list, corners[2]).y;
        // The pixels beyond the lower or upper window edge, whichever are more: a foot at -40
        // gives 40.
        return std::max({0.0f, -foot, top - screenSize.y});
    };
    float here = hidden();
    if (here == 0) return;
    Turn();
    // Stays turned only if that side hides less; a tie goes to the side the data chose.
    if (hidden() >= here) Turn();
}

void DropDown::OnLateUpdate() {
    Selectable::OnLateUpdate();
    ShowChoice();
    if (!IsOpen()) return;
    auto selected = Selection::Current();
    if (!selected || !(selected->IsWithin(object()) || selected->IsWithin(*list))) list->SetActive(false);
}

void DropDown::Close() {
    if (!IsOpen()) return;
    EndQuickClicks();
    // The selection moves out before the list goes off; one that is already elsewhere stays there.
    if (auto selected = Selection::Current(); selected && selected->IsWithin(*list)) Selection::Select(object());
    list->SetActive(false);
}
void DropDown::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) Open();
}

REGISTER(engine::InputField)
REGISTER(engine::DropDown)

}  // namespace engine
