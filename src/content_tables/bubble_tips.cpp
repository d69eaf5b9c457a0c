/*
 * Registers the bubble table and turns a tip's season name into a Season.
 */
#include "content_tables/bubble_tips.h"

#include "engine/names/register.h"
#include "tool_core/enum_tools.h"

REGISTER(StaticBubbleTip)

Season ModelBubbleTip::GetSeason() const { return EnumTools::ConvertStringToEnum<Season>(From()); }
