/*
 * Checks what happens to the complete client when a session ends and another begins. Each test
 * first logs in as Mira, then ends the session by a disconnect or a fatal error, and waits for the
 * main menu of the next player. Two of them prepare Tarn's login data beforehand, so the same
 * client changes players and any leftover of Mira can be found in texts or managers.
 */
#include "app/CreateGame.h"
#include "app/StandInPlayer.h"
#include "app/testing/Frames.h"
#include "core/BuildConfig.h"
#include "engine/graph/StateMachine.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestUser.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/nation/NationManager.h"
#include "features/pvp/LadderManager.h"
#include "practice/GameServer.h"
#include "service/Hub.h"
#include "shell/events/GameStateEvents.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

#include <chrono>

namespace game {
namespace {

using QZ::Lumox::Hub;
using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using testing::Not;

// Seconds of game time for each frame, so 40 frames are 2 seconds and 60 frames are 3.
constexpr float kFrame = 0.05f;

/// The complete client with all screens and managers, connected to a practice server.
class SessionTest : public SceneTest {
protected:
    // The server is a member and so exists before this body runs. Its address must be in the
    // settings before the game starts in the frames that follow.
    SessionTest() {
        practice::DeliverProgram();
        QZ::GetBuildConfig().Set("apiServer", server.GetAddress());
        CreateGame();
    }

    /// Goes through the login until the main menu shows this player.
    static void WaitForGameOf(const std::string& nameAndLevel) {
        // The condition does the work itself: each check presses on through the login while no
        // game flow exists, and runs another frame. The text alone isn't enough, because the menu
        // can already exist behind the loading screen.
        RunFramesUntil([&] {
            if (!GetGameFlow()) PressThroughLogin();
            RunFastFrame();
            return Shows(nameAndLevel) && !UIStack::Instance()->IsLoadingScreenUp();
        });
        ASSERT_THAT(GetTexts(), Contains(nameAndLevel));
    }
    // Compares whole texts, so the name and level must match exactly, including the two spaces
    // between them.
    static bool Shows(const std::string& text) { return std::ranges::count(GetTexts(), text) > 0; }

    static std::vector<std::string> GetTexts() {
        std::vector<std::string> texts;
        for (auto* text : World::Get().GetAll<TextWidget>()) texts.push_back(text->GetText());
        return texts;
    }

    /// Prepares the login of the next player, with as little data as a server can send.
    void ExpectTarn() {
        // Has to be called before the session ends, since the next login gets this answer. The
        // name and level here give the "Tarn  Lv.9" that the tests wait for.
        server.Answer("/auth/accountData", {{"user", Table{{"uid", 2}, {"name", "Tarn"}, {"wid", 1}, {"level", 9}}},
                                            {"playstate", Table{{"state", "MainLand"}}},
                                            {"mainlands", "${homeland}"},
                                            {"tasks", Table{}},
                                            {"vip_hc", 0},
                                            {"push", Table{{"websocket", "${socket}/push"}}},
                                            {"chat", Table{{"url", "${socket}/chat"}}}});
    }

    practice::Server server{{.key = QZ::RequireBuildConfig("apiKey")}};
};

TEST_F(SessionTest, TheNextPlayerSeesNothingOfTheLast) {
    WaitForGameOf("Mira  Lv.30");

    ExpectTarn();
    // This screen stores data when it closes, which happens after the end of the session.
    GlobalMenuManager::Instance()->Open("InventoryView");
    // Gives the screen two seconds to open, so that it is really there when the session ends.
    RunFrames(40, kFrame);
    Hub::Instance().Disconnect(true);
    WaitForGameOf("Tarn  Lv.9");
    EXPECT_THAT(GetTexts(), Each(Not(HasSubstr("Mira"))));
    EXPECT_THAT(GetTexts(), Each(Not(HasSubstr("12500"))));
}

TEST_F(SessionTest, AnAnswerToTheLastPlayerIsNotForTheNext) {
    WaitForGameOf("Mira  Lv.30");
    ExpectTarn();
    server.Answer("/nations/getInfo", {{"nation", Table{{"detail", Table{{"notice", "Mira was here"}}}}}});
    // The logout cancels this request. The manager then requests the original notice.
    NationManager::Instance().ModifyNotice("Hello", {});
    Hub::Instance().Disconnect(true);
    // A screen that closes after the logout can still send a request.
    const Table info{{"rank", 7}, {"everydayAward", List()}};
    server.Answer("/ladder/cancelMatch", {{"ladder", Table{{"info", info}}}});
    // Holds the answer back for two seconds, so that it can arrive when the next player's login is
    // under way. The rank of 7 marks it: if the manager shows 7 later, it has taken an answer
    // meant for Mira.
    server.Delay("/ladder/cancelMatch", std::chrono::seconds(2));
    LadderManager::Instance().CancelMatch();
    WaitForGameOf("Tarn  Lv.9");
    EXPECT_EQ(NationManager::Instance().Detail->Notice, "");
    EXPECT_NE(LadderManager::Instance().Info->Rank, 7);
}

TEST_F(SessionTest, ThePlayerLearnsWhyItHasEndedAndComesBack) {
    WaitForGameOf("Mira  Lv.30");
    Hub::Instance().FatalError("You have played for too long");
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("too long")));
    // The message doesn't show at once, so frames must run until the dialog has its text.
    RunFramesUntil([] {
        RunFrame(kFrame);
        return Shows("You have played for too long");
    });
    EXPECT_FALSE(GetGameFlow()) << "a battle that began now would close the dialog without an answer";
    // Nobody answers for three seconds. The dialog must still be there afterwards, as the click
    // below needs its button.
    RunFrames(60, kFrame);
    const UICustomDialogue& dialog = UIStack::Instance()->GetDialog();
    engine::TestUser().Click(GetTransformPath(dialog.acceptButton->GetSceneObject()));
    // Must come before the wait below, which would end at once if the old menu still showed the
    // same name and level.
    EXPECT_FALSE(Shows("Mira  Lv.30")) << "the old session's screens are gone";
    WaitForGameOf("Mira  Lv.30");
}

}  // namespace
}  // namespace game
