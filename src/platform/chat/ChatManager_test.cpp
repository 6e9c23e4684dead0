/*
 * Runs the chat manager against the game server of the test platform, from joining and sending to
 * pauses, losses and voice messages. The fixture gathers announced texts and call answers in two
 * lists, and a test runs frames until enough have come, since the server's replies are handled in
 * updates. Refusals that the manager decides itself are in the list at once, which explains the
 * order in several expectations.
 */
#include "platform/chat/ChatManager.h"

#include "content/texts/ProfanityFilter.h"
#include "core/json/Dot.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "platform/chat/AudioWraper.h"
#include "platform/chat/testing/Tone.h"
#include "platform/testing/PlatformTest.h"

#include <atomic>
#include <thread>

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Its constructor returns only when the chat is connected, so a test can send right away. Every
// text that OnMessages announces lands in texts, whether it came from the server or from this
// client.
class ChatManagerTest : public PlatformTest {
protected:
    ChatManagerTest() {
        chat.OnMessages.Add([this](const ChatMessages& messages) {
            for (const auto& message : messages) texts.push_back(message->text);
        });
        AwaitConnection();
    }

    void AwaitConnection() {
        RunFramesUntil([&] { return chat.IsConnected(); });
    }
    /// Notes the error of a call, or "ok".
    ChatManager::Callback Note() {
        return [this](const std::string& error, const Value&) { answers.push_back(error.empty() ? "ok" : error); };
    }
    // Waits for at least count events, but returns and clears all that are there, so a surplus
    // event shows up in the comparison.
    std::vector<std::string> Take(std::vector<std::string>& events, size_t count) {
        RunFramesUntil([&] { return events.size() >= count; });
        return std::exchange(events, {});
    }

    ChatManager& chat = ChatManager::Instance();
    std::vector<std::string> answers;
    std::vector<std::string> texts;
};

TEST_F(ChatManagerTest, TalksInTheChannelsThatItHasJoined) {
    chat.SendText("world_1", "early", {}, Note());
    chat.History("world_1", {}, Note());
    EXPECT_THAT(Take(answers, 2), ElementsAre("ID_CHAT_NOT_JOINED", "ID_CHAT_NOT_JOINED"));
    // A refused line leaves no send time.
    EXPECT_EQ(chat.GetLastSendTime("world"), 0);

    // Drops what the login has sent, so that the count below covers this test's calls alone.
    game.TakeRequests();
    chat.Join("world_1", {}, Note());
    chat.Join("world_2", {}, Note());
    // The second join is refused on the spot, while the first waits for the server, so the refusal
    // is noted first.
    EXPECT_THAT(Take(answers, 2), ElementsAre("ID_CHAT_JOINED", "ok"));
    chat.SendText("world_1", "hello", {{"name", "Mira"}}, Note());
    EXPECT_THAT(Take(texts, 1), ElementsAre("hello"));
    EXPECT_GT(chat.GetLastSendTime("world"), 0);
    EXPECT_EQ(chat.GetMessages("world").at(0)->name, "Mira");
    EXPECT_THAT(chat.GetMessages("team"), IsEmpty());

    chat.History("world_1", {}, Note());
    chat.Leave("world_1", {}, Note());
    chat.Leave("world_1", {}, Note());
    // One answer each for the line and the history, and two for leaving.
    Take(answers, 4);
    EXPECT_FALSE(chat.IsJoined("world"));
    const auto calls = game.TakeRequests();
    // The second join and the second leave were answered without the server.
    ASSERT_EQ(calls.size(), 4) << "join, send, history, leave";
    EXPECT_EQ(Dot::Integer("arguments.1.limit", calls[2].data, 0), 10);
}

