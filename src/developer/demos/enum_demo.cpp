/*
 * Draws one text field for each member of an enumeration, 20 units apart. The describe macro makes
 * the members known to code that lists them, and DescriptionOf supplies a word for each.
 */
#include "engine/names/register.h"
#include "engine/ui/tool_controls.h"
#include "tool_core/enum_tools.h"

namespace QvTool {

enum class EquipmentTpye { E_WEAPON = 1, E_BODY, E_LEG, E_HAND, E_BOOT, E_CLOTHES };
BOOST_DESCRIBE_ENUM(EquipmentTpye, E_WEAPON, E_BODY, E_LEG, E_HAND, E_BOOT, E_CLOTHES)

std::string_view DescriptionOf(EquipmentTpye type) {
    // Stands in the order of the members, so a new one needs its word here and its name in the
    // macro.
    static constexpr std::string_view words[] = {"weapon", "body", "legs", "hands", "boots", "clothes"};
    // The members count from 1 without gaps: E_WEAPON takes words[0], and E_CLOTHES, which is 6,
    // takes words[5].
    return words[int(type) - 1];
}

/// For developers: shows what the members of an enumeration call themselves.
class Demo_EnumTools : public Component {
public:
    void OnUpdate() override {
        float y = 10;
        for (auto type : EnumTools::EnumConvertArray<EquipmentTpye>()) {
            engine::ToolControls::TextField({10, y, 250, 20}, EnumTools::GetDescription(type));
            y += 20;
        }
    }
    DESCRIBE(Demo_EnumTools, (Component), ())
};

REGISTER(QvTool::Demo_EnumTools)

}  // namespace QvTool
