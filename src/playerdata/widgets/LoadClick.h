#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

namespace game {

/// What the load button of an item's tooltip tells the slot that has opened it. Default means that the tooltip has
/// closed, or that another slot has taken it over.
ENUM(eLoadType, Default = 0, Load, UnLoad)

/// Called with the answer of the open tooltip. The event bus, which is in a higher folder, passes OnLoadClick on to it.
Delegate<void(eLoadType)>& GetLoadListeners();

}  // namespace game
