/*
 * Checks how a controller deals plants out into sections and raises them, at once or growing.
 * Plants begin at height 0, and the tests count and locate those above it.
 */
#include "presentation/plant_growth.h"

#include "engine/data/random.h"
#include "tests/stage.h"

using engine::Vec3;

/// Ten tulips and a daisy, dealt out by the controller.
struct GrowingGarden : Stage {
    GrowingGarden() : Stage(Scene()) {}
    // Static, because it is called for the base before the garden itself exists.
    static std::string Scene() {
        return R"([{"name": "Garden", "parts": [{"PlantGrowController": {"transformParents": ["Tulips", "Daisies"]}}]},
            {"name": "Tulips", "children": [{"name": "Tulip", "places": [
                [0, 0], [1, 0], [2, 0], [3, 0], [4, 0], [5, 0], [6, 0], [7, 0], [8, 0], [9, 0, 2]]}]},
            {"name": "Daisies", "children": [{"name": "Daisy"}]}])";
    }
    // The base is complete before members are set up, so the controller can be looked up here.
    PlantGrowController& plants = Get<PlantGrowController>("Garden");
    /// Where the tulips of a certain height stand.
    std::vector<float> Tulips(bool areUp) const {
        std::vector<float> places;
        for (auto& tulip : (*this)["Tulips"].Children())
            if ((tulip->LocalScale().y > 0) == areUp) places.push_back(tulip->Position().x);
        return places;
    }
};

TEST(PlantGrowth, DealsThePlantsOutAlwaysInTheSameWay) {
    std::vector<std::vector<float>> years;
    for (int year = 0; year < 2; year++) {
        GrowingGarden garden;
        // Another seed for each year: the deal must not depend on the shared random numbers.
        engine::random.Seed(std::uint64_t(year));
        EXPECT_EQ(garden.Tulips(true).size(), 0u);
        EXPECT_EQ(garden["Daisies/Daisy"].LocalScale(), Vec3(1, 0, 1));
        // Sections below max are up. Ten tulips over seven sections make three times two and four
        // times one: 2, 4, 6, then 7, 8, 9, 10. An 8 adds nothing.
        const std::vector<std::size_t> up{0, 2, 4, 6, 7, 8, 9, 10, 10};
        for (int max = 0; max <= 8; max++) {
            garden.plants.SetScaleSectionOf(max);
            EXPECT_EQ(garden.Tulips(true).size(), up[std::size_t(max)]) << max;
            if (max == 3) years.push_back(garden.Tulips(true));
        }
        // Full height is the plant's own scale, 2 for this one, not 1.
        EXPECT_EQ(garden["Tulips"].Children().back()->LocalScale(), Vec3(2, 2, 1));
    }
    EXPECT_EQ(years[0], years[1]);
}

TEST(PlantGrowth, LetsASectionGrowWithinASecond) {
    GrowingGarden garden;
    garden.plants.StartGrowSectionOf(0);
    auto& daisy = garden["Daisies/Daisy"];
    // A smooth step of one second: a quarter of the way in time gives 3 * 0.0625 - 2 * 0.015625 =
    // 0.15625.
    for (float height : {0.0f, 0.15625f, 0.5f, 0.84375f, 1.0f}) {
        EXPECT_FLOAT_EQ(daisy.LocalScale().y, height);
        garden.Step();
    }
    EXPECT_EQ(garden.Tulips(true).size(), 2u);
    // Sections run from 0 to 6; both of these lie outside and must do nothing.
    for (int none : {-1, 7}) garden.plants.StartGrowSectionOf(none);
    garden.plants.StartGrowSectionOf(0);  // from its present height
    EXPECT_EQ(daisy.LocalScale().y, 1);

    engine::world.Destroy(daisy);
    garden.Step(0.25f, 5);
    garden.TakeLog();
    garden.plants.SetScaleSectionOf(7);
    // Section 0 holds two tulips and then the daisy, so the missing plant has the number 2. It is
    // reported once.
    EXPECT_EQ(garden.TakeLog(), std::vector<std::string>{"季节管理 - 物品已销毁 i-0 j-2"});
}
