// Lets copies of a template appear one after another: leaves sprout, petals scatter.
#include "audio/sound_manager.h"
#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/machine/field.h"
#include "presentation/arrangement.h"
#include "tool_core/tools.h"

namespace QvTool::Actions {

using engine::EventField, engine::Field, engine::random, engine::StateAction, engine::Target, engine::Vec2, engine::Vec3;

// The ways in which GetRandomPos can shift a place away from the centre. None leaves it at the
// centre plus the offset.
enum class RandomArea { None, Circle, Rectangle, Arrangement };
BOOST_DESCRIBE_ENUM(RandomArea, None, Circle, Rectangle, Arrangement)

/// A place by chance around a centre.
class RandomPlaces : public StateAction {
public:
    Field<Vec3> centerOffser = Vec3();
    RandomArea randomArea = RandomArea::None;
    Field<float> radius = 1;      ///< Of the circle.
    Field<Vec2> size = Vec2(1, 1);  ///< How far the rectangle reaches to each side.

    // Rows, whose places may miss by a little, each with a chance in percent.
    Field<Vec2> spacing = Vec2(1, 1), skew = Vec2();
    Field<int> countPerRow = 5;
    Field<bool> xRandom = false, yRandom = false;
    Field<float> xPercent = 50, xMin = -0.1f, xMax = 0.1f, yPercent = 50, yMin = -0.1f, yMax = 0.1f;

protected:
    // Starts from the centre, or from the origin if there is none, adds the offset and then a
    // shift that depends on the area. Only Arrangement uses the index.
    Vec3 GetRandomPos(Ref<Object> centre, int index) const {
        auto from = (centre ? centre->Position() : Vec3()) + centerOffser.Get();
        switch (randomArea) {
            case RandomArea::None: return from;
            case RandomArea::Circle: return from + Vec3(random.InDisc() * radius.Get());
            case RandomArea::Rectangle: {
                auto [width, height] = size.Get();
                // Drawn in a statement of its own, since C++ doesn't fix the order in which
                // arguments are evaluated; this way x takes its random number before y. A width of
                // 2 gives a range from -2 to 2, and so does a width of -2.
                float x = random.Range(-std::abs(width), std::abs(width));
                return from + Vec3(x, random.Range(-std::abs(height), std::abs(height)), 0);
            }
            case RandomArea::Arrangement: {
                // The regular slot for this index comes first, then each axis may miss it
                // independently of the other.
                auto slot = QvArrangement::CalcArrangementPos(index, skew, spacing, countPerRow);
                slot.x += Miss(xRandom, xPercent, xMin, xMax);
                slot.y += Miss(yRandom, yPercent, yMin, yMax);
                return from + Vec3(slot);
            }
        }
        return from;
    }

private:
    static float Miss(bool mayMiss, float percent, float min, float max) {
        // The odds are drawn only if a miss is allowed, and the distance only if the odds hit.
        // Otherwise the slot stays exact.
        return mayMiss && QvTools::OddsByFloat(percent) ? random.Range(min, max) : 0;
    }
    DESCRIBE(RandomPlaces, (StateAction),
             (centerOffser, randomArea, radius, size, spacing, skew, countPerRow, xRandom, xPercent, xMin, xMax, yRandom,
              yPercent, yMin, yMax))
};

/// The first copy comes at once, each next one after a gap. All stay when the state is left.
class PrefabCreater : public RandomPlaces {
public:
    Field<Ref<Object>> prefab;
    Target parent;  ///< They grow below it, around where it is.
    Field<int> count = 2;
    Field<float> minTimeDis = 0.1f, maxTimeDis = 0.15f;
    Field<engine::Array> storeArray;  ///< Those that have come.
    EventField finishEvent;
    Field<float> playRate = 50;  ///< How often one is heard, in percent.
    std::string soundOnCreate;
    bool usePoolSound = false, is2dSound = true;
    float volumePercent = 1;

    // Fixes all places on entering, so a parent that moves later doesn't shift the places still to
    // be filled. Next then makes the first copy in the same call, and Update brings the rest.
    void Enter() override {
        places.clear();
        // Forgets the copies of an earlier visit without destroying them.
        made.clear();
        waited = 0;
        home = parent.Get(*this);
        if (!prefab.Get()) engine::LogInfo("Prefab is Null~!!");
        // Without a prefab there are no places, and Next finishes at once. A count of 0 or less
        // ends the same way.
        int wanted = prefab.Get() ? count.Get() : 0;
        gap = random.Range(minTimeDis.Get(), maxTimeDis.Get());
        for (int i = 0; i < wanted; i++) places.push_back(GetRandomPos(home, i));
        Next();
    }
    void Update() override {
        waited += Delta(false);
        // At most one copy comes per update, however long the frame was: the time beyond the gap
        // is dropped, not carried over.
        if (waited <= gap) return;
        gap = random.Range(minTimeDis.Get(), maxTimeDis.Get());
        waited = 0;
        Next();
    }

private:
    // The number of copies made is also the index of the next place. It is compared twice because
    // Create raises it: with two places, the first call makes one copy and returns, while the
    // second makes the last one and finishes in the same call.
    void Next() {
        if (made.size() < places.size()) Create(places[made.size()]);
        if (made.size() < places.size()) return;
        Finish();
        Send(finishEvent);
    }
    void Create(Vec3 place) {
        auto one = QvTools::AddGameObj(home, prefab, false, false);
        made.push_back(one);
        one->SetPosition(place);
        // The odds are drawn anew for each copy, and only if a sound is named. A sound that isn't
        // 2D follows its copy.
        if (!soundOnCreate.empty() && QvTools::OddsByFloat(playRate))
            SoundManager::PlaySound(usePoolSound, soundOnCreate, volumePercent, {.follow = is2dSound ? nullptr : one});
        // Stored after each copy, so the list can be read before it is complete.
        storeArray.Set(made);
    }
    std::vector<Vec3> places;
    engine::Array made;
    Ref<Object> home;
    float waited = 0, gap = 0;
    DESCRIBE(PrefabCreater, (RandomPlaces),
             (prefab, parent, count, minTimeDis, maxTimeDis, storeArray, finishEvent, playRate, soundOnCreate,
              usePoolSound, is2dSound, volumePercent))
};

// Picks one place on entering, stores its x and y without z and finishes at once. The index is
// drawn below the count, so 9 gives 0 to 8; it matters only for an arrangement.
class CreateRandomPosition2D : public RandomPlaces {
public:
    Target centerTarget;
    Field<int> arrangementPosCount = 9;
    Field<Vec2> storePos;
    void Enter() override {
        storePos.Set(GetRandomPos(centerTarget.Get(*this), random.Range(0, arrangementPosCount.Get())).xy());
        Finish();
    }
    DESCRIBE(CreateRandomPosition2D, (RandomPlaces), (centerTarget, arrangementPosCount, storePos))
};

}  // namespace QvTool::Actions

using PM_PrefabCreater = QvTool::Actions::PrefabCreater;

// One class under two names, its full one and the alias above.
REGISTER(QvTool::Actions::PrefabCreater)
REGISTER(PM_PrefabCreater)
REGISTER(QvTool::Actions::CreateRandomPosition2D)
