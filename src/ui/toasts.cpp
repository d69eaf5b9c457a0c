/*
 * Queues short messages and shows them on animated items. The static calls go to the current
 * controller, which the latest one created becomes; its OnUpdate takes at most one tip a frame
 * from the front of the queue. With allowMutiple the tips go round several items, at an interval.
 */
#include "ui/toasts.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "localisation/language.h"
#include "tool_core/tools.h"

namespace QvTool {

void UIPopupTipItem::ShowTip(const std::string& text) {
    txtTip->text = text;
    anim->Play(clipName, 0, 0);
}

Ref<UIPopupTipCtrl> UIPopupTipCtrl::current;

// ---- for everybody --------------------------------------------------------------------------------------------------

void UIPopupTipCtrl::ShowTip(const std::string& text) {
    // Without a controller the text goes to the log instead of a queue.
    if (!current) return engine::LogInfo("UIPopupTipCtrl- Debug To -" + text);
    current->waitTips.push_back(text);
}
void UIPopupTipCtrl::ShowLanguage(const std::string& key, const std::string& more) {
    if (current) ShowTip(std::string(QvSystem::StaticLanguage::GetDesc(key)) + more);
}
void UIPopupTipCtrl::SetTipInterval(float seconds) {
    if (current) current->tipInterval = seconds;
}
void UIPopupTipCtrl::SetMutiple(bool enable) {
    current ? current->SetMutipleImpl(enable) : engine::LogWarning("Popup Tip Not Found");
}

// ---- one after the other --------------------------------------------------------------------------------------------

void UIPopupTipCtrl::OnCreate() {
    // The newest controller takes over at once. If both are kept for ever, it copies the waiting
    // tips before the older object is destroyed.
    auto before = std::exchange(current, *this);
    if (!dontDestroy) return;
    engine::world.KeepForEver(object());
    if (!before || !before->dontDestroy) return;
    waitTips = before->waitTips;
    engine::world.Destroy(before->object());
}

// The original counts as the first: a maxItemCount of 3 makes two copies. It must run before
// GetCurrentItem is used with allowMutiple, which indexes items.
void UIPopupTipCtrl::InitMutiple() {
    items = {item};
    while (int(items.size()) < maxItemCount) {
        auto copy = QvExtension::Clone(item);
        copy->StopTip();
        copy->SetReadTime(isRealTime);
        items.push_back(copy);
    }
}

double UIPopupTipCtrl::CurTime() const { return isRealTime ? engine::now.unscaled : engine::now.scaled; }

void UIPopupTipCtrl::OnUpdate() {
    // Only allowMutiple waits for the interval, and the wait must be exceeded: at exactly
    // tipInterval the tip still stays in the queue.
    if (waitTips.empty() || (allowMutiple && CurTime() - preShowTime <= tipInterval)) return;
    GetCurrentItem()->ShowTip(waitTips.front());
    waitTips.erase(waitTips.begin());
    preShowTime = CurTime();
}

// Goes round in a circle: three items are used as 0, 1, 2, 0, so the one used longest ago comes
// next.
Ref<UIPopupTipItem> UIPopupTipCtrl::GetCurrentItem() {
    if (!allowMutiple) return item;
    auto next = items[std::size_t(curIndex)];
    curIndex = (curIndex + 1) % int(items.size());
    return next;
}

REGISTER(QvTool::UIPopupTipItem)
REGISTER(QvTool::UIPopupTipCtrl)
ALIAS(UIPopupTipCtrl, "SetMutiple", SetMutipleImpl)

}  // namespace QvTool

namespace QvSystem {

void UIBtnShowTip::OnClick() {
    if (!tip.empty()) QvTool::UIPopupTipCtrl::ShowLanguage(tip);
}

REGISTER(QvSystem::UIBtnShowTip)

}  // namespace QvSystem
