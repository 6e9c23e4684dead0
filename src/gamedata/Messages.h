#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <cstdint>

namespace game {

/// Tells the player something that the game's tables have a message for, by its number. The arguments fill in its text:
/// ShowMessage(902014, {{"0", level}}).
void ShowMessage(int32_t id, const Table& arguments = {});

/// Shows the messages. The screens, which stand above this folder, fill it in when the hub starts (see HubStart).
Delegate<void(int32_t, const Table&)>& GetMessageScreen();

}  // namespace game
