/*
 * Numbers the four seasons from 1, so Season() names none.
 */
#pragma once
#include "engine/names/describe.h"

enum class Season { Spring = 1, Summer, Fall, Winter };
BOOST_DESCRIBE_ENUM(Season, Spring, Summer, Fall, Winter)
