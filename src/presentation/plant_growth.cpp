/*
 * Sorts plants into seven lists, squashes them to zero height and later gives them back the size
 * they had. Init has to run first: it fills the scale lists that the other two public methods read
 * index by index. A plant and its full size share section and index, so the lists must stay in
 * step. Growth runs as one routine per plant.
 */
#include "presentation/plant_growth.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"

using engine::now, engine::Vec3;

auto PlantGrowController::Sections() -> std::array<std::pair<Plants*, Scales*>, 7> {
    return {{{&sectionPart1, &originScale1},
             {&sectionPart2, &originScale2},
             {&sectionPart3, &originScale3},
             {&sectionPart4, &originScale4},
             {&sectionPart5, &originScale5},
             {&sectionPart6, &originScale6},
             {&sectionPart7, &originScale7}}};
}

/// Deals with a chance of its own: that of the game gives another order in each game.
void PlantGrowController::Deal() {
    auto sections = Sections();
    engine::Random chance;
    for (auto& parent : transformParents) {
        auto plants = parent->ChildList();
        // Starts at the first section again for each parent: nine children put two each into the
        // first two sections and one into each of the others.
        for (std::size_t next = 0; !plants.empty(); next = (next + 1) % sections.size()) {
            auto drawn = plants.begin() + chance.Range(0, int(plants.size()));
            sections[next].first->push_back(*drawn);
            plants.erase(drawn);
        }
    }
}

void PlantGrowController::Init() {
    auto sections = Sections();
    if (std::ranges::all_of(sections, [](auto& section) { return section.first->empty(); })) Deal();
    for (auto& [plants, scales] : sections)
        for (auto j = scales->size(); j < plants->size(); j++) {
            // Begins after the sizes already recorded, so a second call doesn't take a flat plant
            // for a full-grown one. An empty entry gets a zero size, which keeps the indices
            // equal.
            auto& plant = plants->at(j);
            auto size = scales->emplace_back(plant ? plant->LocalScale() : Vec3());
            if (plant) plant->SetLocalScale({size.x, 0, size.z});
        }
}

void PlantGrowController::SetScaleSectionOf(int max) {
    auto sections = Sections();
    for (int i = 0; i < std::min(max, int(sections.size())); i++) {
        auto& [plants, scales] = sections[std::size_t(i)];
        for (std::size_t j = 0; j < plants->size(); j++) {
            if (auto& plant = plants->at(j))
                plant->SetLocalScale(scales->at(j));
            else
                engine::LogInfo(fmt::format("季节管理 - 物品已销毁 i-{} j-{}", i, j));
        }
    }
}

void PlantGrowController::StartGrowSectionOf(int index) {
    auto sections = Sections();
    if (index < 0 || index >= int(sections.size())) return;
    auto& [plants, scales] = sections[std::size_t(index)];
    for (std::size_t j = 0; j < plants->size(); j++) Start(GrowOut(plants->at(j), 1, scales->at(j), growStyle));
}

Routine PlantGrowController::GrowOut(Ref<Object> plant, float time, Vec3 to, engine::Curve curve) {
    if (!plant) co_return;
    const double start = now.scaled;
    const Vec3 from = plant->LocalScale();
    for (float passed = 0; passed < time; passed = float(now.scaled - start)) {
        // The plant may be destroyed during a wait, hence the check in each round. Unclamped, so a
        // curve that rises above 1 overshoots the full size for a while.
        if (plant) plant->SetLocalScale(engine::LerpUnclamped(from, to, curve.Evaluate(passed / time)));
        co_await NextFrame();
    }
    // The loop ends before it draws the full time, so the exact size is set here.
    if (plant) plant->SetLocalScale(to);
}

REGISTER(PlantGrowController)
