/*
 * Registers the table that says which villager part is drawn before which.
 */
#include "content_tables/villager_order.h"

#include "engine/names/register.h"

REGISTER(StaticHumanOrder)
