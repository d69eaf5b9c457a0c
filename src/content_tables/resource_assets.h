#pragma once
#include <memory>
#include <vector>

#include "content_tables/item_icons.h"
#include "engine/data/assets.h"
#include "engine/object/component.h"
#include "progress/season.h"

// What code needs and no scene holds, as data assets: templates, icons, the parts of villagers.

using SpriteList = std::vector<std::shared_ptr<engine::Sprite>>;

/// The icons of a season's items and tokens, for wherever no scene of that season is there.
class ResCollection : public engine::DataAsset {
public:
    TableCollection tableData, tokenTable;

    const TableCollection::Dictionary& DictRef() const { return tableData.DictRef(); }
    const TableCollection::Dictionary& DictToken() const { return tokenTable.DictRef(); }
    RefCollection GetRefCollection(const std::string& name) const;
    RefCollection GetTokenRefCollection(const std::string& name) const;
    DESCRIBE(ResCollection, (engine::DataAsset), (tableData, tokenTable))
};

/// What villagers are put together from. Over a parent, an asset lists only what differs: its third head takes the
/// place of the parent's third one, null keeps that, and what goes on behind the parent's last one is added.
class ResHuman : public engine::DataAsset {
public:
    struct Group {
        std::shared_ptr<engine::Sprite> head, body, arm;
        DESCRIBE(Group, (), (head, body, arm))
    };
    struct Coat_Arm {
        std::shared_ptr<engine::Sprite> coat, arm;
        DESCRIBE(Coat_Arm, (), (coat, arm))
    };
    template<class T>
    struct Data {
        std::vector<T> groups;
        int Count() const { return int(groups.size()); }
        DESCRIBE(Data, (), (groups))
    };
    using DataGroup = Data<Group>;
    using DataCoat_Arm = Data<Coat_Arm>;

    std::shared_ptr<ResHuman> parentRes;  ///< Its own parent doesn't count.
    DataGroup dataGroup;
    DataCoat_Arm coat_arm;
    SpriteList maleHeads, femaleHeads, maleLegs, femaleLegs;

    SpriteList GetMaleHeads() const;
    SpriteList GetFamaleHeads() const;
    SpriteList GetMaleLegs() const;
    SpriteList GetFamaleLegs() const;
    std::vector<Coat_Arm> GetCoat_Arms() const;
    std::vector<Group> GetGroups() const;
    DESCRIBE(ResHuman, (engine::DataAsset),
             (parentRes, dataGroup, coat_arm, maleHeads, femaleHeads, maleLegs, femaleLegs))
};

namespace GameFlow {

/// What villagers wear in winter.
class ResHuman_Extra : public engine::DataAsset {
public:
    SpriteList sprsScarf, sprsGlove;
    DESCRIBE(ResHuman_Extra, (engine::DataAsset), (sprsScarf, sprsGlove))
};

}  // namespace GameFlow

/// The root of them all: content/ResManager.asset.json.
class ResManager : public engine::DataAsset {
public:
    std::shared_ptr<ResCollection> collectionSpring, collectionSummer, collectionFall, collectionWinter;
    Ref<Object> prbLoadingManager;
    std::shared_ptr<ResHuman> humanConfig, humanSummer, humanWinter;  ///< The first for all other seasons.
    std::shared_ptr<GameFlow::ResHuman_Extra> humanExtraWinter;
    Ref<Object> prbCursorManager, prbProgramCrashManager;

    static std::shared_ptr<ResManager> Instance();  ///< None where there is no such asset.
    static std::shared_ptr<ResCollection> GetCollectionData(Season);
    static std::shared_ptr<ResHuman> GetHumanConfig(Season);
    static std::shared_ptr<ResHuman> HumanConfig() { return GetHumanConfig(CurSeason()); }
    static std::shared_ptr<GameFlow::ResHuman_Extra> GetWinterHumanExtra();
    static Ref<Object> GetLoadingPrefab();
    static Ref<Object> GetCursorManagerPrefab();
    static Ref<Object> GetProgramCrashManager();
    static Season CurSeason();
    DESCRIBE(ResManager, (engine::DataAsset),
             (collectionSpring, collectionSummer, collectionFall, collectionWinter, prbLoadingManager, humanConfig,
              humanSummer, humanWinter, humanExtraWinter, prbCursorManager, prbProgramCrashManager))
};
