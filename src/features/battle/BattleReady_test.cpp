/*
 * Plays through the team screen with simulated touches and checks three things: the models shown,
 * the requests sent and the messages to the player. The fixture opens the screen, waits until the
 * models are there, and lets the practice server answer after each drag. In most tests the first
 * team is 102, 101, 103 and 104 at positions 0, 1, 3 and 5, which leaves 2 and 4 free. The tours
 * at the top only open screens.
 */
#include "core/json/Dot.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/battle/formation/CombatPartnerDynamicScroll.h"
#include "features/battle/formation/FormationModels.h"
#include "features/guide/steps/ScreenSteps.h"
#include "features/partners/FormationUtil.h"
#include "features/pvp/LadderManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TOUR(ZVCombatReadyUI) {
    BattleReadyHudController::Open(eBattleType::MainCampaignBattle);
}
TOUR(ZVCombatReadyUI, Ladder) {
    // Reset before the screen opens, because the screen reads the ladder's state from its first
    // frame.
    LadderManager::Instance().ResetBattleTimerData();
    Spare("BattleBtn");
    BattleReadyHudController::Open(eBattleType::LadderBattle);
}
TOUR(ZVCheckPlayerFormationInfoUI) {
    const Table player{{"icon", "Icon_Garrick"}, {"name", "Oska"}, {"level", 32}, {"allianceName", "Night Watch"}};
    Open("ZVCheckPlayerFormationInfoUI",
         Table{{"mainData", player}, {"uid", 51}, {"type", "arena"}, {"data_type", "mirror"}});
}

class BattleReadyTest : public GameTest {
protected:
    BattleReadyTest() : GameTest(AllManagers()) {}

    // Opens the screen for a battle and counts the calls of the start callback. The condition also
    // stores the screen, which the other helpers need. It waits for a hero at position 1, so a
    // team without one would need a wait of its own.
    void Prepare(eBattleType kind = eBattleType::MainCampaignBattle) {
        BattleReadyHudController::Open(kind, [this] { ++starts; });
        const auto isFilled = [this] {
            screen = GlobalMenuManager::Instance()->GetMenu<BattleReadyHudController>("ZVCombatReadyUI");
            return screen && GetHeroes()[1] != 0;
        };
        RunFramesUntil(isFilled, 0.05f);
        user.Wait(0.5f);
    }

    /// The hero id of the model at each position.
    std::vector<int> GetHeroes() const {
        // Empty positions give 0, so the result has six entries and can be compared as a whole
        // formation.
        std::vector<int> heroes;
        for (int pos = 0; pos < 6; ++pos) {
            const SceneObject* model = screen->Models->GetTargetModel(pos);
            heroes.push_back(model ? FormationModels::GetMember(*model).HeroID : 0);
        }
        return heroes;
    }

    // Aims slightly above the position itself, to touch the figure that stands there.
    Vec2 AtFigure(int pos) const {
        return UIRoot::ToPixels(screen->Models->modelPosList[pos]->GetPosition() + Vec3(0, 0.1f, 0));
    }
    static Vec2 At(std::string_view path) { return UIRoot::ToPixels(TestUser::Find(path).GetPosition()); }

    // Moves the finger in five steps with a frame before each, so the screen sees a drag and not a
    // jump. From x = 0 to 100, the finger passes 20, 40, 60 and 80.
    void Drag(const Vec2& from, const Vec2& to) {
        GetInput().PressFinger(0, from);
        for (int step = 1; step <= 5; ++step) {
            RunFrame(0.05f);
            GetInput().Move(0, glm::mix(from, to, float(step) / 5));
        }
        RunFrame(0.05f);
        GetInput().Release(0);
        AwaitReplies();
    }

    void AwaitReplies() {
        // The request needs a frame to go out. Without it, the server could look idle before it
        // has received anything.
        RunFrame(0.05f);
        RunFramesUntil(practice::GameServer::IsIdle);
        user.Wait(1);
    }

    Ref<BattleReadyHudController> screen;
    int starts = 0;
};

