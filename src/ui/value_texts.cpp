/*
 * Writes into texts how far a slider stands and which version the application has. The slider's
 * text follows its change event, and the version is written on the first frame or when Refresh is
 * called.
 */
#include "ui/value_texts.h"

#include <fmt/format.h>

#include "engine/application/application.h"
#include "engine/names/register.h"
#include "tool_core/range_float.h"

namespace QvTool {

void UISliderValue::SetUpDefaults() {
    slider = object().GetAbove<engine::Slider>();
    text = object().Get<engine::Text>();
}
void UISliderValue::OnFirstFrame() {
    if (!slider) return;
    slider->onChange.Add(*this, [this](float value) { OnValueChange(value); });
    // The event tells of later changes; the value at the start has to be written here.
    OnValueChange(slider->Value());
}
void UISliderValue::OnValueChange(float) {
    if (!slider || !text) return;
    float value = slider->Value(), most = slider->most;
    auto number = [&](float one) { return valueFormat.empty() ? fmt::format("{}", one) : ToText(one, valueFormat); };
    // The share is taken of `most` alone: 3 on a slider from 2 to 4 makes 75%. A `most` of 0 makes
    // 0% instead of a division by zero.
    if (showType == ShowType::Percentage)
        text->text = fmt::format("{:.0f}%", most == 0 ? 0 : value / most * 100);
    else
        text->text = showType == ShowType::Value ? number(value) : number(value) + "/" + number(most);
}

void TextVersion::Refresh() {
    if (text) text->text = head + engine::Application::Version();
}

REGISTER(QvTool::UISliderValue)
REGISTER(QvTool::TextVersion)
REGISTER(QvTool::IntConvertTextEvent)

}  // namespace QvTool
