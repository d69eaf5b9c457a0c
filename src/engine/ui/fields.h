#pragma once
#include "engine/text/text.h"
#include "engine/ui/selectable.h"

namespace engine {

BOOST_DEFINE_ENUM_CLASS(Typing, Anything, Integer, Decimal)

/// A line that the player writes. It listens to the keyboard while it is selected.
class InputField : public Selectable, public SubmitHandler {
public:
    Ref<Text> line;
    Typing typing = Typing::Anything;
    int longest = 0;               ///< In characters; 0: no limit.
    Event<std::string> onEndEdit;  ///< On Enter, and when another control is selected.
    const std::string& Value() const { return value; }
    void Set(const std::string&);

    void Type(std::string_view text);  ///< What the keyboard gave; "\b" takes the last character back.
    void OnCreate() override;
    void HandleDeselect(PointerEvent&) override;
    void HandleSubmit(PointerEvent&) override;
    static Ref<InputField> Listening();

private:
    std::string value;
    DESCRIBE(InputField, (Selectable), (line, typing, longest, onEndEdit, value, Set))
};

/// One of several words. Its list opens with a click and closes with one elsewhere, which does nothing else; the list's
/// first child is the pattern for all entries. An open list lies over everything else of its window, where its data
/// places it, or where there is no room, on the other side.
class DropDown : public Selectable, public PointerClickHandler, public SubmitHandler {
public:
    std::vector<std::string> options;  ///< New ones show at once; a choice that is not among them any more is none.
    Ref<Text> caption;
    std::string noChoice;  ///< What the caption says while none is chosen.
    Ref<Object> list;
    Event<int> onChange;  ///< Only on a real change.
    /// The place of the chosen one; -1: none.
    int Value() const { return value < int(options.size()) ? value : -1; }
    void Set(int);
    void SetQuietly(int);  ///< Without telling anybody.
    void Open();
    void Close();
    void OnCreate() override;
    void OnLateUpdate() override;
    void HandlePointerClick(PointerEvent& event) override;
    void HandleSubmit(PointerEvent&) override { Open(); }

private:
    void ShowChoice();
    void Fill();
    void FindRoom();
    void Turn();
    bool IsOpen() const { return list && list->ActiveInScene(); }
    int value = 0;
    bool isTurned = false;
    DESCRIBE(DropDown, (Selectable), (options, caption, noChoice, list, onChange, value, Set, Open, Close))
};

}  // namespace engine
