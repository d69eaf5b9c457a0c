#pragma once
// What scene authors choose from in several families of actions.
#include "engine/names/describe.h"

enum class FadeType { FadeIn, FadeOut, Custom };
BOOST_DESCRIBE_ENUM(FadeType, FadeIn, FadeOut, Custom)

enum class CtrlType { Play, Stop, Pause };  ///< What becomes of particles.
BOOST_DESCRIBE_ENUM(CtrlType, Play, Stop, Pause)

enum class Space { World, Self };  ///< Self: as its parent sees it.
BOOST_DESCRIBE_ENUM(Space, World, Self)
