#pragma once

#include "engine/base/text/Numbers.h"
#include "features/friends/history/ChatHistoryStore.h"

namespace game {

/// The message history of private chats, by the other player's uid.
class ChatHistoryController : public ChatHistoryStore {
public:
    ChatHistoryController() : ChatHistoryStore("Chat", kCapacity) {}

    void SaveData(const MessagePtr& message) { Save(ToText(message->GetTargetId()), message); }
    void GetChatHistory(int64_t partnerUid, const OnLoaded& done) { Load(ToText(partnerUid), kMaxFileCount, done); }

private:
    static constexpr size_t kCapacity = 51;
    static constexpr size_t kMaxFileCount = 7;
};

}  // namespace game
