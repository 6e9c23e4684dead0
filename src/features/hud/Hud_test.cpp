#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Ref.h"
#include "engine/base/system/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/common/MainMenuState.h"
#include "features/developer/ModlePositionComponent.h"
#include "features/friends/players/PkReceiveRequestController.h"
#include "features/hud/MainMenuController.h"
#include "features/hud/ZVMainMenuHudController.h"
#include "features/levels/FuncActivedController.h"
#include "features/levels/OpenLevelController.h"
#include "features/levels/UILevelUpController.h"
#include "features/welfare/OnlineGift.h"
#include "gamedata/templates/progress/FuncActivedTemplateManager.h"
#include "gamedata/testing/DeliverTables.h"
#include "platform/rewards/LevelRewardsManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneScreens.h"
#include "scenes/streaming/HudLoadManager.h"
#include "scenes/testing/MainLandTest.h"
#include "shell/boot/GameScreens.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/ScreenCheck.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;
using testing::ElementsAre;
using testing::HasSubstr;

static void PushLevelUp(practice::GameServer& game, int32_t level) {
    game.Push("LevelRewardsManager", "level-up", Table{{"newLevel", level}, {"category", "xp"}});
}

TOUR(MainMenu) {
    GetMainMenuState().hasShownEvents = true;
    Spare("Bar/ExitCityView"), Open("MainMenu");
}
TOUR(ZVMainMenuHud) {
    Spare("More/ToCityScreen"), Open("ZVMainMenuHud");
}
TOUR(MainMenu, Newcomer) {
    DataLookupsCache::Instance().CacheData("level", 1);
    GetMainMenuState().hasShownEvents = true;
    Spare("Bar/ExitCityView"), Open("MainMenu");
}
TOUR(ZVMainMenuHud, Newcomer) {
    DataLookupsCache::Instance().CacheData("level", 1);
    Spare("More/ToCityScreen"), Open("ZVMainMenuHud"), Press("OnMoreBtnClick");
}
TOUR(OtherPlayerInfoView) {
    Open("OtherPlayerInfoView", Table{{"uid", 31}, {"name", "Odo"}, {"fight", 5400}});
}
TOUR(ZVTestVQView) {
    Open("ZVTestVQView");
}
TOUR(PkReceiveRequestUI) {
    Open("PkReceiveRequestUI", Table{{"fromName", "Toran"}, {"expireTs", 30}});
}
TOUR(FuncActivedUI) {
    Open("FuncActivedUI", Value::Of(*FuncActivedTemplateManager::Instance().FuncActivedDataDic().GetAll().at(0)));
}
TOUR(LevelUpView) {
    PushLevelUp(game, 31);
    RunFramesUntil([] { return !Lumox::LevelRewardsManager::Instance().LevelUpQueue.empty(); });
    UILevelUpController::ProcessLevelUp();
}

class HeroesHudTest : public MainLandTest {
protected:
    HeroesHudTest() {
        HudLoadManager::UseSubstitutes(true);
        WaitForHud();
    }
    void WaitForHud() {
        PlayUntil([&] { return FindShownView("ZVMainMenuHud") && stack.IsTop(*MainMenuController::Instance()); });
        RunFrame(kFrame);
    }
};

TEST_F(HeroesHudTest, BothHalvesComeBackAfterATransferAndAfterALoadingScreen) {
    SceneLogic::Transfer("mapview", Vec3(0), 90, "Mainland_Hills", Vec3(0), 90);
    WaitForScene("Mainland_Hills");
    WaitForHud();
    EXPECT_EQ(MainMenuController::Instance()->m_MapName->GetText(), "Hills");

    SceneScreens::ShowLoading();
    PlayUntil([] { return !FindShownView("ZVMainMenuHud"); });
    SceneScreens::HideLoading();
    HudLoadManager::RestackShownHuds();
    WaitForHud();
}

TEST_F(HeroesHudTest, TheDevelopersScreenConfirmsOnlyWhatTheServerHasDone) {
    Open<UIController>("ZVTestVQView");
    user.Wait(0.5f);
    for (const bool isRefused : {true, false}) {
        if (isRefused) game.Fail("/userres/debugSetRes", "^Not now");
        else game.Answer("/userres/debugSetRes", nullptr);
        user.Click("OnAddGoldClick");
        RunFramesUntil(practice::GameServer::IsIdle);
        RunFrames(3);
        EXPECT_THAT(TakeFloatingTexts(), testing::SizeIs(isRefused ? 0 : 1));
        if (isRefused) stack.GetDialog().Close();
        user.Wait(0.5f);
    }
}

TEST_F(HeroesHudTest, TwoLevelUpsShowOneAfterTheOther) {
    auto& levels = Lumox::LevelRewardsManager::Instance();
    PushLevelUp(game, 31);
    PushLevelUp(game, 32);
    PlayUntil([&] { return FindShownView("LevelUpView") && levels.LevelUpQueue.size() == 1; });
    const Ref<UILevelUpController> screen = FindShownView("LevelUpView")->Get<UILevelUpController>();
    EXPECT_THAT(screen->m_Level->GetText(), HasSubstr("31"));
    EXPECT_NE(screen->m_Hp->GetText(), "0");

    screen->OnCancelButtonClick();
    EXPECT_THAT(screen->m_Level->GetText(), HasSubstr("32"));
    screen->OnCancelButtonClick();
    PlayUntil([&] { return !screen; });
    EXPECT_FALSE(UILevelUpController::IsLevelUpShow());

    const auto* next = MainMenuController::Instance()->GetSceneObject().GetBelow<FuncActivedController>(Search::All);
    EXPECT_EQ(next->funcNameLabel->GetText(), "Third Team");
}

