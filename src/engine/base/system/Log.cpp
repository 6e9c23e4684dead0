/*
 * Hands log lines to listeners and falls back to stderr when there are none or one throws.
 * LogCaught builds on this: it turns the exception being handled into text, logs it as an error
 * and then tells the fault listeners.
 */
#include "engine/base/system/Log.h"

#include "engine/base/Global.h"
#include "engine/base/system/Faults.h"
#include "engine/base/text/Text.h"

#include <cstdio>
#include <exception>
#include <string>

namespace engine {

static Global<Delegate<void(LogLevel, std::string_view)>> listeners;

void Log(LogLevel level, std::string_view text) {
    try {
        // The return skips the terminal, so stderr is reached only without listeners or after an
        // exception.
        if (*listeners) return (*listeners)(level, text);
    } catch (...) {
        // A failing listener can't log its own error, and logging must never throw.
    }
    std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}

Delegate<void(LogLevel, std::string_view)>& LogListeners() {
    return *listeners;
}

Delegate<void(std::string_view, std::string_view)>& FaultListeners() {
    static Global<Delegate<void(std::string_view, std::string_view)>> faultListeners;
    return *faultListeners;
}

static std::string DescribeCaught() {
    try {
        // Throws the current exception again to learn its type. Outside a catch block this would
        // end the program.
        throw;
    } catch (const std::exception& error) {
        return NameOfType(typeid(error)) + ": " + error.what();
    } catch (...) {
        return "an error of an unknown kind";
    }
}

void LogCaught(std::string_view where) {
    const std::string error = DescribeCaught();
    LogError(std::string(where) + ": " + error);
    try {
        // Comes after the log line, so a failing fault listener can't cost that line.
        FaultListeners()(where, error);
    } catch (...) {
        // Logging must never throw.
    }
}

}  // namespace engine
