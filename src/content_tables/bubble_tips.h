#pragma once
#include "progress/season.h"
#include "tool_core/tables/static_table.h"

class StaticBubbleTip;

/// What somebody may wish for in a speech bubble.
class ModelBubbleTip : public ModelBase<StaticBubbleTip> {
public:
    using ModelBase::ModelBase;
    std::string_view From() const { return GetStr("from"); }  ///< The season's name.
    Season GetSeason() const;
    int Kind() const { return GetInt("kind"); }                       ///< 1: of a side story.
    std::string_view AnimName() const { return GetStr("animName"); }  ///< The moving picture in the bubble.
    std::string_view DevDes() const { return GetStr("devDes"); }      ///< For developers.
};

/// The bubbles of all seasons.
class StaticBubbleTip : public ModelTable<StaticBubbleTip, ModelBubbleTip> {
public:
    void ReadData() override { ReadCompiled("tips"); }
    DESCRIBE(StaticBubbleTip, (), ())
};
