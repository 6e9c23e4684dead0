#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"

#include <string>
#include <string_view>

/// The types of chat channels, with their names on the server and their icons.
namespace game::ChatRule {

ENUM(CHAT_CHANNEL, CHAT_CHANNEL_NONE = 0, CHAT_CHANNEL_WORLD, CHAT_CHANNEL_TEAM, CHAT_CHANNEL_ALLIANCE,
     CHAT_CHANNEL_PRIVATE, CHAT_CHANNEL_SYSTEM)

/// The channel's name on the server; empty for CHAT_CHANNEL_NONE.
std::string CHANNEL2STR(CHAT_CHANNEL channel);
/// CHAT_CHANNEL_NONE if the name is unknown.
CHAT_CHANNEL STR2CHANNEL(std::string_view channelType);
/// The sprite for the channel; empty for CHAT_CHANNEL_NONE.
std::string CHANNEL2ICON(CHAT_CHANNEL channel);
bool IS_NEED_REQUEST_HISTORY(CHAT_CHANNEL channel);
/// The sprite of a tab button.
std::string CHANNEL_SPRITE(bool isSelected);

}  // namespace game::ChatRule

namespace game {
using ChatRule::CHAT_CHANNEL;
}
