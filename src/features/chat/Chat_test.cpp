/*
 * Tests the chat from the formatting of single lines to whole screens, together with a practice
 * game server. Messages enter either through ChatManager, as if the chat server had sent them, or
 * by typing and talking in the input bar. The results are read from the rows on screen, the
 * history files, the calls that reached the server and the floating notices. The tours at the top
 * fill the chat with sample lines and open its screens. The Chat fixture below starts the managers
 * and waits for the connection, so its tests can send at once.
 */
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/assets/Resources.h"
#include "engine/audio/Microphone.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Utf16.h"
#include "engine/device/Folders.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceMembership.h"
#include "features/alliance/AllianceUtil.h"
#include "features/chat/ChatController.h"
#include "features/chat/screens/ChatHudController.h"
#include "features/chat/screens/ChatInputBar.h"
#include "features/chat/screens/ChatItem.h"
#include "features/chat/screens/ChatPreviewPanel.h"
#include "features/chat/screens/FriendChatController.h"
#include "features/friends/FriendManager.h"
#include "features/friends/history/ChatRecords.h"
#include "platform/chat/ChatManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/framework/richtext/UISymbolInput.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;
using testing::AllOf, testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::IsEmpty, testing::Not,
    testing::StartsWith;
using enum CHAT_CHANNEL;
using Lumox::ChatManager;
using Lumox::ChatMessage;
namespace fs = std::filesystem;

namespace {

// Odo is the usual partner, whose lines are shown until a test blocks him. Lines from kGrubb are
// expected to be filtered out, because he is on the blacklist.
constexpr int64_t kOdo = 201, kGrubb = 206;
/// A member of the player's alliance.
constexpr int64_t kLys = 12;
// In seconds since 1970: 20804 whole days and 43200 seconds, which is 12:00 UTC. Adding a few
// minutes therefore doesn't cross midnight UTC.
constexpr int64_t kNoon = 1'797'508'800, kDay = 86400;

// Builds a line as it arrives from the server. Uid 1 is the player, and every other uid gets Odo's
// name. The text also serves as the id, so different texts make different messages, and no line
// with a text counts as an announcement.
std::shared_ptr<ChatMessage> Line(const std::string& channel, int64_t uid, const std::string& text,
                                  int64_t ts = kNoon) {
    const Table sender{{"uid", uid},         {"name", uid == 1 ? "Mira" : "Odo"},
                       {"level", 12},        {"vip_level", uid == 1 ? 0 : 10},
                       {"head_icon", 86602}, {"private_uid", uid == 1 ? kOdo : 1}};
    return ChatMessage::Parse(
        Table{{"id", text}, {"channel", channel}, {"text", text}, {"ts", ts}, {"attributes", sender}});
}

// The data can be a table or a JSON text; the test of thefts uses both.
std::shared_ptr<ChatMessage> Theft(int64_t ts, const Value& data) {
    return ChatMessage::Parse(Table{{"channel", "system"}, {"ts", ts}, {"stealMineData", data}});
}

bool IsConnected() {
    return ChatManager::Instance().IsConnected();
}

// The three lines look different on screen: a long one, one of the player's own with an emoticon
// inside, and one that starts with an emoticon code and so counts as an emoticon.
void Talk(const std::string& channel) {
    ChatController::instance().Init();
    ChatManager::Instance().HandleMessage(
        {Line(channel, kOdo, "Who is up for the ruins tonight? We still need a healer and a tank."),
         Line(channel, 1, "Count me in #3"), Line(channel, kOdo, "#10")});
}

}  // namespace

TOUR(ChatHudView) {
    RunFramesUntil(IsConnected);
    Talk("world_1");
    Open("ChatHudView");
    Press("InputArea/Emoticon");
}
TOUR(ChatHudView, System) {
    RunFramesUntil(IsConnected);
    Talk("private_1");
    ChatManager::Instance().HandleStealSystemMessage(Theft(kNoon, Table{{"stealerName", "Odo"}, {"stealNum", 0.25}}));
    Open("ChatHudView");
    Press("SystemChannel");
    Spare("Channels/WorldChannel");
}
TOUR(FriendHud) {
    ChatController::instance().Init();
    Open("FriendHud");
}
TOUR(FriendHud, Chat) {
    RunFramesUntil(IsConnected);
    Talk("private_1");
    // With a uid, the screen opens with the chat with that player.
    Open("FriendHud", Table{{"uid", kOdo}});
}

