/*
 * Sets alpha, text, tint, picture and selection of canvas parts, and hands events made by code to
 * the handlers on an object. Both forms of FadeTo run through Fade from the present alpha to the
 * given one; for a graphic each step goes through SetAlpha.
 */
#include "tool_core/ui_extensions.h"

#include "engine/application/platform.h"
#include "engine/ui/handlers.h"
#include "engine/ui/selection.h"

using engine::HandlersOn, engine::PointerClickHandler, engine::Selection, engine::SubmitHandler;

namespace QvTool::QvExtension {

// ---- fades ----------------------------------------------------------------------------------------------------------

void SetAlpha(Ref<Graphic> graphic, float alpha) {
    if (graphic) graphic->colour.a = alpha;
}

void FadeTo(Ref<Graphic> graphic, float time, float alpha, std::function<void()> done) {
    // SetAlpha looks at the reference anew in each step, so the graphic may vanish during the
    // fade.
    if (graphic) Fade(graphic, graphic->colour.a, alpha, {time}, [=](float a) { SetAlpha(graphic, a); }, done);
}

void FadeTo(Ref<engine::CanvasGroup> group, float time, float alpha, std::function<void()> done, bool overrideScript,
            bool ignoreTime) {
    if (group)
        Fade(group, group->alpha, alpha, {time, ignoreTime, overrideScript}, [=](float a) { group->alpha = a; }, done);
}

// ---- texts, controls, pictures --------------------------------------------------------------------------------------

void SetText(Ref<engine::Text> text, const std::string& words) {
    if (text) text->text = words;
}

void AddMethodToInput(Ref<engine::InputField> field, std::function<void(std::string)> method, engine::Typing typing) {
    if (!field) return;
    field->typing = typing;
    field->onEndEdit.Add(field, std::move(method));
}

void SetButtonColor(Ref<engine::Button> button, bool canClick) {
    if (!button) return;
    button->tints = canClick;
    // The target can be another kind of graphic; then only tints changes.
    if (auto* image = dynamic_cast<Image*>(button->target.Get()))
        image->colour = canClick ? Colour{} : Colour{0.5f, 0.5f, 0.5f, 1};
}

void SetImageOffserAndScale(Image& image, Vec2 offset, Vec2 scale) {
    // The picture gets a material of its own, so offset and scale don't reach others that shared
    // its former one.
    auto own = std::make_shared<engine::Material>();
    own->shader = "UI/Unlit/Transparent";
    own->offset = offset;
    own->scale = scale;
    image.material.Set(own);
}

void SetSprite(Ref<Image> image, std::shared_ptr<engine::Sprite> sprite) {
    if (!image) return;
    image->sprite = std::move(sprite);
    // The parameter has been moved from, so the member is asked.
    image->SetEnabled(image->sprite != nullptr);
}

// ---- selection and events -------------------------------------------------------------------------------------------

void SetSelectionToNull() {
    if (engine::platform != engine::Platform::Phone) Selection::Clear();
}

void SetToSelection(Ref<Object> object) {
    if (!object) return;
    // Cleared first, so that selecting it again counts as a change.
    if (object == Selection::Current()) SetSelectionToNull();
    Selection::Select(object);
}

void OnPointerClickHandle(Ref<Object> object, PointerEvent event) {
    // The event is this call's own copy: what a handler writes into it doesn't reach the caller.
    engine::Tell(object, &PointerClickHandler::HandlePointerClick, event, HandlersOn<PointerClickHandler>(object));
}
void OnSubmitHandle(Ref<Object> object, PointerEvent event) {
    engine::Tell(object, &SubmitHandler::HandleSubmit, event, HandlersOn<SubmitHandler>(object));
}

}  // namespace QvTool::QvExtension
