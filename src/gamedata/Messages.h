#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

#include <cstdint>

namespace game {

/// Is called with the button that closed a message: 0 for OK, 1 for cancel, 2 for the corner's.
using OnMessageClosed = Delegate<void(int32_t)>;

/// Shows the player a message from the game's tables, by its number. The arguments fill in its text:
/// ShowMessage(902014, {{"0", level}}). Only those that ask something are closed by a button.
void ShowMessage(int32_t id, const Table& arguments = {}, const OnMessageClosed& onClosed = {});

/// Shows the messages. The screens, which stand above this folder, fill it in when the hub starts (see HubStart).
using MessageScreen = Delegate<void(int32_t, const Table&, const OnMessageClosed&)>;
MessageScreen& GetMessageScreen();

}  // namespace game
