#pragma once

#include <cstdlib>
#include <optional>
#include <string>

namespace engine {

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
