/*
 * Counts taps in the one StatisticsData record and tells listeners about them. Each tap method
 * names its counter by member pointer and goes through CountUp, directly or by way of Tap or
 * TapAnimal, which decide what else is raised. The number changes before an event goes out, so a
 * listener that reads the record finds the new value.
 */
#include "progress/statistics_data.h"

template class QvTool::LocalData<StatisticsData, ED_StatisticsData>;
template class QvTool::TypedRecord<StatisticsData, ED_StatisticsData>;

using Data = StatisticsData;

static int CountUp(Data::Field<int> Data::* counter) {
    auto& count = Data::instance().*counter;
    count = count + 1;
    return count;
}
static void Tap(Data::Field<int> Data::* counter, StaticEvent<int>* own = nullptr) {
    int count = CountUp(counter);
    if (own) own->Raise(count);
    Data::onTapAll.Raise(0);
}
// With two birds and nothing else on record, the first cow raises onTapCow with 1 and onTapAnimal
// with 3, since ClickAnimalCount also adds birds, rabbits and fish groups.
static void TapAnimal(Data::Field<int> Data::* counter, StaticEvent<int>& own) {
    own.Raise(CountUp(counter));
    Data::onTapAnimal.Raise(Data::instance().ClickAnimalCount());
    Data::onTapAll.Raise(0);
}

void Data::AddTapRiver() { onTapRiver.Raise(CountUp(&Data::ClickRiver)); }
void Data::AddTapTree() { onTapTree.Raise(CountUp(&Data::ClickTree)); }
void Data::AddTapFlyBug() { Tap(&Data::ClickBug, &onTapFlyBug); }
void Data::AddTapPig() { TapAnimal(&Data::ClickPig, onTapPig); }
void Data::AddTapCow() { TapAnimal(&Data::ClickCow, onTapCow); }
void Data::AddTapFishGroup() { Tap(&Data::ClickFishGroup, &onTapFishGroup); }
void Data::AddTapBird() { Tap(&Data::ClickBird, &onTapBird); }
void Data::AddTapRabbit() { Tap(&Data::ClickRabbit, &onTapRabbit); }
void Data::AddTapHouseDoor() { Tap(&Data::ClickHouseDoor, &onTapHouseDoor); }
void Data::AddTentDoor() { Tap(&Data::ClickTentDoor, &onTapTentDoor); }
void Data::AddHedgehog() { Tap(&Data::ClickHedgehog); }
void Data::AddSquirrel() { Tap(&Data::ClickSquirrel); }
void Data::AddHen() { Tap(&Data::ClickHen); }
void Data::AddRooster() { Tap(&Data::ClickRooster); }
void Data::AddDuck() { Tap(&Data::ClickDuck); }
void Data::AddGoose() { Tap(&Data::ClickGoose); }
void Data::AddFrog() { Tap(&Data::ClickFrog); }

bool Data::AllIsInteractive() {
    static constexpr Field<int> Data::* counters[] = {
        &Data::ClickCow,      &Data::ClickBird,   &Data::ClickFishGroup, &Data::ClickHouseDoor,
        &Data::ClickPig,      &Data::ClickRabbit, &Data::ClickRiver,     &Data::ClickTentDoor,
        &Data::ClickTree,     &Data::ClickHen,    &Data::ClickSquirrel,  &Data::ClickRooster,
        &Data::ClickHedgehog, &Data::ClickDuck,   &Data::ClickGoose,     &Data::ClickFrog};
    // One counter still at 0 is enough for false. A new thing to tap takes part only once it is
    // listed above.
    return std::ranges::all_of(counters, [](auto counter) { return instance().*counter != 0; });
}

void Data::MarkItemStory(const std::string& id) {
    // The record is written only when AddOnce returns true.
    if (ItemStoryReadMark->AddOnce(id)) SaveData();
}
