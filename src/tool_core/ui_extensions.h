#pragma once
#include "engine/text/text.h"
#include "engine/ui/fields.h"
#include "engine/ui/image.h"
#include "tool_core/lists.h"

/// Small operations on what canvases show, on controls and on the selection. Where the thing is none, they do nothing.
namespace QvTool::QvExtension {

using engine::Graphic, engine::Image, engine::PointerEvent;

// ---- fades, from where it is ----------------------------------------------------------------------------------------

void SetAlpha(Ref<Graphic>, float alpha);
void FadeTo(Ref<Graphic>, float time, float alpha, std::function<void()> actionDone = {});
/// With `overrideScript` the fade that already runs is taken over.
void FadeTo(Ref<engine::CanvasGroup>, float time, float alpha, std::function<void()> actionDone = {},
            bool overrideScript = true, bool ignoreTime = true);

// ---- texts, controls, pictures --------------------------------------------------------------------------------------

void SetText(Ref<engine::Text>, const std::string&);
void AddMethodToInput(Ref<engine::InputField>, std::function<void(std::string)> method, engine::Typing);
inline void AddMethodToIntInput(Ref<engine::InputField> field, std::function<void(std::string)> method) {
    AddMethodToInput(field, std::move(method), engine::Typing::Integer);
}
inline void AddMethodToFloatInput(Ref<engine::InputField> field, std::function<void(std::string)> method) {
    AddMethodToInput(field, std::move(method), engine::Typing::Decimal);
}
void SetButtonColor(Ref<engine::Button>, bool canClick);  ///< Only its look: a grey one still clicks.
void SetImageOffserAndScale(Image&, Vec2 offser, Vec2 scale);
void SetSprite(Ref<Image>, std::shared_ptr<engine::Sprite>);  ///< Without a picture it is switched off.
template<class T>
void Show(const Ref<T>& one, bool active) {
    if (one) SetActive(one, active);
}
inline void SetDiaplay(Ref<engine::UIRect> area, bool display) {
    if (area) SetActive(area, display);
}

// ---- selection, and events made by code -----------------------------------------------------------------------------

void SetSelectionToNull();         ///< Not on phones.
void SetToSelection(Ref<Object>);  ///< What is selected already hears of it anew. None changes nothing.
template<class T>
void SetToSelection(const Ref<T>& part) {
    SetToSelection(Ref<Object>(ObjectOf(*part)));
}
void OnPointerClickHandle(Ref<Object>, PointerEvent = {});
void OnSubmitHandle(Ref<Object>, PointerEvent = {});

}  // namespace QvTool::QvExtension

namespace QvTools {

/// Selects the nearest live one, for keys and gamepad. None where nothing lives.
template<class T>
Ref<T> DoRecentSelection(std::vector<Ref<T>> list, engine::Vec3 checkPos) {
    std::erase_if(list, [](auto& one) { return !one; });
    auto nearest = QvTool::QvExtension::GetRecent(list, checkPos);
    if (nearest) QvTool::QvExtension::SetToSelection(nearest);
    return nearest;
}

}  // namespace QvTools
