#pragma once

#include "core/Names.h"
#include "core/json/JSON.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"

#include <array>
#include <span>
#include <string>
#include <string_view>

/// The game's log, from any thread: Debug::LogWarning("{0}: no reply after {1} s", name, seconds).
///
/// A message without arguments stands as it is; with arguments it is a pattern. A malformed one doesn't compile; one
/// that is only known at run time throws FormatError. Lists and tables are written as JSON, what is missing as "null".
/// Whoever listens to the engine's log gets the lines.
namespace QZ::Debug {

std::string FormatMessage(std::string_view message, std::span<const Value> arguments);

template <class T>
Value ToLogArgument(const T& argument) {
    if constexpr (std::ranges::range<T> && !std::convertible_to<const T&, Value>) return JSON::ToTree(argument);
    else return ToArgument(argument);
}

template <class... Arguments>
std::string Format(Pattern<sizeof...(Arguments)> message, const Arguments&... arguments) {
    if constexpr (sizeof...(arguments) == 0) return std::string(message);
    else return FormatMessage(message, std::array{ToLogArgument(arguments)...});
}

template <class... Arguments>
void Log(Pattern<sizeof...(Arguments)> message, const Arguments&... arguments) {
    LogInfo(Debug::Format(message, arguments...));
}
template <class... Arguments>
void LogWarning(Pattern<sizeof...(Arguments)> message, const Arguments&... arguments) {
    engine::LogWarning(Debug::Format(message, arguments...));
}
template <class... Arguments>
void LogError(Pattern<sizeof...(Arguments)> message, const Arguments&... arguments) {
    engine::LogError(Debug::Format(message, arguments...));
}
template <class... Arguments>
void LogIf(bool condition, Pattern<sizeof...(Arguments)> message, const Arguments&... arguments) {
    if (condition) Debug::Log(message, arguments...);
}

/// From now on keeps the last 255 lines of everybody for problem reports. The program calls it first of all.
void KeepLines();
/// Puts them under "log", the oldest first: "2026-12-18 10:01:15 W:no reply".
void Dump(Table& report);

}  // namespace QZ::Debug
