/*
 * Fills the large view of one collection item and lets the player turn between its description and
 * its story. Refresh must come first: it stores the item and the flags that the click handlers go
 * by. A story counts as read when it is shown, or when OK closes the view of an item whose story
 * cannot be shown.
 */
#include "front_end/item_story.h"

#include "content_tables/items.h"
#include "engine/data/log.h"
#include "engine/names/register.h"
#include "progress/statistics_data.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"

using namespace QvTool::QvExtension;

namespace GameFlow {

void UIIllustrationPopPanel::Refresh(const RefCollection& thing) {
    collection = thing;
    showStory = false;
    auto* model = StaticCollection::GetModel(thing.name);
    if (!model) return engine::LogError("Model is null!", *this);
    IsUnlock = model->IsUnlock();
    IsHidden = model->IsHidden();
    HasStory = model->HasStory() && !model->StoryDescription().empty();  // some languages leave a few out

    Show(goUnlock, IsUnlock);
    Show(goLock, !IsUnlock);
    if (IsUnlock) {
        SetSprite(imgIcon, thing.uiIcon);
        SetSprite(imgIconEff, thing.uiIcon);
    } else {
        Show(goLockHidden, IsHidden);
        Show(goLockNormal, !IsHidden);
        if (!IsHidden) SetSprite(imgShape, thing.uiIcon);
    }
    if (toggleStory) {
        // showStory is already false, so if this makes the toggle call OnClickStory(false), that
        // call changes nothing.
        toggleStory->Set(false);
        toggleStory->object().SetActive(HasStory);
    }
    Show(goTurnsPage, HasStory);
    Show(goCloses, !HasStory);
    SetText(txtDesc, std::string(model->Description()));
    SetText(txtName, IsHidden && !IsUnlock ? "" : std::string(model->ItemName()));
    if (txtName) txtName->colour = *engine::Colour::FromText("#705b5a");
    SetText(txtNum, IsUnlock ? model->ItemNumDesc() : "");
    // An item that is both hidden and locked gets this box too, with an empty name in it; the
    // other box is for locked items whose name may be seen.
    if (imgNameBoxUnlcok) imgNameBoxUnlcok->SetEnabled(IsHidden || IsUnlock);
    if (imgNameBoxLcok) imgNameBoxLcok->SetEnabled(!IsHidden && !IsUnlock);
    Show(goCollectAll, model->IsCollectFinish());
}

void UIIllustrationPopPanel::OnClickStory(bool show) {
    auto* model = StaticCollection::GetModel(collection.name);
    // Without a model showStory stays as it was; with one, a repeated value ends here and the text
    // is not set again.
    if (!model || std::exchange(showStory, show) == show) return;
    SetText(txtDesc, std::string(show ? model->StoryDescription() : model->Description()));
    if (show) CountAsRead();
}

void UIIllustrationPopPanel::CountAsRead() {
    auto& statistics = StatisticsData::instance();
    // Only the first reading is marked, and only then is the achievement checked.
    if (statistics.IsReadedStory(collection.name)) return;
    statistics.MarkItemStory(collection.name);
    if (achChecker) achChecker->Check();
}

void UIIllustrationPopPanel::OnClickOK() {
    // With a story, OK acts as a click on the toggle and leaves the window open.
    if (HasStory && toggleStory) return OnPointerClickHandle(toggleStory->object());
    auto* model = StaticCollection::GetModel(collection.name);
    if (model && model->HasStory()) CountAsRead();  // all that this language has to tell of it
    OnClickClosePanel();
}
void UIIllustrationPopPanel::OnClickClosePanel() { QvTool::UIPopupWindowCtrl::HideCurrent(); }

REGISTER(GameFlow::UIIllustrationPopPanel)

}  // namespace GameFlow
