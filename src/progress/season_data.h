#pragma once
#include "progress/season.h"
#include "tool_core/records/saved_fields.h"

BOOST_DEFINE_ENUM_CLASS(ED_SeasonData, Spring, Summer, Fall, Winter)

/// A season that the player leaves keeps its progress here, packed, until the player comes back.
class SeasonData : public QvTool::TypedRecord<SeasonData, ED_SeasonData> {
    using Key = ED_SeasonData;

public:
    bool HasData(Season);
    void SaveCurSeason();    ///< Under the season that was played last.
    void SaveWinterData();   ///< At the end of the year, while its scene still shows.
    void LoadToCur(Season);  ///< What was kept becomes the present progress; nothing kept: a fresh start.

    Field<std::string> Spring{*this, Key::Spring}, Summer{*this, Key::Summer}, Fall{*this, Key::Fall},
        Winter{*this, Key::Winter};

private:
    void Keep(Season, const std::string& progress);
};
extern template class QvTool::LocalData<SeasonData, ED_SeasonData>;
extern template class QvTool::TypedRecord<SeasonData, ED_SeasonData>;