class Chat : public GameTest {
protected:
    Chat() : GameTest(AllManagers()) {
        ChatController::instance().Init();
        RunFramesUntil(IsConnected);
    }

    static AllChatHistoryController& History() { return FriendManager::Instance().AcHistory; }
    static fs::path WorldFolder() { return GetFolders().persistent / "AllChat/uid1/CHAT_CHANNEL_WORLD"; }

    /// The messages of the world channel after reloading them from the files.
    static std::vector<std::string> Reload() {
        // Without unloading, the messages could come from memory, and the files would not be
        // tested.
        History().Unload();
        std::vector<std::string> texts;
        History().GetAllChatHistory(CHAT_CHANNEL_WORLD, [&](const Lumox::ChatMessages& messages) {
            for (const auto& message : messages) texts.push_back(message->text);
        });
        // Must deliver the messages before the return, because the callback fills a local variable
        // by reference.
        History().ThreadUpdate();
        return texts;
    }
    // Runs two frames first, so that the list can take up new messages and finish its layout. The
    // returned pointers don't keep the messages alive.
    std::vector<const ChatMessage*> Shown() {
        RunFrames(2);
        std::vector<const ChatMessage*> messages;
        for (const ChatItem* row : ui.GetSceneObject().GetAllBelow<ChatItem>()) messages.push_back(row->GetMessage());
        return messages;
    }
    /// Opens the chat and waits until it has slid in.
    ChatHudController& OpenChat() {
        auto& screen = Open<ChatHudController>("ChatHudView");
        RunFrames(5, 0.1f);
        return screen;
    }
    /// Waits for the next call with this path on the chat server, and returns its arguments.
    List AwaitCall(const std::string& path) {
        // Calls with other paths are skipped. If several with this path arrive together, the last
        // one counts.
        std::optional<List> arguments;
        RunFramesUntil([&] {
            for (const auto& request : game.TakeRequests()) {
                if (request.path == path) arguments = Dot::Array("arguments", request.data);
            }
            return arguments.has_value();
        });
        return *arguments;
    }
    // Presses the talk button and returns while it is still held, so the caller must release it.
    // PretendTone must be called before, because the recording is expected from the microphone
    // "Tone".
    void Hold(int samples) {
        user.Press("InputArea/Talk");
        RunFramesUntil([&] { return GetRecordingPosition("Tone") >= samples; });
    }
};

// Stripping the symbols from a text without markup changes nothing, so comparing the text with its
// stripped form shows that no markup is left.
TEST_F(Chat, WhatPlayersWriteIsNeverMarkup) {
    const ChatUIMessage line(Line("world_1", kOdo, "[url=x][ff0000]hi ${star} #7"));
    EXPECT_EQ(SymbolText::StripSymbols(ToUtf16(line.GetText())), ToUtf16(line.GetText()));
    EXPECT_THAT(line.GetText(), AllOf(Not(HasSubstr("${")), EndsWith(" #7")));

    // The first link is complete, so it keeps its address and loses just the colour in its name.
    // The last one has no end and is escaped with the text before it.
    const ChatUIMessage links(Line("world_1", kOdo, "see [url=chat:///hero?id=7][ff0000]Ann[/url] [b]now[url=x]"));
    EXPECT_EQ(links.GetText(), "see [url=chat:///hero?id=7]Ann[/url] " + SymbolText::Escape("[b]now[url=x]"));
    EXPECT_EQ(line.GetLeftTitleString(), "[FFFFFFFF]Odo[-]");

    // A public message has neither a sender nor an id, so it counts as an announcement and keeps
    // its colour.
    ChatManager::Instance().HandlePublicMessage("[ff0000]The gates are open[-]");
    EXPECT_EQ(ChatUIMessage(ChatManager::Instance().Messages().back()).GetText(), "[ff0000]The gates are open[-]");
    EXPECT_EQ(ChatUIMessage::ConvertVipLevel(12), "${Maininterface_Font_Chat_Yi}${Maininterface_Font_Chat_Er}");
}

