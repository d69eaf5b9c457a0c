#pragma once
#include "localisation/language_texts.h"
#include "progress/season.h"

namespace GameFlow {

/// The end of a season, a window: on to the next one, to the main menu, or stay. Whoever has finished the year once and
/// chose this season from the menu sees another layout. While the next season has no scene, the story says goodbye.
class UIFinishSeasonPanel : public Component {
public:
    std::vector<std::string> keysTitle{4};  ///< For each season.
    Ref<Object> goNormalFlow, goPlayerSelector;
    std::vector<Ref<Object>> nextObjects;  ///< What speaks of a next season,
    Ref<Object> goGoodbye;                 ///< and what shows without one.
    Ref<QvSystem::LanguageText> txtTitle, txtDesc;

    bool IsPlayerSelectSeason() const;
    void OnClickNext();
    void DoNextSeason();
    void DoNextSeason(Season);  ///< What isn't open yet changes nothing.
    void DoMenu();

    void OnCreate() override;
    void OnEnable() override;  ///< The village stays in sight.
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnDestroy() override;

private:
    bool IsLeaving() const;
    bool needSaveWinterData = false;
    DESCRIBE(UIFinishSeasonPanel, (Component),
             (keysTitle, goNormalFlow, goPlayerSelector, nextObjects, goGoodbye, txtTitle, txtDesc, OnClickNext,
              (void())DoNextSeason, (void(Season))DoNextSeason, DoMenu))
};

}  // namespace GameFlow
