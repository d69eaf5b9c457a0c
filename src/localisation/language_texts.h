#pragma once
#include "engine/text/text.h"
#include "localisation/language.h"
#include "tool_core/tables/data_table.h"

namespace QvSystem {

/// Base of everything that looks or reads differently in each language. It follows every change from its creation to
/// its end, also while it is switched off.
class LanguageBaseMono : public Component {
public:
    void OnCreate() override;
    virtual void Refresh() = 0;  ///< Takes over the current language.
    virtual void SetKey(std::string /*key*/) {}
    DESCRIBE(LanguageBaseMono, (Component), (Refresh, SetKey))
};

/// The font of one language.
struct LanguageFontInfo {
    LanguageType languageType = LanguageType::En;
    std::shared_ptr<engine::Font> overriteFont;  ///< None: no font of its own.
    int fontSize = 0;                            ///< 0: no size of its own.
    DESCRIBE(LanguageFontInfo, (), (languageType, overriteFont, fontSize))
};

/// Fonts by language; the first row of a language counts. A language without a row changes nothing.
class TableLanguageFontInfo : public QvTool::DataTable<LanguageFontInfo> {
public:
    std::optional<LanguageFontInfo> TryGetLanguageFontInfo(LanguageType = StaticLanguage::curLanguage()) const;
    /// Gives the text the current language's font and size, or those of `deInfo` where the row has none of its own.
    void Refresh(Ref<engine::Text>, const LanguageFontInfo& deInfo = {}) const;
    void Refresh(const std::vector<Ref<engine::Text>>&) const;
};

/// Base of what shows or tells the text of a key.
class LanguageWords : public LanguageBaseMono {
public:
    std::string key;
    void SetKey(std::string) override;
    DESCRIBE(LanguageWords, (LanguageBaseMono), (key))
};

/// A text with a key. Without one it keeps its words and only its font follows the language.
class LanguageText : public LanguageWords {
public:
    Ref<engine::Text> text;        ///< By default the one on its object or below.
    LanguageFontInfo defaultInfo;  ///< What the scene's author gave the text.
    TableLanguageFontInfo tableInfos;

    void SetUpDefaults() override { text = object().GetBelow<engine::Text>(engine::Search::All); }
    void OnCreate() override;
    void Refresh() override;
    DESCRIBE(LanguageText, (LanguageWords), (text, tableInfos))
};

/// A text with a key, in one font for all languages.
class UILanguageText : public LanguageWords {
public:
    Ref<engine::Text> txt;  ///< By default the one on its object.

    void SetUpDefaults() override { txt = object().Get<engine::Text>(); }
    void Refresh() override;
    DESCRIBE(UILanguageText, (LanguageWords), (txt))
};

/// Hands its words to whatever the scene wires to it.
class LanguageTextEvent : public LanguageWords {
public:
    Event<std::string> eventOnText;

    void Refresh() override;
    DESCRIBE(LanguageTextEvent, (LanguageWords), (eventOnText))
};

/// Texts that are shown one after another.
class LanguageSentence : public Component {
public:
    std::vector<std::string> keys;
    int curIndex = -1;  ///< Of the text that shows; -1: none yet.

    void ClearRecord() { curIndex = -1; }
    bool HasNextText() const { return curIndex < int(keys.size()) - 1; }
    std::string GetNextText();  ///< Empty after the last one.
    DESCRIBE(LanguageSentence, (Component), (keys, curIndex, ClearRecord, HasNextText, GetNextText))
};

}  // namespace QvSystem
