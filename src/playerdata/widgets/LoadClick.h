#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

namespace game {

/// What the load button of an item's tooltip asks the slot to do that has opened it. Default: nothing, the tooltip has
/// closed or another slot takes over.
ENUM(eLoadType, Default = 0, Load, UnLoad)

/// Raised by tooltips, and heard by the slot that waits for an answer: OnLoadClick()(eLoadType::Load).
Delegate<void(eLoadType)>& OnLoadClick();

}  // namespace game
