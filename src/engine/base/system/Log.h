#pragma once

#include "engine/base/Delegate.h"

#include <string_view>

namespace engine {

enum class LogLevel { Info, Warning, Error };

/// Passes a line to all log listeners, or to the terminal when there are none. Thread-safe.
void Log(LogLevel level, std::string_view text);
inline void LogInfo(std::string_view text) {
    Log(LogLevel::Info, text);
}
inline void LogWarning(std::string_view text) {
    Log(LogLevel::Warning, text);
}
inline void LogError(std::string_view text) {
    Log(LogLevel::Error, text);
}

/// The log listeners: the game's log, the console, a test.
Delegate<void(LogLevel, std::string_view)>& LogListeners();

/// Inside a catch block: logs the error with its kind and where it happened.
void LogCaught(std::string_view where);

/// Runs a step that may fail without taking the caller down: its error is logged.
template <class F>
void Guarded(std::string_view where, F&& step) {
    try {
        step();
    } catch (...) {
        LogCaught(where);
    }
}

}  // namespace engine
