#include "engine/base/Log.h"

#include "engine/base/Global.h"
#include "engine/base/Text.h"

#include <cstdio>
#include <exception>
#include <string>

namespace engine {

static Global<Delegate<void(LogLevel, std::string_view)>> listeners;

void Log(LogLevel level, std::string_view text) {
    try {
        if (*listeners) return (*listeners)(level, text);
    } catch (...) {
        // A listener that fails can't log that, and whoever logs an error must not get another one.
    }
    std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}

Delegate<void(LogLevel, std::string_view)>& LogListeners() {
    return *listeners;
}

void LogCaught(std::string_view where) {
    try {
        throw;
    } catch (const std::exception& error) {
        LogError(std::string(where) + ": " + NameOfType(typeid(error)) + ": " + error.what());
    } catch (...) {
        LogError(std::string(where) + ": an error of an unknown kind");
    }
}

}  // namespace engine
