#pragma once

#include <string_view>

/// How the gameplay components of the older action game write to the log. Messages are never read as patterns.
namespace game::DebugSystem {

/// The importance of an ordinary message. Any other importance is logged as a warning.
inline constexpr int kOrdinary = 3;

void Log(std::string_view message, int importance = kOrdinary);
/// Puts the name of the system before the message.
void Log(std::string_view message, std::string_view systemName, int importance = kOrdinary);
void LogWarning(std::string_view message);
void LogError(std::string_view message);
void LogException(std::string_view message);

}  // namespace game::DebugSystem
