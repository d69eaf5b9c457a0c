#pragma once
#include "audio/sound_manager.h"

/// Music that nobody tires of: one piece after another with a rest between them, always the one that was not heard for
/// longest.
///     {"Tunes": {"pieces": ["SpringVillage", "SpringRiver"]}}
/// Each part of a season has its own; the ones that were switched on last play. What comes with the weather or a feast
/// doesn't wait until the present piece is over.
class Tunes : public Component {
public:
    std::vector<QvTool::AudioClip> pieces;
    float restMin = 6, restMax = 12;  ///< Seconds between two pieces.
    bool waits = true;                ///< False: the present piece fades, and one of these begins.

    void OnEnable() override;
    void OnDisable() override;

private:
    Routine PlayOn();
    bool IsTheirTurn() const;
    void Begin();
    void GiveWay();
    void GiveBack();
    bool isFading = false;  // the piece of others
    DESCRIBE(Tunes, (Component), (pieces, restMin, restMax, waits))
};
