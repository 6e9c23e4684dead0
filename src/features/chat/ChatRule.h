#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <string>
#include <string_view>

/// The kinds of chat channels, with their names on the wire and their icons.
namespace game::ChatRule {

ENUM(CHAT_CHANNEL, CHAT_CHANNEL_NONE = 0, CHAT_CHANNEL_WORLD, CHAT_CHANNEL_TEAM, CHAT_CHANNEL_ALLIANCE,
     CHAT_CHANNEL_PRIVATE, CHAT_CHANNEL_SYSTEM)

/// Empty for none.
std::string CHANNEL2STR(CHAT_CHANNEL channel);
/// None for an unknown text.
CHAT_CHANNEL STR2CHANNEL(std::string_view channelType);
/// The sprite of the channel's badge; empty for none.
std::string CHANNEL2ICON(CHAT_CHANNEL channel);
bool IS_NEED_REQUEST_HISTORY(CHAT_CHANNEL channel);
/// The sprite of a tab button.
std::string CHANNEL_SPRITE(bool isSelected);

}  // namespace game::ChatRule

namespace game {
using ChatRule::CHAT_CHANNEL;
}
