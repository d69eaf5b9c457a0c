#pragma once
#include "engine/ui/layout.h"
#include "localisation/language_texts.h"

/// Verse as it was written by hand: a grid with one character in each cell. A line ends after a mark or when it is
/// full; "||" begins the signature, which stands at the end of the last line.
///     verse->SetText("律回岁晚冰霜少，春到人间草木知。||宋·张栻");
/// For columns from right to left, author the grid with `fillsDown` and corner 1.
class UIGridText : public Component {
public:
    Ref<engine::GridLayout> gridLayout;  ///< By default the one on its object.
    Ref<engine::Text> text01;            ///< The first cell. All others are copies of it.
    int limitLineCharCount = 10;         ///< Longer lines go on in the next one; 0: they don't.
    std::vector<std::string> newlineMark{"，", "。"};
    bool setLineMarkToEmpty = false;  ///< A blank stands where the mark was.
    int extraCharCount = 2;           ///< Empty cells at the end of the longest line.
    std::string signMark = "||";
    int columnSpaceMark = 0;  ///< Empty lines before the signature.

    /// The letters of all cells; without a size, the first cell decides.
    struct FontData {
        std::shared_ptr<engine::Font> font;
        int size = 0;
        bool bold = false;
        float lineSpacing = 1;
        bool wraps = true, cuts = false;
        int bestFitFrom = 0;
        DESCRIBE(FontData, (), (font, size, bold, lineSpacing, wraps, cuts, bestFitFrom))
    };
    FontData m_FontData;

    // For all cells. What stays as it is here, the first cell decides.
    engine::TextAlign alignment = engine::TextAlign::MiddleCenter;
    engine::Colour color;
    engine::MaterialSlot material;
    bool raycastTarget = true;

    const std::string& text() const { return mText; }
    void SetText(const std::string& content);
    void RefreshText();

    // Single cells, in writing order. They are made when they are needed.
    void SetText(int index, const std::string& content);
    Ref<engine::Text> GetText(int index);
    void ResetText();  ///< Finds its cells anew.

    std::shared_ptr<engine::Font> font() const { return text01 ? text01->font : nullptr; }
    void SetFont(std::shared_ptr<engine::Font>);
    int fontSize() const { return text01 ? text01->size : 0; }
    void SetFontSize(int);

    void SetUpDefaults() override;
    void OnCreate() override;

private:
    std::vector<Ref<engine::Text>>& Cells();  // also before it has been created
    std::string mText;
    std::vector<Ref<engine::Text>> allText;
    DESCRIBE(UIGridText, (Component),
             (gridLayout, text01, mText, limitLineCharCount, newlineMark, setLineMarkToEmpty, extraCharCount, signMark,
              columnSpaceMark, m_FontData, alignment, color, material, raycastTarget, (void(const std::string&))SetText,
              RefreshText, ResetText))
};

namespace QvSystem {

/// Gives verse the font and size of the current language.
class LanguageGridText : public LanguageBaseMono {
public:
    Ref<UIGridText> text;          ///< By default the one on its object or below.
    LanguageFontInfo defaultInfo;  ///< For languages without a font or size of their own; by default the verse's.
    TableLanguageFontInfo tableInfos;

    void SetUpDefaults() override { text = object().GetBelow<UIGridText>(engine::Search::All); }
    void OnCreate() override;
    void Refresh() override;
    DESCRIBE(LanguageGridText, (LanguageBaseMono), (text, defaultInfo, tableInfos))
};

}  // namespace QvSystem
