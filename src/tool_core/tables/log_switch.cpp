/*
 * Reads the setting afresh at each test; -1 for a missing name counts as on.
 */
#include "tool_core/tables/log_switch.h"

#include "tool_core/tables/global_params.h"

LogSwitch::operator bool() const { return GlobalParams::GetInt(name) != 0; }
