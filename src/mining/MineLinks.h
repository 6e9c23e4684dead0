#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <memory>
#include <string>

namespace QZ::Lumox {
class ChatMessage;
}

namespace game {

/// What the mine asks of other features, which fill it in at a HubStart. A link that is unset does nothing and answers
/// false or empty.
struct MineLinks {
    // Friends, chat and mail
    /// True while there are unread private messages or applications.
    QZ::Function<bool> hasFriendNews;
    QZ::Function<bool, int64_t> isFriend;
    QZ::Function<std::string, int64_t> getFriendName;
    /// Fetches the friend list, and calls back if it has arrived.
    QZ::Action<const QZ::Action<>&> refreshFriends;
    /// Keeps the message in the history of a channel type, such as "world" or "system".
    QZ::Action<const std::shared_ptr<QZ::Lumox::ChatMessage>&, const std::string&> saveChatMessage;
    QZ::Function<bool> hasUnclaimedMail;

    // The level
    /// Switches the environment effect of this name on or off.
    QZ::Action<const std::string&, bool> showEnvironmentEffect;
    /// Shows the buildings of a visited mine, by its level and its owner.
    QZ::Action<int32_t, int64_t> showVisitedMine;
    QZ::Action<> showOwnMine;
};

MineLinks& GetMineLinks();

}  // namespace game
