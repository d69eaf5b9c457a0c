#pragma once
#include <map>

#include "content_tables/item_icons.h"
#include "progress/season.h"
#include "tool_core/tables/static_table.h"

class StaticCollection;

/// An item that players find. What it says follows the current language, what it counts the season being played.
class ModelCollection : public ModelBase<StaticCollection> {
public:
    using ModelBase::ModelBase;

    TEXT_COLUMNS(Name, Name_en, Name_tra, Name_jp, Desc, Desc_en, Desc_tra, Desc_jp)
    TEXT_COLUMNS(LockDesc, LockDesc_en, LockDesc_tra, LockDesc_jp, StoryDesc, StoryDesc_en, StoryDesc_tra, StoryDesc_jp)
    std::string_view From() const { return GetStr("from"); }  ///< The season's name.
    int Count() const { return GetInt("count"); }  ///< How many there are to collect; -1: as many as one likes.
    int Hide() const { return GetInt("hide"); }
    int Kind() const { return GetInt("kind"); }  ///< The solar term of its season, 1 to 6.
    Season GetSeason() const;

    bool IsHidden() const { return Hide() == 1; }
    bool IsBranch() const { return Hide() == 2; }  ///< Belongs to a side story.
    bool IsStatic() const { return Hide() == 3; }  ///< Used where it stands, never picked up.
    bool IsMain() const { return Hide() == 0 || IsStatic(); }
    bool IsToken() const { return templateID.find("Token") != templateID.npos; }  ///< Of a solar term.
    bool HasStory() const { return !StoryDesc().empty(); }  ///< In any language.
    bool IsUnLimitedItem() const { return Count() == -1; }

    int HasCount() const;  ///< Owned now.
    int UseCount() const;
    int CollectedCount() const;  ///< Ever, used and discarded ones included.
    bool IsUsed() const { return UseCount() > 0; }
    bool IsUnlock() const { return CollectedCount() > 0; }
    bool IsCollected() const { return IsUnlock(); }
    bool IsCollectFinish() const;  ///< Of an unlimited item: exactly one.
    bool CanCollect() const { return !IsCollectFinish(); }
    bool CanShowInfo() const { return !IsStatic() || IsUsed(); }
    bool IsCurrentSeason() const;

    RefCollection ResInfo() const;  ///< Its icon, as far as the scene knows it.
    std::shared_ptr<engine::Sprite> Sprite() const { return ResInfo().uiIcon; }

    std::string_view ItemName() const;
    std::string_view Description() const;
    std::string_view StoryDescription() const;
    std::string ShortDescription() const;  ///< While it is not yet found.

    std::string ItemNumDesc() const;     ///< "(1/3)"; nothing for single items and endless ones.
    std::string ItemNumDescCom() const;  ///< "(1/3)" for all.
    std::string ItemNameAndNum() const { return std::string(ItemName()) + ItemNumDesc(); }
    std::string ItemNumText() const;  ///< "x2" owned, "∞"; nothing for one.
};

/// The items of all seasons.
class StaticCollection : public ModelTable<StaticCollection, ModelCollection> {
public:
    static int GetIndex(std::string_view id) { return instance().GetIdxByTemplateID(id); }  ///< For sorting.
    static inline int HiddenItemCount = 0;  ///< Of the whole year; 0 until they are first counted.
    static int GetHiddenItemsCount();
    static int GetHiddenCount(Season);
    static int SumStoryCount();
    static inline RefCollection (*findIcon)(const std::string& id, Season) = nullptr;  ///< Answered by the item manager.

    void ReadData() override { ReadCompiled("items"); }

private:
    void InitHiddenModel();
    std::map<Season, int> hiddenBySeason;  // counted once
    DESCRIBE(StaticCollection, (), ())
};