TEST_F(Chat, TheHistoryKeepsTheNewestMessagesAndSevenDays) {
    // Twenty messages on each of nine days, one second apart within a day: message 45 is sent on
    // day 45 / 20 = 2, at 45 seconds past noon.
    for (int i = 0; i < 9 * 20; ++i)
        History().SaveData(Line("world_1", kOdo, ToText(i), kNoon + i / 20 * kDay + i), CHAT_CHANNEL_WORLD);
    const auto texts = Reload();
    // The last seven days hold messages 40 to 179, which are 140, so the limit on the number is
    // what cuts here: 79 to 179 are 101 messages. The limit on days shows in the seven files, one
    // for each day.
    ASSERT_EQ(texts.size(), 101);
    EXPECT_EQ(texts.front(), "79");
    EXPECT_EQ(texts.back(), "179");
    EXPECT_EQ(std::distance(fs::directory_iterator(WorldFolder()), {}), 7);
    // Other users of the device must not be able to read the chats.
    EXPECT_EQ(fs::status(GetFolders().persistent / "AllChat").permissions(), fs::perms::owner_all);
}

TEST_F(Chat, ADamagedFileCostsOnlyItsLastRecord) {
    const auto first = Line("world_1", kOdo, "first");
    // The first line is saved twice but expected once, so that a message that arrives again
    // doesn't fill the history.
    for (const auto& line : {first, first, Line("world_1", kOdo, "cut")}) History().SaveData(line, CHAT_CHANNEL_WORLD);
    History().Unload();
    const fs::path file = *fs::directory_iterator(WorldFolder());
    EXPECT_EQ(ChatRecords::Read(*ReadFile(file)).records.size(), 2);
    // Cuts into the record of "cut", as if writing had been interrupted.
    fs::resize_file(file, fs::file_size(file) - 3);

    // Saved on the same day, so it goes into the damaged file. It must stay readable there, both
    // now and after the files are loaded again.
    History().SaveData(Line("world_1", kOdo, "later", kNoon + 1), CHAT_CHANNEL_WORLD);
    size_t loaded = 0;
    History().GetAllChatHistory(CHAT_CHANNEL_WORLD,
                                [&](const Lumox::ChatMessages& messages) { loaded = messages.size(); });
    History().ThreadUpdate();
    EXPECT_EQ(loaded, 2);
    EXPECT_THAT(Reload(), ElementsAre("first", "later"));
}

TEST_F(Chat, APrivateChatOutlastsTheSessionButNotTheAccount) {
    const auto countLines = [] {
        // An optional, because 0 messages is a valid answer and must differ from no answer yet.
        std::optional<size_t> count;
        FriendManager::Instance().GetChatHistory(kOdo,
                                                 [&](const Lumox::ChatMessages& messages) { count = messages.size(); });
        RunFramesUntil([&] { return count.has_value(); });
        return *count;
    };
    GlobalMenuManager::Instance()->Open("FriendHud", Table{{"uid", kOdo}});
    RunFramesUntil([&] { return ui.GetSceneObject().GetBelow<ChatInputBar>() != nullptr; });
    RunFrames(10, 0.1f);
    user.Type("InputArea/Input", "Hello #3");
    user.Click("InputArea/Send");
    // The arguments of a sent message are the channel's name, the text and the sender's
    // attributes. A private channel is named after the other player, here 201.
    const List sent = AwaitCall("/chat/send");
    EXPECT_EQ(sent[0].ToText(), "private_201");
    EXPECT_EQ(sent[1].ToText(), "Hello #3");
    EXPECT_EQ(Dot::String("private_name", sent[2], ""), "Odo");
    RunFramesUntil([&] { return Shown().size() == 1; });
    GlobalMenuManager::Instance()->CloseMenu("FriendHud");
    // Lets the server finish all open calls before the login starts the session anew.
    RunFramesUntil(practice::GameServer::IsIdle);

    game.LogInAgain();
    EXPECT_EQ(countLines(), 1);
    // From here on the server answers with another account. The files of the first one are still
    // on the device, but the second must not see them.
    game.Answer("/auth/accountData", {{"user", Table{{"uid", 2}, {"name", "Other"}}}});
    game.Answer("/auth/login", {{"stoken", "other"},
                                {"account", Table{{"naid", 2}, {"users", List{Table{{"uid", 2}, {"wid", 1}}}}}},
                                {"worldlist", List{Table{{"WID", 1}, {"Default", true}}}}});
    game.LogInAgain();
    EXPECT_EQ(countLines(), 0);
}

