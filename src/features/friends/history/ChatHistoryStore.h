#pragma once

#include "core/runtime/Action.h"
#include "platform/chat/ChatMessage.h"

#include <filesystem>
#include <map>
#include <set>

namespace game {

/// Stores conversations on the device, in one folder per user and conversation, and one file per local day. The newest
/// messages are also kept in memory. Files are only read and written in ThreadUpdate, once a frame.
class ChatHistoryStore {
public:
    /// Receives the messages, oldest first.
    using OnLoaded = QZ::Action<const QZ::Lumox::ChatMessages&>;

    /// Performs all pending reads and writes.
    void ThreadUpdate();
    /// Stops all further access to files.
    void StopThread() { m_threadStart = false; }
    /// Writes pending messages and clears the memory, because the next session may be another player's.
    void Unload();
    bool GetIsHaveHistory() const;

    // Remember which voice messages have been played, by sender and time. Shared by all stores.
    static void ReadAudio(int64_t uid, int64_t ts);
    static bool GetAudioIsRead(int64_t uid, int64_t ts);

protected:
    using MessagePtr = std::shared_ptr<QZ::Lumox::ChatMessage>;

    ChatHistoryStore(std::string rootName, size_t capacity) : rootName(std::move(rootName)), capacity(capacity) {}

    // The conversation's name is also its folder's name, so it must never contain text from a player.

    /// Ignores messages that are already in memory.
    void Save(const std::string& conversation, const MessagePtr& message);
    /// Calls `done` immediately if the conversation is in memory or has no files, otherwise in ThreadUpdate. Only keeps
    /// the newest maxFileCount files, and deletes the others.
    void Load(const std::string& conversation, size_t maxFileCount, const OnLoaded& done);

private:
    struct Conversation {
        QZ::Lumox::ChatMessages messages;
        bool isLoaded = false;
    };
    struct ReadJob {
        std::string conversation;
        size_t maxFileCount = 0;
        OnLoaded done;
    };

    std::filesystem::path GetUserFolder() const;
    bool Remember(Conversation& conversation, const MessagePtr& message) const;
    void ReadFiles(const ReadJob& job);
    void WriteFiles();

    std::string rootName;
    /// The maximum number of messages in memory, per conversation.
    size_t capacity;
    bool m_threadStart = true;
    std::map<std::string, Conversation> conversations;
    std::vector<ReadJob> m_readThreadQueue;
    /// The data to append to each file.
    std::map<std::filesystem::path, std::string> m_writeThreadQueue;
    /// Files without an incomplete record at the end.
    std::set<std::filesystem::path> intactFiles;
};

}  // namespace game
