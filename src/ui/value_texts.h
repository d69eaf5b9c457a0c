#pragma once
#include "engine/text/text.h"
#include "engine/ui/selectable.h"

/// Numbers as words.
namespace QvTool {

/// Writes beside a slider how far it stands.
class UISliderValue : public Component {
public:
    enum class ShowType { Value, Percentage, Value_Max };
    BOOST_DESCRIBE_NESTED_ENUM(ShowType, Value, Percentage, Value_Max)

    Ref<engine::Slider> slider;  ///< By default the one around it.
    Ref<engine::Text> text;      ///< By default the one on its object.
    ShowType showType = ShowType::Value_Max;
    std::string valueFormat;  ///< "f1": one digit behind the point. Empty: as many as it takes.

    bool IsValue() const { return showType != ShowType::Percentage; }
    void OnValueChange(float);
    void SetUpDefaults() override;
    void OnFirstFrame() override;
    DESCRIBE(UISliderValue, (Component), (slider, text, showType, valueFormat, OnValueChange))
};

/// Shows which version of the game this is.
class TextVersion : public Component {
public:
    Ref<engine::Text> text;  ///< By default the first one below this object.
    std::string head = "ver ";

    void Refresh();
    void SetUpDefaults() override { text = object().GetBelow<engine::Text>(engine::Search::All); }
    void OnFirstFrame() override { Refresh(); }
    DESCRIBE(TextVersion, (Component), (text, head, Refresh))
};

/// Hands a value on as a text, to whatever the scene wires to it.
class ConvertTextEventBase : public Component {
public:
    Event<std::string> onTextChange;
    virtual std::string GetValueString() const = 0;
    virtual std::string GetText() const = 0;
    DESCRIBE(ConvertTextEventBase, (Component), (onTextChange))
};

template<class T>
class ConvertTextEventOf : public ConvertTextEventBase {
public:
    std::string beforeText, afterText;
    T value{};

    void SetValue(T to) {
        value = to;
        onTextChange.Raise(GetText());
    }
    std::string GetText() const override { return beforeText + GetValueString() + afterText; }
    DESCRIBE(ConvertTextEventOf, (ConvertTextEventBase), (beforeText, afterText, value, SetValue))
};

class IntConvertTextEvent : public ConvertTextEventOf<int> {
public:
    std::string GetValueString() const override { return std::to_string(value); }
    DESCRIBE(IntConvertTextEvent, (ConvertTextEventOf<int>), ())
};

}  // namespace QvTool
