#pragma once
#include <AL/alc.h>

#include "engine/audio/device.h"

namespace engine {

/// Takes an open device and closes it at its end. Attributes are those of alcCreateContext.
std::unique_ptr<AudioDevice> MakeOpenAlDevice(ALCdevice*, const ALCint* attributes);

}  // namespace engine
