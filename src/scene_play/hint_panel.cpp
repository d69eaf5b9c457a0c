/*
 * Shows the revealed hints as text and pictures, and leads the view to a thing when its picture is
 * chosen. Lines come from HintManager, on opening and with each of its events; ShowText splits
 * them into words and ids, and ShowPictures fills pooled UIHintItems from the ids, adding open
 * wishes while no line has words. A click goes from the item back to the panel, which closes the
 * windows and moves the camera machine to the place. Selection for a gamepad is only requested by
 * a flag, and OnUpdate carries it out.
 */
#include "scene_play/hint_panel.h"

#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/navigation.h"
#include "input/cursor.h"
#include "input/press.h"
#include "progress/collection_data.h"
#include "scene_play/calls.h"
#include "scene_play/flow_manager.h"
#include "scene_play/free_view.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"

namespace GameFlow {

using GameInput::GameInputManager, GameInput::InputMode, QvTool::UIPopupWindowCtrl;

// Fractions are cut off: 125.7 gives "02:05".
static std::string MinutesAndSeconds(float time) { return fmt::format("{:02}:{:02}", int(time) / 60, int(time) % 60); }

// ---- open and closed ------------------------------------------------------------------------------------------------

void UIHintPanel::OnEnable() {
    listening = HintManager::eventOnHints.Add(*this, [this](auto lines) { ShowLines(lines); });
    modeListening = GameInputManager::OnInputModeChange.Add(*this, [this](InputMode mode) { FollowMode(mode); });
    // Both events report only later changes, so the present lines, time and input mode have to be
    // fetched here. A HintManager must exist by now.
    auto manager = HintManager::instance();
    ShowLines(manager->GetHints());
    refreshTimer = MinutesAndSeconds(manager->GetNextHintTime());
    // With nothing counting down at opening, the animation stays off until the panel is opened
    // again.
    needRefresh = manager->GetNextHintTime() != 0;
    FollowMode(GameInputManager::curInputMode());
}

static void ShowCursor() {
    // Touch input has no cursor to bring back.
    if (auto cursor = GameInputManager::IsTouch() ? nullptr : QvTool::CursorManager::instance()) cursor->ShowCurrent();
}

void UIHintPanel::OnDisable() {
    HintManager::eventOnHints.Remove(listening);
    GameInputManager::OnInputModeChange.Remove(modeListening);
    ShowCursor();
}

void UIHintPanel::FollowMode(InputMode mode) {
    if (mode == InputMode::KeyboardMouse) ShowCursor();
    if (mode != InputMode::GamePad) return;
    GameInput::CursorCtrl::HideCursor();
    needSelection = true;
}

void UIHintPanel::OnUpdate() {
    // The request stays pending until the input wants a selection, so it survives frames in which
    // nothing can be selected yet.
    if (needSelection && GameInputManager::NeedsSelection()) {
        needSelection = false;
        SelectPicture();
    }
    float time = HintManager::instance()->GetNextHintTime();
    goTimer->SetActive(time != 0);
    if (time == 0) return;
    txtTimerNext->text = MinutesAndSeconds(time);
    // Plays once per opening, when the text first differs: opened at 90 seconds it reads "01:30",
    // and the first frame with "01:29" starts the animation.
    if (!needRefresh || txtTimerNext->text == refreshTimer) return;
    needRefresh = false;
    animTimer->Play("Play");
}

// ---- lines and pictures ---------------------------------------------------------------------------------------------

void UIHintPanel::ShowLines(const HintManager::Lines& lines) {
    // Saves only when AddViewHint answers true for a hint that is showing.
    for (auto* hint : HintManager::instance()->GetHintModels())
        if (hint->IsShowing() && CollectionData::instance().AddViewHint(std::string(hint->templateID)))
            FlowManager::SaveSceneData();
    ShowPictures(ShowText(lines));
}

std::vector<std::string> UIHintPanel::ShowText(const HintManager::Lines& lines) {
    std::string text;
    std::vector<std::string> markIds;
    for (auto line : lines) {
        // A line that begins with the marker holds only ids, so it goes to the pictures and never
        // into the text.
        if (!line.starts_with(MarkIdStartWith)) {
            text += fmt::format("{}{}{}", text.empty() ? "" : "\n", head, line);
            continue;
        }
        for (auto id : HintManager::MarkIds(line)) markIds.emplace_back(id);
    }
    for (auto& view : {txtHint, txtHintEn}) {
        if (!view) continue;
        view->text = text;
        view->SetEnabled(!text.empty());
        view->object().SetActive(!text.empty());  // pictures without words get its room
    }
    if (goNone) goNone->SetActive(lines.empty());
    return markIds;
}

/// The things themselves may be at home in another season: their places stay empty.
void UIHintPanel::ShowAnyHint(int step) {
    auto& all = StaticHint::instance().allID();
    int count = int(all.size());
    if (count == 0) return;
    gm_IdIndex += step;
    // Wraps around at both ends. The index starts at -1, so the first step forward gives 0, while
    // a first step back gives -2 and thus the last hint.
    if (gm_IdIndex < 0) gm_IdIndex = count - 1;
    if (gm_IdIndex >= count) gm_IdIndex = 0;
    auto markIds = ShowText(StaticHint::GetModel(all[std::size_t(gm_IdIndex)])->GMGetHints());
    itemPool.HideAll();
    // Takes the pictures from the pool without calling Refresh on them, one for each id.
    for (std::size_t i = 0; i < markIds.size(); i++) itemPool.GetNextItem();
    if (txtMobileAndMouseHint) txtMobileAndMouseHint->SetEnabled(!markIds.empty());
    needSelection = true;
}

/// Mooncakes show only once they can be taken.
static bool IsShown(const std::string& markId) {
    if (!markId.starts_with("F_Mooncake")) return true;
    auto item = HintManager::instance()->GetItem(markId);
    return item && item->CanCollectWithCollider();
}

void UIHintPanel::ShowPictures(const std::vector<std::string>& markIds) {
    itemPool.HideAll();
    bool isLeading = false;
    for (auto& id : markIds) {
        // Tested before a picture is taken from the pool, so that a skipped thing leaves no gap.
        if (!IsShown(id)) continue;
        auto picture = itemPool.GetNextItem();
        picture->Refresh(id);
        isLeading |= !picture->IsCollected();
    }
    // Also true when there are no lines at all, so wishes can fill an otherwise empty window.
    if (!HintManager::instance()->HasWords())
        for (auto& wish : Calls::Open())
            if (auto picture = wish->GetBelow<engine::SpriteRenderer>(engine::Search::All)) {
                itemPool.GetNextItem()->ShowWish(*wish, picture->sprite);
                isLeading = true;
            }
    // ShowText has already switched this by whether there are lines. Here it is only hidden, which
    // matters when a wish shows without any line.
    if (goNone && isLeading) goNone->SetActive(false);
    if (txtMobileAndMouseHint) txtMobileAndMouseHint->SetEnabled(isLeading);
    needSelection = true;
}

/// The first that leads somewhere. Without one, a gamepad begins with the way out.
void UIHintPanel::SelectPicture() const {
    for (auto& picture : itemPool.GetActiveList())
        if (!picture->IsCollected()) return QvTool::QvExtension::SetToSelection(picture->btnParent->object());
    if (UIPopupWindowCtrl::HasInstance()) QvTool::QvExtension::SetToSelection(UIPopupWindowCtrl::instance()->btnClose);
}

// ---- the way to the thing -------------------------------------------------------------------------------------------

/// Not below the window: closing switches off whatever is there.
Ref<engine::Machine> UIHintPanel::FsmCamera() {
    // Made once and then reused. Without a template the result is empty, and LeadTo then closes
    // the windows but moves nothing.
    if (mFsmCamera || !prbFsmCameraCtrller) return mFsmCamera;
    mFsmCamera = QvTools::AddChild(Ref(object()), prbFsmCameraCtrller);
    mFsmCamera->object().SetParent(nullptr);
    EndWithNextStep(*mFsmCamera);
    return mFsmCamera;
}

void UIHintPanel::OnClickItem(Ref<Flow_CollectItem> item) {
    if (!item) return engine::LogError("注意不能传空值");
    // A thing without a place of its own is looked for where its object stands.
    auto place = item->Place();
    LeadTo(place ? *place : item->object());
}

void UIHintPanel::LeadTo(Object& place) {
    UIPopupWindowCtrl::HideAll();
    auto camera = FsmCamera();
    if (!camera) return;
    camera->object().SetPosition(MiddleOf(place));
    camera->SetState("Begin");
}

void UIHintItem::Refresh(const std::string& markId) {
    itemMarkId = markId;
    object().name = markId + " in the hints";
    item = HintManager::instance()->GetItem(markId);
    // Pictures are reused from the pool. A wish left from earlier use would make this one count as
    // not collected and lead to the old place.
    wish = nullptr;
    // Without an item or model the icon is empty, and Show switches the images off instead of
    // drawing a blank.
    auto* model = item ? item->iteminfo.model() : nullptr;
    Show(model ? model->Sprite() : nullptr);
}

void UIHintItem::ShowWish(Object& place, std::shared_ptr<engine::Sprite> icon) {
    object().name = "Wish in the hints";
    // An item left from earlier use does no harm, since IsCollected and OnClick both look at the
    // wish first.
    wish = place;
    Show(std::move(icon));
}

void UIHintItem::Show(std::shared_ptr<engine::Sprite> icon) {
    for (auto& image : {imgIcon, imgIconPure}) {
        if (!image) continue;
        image->sprite = icon;
        image->SetEnabled(bool(icon));
    }
    // Depends on item, wish and itemMarkId, so callers set these before they call Show.
    bool isCollected = IsCollected();
    if (goCollected) goCollected->SetActive(isCollected);
    if (goHints) goHints->SetActive(!isCollected);
    object().SetActive(true);
}

bool UIHintItem::IsCollected() const {
    if (wish) return false;
    // With no such item in the scene, the saved mark decides.
    if (!item) return CollectionData::instance().IsMarkedItem(itemMarkId);
    // Ids with this prefix count as done as soon as the item can't be collected, whatever
    // IsCollected says.
    return itemMarkId.starts_with("F_ZhuyuFlower") ? !item->canCollect() : item->IsCollected();
}

void UIHintItem::OnClick() {
    // Gamepad submit and taps both end here, so a found thing leads nowhere by either way.
    if (!object().ActiveInScene() || IsCollected()) return;
    auto panel = UIHintPanel::instance();
    wish ? panel->LeadTo(*wish) : panel->OnClickItem(item);
}

void UIHintItem::HandlePointerClick(engine::PointerEvent& event) {
    if (GameInput::IsTap(event)) OnClick();
}

REGISTER(GameFlow::UIHintItem)
REGISTER(GameFlow::UIHintPanel)

}  // namespace GameFlow
