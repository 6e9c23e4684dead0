#pragma once

#include "engine/base/Delegate.h"

#include <string_view>

namespace engine {

/// Called with each error that LogCaught logs: unlike other error lines they mean a fault of the program. Gets where it
/// happened and the error with its kind, on the thread of the fault.
Delegate<void(std::string_view where, std::string_view error)>& FaultListeners();

}  // namespace engine
