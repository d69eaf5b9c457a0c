/*
 * Hands out icons, prefabs and the parts of villagers from data assets. All of them hang on one
 * root, which Instance loads on first request and keeps until a reset; the getters for prefabs and
 * villager configs copy a field out of it. The list getters of ResHuman lay an asset's own entries
 * over its parent's and return a new list, so the loaded assets stay unchanged.
 */
#include "content_tables/resource_assets.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "progress/flow_data.h"

REGISTER(ResCollection)
REGISTER(ResHuman)
REGISTER(GameFlow::ResHuman_Extra)
REGISTER(ResManager)

// ---- icons ----------------------------------------------------------------------------------------------------------

RefCollection ResCollection::GetRefCollection(const std::string& name) const {
    if (auto found = DictRef().find(name); found != DictRef().end()) return found->second;
    engine::LogInfo("Don't find ref : " + name);
    return {};
}

RefCollection ResCollection::GetTokenRefCollection(const std::string& name) const {
    if (auto found = DictToken().find(name); found != DictToken().end()) return found->second;
    // The log line also names each token in the table, to compare the wanted name with.
    auto all = "Don't find token : " + name + "\nAllKey";
    for (auto& [token, row] : DictToken()) all += token + ",";
    engine::LogInfo(all);
    return {};
}

// ---- villagers ------------------------------------------------------------------------------------------------------

using SpritePtr = std::shared_ptr<engine::Sprite>;
// The overloads below come down to this one, so null is judged part by part: a group with only a
// head set keeps the parent's body and arm.
static void PutOver(SpritePtr& below, const SpritePtr& own) {
    if (own) below = own;
}
static void PutOver(ResHuman::Group& below, const ResHuman::Group& own) {
    PutOver(below.head, own.head);
    PutOver(below.body, own.body);
    PutOver(below.arm, own.arm);
}
static void PutOver(ResHuman::Coat_Arm& below, const ResHuman::Coat_Arm& own) {
    PutOver(below.coat, own.coat);
    PutOver(below.arm, own.arm);
}

// Parent entries a, b under own entries null, c, d give a, c, d. An own list that is shorter
// leaves the rest of the parent's in place. listOf reads the bare field of the parent, not its
// merged getter, which is why a grandparent has no effect.
template<class List>
static List Merged(const ResHuman& res, List (*listOf)(const ResHuman&)) {
    auto own = listOf(res);
    if (!res.parentRes) return own;
    auto merged = listOf(*res.parentRes);
    for (std::size_t i = 0; i < own.size(); i++)
        if (i < merged.size())
            PutOver(merged[i], own[i]);
        else
            merged.push_back(own[i]);
    return merged;
}

SpriteList ResHuman::GetMaleHeads() const {
    // The list type has to be named: a lambda converts to the function pointer only when List need
    // not be deduced from it. It returns a copy, which Merged is free to write over.
    return Merged<SpriteList>(*this, [](auto& res) { return res.maleHeads; });
}
SpriteList ResHuman::GetFamaleHeads() const {
    return Merged<SpriteList>(*this, [](auto& res) { return res.femaleHeads; });
}
SpriteList ResHuman::GetMaleLegs() const {
    return Merged<SpriteList>(*this, [](auto& res) { return res.maleLegs; });
}
SpriteList ResHuman::GetFamaleLegs() const {
    return Merged<SpriteList>(*this, [](auto& res) { return res.femaleLegs; });
}
std::vector<ResHuman::Coat_Arm> ResHuman::GetCoat_Arms() const {
    return Merged<std::vector<Coat_Arm>>(*this, [](auto& res) { return res.coat_arm.groups; });
}
std::vector<ResHuman::Group> ResHuman::GetGroups() const {
    return Merged<std::vector<Group>>(*this, [](auto& res) { return res.dataGroup.groups; });
}

// ---- the root -------------------------------------------------------------------------------------------------------

static std::shared_ptr<ResManager> mInstance;
// The constant is there to register the callback at start-up. After a reset the next Instance()
// loads the root anew, while pointers handed out before keep their old objects alive.
static const bool UNNAMED = engine::AtReset([] { mInstance.reset(); });

std::shared_ptr<ResManager> ResManager::Instance() {
    // A load that gives null is not remembered, so the next call tries again.
    if (!mInstance) mInstance = engine::Load<ResManager>("ResManager");
    return mInstance;
}

std::shared_ptr<ResCollection> ResManager::GetCollectionData(Season season) {
    auto all = Instance();
    if (!all) return engine::LogError("ResManager is null"), nullptr;
    switch (season) {
        case Season::Spring:
            return all->collectionSpring;
        case Season::Summer:
            return all->collectionSummer;
        case Season::Fall:
            return all->collectionFall;
        case Season::Winter:
            return all->collectionWinter;
    }
    // Reached by a value that is none of the four, such as a Season cast from another number.
    return nullptr;
}

/// A field of the root asset; none without that.
template<class T>
static T FromRoot(T ResManager::*field) {
    // Without a root the caller gets a default T and, unlike in GetCollectionData, no error line
    // from here.
    auto all = ResManager::Instance();
    return all ? (*all).*field : T();
}

std::shared_ptr<ResHuman> ResManager::GetHumanConfig(Season season) {
    // A summer or winter config that is not set comes back null; humanConfig doesn't stand in for
    // it.
    return FromRoot(season == Season::Summer   ? &ResManager::humanSummer
                    : season == Season::Winter ? &ResManager::humanWinter
                                               : &ResManager::humanConfig);
}
std::shared_ptr<GameFlow::ResHuman_Extra> ResManager::GetWinterHumanExtra() {
    return FromRoot(&ResManager::humanExtraWinter);
}
Ref<Object> ResManager::GetLoadingPrefab() { return FromRoot(&ResManager::prbLoadingManager); }
Ref<Object> ResManager::GetCursorManagerPrefab() { return FromRoot(&ResManager::prbCursorManager); }
Ref<Object> ResManager::GetProgramCrashManager() { return FromRoot(&ResManager::prbProgramCrashManager); }
Season ResManager::CurSeason() { return FlowData::CurSeason; }
