#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "engine/object/ref.h"

namespace engine {

enum class LogLevel { Info, Warning, Error, Assertion, Exception };

struct LogEntry {
    std::string condition;  ///< What happened.
    std::string stack;      ///< Where, as far as it is known: for an exception, whose hook, listener or routine it was.
    LogLevel level = LogLevel::Info;
    AnyRef context;  ///< The object it happened to, if any.
};

/// How entries speak of an object or component: "Farmer (GameFlow.Villager)". Empty for none.
std::string NameOf(AnyRef);

void Log(LogLevel, std::string condition, AnyRef context = {}, std::string stack = {});
inline void LogInfo(std::string text, AnyRef context = {}) { Log(LogLevel::Info, std::move(text), context); }
inline void LogWarning(std::string text, AnyRef context = {}) { Log(LogLevel::Warning, std::move(text), context); }
inline void LogError(std::string text, AnyRef context = {}) { Log(LogLevel::Error, std::move(text), context); }
void LogException(AnyRef context = {}) noexcept;  ///< Writes the exception in flight.

/// What the crash watch looks for in the condition of an exception entry.
namespace marker {
inline constexpr std::string_view missingReference = "NullReferenceException";
inline constexpr std::string_view outOfRange = "IndexOutOfRangeException";
inline constexpr std::string_view file = "IOException";
}  // namespace marker

/// The engine calls game code only through this: an error ends that call, never the frame.
template<class Call>
void Guard(Call&& call, AnyRef context = {}) {
    try {
        call();
    } catch (...) {
        LogException(context);
    }
}

}  // namespace engine
