#pragma once
#include "engine/input/actions.h"
#include "engine/object/component.h"

namespace GameFlow {

/// A game in the scene whose three items lie on three buttons of the gamepad, in place of the item bar. A button offers
/// its item to whatever lies under the cursor.
class M62GamePadSupport : public Component {
public:
    std::string itemIdMpancake = "Mpancake", itemIdMtowel = "Mtowel",
                itemIdMwellwater = "Mwellwater";  ///< On the left, upper and right button.

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Offer(const std::string& itemId);
    std::vector<std::pair<std::string, int>> listening;  // by action
    DESCRIBE(M62GamePadSupport, (Component), (itemIdMpancake, itemIdMtowel, itemIdMwellwater))
};

}  // namespace GameFlow
