#include "app/StandInPlayer.h"
#include "core/BuildConfig.h"
#include "engine/graph/StateMachine.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/User.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextWidget.h"
#include "practice/Game.h"
#include "service/Hub.h"
#include "shell/boot/GameComponents.h"
#include "shell/boot/GameEngine.h"
#include "shell/events/GameState.h"
#include "shell/hierarchy/HierarchyHelper.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/stack/UIStack.h"

namespace game {
namespace {

using QZ::Lumox::Hub;
using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using testing::Not;

/// The whole client with all its screens and managers, in front of a server of this machine.
class SessionTest : public SceneTest {
protected:
    SessionTest() {
        practice::DeliverProgram();
        QZ::GetBuildConfig().Set("apiServer", server.GetAddress());
        SceneObject& object = SceneObject::Create("GameEngine");
        object.SetActive(false);
        object.Add<GameEngine>().GameComponents = kGameComponents;
        object.SetActive(true);
    }

    /// Screens take their time to come and go.
    static void WaitForGame() {
        const auto isPlaying = [] { return GetGameFlow() && GetGameFlow()->GetActiveState(); };
        for (int i = 0; i < 5000 && !isPlaying(); ++i) {
            PressThroughLogin();
            RunForAMoment();
        }
        ASSERT_TRUE(isPlaying());
        for (int i = 0; i < 100; ++i) RunForAMoment();
    }
    static void RunForAMoment() {
        RunFrame(0.05f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    static std::vector<std::string> GetTexts() {
        std::vector<std::string> texts;
        for (auto* text : World::Get().GetAll<TextWidget>()) texts.push_back(text->GetText());
        return texts;
    }

    practice::Server server{{.key = QZ::RequireBuildConfig("apiKey")}};
};

TEST_F(SessionTest, TheNextPlayerSeesNothingOfTheLast) {
    WaitForGame();
    EXPECT_THAT(GetTexts(), Contains("Mira  Lv.30"));

    server.Answer("/auth/accountData", {{"user", Table{{"uid", 2}, {"name", "Tarn"}, {"wid", 1}, {"level", 9}}},
                                        {"push", Table{{"websocket", "${socket}/push"}}},
                                        {"chat", Table{{"url", "${socket}/chat"}}}});
    Hub::Instance().Disconnect(true);
    for (int i = 0; i < 10; ++i) RunForAMoment();
    WaitForGame();
    EXPECT_THAT(GetTexts(), Contains("Tarn  Lv.9"));
    EXPECT_THAT(GetTexts(), Each(Not(HasSubstr("Mira"))));
    EXPECT_THAT(GetTexts(), Each(Not(HasSubstr("12500"))));
}

TEST_F(SessionTest, ThePlayerLearnsWhyItHasEndedAndComesBack) {
    WaitForGame();
    Hub::Instance().FatalError("You have played for too long");
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("too long")));
    for (int i = 0; i < 60; ++i) RunForAMoment();
    EXPECT_THAT(GetTexts(), Contains("You have played for too long"));
    const UICustomDialogue& dialog = UIStack::Instance()->GetDialog();
    engine::User().Click(GetTransformPath(dialog.acceptButton->GetSceneObject()));
    WaitForGame();
    EXPECT_THAT(GetTexts(), Contains("Mira  Lv.30"));
}

}  // namespace
}  // namespace game
