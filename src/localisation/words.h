#pragma once
#include "localisation/language_texts.h"

namespace QvSystem {

/// Words that belong to one thing alone, such as the title of a game, stand with it in every language:
///     {"Words": {"En": "Papercut Tiles", "Cn": "翻窗花", "Jp": "切り紙めくり"}}
/// The text on its object shows them. Traditional Chinese may be left out where it reads like the simplified one.
class Words : public LanguageBaseMono {
public:
    std::string En, Cn, TraCn, Jp;

    void SayLike(const Words&);
    void Fill(std::string with);  ///< What "{0}" stands for.
    void Refresh() override;

private:
    std::string filling;
    DESCRIBE(Words, (LanguageBaseMono), (En, Cn, TraCn, Jp))
};

}  // namespace QvSystem
