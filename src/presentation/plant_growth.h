#pragma once
#include <array>

#include "engine/maths/curve.h"
#include "engine/object/object.h"

/// Plants that come up in seven sections, each when the story calls for it. They lie flat until then.
///     {"PlantGrowController": {"transformParents": ["Tulips", "Daisies"]}}
/// The children of these parents are dealt out to the sections, always in the same way, so that the same flowers stand
/// there again the next time. A scene may also name the plants of each section itself.
class PlantGrowController : public Component {
public:
    using Plants = std::vector<Ref<Object>>;
    using Scales = std::vector<engine::Vec3>;

    Plants transformParents;
    Plants sectionPart1, sectionPart2, sectionPart3, sectionPart4, sectionPart5, sectionPart6, sectionPart7;
    Scales originScale1, originScale2, originScale3, originScale4, originScale5, originScale6,
        originScale7;  ///< Full-grown.
    engine::Curve growStyle{{{0, 0}, {1, 1}}};

    void Init();                         ///< Deals them out if nobody has, and lays them flat.
    void SetScaleSectionOf(int max);     ///< The first so many sections stand there at once.
    void StartGrowSectionOf(int index);  ///< One section grows, within a second. The first is 0.

    void OnCreate() override { Init(); }

private:
    std::array<std::pair<Plants*, Scales*>, 7> Sections();
    void Deal();
    static Routine GrowOut(Ref<Object> plant, float time, engine::Vec3 to, engine::Curve);
    DESCRIBE(PlantGrowController, (Component),
             (transformParents, sectionPart1, sectionPart2, sectionPart3, sectionPart4, sectionPart5, sectionPart6,
              sectionPart7, originScale1, originScale2, originScale3, originScale4, originScale5, originScale6,
              originScale7, growStyle, SetScaleSectionOf, StartGrowSectionOf))
};
