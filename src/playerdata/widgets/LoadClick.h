#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

namespace game {

/// What the load button of an item's tooltip asks the slot to do that has opened it. Default: nothing, the tooltip has
/// closed or another slot takes over.
ENUM(eLoadType, Default = 0, Load, UnLoad)

/// The slot that waits for its tooltip's answer. The event bus lies above this folder and passes OnLoadClick on to it.
Delegate<void(eLoadType)>& GetLoadListeners();

}  // namespace game
