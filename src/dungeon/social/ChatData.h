#pragma once

#include "service/Id.h"

#include <string>
#include <string_view>

namespace QZ::Lumox {

/// A line of chat, "12|Bo|hi there": the sender's id and name, and the text. A malformed line has no sender.
struct ChatData {
    static constexpr char kSeparator = '|';

    ChatData() = default;
    explicit ChatData(std::string_view line);

    Id FromUserid;
    std::string FromName;
    /// May contain separators.
    std::string Message;
};

struct GlobalChatData : ChatData {
    using ChatData::ChatData;
};
struct PartyChatData : ChatData {
    using ChatData::ChatData;
};

/// A line for one player: "12|Bo|34|hi there".
struct PrivateChatData : ChatData {
    PrivateChatData() = default;
    explicit PrivateChatData(std::string_view line);

    Id ToUserId;
};

}  // namespace QZ::Lumox
