#pragma once
#include "engine/object/component.h"
#include "tool_core/records/saved_fields.h"

BOOST_DEFINE_ENUM_CLASS(ED_StatisticsData, GamePlayTime, ClickTree, ClickPig, ClickCow, ClickBird, ClickRiver, ClickBug,
                        ClickFishGroup, ClickRabbit, ClickHouseDoor, ClickTentDoor, ClickSquirrel, ClickHedgehog,
                        LaunchCount, ClearAllSeasons, RestartWithResetData, ItemStoryReadMark, ClickHen, ClickRooster,
                        ClickDuck, ClickGoose, ClickFrog, SeasonButtonClick)

/// What the player has done over all seasons and games: taps on animals and scenery, stories read, time played.
class StatisticsData : public QvTool::TypedRecord<StatisticsData, ED_StatisticsData> {
    using Key = ED_StatisticsData;

public:
    // Each counts one tap and tells the new number.
    static void AddTapRiver();
    static void AddTapTree();
    static void AddTapFlyBug();
    static void AddTapPig();
    static void AddTapCow();
    static void AddTapFishGroup();
    static void AddTapBird();
    static void AddTapRabbit();
    static void AddTapHouseDoor();
    static void AddTentDoor();
    static void AddHedgehog();
    static void AddSquirrel();
    static void AddHen();
    static void AddRooster();
    static void AddDuck();
    static void AddGoose();
    static void AddFrog();
    static inline StaticEvent<int> onTapRiver, onTapTree, onTapFlyBug, onTapPig, onTapCow, onTapFishGroup, onTapBird,
        onTapRabbit, onTapHouseDoor, onTapTentDoor;
    static inline StaticEvent<int> onTapAnimal;  ///< Of pigs and cows, with the number of all animals.
    static inline StaticEvent<int> onTapAll;     ///< Of all but the river and trees; always 0.

    int ClickAnimalCount() { return ClickCow + ClickPig + ClickBird + ClickRabbit + ClickFishGroup; }
    static bool AllIsInteractive();  ///< Everything was tapped once; flies don't count.

    bool IsReadedStory(std::string_view id) { return ItemStoryReadMark->Has(id); }
    void MarkItemStory(const std::string& id);  ///< Stored at once.
    int GetItemReadedCount() { return int(ItemStoryReadMark->size()); }

    std::string GetDefaultValue(Key key) const override { return key == Key::ItemStoryReadMark ? "" : "0"; }

    Field<int> GamePlayTime{*this, Key::GamePlayTime};  ///< In seconds.
    Field<int> ClickTree{*this, Key::ClickTree}, ClickPig{*this, Key::ClickPig}, ClickCow{*this, Key::ClickCow},
        ClickBird{*this, Key::ClickBird}, ClickRiver{*this, Key::ClickRiver}, ClickBug{*this, Key::ClickBug},
        ClickFishGroup{*this, Key::ClickFishGroup}, ClickRabbit{*this, Key::ClickRabbit},
        ClickHouseDoor{*this, Key::ClickHouseDoor}, ClickTentDoor{*this, Key::ClickTentDoor},
        ClickSquirrel{*this, Key::ClickSquirrel}, ClickHedgehog{*this, Key::ClickHedgehog},
        ClickHen{*this, Key::ClickHen}, ClickRooster{*this, Key::ClickRooster}, ClickDuck{*this, Key::ClickDuck},
        ClickGoose{*this, Key::ClickGoose}, ClickFrog{*this, Key::ClickFrog};
    Field<int> LaunchCount{*this, Key::LaunchCount}, RestartWithResetData{*this, Key::RestartWithResetData};
    Field<int> ClearAllSeasons{*this, Key::ClearAllSeasons};      ///< How often the year was finished.
    Field<int> SeasonButtonClick{*this, Key::SeasonButtonClick};  ///< The badge level that the player has seen.
    Parsed<QvTool::SavedList> ItemStoryReadMark{*this, Key::ItemStoryReadMark};
};
extern template class QvTool::LocalData<StatisticsData, ED_StatisticsData>;
extern template class QvTool::TypedRecord<StatisticsData, ED_StatisticsData>;
