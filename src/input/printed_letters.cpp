#include <cctype>

#include "engine/input/devices.h"
#include "engine/names/register.h"
#include "engine/text/text.h"

namespace GameInput {

/// On a text that names keys by their letters, such as "W" or "A  D": it shows those that are printed there on the
/// player's own keyboard.
class PrintedLetters : public Component {
public:
    void OnLateUpdate() override {
        auto& text = object().Get<engine::Text>()->text;
        if (text != shown) written = text;  // by the author, or by code
        shown = written;
        auto isPartOfName = [&](std::size_t i) { return i < written.size() && std::isalnum(std::uint8_t(written[i])); };
        for (std::size_t i = 0; i < written.size(); i++)
            if (written[i] >= 'A' && written[i] <= 'Z' && !isPartOfName(i - 1) && !isPartOfName(i + 1))
                shown[i] = engine::devices.keyboard.letters[std::size_t(written[i] - 'A')];
        text = shown;
    }

private:
    std::string written, shown;
    DESCRIBE(PrintedLetters, (Component), ())
};
REGISTER(GameInput::PrintedLetters)

}  // namespace GameInput
