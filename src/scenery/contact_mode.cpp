/*
 * Registers ContactMode by name; its behaviour stands in the header.
 */
#include "scenery/contact_mode.h"

#include "engine/names/register.h"

REGISTER(ContactMode)
