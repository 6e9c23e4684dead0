/*
 * Keeps one conversation per public channel, named by the channel's text, so the base class gives
 * each channel its own folder.
 */
#pragma once

#include "features/friends/history/ChatHistoryStore.h"
#include "platform/chat/ChatRule.h"

namespace game {

/// The message history of the public channels.
class AllChatHistoryController : public ChatHistoryStore {
public:
    AllChatHistoryController() : ChatHistoryStore("AllChat", kCapacity) {}

    /// Ignores messages without a channel.
    void SaveData(const MessagePtr& message, CHAT_CHANNEL channel) {
        if (channel != CHAT_CHANNEL::CHAT_CHANNEL_NONE) Save(ToText(channel), message);
    }
    void GetAllChatHistory(CHAT_CHANNEL channel, const OnLoaded& done) {
        Load(ToText(channel), channel == CHAT_CHANNEL::CHAT_CHANNEL_SYSTEM ? kSystemFileCount : kFileCount, done);
    }

private:
    static constexpr size_t kCapacity = 101;
    // Counts files, not calendar days: days without messages have no file, so seven files can
    // reach back more than a week.
    static constexpr size_t kFileCount = 7;
    static constexpr size_t kSystemFileCount = 3;
};

}  // namespace game
