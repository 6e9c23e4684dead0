/*
 * Passes messages on to the engine's log, where the importance decides only between information
 * and warning, and exceptions are logged as errors.
 */
#include "shell/util/development/DebugSystem.h"

#include "engine/base/system/Log.h"

#include <string>

namespace game::DebugSystem {

void Log(std::string_view message, int importance) {
    engine::Log(importance == kOrdinary ? engine::LogLevel::Info : engine::LogLevel::Warning, message);
}

void Log(std::string_view message, std::string_view systemName, int importance) {
    // The joined text is a temporary that lives until the call returns.
    Log(std::string(systemName) + ": " + std::string(message), importance);
}

void LogWarning(std::string_view message) {
    // Without engine:: this would find the function itself and never end.
    engine::LogWarning(message);
}

void LogError(std::string_view message) {
    engine::LogError(message);
}

void LogException(std::string_view message) {
    LogError(message);
}

}  // namespace game::DebugSystem
