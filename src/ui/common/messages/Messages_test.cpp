/*
 * Drives the message displays through their public entry points, with time advanced frame by
 * frame. The fixture gives message 7 a text and a kind, and tests call Define to change the kind.
 * Most checks read the dialog, the bar or the floating texts taken since the last look. The cases
 * cover placeholders, boxes, chat lines, the pacing of texts, broadcasts, repeated tips and the
 * fight rating.
 */
#include "content/texts/Localizer.h"
#include "core/runtime/Time.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "platform/chat/ChatManager.h"
#include "shell/boot/GameStateLoadGame.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/messages/BroadcastMessageManager.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/UIBroadCastMessageController.h"
#include "ui/common/messages/UIInventoryViewFightUpFlyingMessage.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using namespace QZ;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Starts each test with message 7 as a floating text with two placeholders. The box and the bar
// are looked up once and shared by the tests.
class MessagesTest : public GameTest {
protected:
    MessagesTest() : GameTest({"AutoRefreshingManager", "BroadcastMessageManager"}) {
        // ID_WHO is a second text, used where a test needs an id that resolves to a name.
        Localizer::LoadStringsInternal("ID_guide_words_content_7,{0} has {1}\nID_WHO,Mira");
        Define("FloatingText");
    }

    /// Message 7 gets these kinds.
    static void Define(const std::string& kinds) {
        // Loading the table replaces all messages, so the kinds of an earlier call do not linger.
        DeliverTables("Guide", R"({"words": [{"id": 7, "type": ")" + kinds + R"("}]})");
    }
    static void Push(const std::string& message, const Table& payload) {
        BroadcastMessageManager::Instance().Async(message, payload);
    }

    MessageDialog& box = *stack.GetSceneObject().GetBelow<MessageDialog>(Search::All);
    UIBroadCastMessageController& bar = *UIBroadCastMessageController::Instance();
};

TEST_F(MessagesTest, FillsPlaceholdersFromTablesAndLists) {
    struct Case {
        const char* text;
        Value data;
        const char* expected;
    };
    // The cases tell null data from an empty table, show that inserted values are not expanded
    // again, and keep stray braces. The number 120.0 is printed without a fraction.
    for (const auto& [text, data, expected] : std::vector<Case>{
             {"{0} gold", Table{{"0", 120.0}}, "120 gold"},
             {"{0} gold", {}, "{0} gold"},
             {"{0} gold", Table(), " gold"},
             {"{1}{0}", List{"a", "{1}"}, "{1}a"},
             {"{hero.name}", Table{{"hero", Table{{"name", "Mira"}}}}, "Mira"},
             {"{} {{0}} } {", List{"a"}, "{} {a} } {"},
         }) {
        MessageTemplate message;
        message.context = text;
        EXPECT_EQ(message.FormatMessage(data), expected) << text;
    }
}

TEST_F(MessagesTest, EachKindOfBoxHasItsButtons) {
    // Kinds may be given as numbers or as names in any case, so "messagedialogue_3" stands for "3"
    // here. The header and the close button share one expectation because they appear together in
    // numbered messages.
    for (const auto& [kind, header, cancel] :
         {std::tuple{"1", false, false}, {"2", false, true}, {"messagedialogue_3", true, false}, {"4", true, true}}) {
        Define(kind);
        ShowMessage(7, {{"0", "Mira"}, {"1", 3}});
        EXPECT_EQ(box.m_Content->GetText(), "Mira has 3");
        EXPECT_EQ(box.m_Header->IsActive(), header) << kind;
        EXPECT_EQ(box.m_CloseButton->GetSceneObject().IsActive(), header) << kind;
        EXPECT_EQ(box.m_CancelButton->GetSceneObject().IsActive(), cancel) << kind;
    }
    // Kind 1 has no header as a numbered message, but a ready text forces one.
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_1, "ID_WHO");
    EXPECT_EQ(box.m_Content->GetText(), "Mira");
    EXPECT_TRUE(box.m_Header->IsActive()) << "a ready text always has a header";
}

TEST_F(MessagesTest, OnlyTheLatestBoxAnswers) {
    // Two kinds make each call open a box and float a text, which is why two texts are expected
    // below.
    Define("MessageDialogue_4,FloatingText");
    std::vector<int> answers;
    // This box is replaced by the next one, and its callback must not add -1.
    ShowMessage(7, {}, [&](int) { answers.push_back(-1); });
    ShowMessage(7, {}, [&](int button) { answers.push_back(button); });
    user.Wait(0.6f);
    box.m_CancelButton->OnClick();
    // Cancel reports button 1. The callback also runs just once, since the floating text gets
    // none.
    EXPECT_THAT(answers, ElementsAre(1));
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("{0} has {1}", "{0} has {1}"));
}