TEST_F(ChatManagerTest, KeepsTheLastMessagesOnceEach) {
    const auto message = [](const std::string& id) { return Table{{"id", id}, {"text", id}}; };
    // The server's order is newest first, the manager announces the oldest first.
    game.Chat({message("b"), message("a")});
    EXPECT_THAT(Take(texts, 2), ElementsAre("a", "b"));
    chat.HandlePublicMessage("own line");
    // Read from the end: "b" is known already, "c" is new, 7 is no table and is dropped, and the
    // line without an id is new.
    game.Chat({Table{{"text", "no id"}}, 7, message("c"), message("b")});
    EXPECT_THAT(Take(texts, 3), ElementsAre("own line", "c", "no id"));
    EXPECT_THAT(TakeErrors(), ElementsAre("ChatMessage: a message that is no table is dropped: 7"));
    // These 50 lines fill the whole buffer and push out the five before them. None has an id, so
    // none is taken for a duplicate.
    for (int i = 0; i < 50; ++i) chat.HandleTeamMessage(std::to_string(i));
    EXPECT_EQ(chat.Messages().size(), 50);
    EXPECT_EQ(chat.Messages().at(0)->text, "0");
    EXPECT_EQ(chat.Messages().at(0)->vipLevel, -1);
    hub.Disconnect(false);
    EXPECT_THAT(chat.Messages(), IsEmpty());
}

TEST_F(ChatManagerTest, JoinsAnewAfterALossAndAPause) {
    // Leave comes first because a join asked for without a connection counts, and would make the
    // Join here fail with ID_CHAT_JOINED.
    chat.OnConnected.Add([&] {
        chat.Leave("world_1", {}, {});
        chat.Join("world_1", {}, Note());
    });
    hub.OnPause(true);
    EXPECT_FALSE(chat.IsJoined("world"));
    chat.SendText("world_1", "lost", {}, Note());
    // Fails without a connection, yet marks the type as joined. The listener above has to undo
    // that after the pause.
    chat.Join("world_1", {}, Note());
    hub.OnPause(false);
    EXPECT_THAT(Take(answers, 3), ElementsAre("ID_CHAT_NOT_JOINED", "ID_LUMOX_NETWORK_ERROR", "ok"));
    game.Stop();
    // Losing the connection clears the joined types without a call to Leave.
    RunFramesUntil([&] { return !chat.IsJoined("world"); });
    game.Start();
    RunFramesUntil([&] { return !answers.empty(); }, 0.1f);
    EXPECT_THAT(Take(answers, 1), ElementsAre("ok"));
    EXPECT_THAT(TakeErrors(), testing::Contains("WebSocketError: Lost connection"));
}

/// Tells when its websocket's thread has connected, which the main thread hears only in its next update.
class ProbeManager : public SocketManager {
public:
    ProbeManager() : SocketManager(socket, {.entry = "chat", .key = "url", .protocol = "io.lumox.chat"}) {}

    const Class& GetClass() const override { return ChatManager::StaticClass(); }
    void OpenWithoutUpdate(const Config& config) {
        Initialize(config);
        // Added before Connect, so the signal can't be missed. The wait then runs no frames, which
        // leaves the connection open but not announced.
        socket.OnConnect.Add([this] { isOpen = true; });
        Connect();
        while (!isOpen) std::this_thread::yield();
    }

private:
    // Set by the socket's thread and read by the main thread.
    std::atomic<bool> isOpen = false;
    // Declared after isOpen, so it is destroyed first and its thread can't write to a flag that is
    // gone.
    Net::WebSocket socket;
};

TEST_F(ChatManagerTest, AConnectionThatAPauseHasClosedIsNotAnnounced) {
    ProbeManager probe;
    probe.OnConnected.Add([] { ADD_FAILURE() << "a listener would join over a closed socket"; });
    probe.OpenWithoutUpdate(hub.Config());
    EXPECT_FALSE(probe.IsConnected()) << "OnConnected is still to come";
    // Nothing is checked afterwards: the listener itself fails the test if it is called.
    probe.OnEnteredBackground();
}

TEST_F(ChatManagerTest, APauseOrTheEndOfTheSessionRefusesNoSentLine) {
    chat.Join("world_1", {}, Note());
    Take(answers, 1);
    chat.SendText("world_1", "delivered", {}, Note());
    // No frame has run since the line was sent, so its answer is still open when the pause closes
    // the connection.
    hub.OnPause(true);
    hub.OnPause(false);
    AwaitConnection();
    chat.Join("world_1", {}, Note());
    // The same for a join that is open when the session ends.
    hub.Disconnect(false);
    LogIn({});
    AwaitConnection();
    // Neither "ok" nor an error: open calls are dropped here, whereas a lost connection would
    // answer them with ID_LUMOX_NETWORK_ERROR.
    EXPECT_THAT(answers, IsEmpty());
}

