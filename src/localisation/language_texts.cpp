/*
 * Puts the words, fonts and sizes of the current language into texts. LanguageBaseMono subscribes
 * its component to the language change and calls Refresh, which asks StaticLanguage for the key's
 * text; LanguageText applies its font table before that. LanguageSentence stands apart: it hands
 * out the texts of its keys one by one when asked.
 */
#include "localisation/language_texts.h"

#include "engine/names/register.h"

using engine::Font, engine::Text;

namespace QvSystem {

void LanguageBaseMono::OnCreate() {
    StaticLanguage::eventOnChange.Add(*this, [this] { Refresh(); });
    // The event tells only of later changes, so the current language is taken over here.
    Refresh();
}

// ---- fonts ----------------------------------------------------------------------------------------------------------

std::optional<LanguageFontInfo> TableLanguageFontInfo::TryGetLanguageFontInfo(LanguageType language) const {
    if (Rows)
        for (auto& row : *Rows)
            if (row.languageType == language) return row;
    return {};
}

void TableLanguageFontInfo::Refresh(Ref<Text> text, const LanguageFontInfo& deInfo) const {
    auto info = TryGetLanguageFontInfo();
    if (!info || !text) return;
    // The default comes first and the row second, so the row wins: 30 and 24 give 24, 30 and 0
    // give 30. Without the default, the last language's size would stay.
    for (int size : {deInfo.fontSize, info->fontSize})
        if (size > 0) text->size = size;
    for (auto& font : {deInfo.overriteFont, info->overriteFont})
        if (font) text->font = font;
}

void TableLanguageFontInfo::Refresh(const std::vector<Ref<Text>>& texts) const {
    for (auto& text : texts) Refresh(text);
}

// ---- words ----------------------------------------------------------------------------------------------------------

void LanguageWords::SetKey(std::string to) {
    key = std::move(to);
    Refresh();
}

void LanguageText::OnCreate() {
    if (!text) text = object().Get<Text>();
    if (text) {
        // Taken before the base's OnCreate, whose Refresh may already overwrite size and font.
        defaultInfo.fontSize = text->size;
        defaultInfo.overriteFont = text->font ? text->font : Font::Main();
    }
    LanguageBaseMono::OnCreate();
}
void LanguageText::Refresh() {
    tableInfos.Refresh(text, defaultInfo);
    if (text && !key.empty()) text->text = StaticLanguage::GetDesc(key);
}

void UILanguageText::Refresh() {
    if (txt) txt->text = StaticLanguage::GetTxt(key);
}

void LanguageTextEvent::Refresh() { eventOnText.Raise(std::string(StaticLanguage::GetDesc(key))); }

std::string LanguageSentence::GetNextText() {
    // Two keys give the indices 0 and 1; the third call moves on to 2 and returns an empty text.
    curIndex++;
    return curIndex < int(keys.size()) ? std::string(StaticLanguage::GetDesc(keys[std::size_t(curIndex)])) : "";
}

REGISTER(QvSystem::LanguageText)
REGISTER(QvSystem::UILanguageText)
REGISTER(QvSystem::LanguageTextEvent)
REGISTER(QvSystem::LanguageSentence)

}  // namespace QvSystem
