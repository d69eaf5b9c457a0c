#pragma once
#include <boost/describe/enum.hpp>

namespace engine {

BOOST_DEFINE_ENUM_CLASS(Platform, Desktop, Phone, Console)

/// The kind of machine that the game runs on. A start option may say otherwise: touch layouts can be played anywhere.
#if defined(__ANDROID__) || defined(__ENVIRONMENT_IPHONE_OS_VERSION_MIN_REQUIRED__)
inline Platform platform = Platform::Phone;
#elif defined(__linux__) || defined(__APPLE__) || defined(_WIN32) || defined(__EMSCRIPTEN__)
inline Platform platform = Platform::Desktop;
#else
inline Platform platform = Platform::Console;
#endif

}  // namespace engine
