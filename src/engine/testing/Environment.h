#pragma once

#include "engine/base/text/Numbers.h"

#include <cstdint>
#include <cstdlib>
#include <optional>
#include <string>

namespace engine {

/// A setting for long test runs, such as RESTLESS_STEPS=20000.
inline int64_t ReadEnvironment(const char* name, int64_t otherwise) {
    const char* text = std::getenv(name);
    return text ? ParseInt64(text).value() : otherwise;
}

/// Gives an environment variable another value until the end of its scope; null takes the variable away.
class Environment {
public:
    Environment(const char* name, const char* value) : name(name) {
        if (const char* now = std::getenv(name)) old = now;
        Set(value);
    }
    Environment(const Environment&) = delete;
    ~Environment() { Set(old ? old->c_str() : nullptr); }

private:
    void Set(const char* value) {
        if (value) setenv(name, value, 1);
        else unsetenv(name);
    }

    const char* name;
    std::optional<std::string> old;
};

}  // namespace engine