TEST_F(Chat, MessagesNameTheAllianceOnlyOfAMember) {
    const auto getAlliance = [] {
        return ChatController::instance().NewChatMessage(CHAT_CHANNEL_WORLD, "Hello")->allianceName;
    };
    EXPECT_EQ(getAlliance(), "Dawnwatch");
    AllianceMembership::Instance().LeaveAlliance();
    // Leaving takes effect once the server has answered, so the name can't be checked right away.
    RunFramesUntil([] { return !AllianceUtil::IsJoinedAlliance(); });
    EXPECT_EQ(getAlliance(), "");
}

TEST_F(Chat, TheWorldChannelChecksLevelAndInterval) {
    OpenChat();
    const auto send = [&] {
        user.Type("InputArea/Input", "Hello");
        user.Click("InputArea/Send");
    };
    // One level below the required one. The refused message must not start the waiting time, or
    // the next attempt would fail too.
    DataLookupsCache::Instance().CacheData("player.level", 1);
    send();
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("level 2")));
    DataLookupsCache::Instance().CacheData("player.level", 2);
    send();
    const List sent = AwaitCall("/chat/send");
    EXPECT_EQ(sent[0].ToText(), "world_1");
    EXPECT_EQ(Dot::Integer("level", sent[2], 0), 2);
    send();
    // Just the start is compared, because the remaining time depends on how long the previous call
    // took.
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(StartsWith("Wait 1")));
}

TEST_F(Chat, AfterALostConnectionThePlayerCanWriteAgain) {
    auto& screen = OpenChat();
    game.Stop();
    // The button's state is the sign that the client has noticed the lost connection. Starting the
    // server before that might test nothing.
    RunFramesUntil([&] { return !screen.inputBar->sendButton->IsClickable(); });
    game.Start();
    RunFramesUntil([&] { return screen.inputBar->sendButton->IsClickable(); });
    user.Type("InputArea/Input", "Back again");
    user.Click("InputArea/Send");
    RunFramesUntil([&] { return Shown().size() == 1; });
    // Each also accepts an empty list, so errors may occur here but have to be about the
    // connection.
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("WebSocketError")));
}

TEST_F(Chat, ARefusedMessageIsExplainedAndComesBack) {
    auto& screen = OpenChat();
    game.Fail("/chat/send", "^You are muted.");
    user.Type("InputArea/Input", "Hello");
    user.Click("InputArea/Send");
    std::vector<std::string> notices;
    // The notices are kept while waiting, because taking them removes them and a second call would
    // find none. The "^" of the server's text must not be shown.
    RunFramesUntil([&] { return !(notices = TakeFloatingTexts()).empty(); });
    EXPECT_THAT(notices, ElementsAre("You are muted."));
    EXPECT_EQ(screen.inputBar->inputLabel->GetValue(), "Hello");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("RequestSendChat")));
}

TEST_F(Chat, AThousandMessagesNeedThirtyRowsAndBlacklistedOnesNone) {
    OpenChat();
    for (int i = 0; i < 1000; ++i) ChatManager::Instance().HandleMessage({Line("world_1", kOdo, ToText(i))});
    // Both lines come last, so if either passed the filter, it would be the newest row instead of
    // "999".
    ChatManager::Instance().HandleMessage({Line("world_1", kGrubb, "spam"), Line("private_1", kOdo, "secret")});
    const auto shown = Shown();
    ASSERT_EQ(shown.size(), 30);
    // Of the messages 0 to 999, the newest 30 start at 970. The rows are reused, so even a search
    // of all objects finds no more than 30.
    EXPECT_EQ(shown.front()->text, "970");
    EXPECT_EQ(shown.back()->text, "999");
    EXPECT_EQ(ui.GetSceneObject().GetAllBelow<ChatItem>(Search::All).size(), 30);
}

TEST_F(Chat, AVoiceMessageIsCancelledBySlidingOffAndHeardOnceSent) {
    PretendTone(440);
    auto& screen = OpenChat();
    user.Click("InputArea/Voice");
    RunFrames(2);
    // A single sample is enough to know that the recording has begun. Sliding off before the
    // release must discard it without a notice.
    Hold(1);
    user.MoveBy({0, 200});
    user.Release();
    RunFrames(2);
    EXPECT_FALSE(IsRecording("Tone"));
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());

    Hold(4400);
    user.Release();
    RunFramesUntil([&] { return Shown().size() == 1; });
    const ChatMessage& heard = *Shown().front();
    // Whether a clip was heard is stored by sender and time. It must still be unread here, so that
    // the click below is what marks it.
    EXPECT_FALSE(ChatHistoryStore::GetAudioIsRead(heard.uid, heard.ts));
    user.Click("Right/Audio");
    EXPECT_TRUE(screen.inputBar->IsPlaying());
    EXPECT_TRUE(ChatHistoryStore::GetAudioIsRead(heard.uid, heard.ts));
}

