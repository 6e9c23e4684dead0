#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

namespace game {

/// What has happened to an item's tooltip. Default means that it has closed; otherwise its load button was pressed.
ENUM(eLoadType, Default = 0, Load, UnLoad)

/// Sets what the load button of the open tooltip does. Replaces the action of an earlier tooltip.
void SetLoadAction(const Delegate<void()>& action);
/// Runs that action, or drops it. The event bus, which is in a higher folder, passes OnLoadClick on to this.
void AnswerTooltip(eLoadType type);

}  // namespace game
