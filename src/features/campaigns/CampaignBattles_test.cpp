/*
 * Plays whole battles from five different screens and checks what a victory changes there. Each
 * test opens a screen, clicks its way to a battle, wins it with WinAndReturn and then waits for a
 * screen again to read its labels and nodes. The helpers wait for conditions, because scenes,
 * views and requests take differing times to finish. After the battle, screens are looked up anew
 * and not through a reference from before it.
 */
#include "combat/live/ZVCombatEventReceiver.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/Conversation.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/instances/ZVResourseInstanceController.h"
#include "features/campaigns/challenge/ChallengeCampaignItemTemplate.h"
#include "features/campaigns/challenge/ChallengeLevelHudController.h"
#include "features/campaigns/chapters/ChaptersUI.h"
#include "features/campaigns/mainline/CampaignItemTemplate.h"
#include "features/campaigns/mainline/ChapterDialogController.h"
#include "features/campaigns/mainline/ChapterHudController.h"
#include "features/campaigns/tower/InfiniteChallengeController.h"
#include "scenes/testing/BattleTest.h"
#include "service/Hub.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace game {

using namespace QZ;

namespace {

/// Tests that start a battle from a screen, win it and return.
class CampaignBattleTest : public BattleTest {
protected:
    template <class Screen>
    static Screen& WaitForScreen(const std::string& viewname) {
        SCOPED_TRACE("waiting for " + viewname);
        const auto find = [&] { return GlobalMenuManager::Instance()->GetMenu(viewname); };
        // The menu is looked up on every check, since it may not exist yet. An open and visible
        // screen is not enough: the requests must be answered too, as their replies can change
        // what it shows.
        PlayUntil([&] { return find() && find()->IsOpen() && find()->Visibility() && practice::GameServer::IsIdle(); });
        RunFrames(30, kFrame);
        // A screen of another class makes the cast throw, which fails the test.
        return dynamic_cast<Screen&>(*Ref(find()));
    }
    void StartFromFormation() {
        SCOPED_TRACE("starting from the formation screen");
        PlayUntil([] { return SceneObject::FindInScene("BattleBtn") != nullptr; });
        RunFrames(30, kFrame);
        user.Click("BattleBtn");
    }
    void WinAndReturn() {
        // The receiver is checked before the effect, since it may not exist while the battle is
        // still loading.
        PlayUntil([] { return ZVCombatEventReceiver::Instance() && Driver().BattleStartFXPlayed; });
        FightToTheEnd();
        // ReturnToLand would wait until no full-screen view is open.
        GlobalMenuManager::Instance()->CloseAllOpeningUI();
        Logic().RequestCombatResumeToScene();
        PlayUntil([] { return SceneLogic::SceneState() == eSceneState::SceneLoop; });
    }
};

TEST_F(CampaignBattleTest, FromTheWorldMapThroughAStoryIntoABattleThatStarsTheNode) {
    GlobalMenuManager::Instance()->Open("ZVDungeonView");
    WaitForScreen<UIController>("ZVDungeonView");
    user.Click("1/1/MainBtn");
    // The dialog belongs to the chapter screen but only becomes active after the story, so it is
    // kept here and polled below.
    const Ref dialog = WaitForScreen<ChapterHudController>("ZVChapterView").DialogController;
    user.Click("Nodes/103");
    PlayUntil(IsConversationRunning);
    WaitForScreen<UIController>("ConversationView");
    // Two clicks take the story to its end.
    for (int line = 0; line < 2; ++line) user.Click("OnNextClick");
    PlayUntil([&] { return dialog->GetSceneObject().IsActiveInTree() && practice::GameServer::IsIdle(); });
    RunFrames(30, kFrame);
    user.Click("OnEnterBtnClick");
    StartFromFormation();
    WinAndReturn();

    const auto& chapter = WaitForScreen<ChapterHudController>("ZVChapterView");
    EXPECT_EQ(chapter.StarNumLabel->GetText(), "6/9");
    // Index 2 is the third star of the node. The check after it shows that the victory has also
    // made node 106 known.
    EXPECT_TRUE(chapter.NodeContainerTran->FindPath("103")->Get<CampaignItemTemplate>()->StarList[2]->IsActive());
    EXPECT_FALSE(chapter.NodeContainerTran->FindPath("106/UnknownSprite")->IsActive());
}

TEST_F(CampaignBattleTest, ABeatenEnemyOpensTheWayInAChallenge) {
    GlobalMenuManager::Instance()->Open("ZVDungeonView");
    WaitForScreen<UIController>("ZVDungeonView");
    user.Click("Challenge");
    WaitForScreen<UIController>("ZVChallengeDungeonView");
    user.Click("OnEnterBtnClick");
    WaitForScreen<UIController>("ZVChallengeLevelView");
    user.Click("Nodes/3");
    StartFromFormation();
    WinAndReturn();

    const auto& level = WaitForScreen<ChallengeLevelHudController>("ZVChallengeLevelView");
    EXPECT_FALSE(level.NodeContainerTran->FindPath("3")->Get<ChallengeCampaignItemTemplate>()->GetMonster());
    EXPECT_TRUE(level.NodeContainerTran->FindPath("6")->IsActive());
}

TEST_F(CampaignBattleTest, AVictoryClimbsTheTower) {
    GlobalMenuManager::Instance()->Open("UltimateChallengeUI");
    WaitForScreen<UIController>("UltimateChallengeUI");
    // The tower starts its battle directly, without the formation screen.
    user.Click("ChallengeBtn");
    WinAndReturn();
    EXPECT_EQ(WaitForScreen<InfiniteChallengeController>("UltimateChallengeUI").ChallengeLevelLabel->GetText(),
              "Floor 4");
}

TEST_F(CampaignBattleTest, AStageOfAHeroIsStarredAndTheListComesBack) {
    // The table names a stage to open at once, so the test waits for the detail screen and not for
    // the list.
    GlobalMenuManager::Instance()->Open("CampaignView",
                                        Table{{"chapter", "101"}, {"campaign", "Campaign_101_1"}, {"open", true}});
    WaitForScreen<UIController>("CampaignDetailView");
    user.Click("OnFightClick");
    WinAndReturn();

    const UIChapterList& heroes = *WaitForScreen<ChaptersUI>("CampaignView").m_HeroChapterList;
    EXPECT_TRUE(heroes.GetSceneObject().IsActiveInTree());
    EXPECT_TRUE(heroes.mRewardBoxGuide->IsActive());
}

TEST_F(CampaignBattleTest, AResourceInstanceUsesUpOneOfTheDaysFights) {
    GlobalMenuManager::Instance()->Open("ZVResourseInstanceUI", "Gold");
    // The text is copied, because the label may have changed or gone by the end of the battle.
    const std::string before =
        WaitForScreen<ZVResourseInstanceController>("ZVResourseInstanceUI").m_ChallengeTimeLabel->GetText();
    user.Click("OnBattleBtnClick");
    StartFromFormation();
    WinAndReturn();
    const auto& view = WaitForScreen<ZVResourseInstanceController>("ZVResourseInstanceUI");
    EXPECT_EQ(ParseInt32(view.m_ChallengeTimeLabel->GetText()), ParseInt32(before).value() - 1);
}

}  // namespace

}  // namespace game
