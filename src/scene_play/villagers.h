#pragma once
#include <functional>

#include "content_tables/resource_assets.h"
#include "engine/render/sprite_renderer.h"
#include "scene_play/random_layouts.h"
#include "tool_core/scene/singleton.h"

/// Villagers are put together from heads, coats with arms, and legs. Nothing here draws by itself: a villager wears
/// what the scene gives them until somebody calls one of the operations below.
namespace GameFlow {

/// What the villagers of this scene can wear. A scene has one:
///     {"GameFlow.ResMonoManager": {"resCurSeason": "spring/Villagers"}}
class ResMonoManager : public Singleton<ResMonoManager> {
public:
    std::shared_ptr<ResHuman_Extra> resExtra;  ///< Only kept: scarves and gloves are those of the ResManager asset.
    std::shared_ptr<ResHuman> resCurSeason;
    DESCRIBE(ResMonoManager, (Singleton<ResMonoManager>), (resExtra, resCurSeason))
};

/// Somebody who can change clothes. Past the last piece comes the first, before the first the last.
class Human : public Component {
public:
    enum class SeasonType { FlowManager, Spring, Summer, Fall, Winter };
    BOOST_DESCRIBE_NESTED_ENUM(SeasonType, FlowManager, Spring, Summer, Fall, Winter)

    SeasonType season{};  ///< FlowManager: the season that is played.
    bool isSpec = false;  ///< Keeps head and coat, whatever happens.
    bool isMale = true;
    int mHeadIndex = 0, mCoatIndex = 0, mLegIndex = 0;  ///< What they wear, as numbers of the scene's lists; -1: none.
    Ref<engine::SpriteRenderer> sprHead, sprBody;
    Ref<engine::SpriteRenderer> sprCover;  ///< Shows the coat once more, in front of what hangs on the body.
    std::vector<Ref<engine::SpriteRenderer>> sprArms, sprLegs;

    Season curSeason() const;
    std::shared_ptr<ResHuman> res() const;  ///< None in a scene without clothes.
    SpriteList heads() const, legs() const;
    std::vector<ResHuman::Coat_Arm> coat_arm() const;

    int curHeadIndex() const { return mHeadIndex; }
    int curCoatIndex() const { return mCoatIndex; }
    int curLegIndex() const { return mLegIndex; }
    void SetCurHeadIndex(int);
    void SetCurCoatIndex(int);  ///< The present one draws nothing: see ForceRefreshCoat.
    void SetCurLegIndex(int);

    void HeadNext(), HeadPrevious();
    void CoatNext(), CoatPrevious();
    void LegNext(), LegPrevious();

    void RandomWear();
    void CoatRandom(), LegRandom();

    // The same pieces again, drawn for a season.
    void RefreshCoat(Season), RefreshHead(Season), RefreshLeg(Season);
    void ForceRefreshCoat(int), ForceRefreshHead(int), ForceRefreshLeg(int);
    void RefreshWithSeason(Season, const std::function<void(int)>& action, int index);

    int GetCurCoatIndex() const, GetCurHeadIndex() const, GetCurLegIndex() const;  ///< As seen; -1: not from the lists.

private:
    struct Part;
    static const Part coat, head, leg;
    SpriteList coats() const;
    int Seen(const Part&) const;
    SpriteList Choice(const Part&);
    void Apply(const Part&, int index);
    void Random(const Part&);
    void Refresh(const Part&, Season);
    void ForceRefresh(const Part&, int index);
    void DrawCoat(int), DrawHead(int), DrawLegs(int);
    DESCRIBE(Human, (Component),
             (season, isSpec, isMale, mHeadIndex, mCoatIndex, mLegIndex, sprHead, sprBody, sprCover, sprArms, sprLegs,
              SetCurHeadIndex, SetCurCoatIndex, SetCurLegIndex, HeadNext, HeadPrevious, CoatNext, CoatPrevious, LegNext,
              LegPrevious, RandomWear, CoatRandom, LegRandom, RefreshCoat, RefreshHead, RefreshLeg, ForceRefreshCoat,
              ForceRefreshHead, ForceRefreshLeg))
};

/// Lets chance choose a piece for a whole game: a villager's head, coat or legs by the number of a RandomListCtrl.
class RandomListItemHuman : public RandomListItem {
public:
    enum class Part { Head, Coat, Leg };
    BOOST_DESCRIBE_NESTED_ENUM(Part, Head, Coat, Leg)

    Part part{};
    Ref<Human> human;  ///< By default the one on its object.

    void SetUpDefaults() override { human = object().Get<Human>(); }
    void OnIndexRefresh(int) override;
    DESCRIBE(RandomListItemHuman, (RandomListItem), (part, human))
};

/// Gives them scarf and gloves, and dresses them for their season or the one before. It stands beside a Human whose
/// operations have the same names: wiring names the one it means by its "id".
class HumanExtra : public Component {
public:
    int mGloveIndex = 0;
    std::vector<Ref<engine::SpriteRenderer>> sprsGlove;
    Ref<engine::SpriteRenderer> sprScarf;
    Ref<Human> mHuman;

    virtual std::shared_ptr<ResHuman_Extra> res() const;  ///< Those of winter, in every season.
    SpriteList gloves() const, scarfs() const;
    Ref<Human> CurHuman();
    Season toSeason() { return CurHuman()->curSeason(); }
    Season fromSeason();

    void RefreshCoat(bool isSwitch);  ///< True: for their season, false: for the one before.
    void RefreshHead(bool isSwitch);
    void RefreshLeg(bool isSwitch);
    void RefreshState(int state);  ///< 4 coat, 8 head, 16 legs of their season; 1 with gloves, 2 with a scarf.

    void SetGlove(bool show);
    void SetScarf(bool show);
    void ToggleGlove();
    void ToggleScarf();

    int curGloveIndex() const { return mGloveIndex; }
    void SetCurGloveIndex(int);
    void GloveNext() { SetCurGloveIndex(mGloveIndex + 1); }
    void GlovePrevious() { SetCurGloveIndex(mGloveIndex - 1); }
    void RefreshGloves();
    void ScarfNext(), ScarfPrevious();
    void RefreshScarf();
    void ChangeScarfIndex(const SpriteList&, int index);

private:
    void StepScarf(int by);
    DESCRIBE(HumanExtra, (Component),
             (mGloveIndex, sprsGlove, sprScarf, mHuman, RefreshCoat, RefreshHead, RefreshLeg, RefreshState, SetGlove,
              SetScarf, ToggleGlove, ToggleScarf, SetCurGloveIndex, GloveNext, GlovePrevious, RefreshGloves, ScarfNext,
              ScarfPrevious, RefreshScarf))
};

class HumanExtra_Winter : public HumanExtra {
    DESCRIBE(HumanExtra_Winter, (HumanExtra), ())
};

}  // namespace GameFlow
