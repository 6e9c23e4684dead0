#include "engine/base/Log.h"

#include "engine/base/Global.h"

#include <cstdlib>
#include <cxxabi.h>
#include <exception>
#include <string>

namespace engine {

static Global<Delegate<void(LogLevel, std::string_view)>> listeners;

void Log(LogLevel level, std::string_view text) {
    (*listeners)(level, text);
}

Delegate<void(LogLevel, std::string_view)>& LogListeners() {
    return *listeners;
}

static std::string ReadableName(const std::type_info& type) {
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : type.name();
    std::free(readable);
    return name;
}

void LogCaught(std::string_view where) {
    try {
        throw;
    } catch (const std::exception& error) {
        LogError(std::string(where) + ": " + ReadableName(typeid(error)) + ": " + error.what());
    } catch (...) {
        LogError(std::string(where) + ": an error of an unknown kind");
    }
}

}  // namespace engine