TEST_F(Chat, ARecordingEndsWithItsTalkArea) {
    PretendTone(440);
    auto& screen = OpenChat();
    user.Click("InputArea/Voice");
    RunFrames(2);
    Hold(4400);
    // The talk button is still held here, so the channel is switched by a direct call instead of a
    // click.
    screen.OnChannelLabelClick(int32_t(CHAT_CHANNEL_SYSTEM));
    RunFrames(2);
    EXPECT_FALSE(IsRecording("Tone"));
    EXPECT_FALSE(screen.inputBar->talkUI->IsActive());
    // The release arrives when the talk area is already hidden, which must do no harm.
    user.Release();
}

TEST_F(Chat, ABlockedPlayersLinesLeaveTheChatAndTheMainScreen) {
    const SceneObject& panel = Clone(*LoadAsset<SceneObject>("ChatPreview"), &ui.GetSceneObject());
    // Looks up the label on each call, so that it reads what the main screen shows at that moment.
    const auto read = [&] { return panel.GetBelow<MainMenuChatItem>()->previewLabel->GetText(); };
    OpenChat();
    ChatManager::Instance().HandleMessage({Line("world_1", kOdo, "spam")});
    ASSERT_EQ(Shown().size(), 1);
    EXPECT_THAT(read(), HasSubstr("spam"));

    GlobalMenuManager::Instance()->Open("OtherPlayerInfoView", Table{{"uid", kOdo}, {"name", "Odo"}});
    // The second button confirms the first. Before each click, half a second passes so that the
    // window can finish opening.
    for (const char* button : {"OnBlacklistClick", "OK"}) {
        RunFrames(5, 0.1f);
        user.Click(button);
    }
    RunFramesUntil([&] { return Shown().empty(); });
    EXPECT_THAT(read(), Not(HasSubstr("spam")));
}

TEST_F(Chat, TheftsOfOneMinuteShareAnEntry) {
    OpenChat();
    user.Click("SystemChannel");
    // Noon starts a full minute, so 5 and 40 seconds later share an entry, while 62 seconds falls
    // into the next minute. The alliance line is no theft and must not appear.
    ChatManager::Instance().HandleMessage(
        {Theft(kNoon + 5, Table{{"stealerName", "Odo"}}), Theft(kNoon + 40, R"({"stealerName": "Wren"})"),
         Line("alliance_1", kOdo, "no theft"), Theft(kNoon + 62, Table{{"stealerName", "Ilka"}})});
    RunFrames(2);
    std::vector<std::string> entries;
    for (const auto* row : ui.GetSceneObject().GetAllBelow<MainMenuChatItem>())
        entries.push_back(row->previewLabel->GetText());
    EXPECT_THAT(entries, ElementsAre(AllOf(HasSubstr("Odo"), HasSubstr("Wren")), HasSubstr("Ilka")));
}

TEST_F(Chat, AnAllianceMemberIsWrittenToInPrivate) {
    // The popup needs the member's data and a position on the screen, as if the player had tapped
    // on Lys in the member list.
    const Table param{{"member", AllianceMembership::Instance().DetailMembers->Find(kLys)},
                      {"pos", Value::Of(Vec2(500, 700))}};
    GlobalMenuManager::Instance()->Open("AllianceMemberPopupUI", param);
    user.Wait(0.5f);
    user.Click("OnStartChatButtonClick");
    RunFramesUntil(practice::GameServer::IsIdle);
    user.Wait(0.5f);
    const auto* chat = ui.GetSceneObject().GetBelow<FriendChatController>();
    ASSERT_TRUE(chat);
    EXPECT_EQ(chat->BottomLabel->GetText(), "Chat with Lys");
    // The chat can be used only when its button is clickable, so opening the window is not enough
    // to pass.
    RunFramesUntil([&] { return chat->inputBar->sendButton->IsClickable(); });
}

}  // namespace game
