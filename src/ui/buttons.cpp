/*
 * Turns clicks into actions of the application. What derives from UIButtonBase listens to the
 * engine's button from OnCreate on and answers in OnClick; copying, scene loading and opening an
 * address take the pointer's click themselves, and only from button 0.
 */
#include "ui/buttons.h"

#include "engine/application/application.h"
#include "engine/data/scenes.h"
#include "engine/names/register.h"

using engine::application, engine::PointerEvent;

namespace QvTool {

void UIButtonBase::OnCreate() {
    if (!button) button = object().Get<engine::Button>();
    AddListener();
}
void UIButtonBase::AddListener() {
    // RemoveListenner needs this number. A second call would overwrite it, so remove before adding
    // again.
    if (button) listening = button->onClick.Add(*this, [this] { OnClick(); });
}
void UIButtonBase::RemoveListenner() {
    if (button) button->onClick.Remove(listening);
}

void UIBtnExitGame::OnClick() { application->Quit(); }

void UIBtnCopyText::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) DoClickEvent();
}
void UIBtnCopyText::DoClickEvent() { application->SetClipboard(textTarget->text); }

void UIBtnLoadScene::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) LoadScene();
}
void UIBtnLoadScene::LoadScene() {
    // Only the field that sceneType chooses is read.
    engine::LoadScene(sceneType == SceneType::Name ? sceneName : engine::SceneAt(sceneIndex), engine::LoadMode::Single);
}

void UIBtnOpenUrl::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) OnClick();
}
void UIBtnOpenUrl::OnClick() {
    // An empty address opens nothing.
    if (!url.empty()) application->OpenAddress(url);
}

REGISTER(QvTool::CanvasButtonPro)
REGISTER(QvTool::UIButtonBase)
REGISTER(QvTool::UIBtnExitGame)
REGISTER(QvTool::UIBtnCopyText)
REGISTER(QvTool::UIBtnLoadScene)
REGISTER(QvTool::UIBtnOpenUrl)

}  // namespace QvTool