TEST_F(BattleReadyTest, DraggedMembersSwapPlacesAndLeaveTheTeam) {
    Prepare();
    int lessons = 0;
    EventManager::AddListener<SwepPartnerGuideOverEvent>([&](const SwepPartnerGuideOverEvent&) { ++lessons; });
    // A drag of 30 pixels ends at the same position, so it must neither send a request nor count
    // as the tutorial's action.
    Drag(AtFigure(0), AtFigure(0) + Vec2(30, 0));
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    EXPECT_EQ(lessons, 0);

    Drag(AtFigure(0), AtFigure(3));
    EXPECT_EQ(lessons, 1);
    // The swap moves two heroes, but only the dragged one is reported.
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(Dot::Integer("heroId", requests[0].data, 0), 102);
    EXPECT_EQ(Dot::Integer("formationPos", requests[0].data, 0), 3);
    EXPECT_EQ(Dot::String("teamName", requests[0].data, ""), "team1");
    EXPECT_THAT(GetHeroes(), ElementsAre(103, 101, 0, 102, 0, 104));

    // Four members are dragged out, but only three requests follow: hero 101 is the last one and
    // has to stay at position 1.
    for (const int pos : {0, 3, 5, 1}) Drag(AtFigure(pos), At("BattleBtn"));
    EXPECT_EQ(game.TakePaths(), std::vector<std::string>(3, "/team/removeHeroFromFormation"));
    EXPECT_THAT(GetHeroes(), ElementsAre(0, 101, 0, 0, 0, 0));
    EXPECT_EQ(screen->DynamicScroll->GetItemCount(), 11);
}

TEST_F(BattleReadyTest, AFullTeamTakesAPartnerOnlyInPlaceOfAMember) {
    Prepare();
    const int newcomer = screen->DynamicScroll->GetDataItems().at(0)->HeroId;
    // Position 2 is free, but the team has its four members already, so the player gets a message
    // and no request is sent.
    Drag(At("DynamicScroll/0/Icon"), AtFigure(2));
    EXPECT_EQ(TakeFloatingTexts().size(), 1u);
    // The player doesn't own the partner in the fifth cell.
    Drag(At("DynamicScroll/4/Icon"), AtFigure(0));
    EXPECT_THAT(game.TakePaths(), IsEmpty());

    // Position 0 is taken by 102, so the newcomer replaces it with a single request, and the team
    // stays at four.
    Drag(At("DynamicScroll/0/Icon"), AtFigure(0));
    EXPECT_THAT(game.TakePaths(), ElementsAre("/team/dragHeroToFormationPos"));
    EXPECT_THAT(GetHeroes(), ElementsAre(newcomer, 101, 0, 103, 0, 104));
}

TEST_F(BattleReadyTest, RefusedChangesAreTakenBack) {
    Prepare();
    // The model is moved before the answer, so the old formation can only come back through the
    // refusal.
    game.Fail("/team/dragHeroToFormationPos", "No");
    Drag(AtFigure(0), AtFigure(2));
    EXPECT_THAT(GetHeroes(), ElementsAre(102, 101, 0, 103, 0, 104));

    game.Fail("/team/switchTeam", "No");
    // Nothing may change before the answer. After the refusal, the first tab has to be selected
    // again too.
    screen->UIToggles[1]->SetValue(true);
    EXPECT_THAT(GetHeroes(), ElementsAre(102, 101, 0, 103, 0, 104));
    AwaitReplies();
    EXPECT_EQ(FormationUtil::GetCurrentTeamName(), "team1");
    EXPECT_TRUE(screen->UIToggles[0]->GetValue());
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("/team/")));
    EXPECT_THAT(GetHeroes(), ElementsAre(102, 101, 0, 103, 0, 104));
}

TEST_F(BattleReadyTest, SwitchesOnlyToOpenTeams) {
    Prepare();
    // The third team is locked, so the click gives its level and sends no request, as the single
    // path below confirms.
    user.Click("Teams/3");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("This formation unlocks at level 35."));
    user.Click("Teams/2");
    AwaitReplies();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/team/switchTeam"));
    EXPECT_THAT(GetHeroes(), ElementsAre(105, 101, 0, 0, 106, 0));

    // The filter has to hold for each partner that is left in the list.
    user.Click("Elements/Huo");
    for (const PartnerPtr& partner : screen->DynamicScroll->GetDataItems())
        EXPECT_EQ(partner->HeroInfo->char_type, eRoleAttr::Huo);
}

TEST_F(BattleReadyTest, TheFirstTeamReplacesALockedOne) {
    // Has to be set before the screen opens, since the stored team is checked only while the
    // screen is being set up.
    FormationUtil::SetCurrentTeamName("team3");
    Prepare();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/team/switchTeam"));
    EXPECT_EQ(FormationUtil::GetCurrentTeamName(), "team1");
    EXPECT_THAT(GetHeroes(), ElementsAre(102, 101, 0, 103, 0, 104));
}

