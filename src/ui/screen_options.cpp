/*
 * Offers the player a list of window sizes and a full screen switch, and keeps the text, dropdown
 * and toggle in step with the application. OnFirstFrame loads the list, fills the controls and
 * only then listens to the toggle and to screen changes. A choice goes through SetCurIndex to
 * SetResolution, which changes the screen and lets Tell refresh the controls and raise the events.
 * SetFullScreen ends in Tell as well.
 */
#include "ui/screen_options.h"

#include <fmt/format.h>

#include "engine/names/register.h"

using engine::application, engine::Resolution;

namespace QvTool {

// The last size the application reports counts as the default; with none reported it is a
// default-constructed Resolution.
Resolution UIResolutionCtrl::DefaultResolution() {
    auto all = application->Resolutions();
    return all.empty() ? Resolution() : all.back();
}
bool UIResolutionCtrl::Equal(const Resolution& a, const Resolution& b) {
    return a.width == b.width && a.height == b.height;
}
// Gives the first match or -1. Equal ignores the refresh rate, so entries that differ only in that
// count as the same.
static int IndexOf(const std::vector<Resolution>& list, const Resolution& wanted) {
    auto found = std::ranges::find_if(list, [&](auto& one) { return UIResolutionCtrl::Equal(one, wanted); });
    return found == list.end() ? -1 : int(found - list.begin());
}
bool UIResolutionCtrl::HasResolution(const std::vector<Resolution>& list, const Resolution& wanted) {
    return IndexOf(list, wanted) >= 0;
}

// ---- the author's own table -----------------------------------------------------------------------------------------

std::string UIResolutionCtrl::ResolutionData::ToLog() const { return fmt::format("{}: {}", width, height); }

// The largest size itself is refused because InitResolution has already put it first. Against
// 1920×1080, a row of 1280×720 passes, while 2560×1080 is too wide.
bool UIResolutionCtrl::TableResolution::CheckLegal(const ResolutionData& largest, const ResolutionData& row) {
    bool same = row.width == largest.width && row.height == largest.height;
    return !same && row.width <= largest.width && row.height <= largest.height;
}
void UIResolutionCtrl::TableResolution::InitResolution() {
    auto largest = DefaultResolution();
    // Starts the list afresh, so a second call doesn't pile up rows. Entry 0 is the default that
    // the rows are then measured against.
    ListResolutionDatas = {{largest.width, largest.height}};
    for (int i = 0; Rows && i < Count(); i++)
        if (CheckLegal(ListResolutionDatas[0], (*this)[i])) ListResolutionDatas.push_back((*this)[i]);
}
int UIResolutionCtrl::TableResolution::GetCurrentIndex() const {
    std::vector<Resolution> list;
    for (auto& row : ListResolutionDatas) list.push_back({row.width, row.height});
    return IndexOf(list, application->WindowSize());
}

// ---- the list -------------------------------------------------------------------------------------------------------

void UIResolutionCtrl::LoadResolution() {
    resolutions.clear();
    if (UseCustom()) {
        tableResolution.InitResolution();
        for (auto& row : tableResolution.ListResolutionDatas) resolutions.push_back({row.width, row.height});
    } else {
        // Leaves out sizes below either minimum, such as 1280×720 with the defaults 1440 and 900,
        // and keeps only the first of those that differ merely in refresh rate.
        for (auto& one : application->Resolutions())
            if (one.width >= minWidth && one.height >= minHeight && !HasResolution(resolutions, one))
                resolutions.push_back(one);
    }
    // This is -1 when the window has a size outside the list; BtnNext then goes to the first entry
    // and BtnPre to the last.
    mIndex = IndexOf(resolutions, application->WindowSize());
    if (!dropdownResolution) return;
    dropdownResolution->options.clear();
    for (auto& one : resolutions)
        dropdownResolution->options.push_back(fmt::format("{}{}{}", one.width, connectString, one.height));
    dropdownResolution->SetQuietly(mIndex);
    dropdownResolution->onChange.Add(*this, [this](int index) { SelectResolution(index); });
}

void UIResolutionCtrl::OnFirstFrame() {
    LoadResolution();
    RefreshUI();
    if (toggleFullScreen)
        toggleFullScreen->onChange.Add(*this, [this](bool on) {
            if (on != fullScreen()) SetFullScreen(on);  // else it only shows what is
        });
    engine::onScreenChange.Add(*this, [this] { RefreshUI(); });  // the player can pull the window, too
}

void UIResolutionCtrl::RefreshUI() {
    auto words = [this](const Resolution& size) {
        return fmt::format("{}{}{}", size.width, connectString, size.height);
    };
    if (textResolution) {
        textResolution->text = words(application->Current());
        textResolution->SetEnabled(true);
    }
    if (toggleFullScreen) toggleFullScreen->Set(fullScreen());
    if (!dropdownResolution) return;
    auto size = application->WindowSize();
    dropdownResolution->noChoice = words(size);  // the player has pulled the window to a size of his own
    // Only the dropdown follows the window here; mIndex keeps the entry last chosen, which
    // SetCurIndex allows for.
    dropdownResolution->SetQuietly(IndexOf(resolutions, size));
}

void UIResolutionCtrl::SetCurIndex(int index) {
    int count = int(resolutions.size());
    if (count == 0) return;
    // The same index is applied again if the window has since been given another size, so the
    // player can return to the entry last chosen. A negative index equal to mIndex means there is
    // still no choice, and nothing happens.
    if (index == mIndex && (index < 0 || Equal(resolutions[std::size_t(index)], application->WindowSize()))) return;
    // With five entries, 5 leads to 0 and -1 to 4. It is stored before SetResolution raises the
    // events, so a listener that asks for CurIndex gets the new one.
    mIndex = index >= count ? 0 : index < 0 ? count - 1 : index;
    auto chosen = resolutions[std::size_t(mIndex)];
    SetResolution(chosen.width, chosen.height, fullScreen());
    if (!isLog) return;
    // The custom list was copied in order, so mIndex fits both lists. Its entry 0 is the screen's
    // default and not a row of the table, hence no custom message for it.
    if (!UseCustom())
        engine::LogInfo(
            fmt::format("切换到系统分辨率 {} {}×{}, {} Hz", mIndex, chosen.width, chosen.height, chosen.refreshRate));
    else if (mIndex > 0)
        engine::LogInfo(fmt::format("切换自定义分辨率为 {} {}", mIndex,
                                    tableResolution.ListResolutionDatas[std::size_t(mIndex)].ToLog()));
}

// ---- applying -------------------------------------------------------------------------------------------------------

void UIResolutionCtrl::SetResolution(int width, int height, bool isFullScreen) {
    application->SetScreen({width, height}, isFullScreen);
    Tell(float(width), float(height), isFullScreen);
}
void UIResolutionCtrl::SetFullScreen(bool full) {
    application->SetScreen(application->WindowSize(), full);
    // Read after the switch, so that listeners are told what the application now reports.
    auto present = application->Current();
    Tell(float(present.width), float(present.height), full);
}
// The controls are refreshed before the events, so listeners find them up to date. Setting the
// toggle here starts no second change, since its handler ignores a value that already holds.
void UIResolutionCtrl::Tell(float width, float height, bool isFullScreen) {
    RefreshUI();
    eventOnChange.Raise();
    globalOnChange.Raise(width, height, isFullScreen);
}

REGISTER(QvTool::UIResolutionCtrl)

}  // namespace QvTool
