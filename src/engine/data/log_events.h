#pragma once
#include "engine/data/log.h"
#include "engine/time/event.h"

namespace engine {

/// Raised for every entry, on the main thread. Listeners may write to the log themselves.
inline StaticEvent<const LogEntry&> logged;

/// What is below it doesn't show in the terminal.
inline LogLevel terminalLevel = LogLevel::Info;

}  // namespace engine
