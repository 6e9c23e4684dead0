#pragma once

#include "core/runtime/CircularBuffer.h"
#include "platform/chat/ChatMessage.h"
#include "platform/push/SocketManager.h"
#include "service/net/TalkWebSocket.h"

#include <deque>
#include <map>
#include <set>
#include <string>

namespace engine {
class AudioClip;
}

namespace QZ::Lumox {

/// Talks to the chat server. A channel's name is its type and whose it is, as in "alliance_17"; the player can be in
/// one of each type. Whoever wants to be in a channel leaves and joins it at each OnConnected: a join counts as soon as
/// it is asked for.
class ChatManager : public SocketManager {
    MANAGER(ChatManager, SubSystem)
public:
    /// Takes the error, "" on success, and the server's result.
    using Callback = Action<std::string, Value>;

    ChatManager() : SocketManager(socket, {.entry = "chat", .key = "url", .protocol = "io.lumox.chat"}) {}

    /// Called with each batch of new messages.
    Action<const ChatMessages&> OnMessages;
    /// The last 50 messages, the oldest first.
    ChatMessages Messages() const { return messages.ToArray(); }
    ChatMessages GetMessages(const std::string& channelType) const;

    void Join(const std::string& channel, const Table& options, const Callback& callback);
    void Leave(const std::string& channel, const Table& options, const Callback& callback);
    /// Asks for the last messages; "limit" says how many.
    void History(const std::string& channel, const Table& options, const Callback& callback);
    bool IsJoined(const std::string& channelType) const { return joinedChannels.contains(channelType); }

    /// The attributes tell who speaks, see ChatMessage::Parse.
    void SendText(const std::string& channel, const std::string& text, const Table& attributes,
                  const Callback& callback);
    /// Sends the first samplePos frames of the clip as a voice message.
    void SendAudio(const std::string& channel, const AudioClip& clip, int samplePos, const Table& attributes,
                   const Callback& callback);
    /// In seconds since the start of the program; 0 when nothing was sent to a channel of this type.
    double GetLastSendTime(const std::string& channelType) const;

    // System lines of this client, which aren't sent to anybody.

    void HandlePublicMessage(const std::string& text) { AddLine("world", text); }
    void HandleAllianceMessage(const std::string& text) { AddLine("alliance", text); }
    void HandleTeamMessage(const std::string& text) { AddLine("team", text); }
    /// There is no channel for these.
    void HandleSystemMessage(const std::string&) {}
    /// Is shown, but not kept.
    void HandleStealSystemMessage(const std::shared_ptr<ChatMessage>& message) { OnMessages({message}); }
    /// Adds messages that didn't come from the chat server.
    void HandleMessage(const ChatMessages& received);

    /// Called with the recognised text of the speech that is being sent.
    void OnRecognizeResult(const std::string& text);
    void OnRecognizeError(const std::string& text);

    void Initialize(const Config& config) override;
    void Disconnect(bool isLogout) override;
    void Update() override;

protected:
    void OnLost() override;
    void OnHungUp() override;

private:
    void HandleEvent(const std::string& name, const Value& payload);
    /// Stores the messages, and returns those that weren't stored yet.
    ChatMessages Keep(const ChatMessages& received);
    void Add(const std::shared_ptr<ChatMessage>& message);
    void AddLine(const std::string& channelType, const std::string& text);

    void Send(const std::string& channel, const std::string& text, Table attributes, const Value& audio,
              const Callback& callback);
    /// The callback comes once, also if the connection is lost, but not if the connection is closed on purpose.
    void SimpleRPC(const std::string& name, const List& arguments, const Callback& callback);
    void FinishCall(int call, const std::string& error, const Value& result);
    void RecognizeNext();

    CircularBuffer<std::shared_ptr<ChatMessage>> messages{50};
    std::map<std::string, double> lastSendTime;
    /// By their types.
    std::set<std::string> joinedChannels;

    /// Calls that the server hasn't answered yet, by their numbers.
    std::map<int, Callback> calls;
    int nextCall = 0;

    /// Recorded samples for the speech recogniser, and the callback for the recognised text.
    struct Speech {
        std::string samples;
        Action<std::string> done;
    };
    std::deque<Speech> waitingSpeeches;
    /// Waits for the recogniser.
    Action<std::string> recognizeCallback;

    /// Declared last, so that its thread ends before the other members go.
    Net::TalkWebSocket socket;
};

}  // namespace QZ::Lumox
