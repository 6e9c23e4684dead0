#pragma once

#include "engine/base/Global.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {

/// Where the components and actions of a test write down how they are called. Each test begins with an empty list.
inline std::vector<std::string>& Calls() {
    static Global<std::vector<std::string>> calls;
    return *calls;
}

/// The calls since the last look.
inline std::vector<std::string> TakeCalls() {
    return std::exchange(Calls(), {});
}

}  // namespace engine
