/*
 * Writes the words for the current language into the text on the same object, again after SayLike,
 * Fill or a language change.
 */
#include "localisation/words.h"

#include "engine/names/register.h"

namespace QvSystem {

void Words::SayLike(const Words& other) {
    En = other.En, Cn = other.Cn, TraCn = other.TraCn, Jp = other.Jp;
    Refresh();
}

void Words::Fill(std::string with) {
    filling = std::move(with);
    Refresh();
}

void Words::Refresh() {
    auto text = object().Get<engine::Text>();
    if (!text) return;
    std::string words(ColumnForLanguage({En, Cn, TraCn.empty() ? Cn : TraCn, Jp}, En));
    // Without a filling the words skip fmt, so braces stay as written; "Level {0}" with "3" gives
    // "Level 3".
    text->text = filling.empty() ? words : fmt::format(fmt::runtime(words), filling);
}

REGISTER_NAMED("Words", Words)

}  // namespace QvSystem
