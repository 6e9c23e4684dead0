#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <string>

namespace game {

/// What tasks need of the features that they lead to; those fill it in when the hub starts. A link that is unset does
/// nothing and answers false.
struct TaskLinks {
    Delegate<void()> enterCityView;
};

TaskLinks& GetTaskLinks();

}  // namespace game