TEST_F(MessagesTest, ReadyBoxesAreDroppedOutsideTheSceneLoop) {
    // Stands for a change of scene: the box is dropped, while the floating text still appears.
    MessageTemplateManager::Instance().isSceneLoop = [] { return false; };
    MessageTemplateManager::ShowMessage(eMessageUIType::MessageDialogue_2, "Now?");
    MessageTemplateManager::ShowMessage(eMessageUIType::FloatingText, "Now!");
    EXPECT_FALSE(box.IsOpen());
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Now!"));
}

TEST_F(MessagesTest, UnknownKindsShowNothingAndUnknownIdsAreErrors) {
    // An empty kind, an unknown name and a number beyond the enum all leave message 7 known, so
    // showing it is silent and not an error.
    for (const char* kinds : {"", "Thunder", "99"}) {
        Define(kinds);
        ShowMessage(7);
    }
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
    EXPECT_THAT(TakeErrors(), IsEmpty());
    // Id 8 has no row at all, which is an error.
    ShowMessage(8);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("No MessageTemplate for id=8")));
}

TEST_F(MessagesTest, RemindersGetTheTextOfTheCurrentLanguage) {
    Localizer::LoadStringsInternal("ID_guide_words_content_7,新的");
    // New strings alone change nothing, because each template caches its text until
    // SwitchLanguage.
    MessageTemplateManager::Instance().SwitchLanguage();
    EXPECT_EQ(GetReminderHooks().getText(7), "新的");
    EXPECT_EQ(GetReminderHooks().getText(8), "");
}

TEST_F(MessagesTest, ChatKindsBecomeLinesOfTheirChannels) {
    std::vector<std::string> channels;
    Lumox::ChatManager::Instance().OnMessages.Add(
        [&](const auto& messages) { channels.push_back(messages[0]->channelType); });
    // The numbers run from IMPrivateMessage to IMSystemMessage. The three expected channels belong
    // to 8, 9 and 10; 7 and 11 go to HandleSystemMessage and add no channel to the list.
    Define("7,8,9,10,11");
    ShowMessage(7);
    EXPECT_THAT(channels, ElementsAre("world", "alliance", "team"));
}

TEST_F(MessagesTest, FloatingTextsComeOneAfterTheOtherAndReuseTheirItems) {
    SceneObject& pool = FloatingUITextManager::Instance()->m_FloatingManager->GetSceneObject();
    const auto countShown = [&] { return pool.GetAllBelow<FloatingUITextItem>().size(); };
    for (const char* text : {"one", "two", "three"}) FloatingUITextManager::ShowFloatingText(text);
    // The first text is out, while the second still waits for the next frame and the delay.
    RunFrames(2, 0.05f);
    EXPECT_EQ(countShown(), 1u);
    // Another 0.2 seconds bring the second text; the third is still queued, and ClearQueue drops
    // it.
    RunFrames(4, 0.05f);
    EXPECT_EQ(countShown(), 2u);
    FloatingUITextManager::ClearQueue();
    // The pool hides itself once its last playing item has been returned.
    user.WaitUntil([&] { return !pool.IsActive(); });

    const size_t made = pool.GetChildren().size();
    EXPECT_EQ(made, 3u) << "two items and their template";
    FloatingUITextManager::ShowFloatingText("four");
    RunFrames(2, 0.05f);
    // An unchanged number of children shows that "four" plays in a returned item and not in a new
    // clone.
    EXPECT_EQ(pool.GetChildren().size(), made);
    // A reused item must start opaque again, so its alpha tween has to be rewound when it ends.
    EXPECT_GT(pool.GetBelow<Label>()->GetFinalAlpha(), 0.9f);
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("four"));
}

TEST_F(MessagesTest, ASlowFrameLetsNoFloatingTextCoverAnother) {
    for (const char* text : {"one", "two"}) FloatingUITextManager::ShowFloatingText(text);
    // The half-second frame follows the start of the first text. It is longer than the delay
    // between texts, so a delay counted from the start would already be over and the second text
    // would follow too closely.
    for (const float seconds : {0.05f, 0.5f, 0.05f, 0.05f, 0.05f, 0.05f, 0.05f, 0.05f}) RunFrame(seconds);
    const auto texts =
        FloatingUITextManager::Instance()->m_FloatingManager->GetSceneObject().GetAllBelow<FloatingUITextItem>();
    ASSERT_EQ(texts.size(), 2u);
    const auto getHeight = [&](int i) { return texts[i]->GetSceneObject().GetLocalPosition().y; };
    // The first text must have risen well clear of the second.
    EXPECT_GT(getHeight(0) - getHeight(1), 40);
}

TEST_F(MessagesTest, TheBarRollsEachLineAtItsSpeedAndThenHides) {
    // With room for one waiting line, "first" rolls, "second" waits and "dropped" finds no place.
    bar.QueueSize = 1;
    for (const char* line : {"first", "second", "dropped"}) bar.PutOneMessage(line);
    EXPECT_EQ(bar.MessageCount(), 1);
    RunFrames(10, 0.1f);
    // Ten frames of 0.1 seconds make one second, so the label has moved by about one RollingSpeed
    // from its start.
    EXPECT_NEAR(bar.m_ContextLabel->GetSceneObject().GetLocalPosition().x, bar.StartX - bar.RollingSpeed, 15);
    user.WaitUntil([&] { return !bar.GetSceneObject().IsActive(); }, 20);
    EXPECT_EQ(bar.m_ContextLabel->GetText(), "second");
}

