#pragma once

#include "core/runtime/Action.h"
#include "platform/chat/ChatMessage.h"

#include <filesystem>
#include <map>
#include <set>

namespace game {

/// Keeps conversations on the device: a folder for each user and conversation, a file for each local day, and the
/// newest messages in memory. File work waits for ThreadUpdate, so that it is done once a frame.
class ChatHistoryStore {
public:
    /// Gets the messages, oldest first.
    using OnLoaded = QZ::Action<const QZ::Lumox::ChatMessages&>;

    /// Performs the writes and reads that wait.
    void ThreadUpdate();
    /// Leaves all files alone from now on.
    void StopThread() { m_threadStart = false; }
    /// Writes what waits and forgets the rest, since the next session may be another player's.
    void Unload();
    bool GetIsHaveHistory() const;

    // The marks of voice messages that have been played, by sender and time. All stores share them.
    static void ReadAudio(int64_t uid, int64_t ts);
    static bool GetAudioIsRead(int64_t uid, int64_t ts);

protected:
    using MessagePtr = std::shared_ptr<QZ::Lumox::ChatMessage>;

    ChatHistoryStore(std::string rootName, size_t capacity) : rootName(std::move(rootName)), capacity(capacity) {}

    // The name of a conversation is that of its folder, so it must never come from a player's text.

    /// Skips a message that is in memory already.
    void Save(const std::string& conversation, const MessagePtr& message);
    /// Answers at once if the conversation is loaded or has no files. Loading deletes all but the newest day files.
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
    /// Messages in memory for each conversation.
    size_t capacity;
    bool m_threadStart = true;
    std::map<std::string, Conversation> conversations;
    std::vector<ReadJob> m_readThreadQueue;
    /// The bytes to append to each file.
    std::map<std::filesystem::path, std::string> m_writeThreadQueue;
    /// Files that are known to end with a whole record.
    std::set<std::filesystem::path> intactFiles;
};

}  // namespace game
