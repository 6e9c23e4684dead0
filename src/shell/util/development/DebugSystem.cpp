#include "shell/util/development/DebugSystem.h"

#include "engine/base/system/Log.h"

#include <string>

namespace game::DebugSystem {

void Log(std::string_view message, int importance) {
    if (importance == kOrdinary) engine::LogInfo(std::string(message));
    else LogWarning(message);
}

void Log(std::string_view message, std::string_view systemName, int importance) {
    Log(std::string(systemName) + ": " + std::string(message), importance);
}

void LogWarning(std::string_view message) {
    engine::LogWarning(std::string(message));
}

void LogError(std::string_view message) {
    engine::LogError(std::string(message));
}

void LogException(std::string_view message) {
    LogError(message);
}

}  // namespace game::DebugSystem