TEST_F(MessagesTest, ALineAfterClearingTheBarGetsItsFullTime) {
    bar.PutOneMessage("old");
    // The old line is well under way when it is cleared. If its remaining time carried over,
    // "next" would replace "new" too early.
    RunFrames(40, 0.1f);
    bar.ClearAllMessage();
    bar.PutOneMessage("new");
    bar.PutOneMessage("next");
    RunFrames(30, 0.1f);
    EXPECT_EQ(bar.m_ContextLabel->GetText(), "new");
}

TEST_F(MessagesTest, BroadcastsResolveTheirParameters) {
    // This message arrives through the simulated game connection; the later ones go straight to
    // the manager.
    game.Push("BroadcastMessageManager", "Words", Table{{"id", 7}, {"param", List{"ID_WHO", 50001}}});
    const std::string sword = EconemyTemplateManager::Instance().GetEquipment(50001)->Name;
    std::vector<std::string> texts;
    RunFramesUntil([&] { return !(texts = TakeFloatingTexts()).empty(); });
    // The parameter ID_WHO becomes its text, and 50001 becomes the name of that equipment.
    EXPECT_THAT(texts, ElementsAre("Mira has " + sword));
    // A player's name, which only looks like the id of a text.
    Push("Words", {{"id", 7}, {"param", List{"ID_[b]", 50001}}});
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("MS_" + SymbolText::Escape("ID_[b]") + " has " + sword));

    const auto announce = [](const char* text) {
        // The null parameter fills {1} with nothing, so the first text ends in "won".
        const Table localize{{"id", text}, {"param", List{77, nullptr}}};
        // The kinds come as a number and as a name: 5 is FloatingText, so each announcement both
        // floats and rolls.
        Push("Normal", {{"type", List{5, "CenterRollingMessage"}}, {"localize", localize}});
    };
    announce("{0} won{1}");
    announce("a stray { brace");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("77 won", "a stray { brace"));
    // The bar still rolls the first line while the second waits.
    EXPECT_EQ(bar.m_ContextLabel->GetText(), "77 won");
}

TEST_F(MessagesTest, ATipRepeatsOnceHoweverOftenItWasRegistered) {
    const Table tip{{"t_id", "tip"}, {"s", 0}, {"e", Time::Now() + 1000}, {"d", 10}, {"id", 7}, {"param", List{1, 2}}};
    GetPlayerData().Set("RateMessage", List{tip});
    BroadcastMessageManager::Instance().OnLoggedIn();
    // Logging in again registers the same tip a second time. With an interval of 10 seconds, 25
    // seconds must bring two texts, not four.
    BroadcastMessageManager::Instance().OnLoggedIn();
    const auto countTips = [](int seconds) {
        size_t count = 0;
        for (int i = 0; i < seconds * 10; ++i) {
            RunFrames(1, 0.1f);
            count += TakeFloatingTexts().size();
        }
        return count;
    };
    EXPECT_EQ(countTips(25), 2u);
    Push("DeleteMessage", {{"t_id", "tip"}});
    // The 15 seconds are longer than one interval, so a tip that survived its deletion would show
    // up.
    EXPECT_EQ(countTips(15), 0u);
}

TEST_F(MessagesTest, TheFightRatingCountsUpAndEndsOnce) {
    auto& manager = *UIFlyingMessageManager::Instance();
    auto& notice = *manager.GetSceneObject().GetBelow<UIInventoryViewFightUpFlyingMessage>(Search::All);
    EXPECT_FALSE(manager.Play({}, "Unknown"));

    user.frameSeconds = 0.02f;
    // A small and a very large gain go through the same steps.
    for (const int rating : {1500, 50'000'000}) {
        int ends = 0;
        manager.Play(Table{{"oldfight", 1000}, {"newfight", rating}}, "InventoryViewFightUp", [&] { ++ends; });
        EXPECT_EQ(notice.m_UIOldFight->GetText(), "1000");
        EXPECT_EQ(notice.m_UIAddFight->GetText(), "+" + ToText(rating - 1000));
        // Waits for one exact number just below the end, so the count must slow to small steps
        // there even after a gain of millions.
        user.WaitUntil([&] { return notice.m_UIOldFight->GetText() == ToText(rating - 9); });
        user.WaitUntil([&] { return !notice.GetSceneObject().IsActive(); });
        EXPECT_EQ(notice.m_UIOldFight->GetText(), ToText(rating));
        // The callback must have run exactly once by the time the notice is hidden.
        EXPECT_EQ(ends, 1);
    }
}

}  // namespace
}  // namespace game