TEST_F(HeroesHudTest, MoreClosesWithTheBackKeyAndBehindOtherScreens) {
    int questions = 0;
    GetGameScreens().showDialog = [&](const Dialog& dialog) {
        ++questions;
        dialog.onAnswer(false);
    };
    auto& hud = *FindShownView("ZVMainMenuHud")->Get<ZVMainMenuHudController>();
    const SceneObject& panel = hud.TopLeftTweenPos->GetSceneObject();
    hud.OnMoreBtnClick();
    user.Strike(Key::Escape);
    PlayUntil([&] { return !panel.IsActive(); });
    EXPECT_EQ(questions, 0);
    user.Strike(Key::Escape);
    EXPECT_EQ(questions, 1) << "there is nothing left to close";

    hud.OnMoreBtnClick();
    LoadingSpinner::Show();
    RunFrames(10, kFrame);
    LoadingSpinner::Hide();
    EXPECT_TRUE(panel.IsActive()) << "the player only waits for the server";
    Open<UIController>("ChatHudView");
    PlayUntil([&] { return !panel.IsActive(); });
    user.Strike(Key::Escape);
    PlayUntil([&] { return stack.IsTop(*MainMenuController::Instance()); });
    EXPECT_FALSE(panel.IsActive());
    EXPECT_EQ(questions, 1);
}

TEST_F(HeroesHudTest, RedPointsFollowTheDataAndTheEvents) {
    MainMenuController& hud = *MainMenuController::Instance();
    DataLookupsCache::Instance().CacheData("tasks.1001.state", "finished");
    hud.UpdateRedPoint();
    EXPECT_TRUE(hud.TaskRedPoint->IsActive());

    hud.ArenaRedPoint->SetActive(false);
    EventManager::Raise(ArenaRankChangeEvent{});
    EXPECT_TRUE(hud.ArenaRedPoint->IsActive());

    const auto waitForGift = [&](float share) {
        const int seconds = int(float(OnlineGift::GetCurrentTotalTime()) * share);
        DataLookupsCache::Instance().CacheData("user_prize_data.daily_login.next_ts_online", QZ::Time::Now() + seconds);
        RunFrame(kFrame);
    };
    waitForGift(0.5f);
    EXPECT_NEAR(hud.m_OnlineRadial->GetFillAmount(), 0.5f, 0.05f);
    EXPECT_TRUE(hud.OnlineCountdownLabel->GetSceneObject().IsActiveInTree());
    EXPECT_FALSE(hud.OnlineGiftRedPoint->IsActive());
    waitForGift(0);
    EXPECT_TRUE(hud.OnlineGiftRedPoint->IsActive());
}

class HudScreensTest : public GameTest {
protected:
    HudScreensTest() : GameTest(AllManagers()) {}
};

TEST_F(HudScreensTest, ADuelIsAnsweredOnceAndNotAtAllWhenItExpires) {
    std::vector<std::string> answers;
    const ValueFunction answer = [&](const std::vector<Value>& arguments) {
        answers.push_back(arguments.at(0).ToText());
        return Value();
    };
    const Table invitation{{"fromName", "Toran"}, {"expireTs", 10}, {"callBack", answer}};
    Ref<PkReceiveRequestController> dialog = &Open<PkReceiveRequestController>("PkReceiveRequestUI", invitation);
    dialog->OnAgreeClick();
    if (dialog) dialog->OnRejectClick();
    RunFramesUntil([&] { return !dialog; });

    dialog = &Open<PkReceiveRequestController>("PkReceiveRequestUI", invitation);
    RunFrames(60, 0.2f);
    EXPECT_FALSE(dialog);
    EXPECT_THAT(answers, ElementsAre("0"));
}

TEST_F(HudScreensTest, AClosedEquipmentFunctionNamesItsLevel) {
    DeliverTables("Guide", R"({"words": [{"id": 902014, "type": "FloatingText"}],
                               "functions": [{"id": 10038, "condition": "30"}, {"id": 10039, "condition": "31"}]})");
    EXPECT_TRUE(OpenLevelController::GetStrengthenIsOpen("0_Enchant"));
    EXPECT_TRUE(OpenLevelController::GetStrengthenIsOpen("2_Forge"));
    EXPECT_FALSE(OpenLevelController::GetStrengthenIsOpen("1_Refine"));
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("31")));
}

TEST_F(HudScreensTest, ASecondCameraPlacementReplacesTheFirstInBothFiles) {
    SceneObject& object = SceneObject::Create("camera");
    object.Add<Camera>().isOrthographic = true;
    auto& tool = object.Add<ModlePositionComponent>();
    tool.key = "1-2";
    tool.SavePosition();
    object.SetLocalPosition({1.5f, 0, 0});
    tool.SavePosition();
    EXPECT_EQ(Dot::String("1-2", tool.ReadFile(), ""), "1.5,0,0,0,0,0,5,1");
    EXPECT_EQ(ReadFile(tool.folderName() / "StringModles"), "{\"1-2\":\"1.5,0,0,0,0,0,5,1\",\n\n}\n");
}

}  // namespace game
