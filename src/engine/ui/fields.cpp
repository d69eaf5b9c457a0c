#include "engine/ui/fields.h"

#include "engine/input/actions.h"
#include "engine/names/register.h"
#include "engine/ui/navigation.h"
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
            if (!next.empty()) next.pop_back();
        } else if (Fits(typing, next, c)) {
            next += c;
        }
    }
    auto length = std::ranges::count_if(next, [](char c) { return (c & 0xC0) != 0x80; });
    if (longest == 0 || length <= longest || next.size() < value.size()) Set(next);
}

void InputField::HandleDeselect(PointerEvent& event) {
    Selectable::HandleDeselect(event);
    onEndEdit.Raise(value);
}
/// The line is written: on to what comes next, as one reads.
void InputField::HandleSubmit(PointerEvent&) {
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
}

void DropDown::ShowChoice() {
    if (!caption) return;
    auto& words = Value() < 0 ? noChoice : options[value];
    if (caption->text != words) caption->text = words;
}

void DropDown::SetQuietly(int wanted) {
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
    if (list->Active()) return Close();
    auto& pattern = *list->Children().at(0);
    for (auto& old : list->ChildList())
        if (old && old != Ref(pattern)) world.Destroy(*old);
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
    pattern.SetActive(false);
    list->SetActive(true);
    Selection::Select(object());
}

void DropDown::OnLateUpdate() {
    Selectable::OnLateUpdate();
    ShowChoice();
    if (!list || !list->Active()) return;
    auto selected = Selection::Current();
    if (!selected || !(selected->IsWithin(object()) || selected->IsWithin(*list))) list->SetActive(false);
}

void DropDown::Close() {
    if (!list) return;
    if (auto selected = Selection::Current(); selected && selected->IsWithin(*list)) Selection::Select(object());
    list->SetActive(false);
}
void DropDown::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) Open();
}

REGISTER(engine::InputField)
REGISTER(engine::DropDown)

}  // namespace engine
