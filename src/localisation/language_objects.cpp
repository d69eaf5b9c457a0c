/*
 * Keeps objects in step with the current language: children that take turns, copies made on
 * demand, and a button that changes the language itself. Each looks its object up in a
 * TableLanguageObject. LanguageObj and UIBtnLanguage first set the whole table with
 * RefreshAllGameobject; from then on ShowInstead exchanges the object in mShowGo for the new one.
 */
#include "localisation/language_objects.h"

#include "engine/names/register.h"
#include "tool_core/enum_tools.h"
#include "tool_core/extensions.h"
#include "tool_core/tools.h"

using engine::PointerEvent, QvTool::QvExtension::ShowInstead;

namespace QvSystem {

void TableLanguageObject::RefreshAllGameobject() const {
    if (!Rows) return;
    for (auto& row : *Rows)
        if (row.goTarget)
            QvTool::QvExtension::SetActiveSafe(*row.goTarget, row.languageType == StaticLanguage::curLanguage());
}

static std::string UpperCase(std::string text) {
    // The letter goes in as unsigned char because std::toupper is undefined for negative values.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return char(std::toupper(letter)); });
    return text;
}

void TableLanguageObject::Reset() {
    // A new list, not a cleared one: whoever shares the old Rows keeps it as it was.
    Rows = std::make_shared<std::vector<LanguageObject>>();
    for (auto language : StaticLanguage::AllLanguage()) Rows->push_back({language, {}});
}

void TableLanguageObject::ResetAndFindChild(const Object& parent) {
    Reset();
    for (auto& row : *Rows) {
        auto ending = UpperCase(EnumTools::NameOf(row.languageType));
        auto found = std::ranges::find_if(parent.Children(),
                                          [&](auto& child) { return UpperCase(child->name).ends_with(ending); });
        // Without a match goTarget stays empty, and RefreshAllGameobject skips the row.
        if (found != parent.Children().end()) row.goTarget = found->get();
    }
}

void LanguageObj::SetCurShowGo(Ref<Object> next) { ShowInstead(mShowGo, next); }
void LanguageObj::OnCreate() {
    // Comes before the base, whose Refresh knows only mShowGo, still empty, and so could not
    // switch the other children off.
    tableObject.RefreshAllGameobject();
    LanguageBaseMono::OnCreate();
}

Ref<Object> LanguageCreatePrefab::CreatePrefab(Ref<Object> prefab) {
    if (!prefab) return {};
    CurInstance = QvTools::AddGameObj(Parent(), prefab, isChangeLayer, isPrefabSize);
    if (siblingIndex >= 0) CurInstance->SetSiblingIndex(siblingIndex);
    return CurInstance;
}

void UIBtnLanguage::OnFirstFrame() {
    tableObject.RefreshAllGameobject();
    // The line above has switched it on already; Refresh needs it as the one to replace.
    mShowGo = tableObject.GetCurrentGo();
}
void UIBtnLanguage::Refresh() { ShowInstead(mShowGo, tableObject.GetCurrentGo()); }
void UIBtnLanguage::OnBtnNext() {
    StaticLanguage::SetToNext();
    Refresh();
}
void UIBtnLanguage::OnBtnPre() {
    StaticLanguage::SetToPrevious();
    Refresh();
}
void UIBtnLanguage::HandlePointerClick(PointerEvent& event) {
    if (event.button == 0) HandleSubmit(event);
}
void UIBtnLanguage::HandleMove(PointerEvent& event) {
    // The sign alone decides, whatever isPositve says; a purely vertical move does nothing.
    if (event.move.x != 0) event.move.x > 0 ? OnBtnNext() : OnBtnPre();
}

REGISTER(QvSystem::LanguageObj)
REGISTER(QvSystem::LanguageCreatePrefab)
REGISTER(QvSystem::UIBtnLanguage)

}  // namespace QvSystem