TEST_F(BattleReadyTest, ATeamCanBeEditedWithoutABattle) {
    std::string closed;
    int32_t rating = 0;
    BattleReadyHudController::OpenTeam("arena", [&](const std::string& team, int32_t fight) {
        closed = team;
        rating = fight;
    });
    // Waits for the team's data instead of a model at position 1, as the arena team may be
    // arranged differently.
    user.WaitUntil([&] {
        return (screen = GlobalMenuManager::Instance()->GetMenu<BattleReadyHudController>("ZVCombatReadyUI")) &&
               !screen->GetCurrentTeamMemList().empty();
    });
    user.Wait(1);
    const size_t members = screen->GetCurrentTeamMemList().size();
    // The position comes from the data for the same reason, so the drag is sure to start at a
    // member.
    const int32_t first = screen->GetCurrentTeamMemList()[0].Pos;
    Drag(AtFigure(first), At("BattleBtn"));
    EXPECT_EQ(Dot::String("teamName", game.TakeRequests().at(0).data, ""), "arena");
    EXPECT_EQ(screen->GetCurrentTeamMemList().size(), members - 1);

    // Without a battle, this button only closes the screen. The reference becomes empty when the
    // screen is destroyed, and the callback has run by then.
    user.Click("BattleBtn");
    user.WaitUntil([&] { return !screen; });
    EXPECT_EQ(closed, "arena");
    EXPECT_GT(rating, 0);
}

TEST_F(BattleReadyTest, AChallengeStartsOnceAndOnlyWithHealthLeft) {
    const auto setHealth = [](int hero, int hp) {
        DataLookupsCache::Instance().CacheData(Format("userTeam.zv_challenge_camp.stats_info.{0}.hp", hero), hp);
    };
    // The whole team is at 0, so the sum of its health is 0 and the start is refused.
    for (const int hero : {101, 102, 103, 104}) setHealth(hero, 0);
    Prepare(eBattleType::ChallengeCampaign);
    user.Click("BattleBtn");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("The whole team has fallen."));
    EXPECT_EQ(starts, 0);

    // One member with 5 points is enough. The refused click must not have blocked the button, and
    // of the next two clicks only the first one counts.
    setHealth(103, 5);
    user.Click("BattleBtn");
    user.Click("BattleBtn");
    EXPECT_EQ(starts, 1);
}

TEST_F(BattleReadyTest, LadderCountsDownToTheBattleWhenBothAreReady) {
    LadderManager::Instance().ResetBattleTimerData();
    Prepare(eBattleType::LadderBattle);
    // This is the time to deploy. After the confirmation both sides are ready, and the label
    // changes to the time until the battle begins, which is 3.
    EXPECT_EQ(screen->CountdownLabel->GetText(), "20");
    EXPECT_FALSE(screen->CanAutoBackstack());
    user.Click("BattleBtn");
    AwaitReplies();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/ladder/prepare"));
    EXPECT_EQ(screen->CountdownLabel->GetText(), "3");
    EXPECT_EQ(screen->BattlePrepareStateLabel->GetText(), "Opponent is ready");
}

TEST_F(BattleReadyTest, AMatchThatIsFoundWhileATeamIsEditedCantBeLeft) {
    BattleReadyHudController::OpenTeam();
    user.WaitUntil([] { return GlobalMenuManager::Instance()->GetMenu("ZVCombatReadyUI") != nullptr; });
    user.Wait(0.5f);
    LadderManager::Instance().ResetBattleTimerData();
    // The screen is still open for editing, so this call has to turn it into a ladder screen in
    // place.
    Prepare(eBattleType::LadderBattle);
    EXPECT_FALSE(screen->backButton->GetSceneObject().IsActiveInTree());
    EXPECT_TRUE(screen->CountdownLabel->GetSceneObject().IsActiveInTree());
}

TEST_F(BattleReadyTest, ARefusedLadderConfirmationCanBeRepeated) {
    LadderManager::Instance().ResetBattleTimerData();
    Prepare(eBattleType::LadderBattle);
    game.Fail("/ladder/prepare", "^Try later");
    user.Click("BattleBtn");
    AwaitReplies();
    // The refusal has to leave the player unprepared, or the second click would be ignored.
    EXPECT_FALSE(LadderManager::Instance().IPrepareOK);
    // The error dialog lies over the screen and has to be closed before the button can be clicked
    // again.
    stack.GetDialog().OnAcceptButtonClick();
    user.Wait(0.5f);
    user.Click("BattleBtn");
    AwaitReplies();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/ladder/prepare", "/ladder/prepare"));
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("/ladder/prepare")));
}

}  // namespace

}  // namespace game