TEST_F(ChatManagerTest, AsksForItsAddressWhenTheLoginDoesntTell) {
    LogIn({{"chat", {}}});
    AwaitConnection();
    FailToLogIn({{"chat", Table{{"url", ""}}}});
}

// Starts in a joined channel with one second of a 440 Hz tone. The answer to the join is taken
// out, so answers holds only what the test itself causes.
class VoiceTest : public ChatManagerTest {
protected:
    VoiceTest() {
        chat.Join("world_1", {}, Note());
        Take(answers, 1);
        clip.SetSamples(MakeTone(440, 8000));
    }

    AudioClip& clip = NewAsset<AudioClip>("tone", 8000, 1, 8000);
};

TEST_F(VoiceTest, ReachesOtherPlayersAsItWas) {
    std::atomic<bool> hasHeard = false;
    Value received;
    Net::TalkWebSocket other;
    other.OnAsync.Add([&](const std::string&, const Value& messages) {
        // Written before the flag is set, so the main thread reads it only once it is complete.
        received = Dot::Find("0", messages);
        hasHeard = true;
    });
    other.ConnectAsync(Uri("ws" + game.GetAddress().substr(4) + "/chat"), "io.lumox.chat");
    std::atomic<bool> isIn = false;
    other.RPC("join", {"world_1", Table()}, [&](const std::string&, const Value&) { isIn = true; });
    RunFramesUntil([&] { return isIn.load(); });
    chat.SendAudio("world_1", clip, 8000, {}, Note());
    // "default" is the text that goes with every voice message.
    EXPECT_THAT(Take(texts, 1), ElementsAre("default"));
    RunFramesUntil([&] { return hasHeard.load(); });
    const auto heard = ChatMessage::Parse(received);
    ASSERT_TRUE(heard && heard->audioClip);
    EXPECT_EQ(heard->audioClip->GetName(), "tone");
    EXPECT_EQ(heard->audioClip->GetFrameCount(), 8000);
    EXPECT_NEAR(GetPitch(heard->audioClip->GetSamples()), 440, 10);

    Take(answers, 1);
    // 50,000 frames of two channels are 100,000 samples; the limit counts samples, not frames.
    chat.SendAudio("world_1", NewAsset<AudioClip>("long", 50'000, 2, 8000), 50'000, {}, Note());
    EXPECT_THAT(Take(answers, 1), ElementsAre("ID_LUMOX_ERROR_UNKNOWN"));
    EXPECT_THAT(TakeErrors(), ElementsAre("SendAudio: samplesBuffer overflow 100000 > 80000"));
}

TEST_F(VoiceTest, IsWrittenDownWhenItHoldsBadWords) {
    ProfanityFilter::Init("darn");
    // Accepts each speech without an answer, so the test can hand in the results itself.
    AudioWraper::GetRecognizer().StartRecognize = [](const std::string&) { return true; };
    auto& plugIn = *SceneObject::FindInScene("recognize_callback")->Get<AudioRecognizeReceiver>();
    chat.SendAudio("world_1", clip, 8000, {}, Note());
    // Waits in the queue until the first has its result; the frames that Take runs then start it.
    chat.SendAudio("world_1", clip, 8000, {}, Note());
    plugIn.OnResult("darn it");
    EXPECT_THAT(Take(texts, 1), ElementsAre(ProfanityFilter::Filter("darn it")));
    // After an error the speech goes out as sound.
    plugIn.OnError("nothing heard");
    EXPECT_THAT(Take(texts, 1), ElementsAre("default"));
    EXPECT_THAT(TakeErrors(), ElementsAre("OnRecognizeError: nothing heard"));

    Take(answers, 2);
    chat.SendAudio("world_1", clip, 8000, {}, Note());
    chat.SendAudio("world_1", clip, 8000, {}, Note());
    hub.Disconnect(true);
    // Both speeches were dropped by the disconnect, so this result has no callback to reach.
    plugIn.OnResult("too late");
    EXPECT_THAT(answers, IsEmpty()) << "the next player hasn't said that";
}

}  // namespace
}  // namespace QZ::Lumox
