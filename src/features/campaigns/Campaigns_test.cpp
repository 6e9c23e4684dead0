/*
 * Tests the campaign screens and the rules behind them, and lists tours that bring each screen
 * into a typical state. The tests prepare progress by writing to the cached player data, act
 * through taps or direct calls, and then compare the requests sent, the labels and the nodes.
 * CampaignTest supplies the common steps: Settle lets walks and requests finish, Tap wraps a click
 * in it, and TakeAsked turns the requests into short lines. Taking the requests also empties their
 * record, so each comparison covers just the steps since the last one.
 */
#include "characters/looks/lookups/PlayerLooks.h"
#include "core/runtime/Time.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/text/Format.h"
#include "engine/device/Settings.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"
#include "features/battle/rewards/RewardCardItem.h"
#include "features/campaigns/CampaignEvents.h"
#include "features/campaigns/DungeonServerRequest.h"
#include "features/campaigns/challenge/ChallengeCampaignItemTemplate.h"
#include "features/campaigns/challenge/ChallengeDungeonCardController.h"
#include "features/campaigns/challenge/ChallengeDungeonHudController.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "features/campaigns/challenge/ChallengeLevelHudController.h"
#include "features/campaigns/challenge/ChallengeLookups.h"
#include "features/campaigns/chapters/CampaignUI.h"
#include "features/campaigns/chapters/ChaptersUI.h"
#include "features/campaigns/chapters/UIChapterList.h"
#include "features/campaigns/chapters/UIChapterListItem.h"
#include "features/campaigns/mainline/CampaignItemTemplate.h"
#include "features/campaigns/mainline/ChapterDialogController.h"
#include "features/campaigns/mainline/ChapterHudController.h"
#include "features/campaigns/mainline/ChapterItemTemplate.h"
#include "features/campaigns/mainline/DungeonHudController.h"
#include "features/campaigns/maps/DungeonHudConfig.h"
#include "features/campaigns/maps/MapScreen.h"
#include "features/campaigns/maps/ZVMapSightHelper.h"
#include "features/campaigns/tower/InfiniteChallengeController.h"
#include "features/campaigns/tower/InfiniteChallengeManager.h"
#include "features/common/items/UIShowItem.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "scenes/SceneLogic.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/Tour.h"

#include <string>
#include <vector>

namespace game {

using namespace QZ;

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Writes straight into the cached data, so that a test can start from progress that it has not
// played through.
void SetData(const std::string& path, const Value& value) {
    DataLookupsCache::Instance().CacheData(path, value);
}

// The chapter is the number of hundreds in the id: 103 is stored under chapter 1 and 202 under
// chapter 2. Ids that don't follow this pattern would end up in the wrong chapter.
void CompleteNodes(std::initializer_list<int> ids) {
    for (const int id : ids)
        SetData(Format("userCampaignStatus.normalChapters.{0}.campaigns.{1}.complete", id / 100, id), 1);
}

// Both the path and the name of the chapter are fixed to chapter 1, so the stage must belong to
// it.
Table DescribeStage(const std::string& name) {
    return {{"campaign_path", UIChapterList::GetCampaignPath(1, "1", name)},
            {"campaign_name", name},
            {"chapters_name", "1"}};
}

// The campaign has to be stored before the screen opens. The screen is the one of chapter 1, so
// only campaigns such as 102 or 107 make sense here.
void OpenChapterAt(int campaign) {
    ChapterHudController::sOpenCampaignID() = campaign;
    GlobalMenuManager::Instance()->Open("ZVChapterView", "1");
}

// The screen opens in the callback of the request, because the level's data has to be there first.
void EnterChallenge() {
    DungeonServerRequest::Instance().RequestEnterChallengeChapter(
        1, [] { GlobalMenuManager::Instance()->Open("ZVChallengeLevelView", 1); });
}

}  // namespace

TOUR(ZVDungeonView) {
    Spare("Slider/0"), Spare("Slider/1"), Open("ZVDungeonView");
}
TOUR(ZVChapterView) {
    // Marks the story as played, because stories only work in the running game.
    GetSettings().SetInt(ToText(PlayerLooks::GetLocalUserId()) + "Story1Test", 0);
    Open("ZVChapterView", "1");
}
TOUR(ZVChapterView, Battle) {
    OpenChapterAt(102);
}
TOUR(ZVChapterView, Password) {
    // Node 105 is opened with 103 complete, the same progress that the test of the box's order
    // uses.
    CompleteNodes({103}), OpenChapterAt(105), Settle();
}
TOUR(ZVChapterView, Statue) {
    // The wish at node 107 is prepared with two star orbs and both 103 and 106 complete, as in the
    // test of the wish.
    SetData("userCampaignStatus.normalChapters.1.starorbCount", 2);
    CompleteNodes({103, 106}), OpenChapterAt(107), Settle();
}
TOUR(ZVChallengeDungeonView) {
    Open("ZVChallengeDungeonView");
}
TOUR(ZVChallengeDungeonView, Week) {
    Open("ZVChallengeDungeonView"), Press("OnTipBtnClick");
}
TOUR(ZVChallengeLevelView) {
    EnterChallenge();
}
TOUR(ZVChallengeLevelView, Altar) {
    // Node 5 is inactive until node 2 has been resolved, so the steps need this order and the
    // waits between them.
    EnterChallenge(), Press("Nodes/2"), Settle(), Press("Nodes/5"), Settle();
}
TOUR(ZVChallengeLevelView, Bag) {
    EnterChallenge(), Press("Nodes/2"), Settle(), Press("OnClickBag");
}
TOUR(ZVChallengeDungeonCardView) {
    Open("ZVChallengeDungeonCardView");
}
TOUR(UltimateChallengeUI) {
    Spare("ChallengeBtn"), Open("UltimateChallengeUI");
}
TOUR(SweepView) {
    // The argument is a list with one table per reward, each with a type, an id in data and a
    // quantity.
    Open("SweepView", List{Table{{"type", "res"}, {"data", "gold"}, {"quantity", 1200}},
                           Table{{"type", "gaminventory"}, {"data", "1001"}, {"quantity", 3}}});
}
TOUR(CheckAwardUI) {
    // The award screen is reached through the button of the tower screen, which therefore has to
    // open first.
    Open("UltimateChallengeUI"), Press("AddAwardBtn");
}
TOUR(CampaignView) {
    Open("CampaignView");
}
TOUR(CampaignView, Heroes) {
    // A chapter in the table selects where the screen starts. Without it, as in the tour above,
    // the screen chooses by itself.
    Open("CampaignView", Table{{"chapter", "101"}});
}
TOUR(CampaignDetailView) {
    Spare("OnFightClick"), Open("CampaignDetailView", DescribeStage("Campaign_1_2"));
}

namespace {

// The fixture for the tests below. Its helpers leave no walk or request pending, so that a check
// doesn't depend on how many frames a step takes.
class CampaignTest : public GameTest {
protected:
    CampaignTest() : GameTest(AllManagers()) {}

    /// Runs until walks have finished and all requests are answered.
    void Settle() {
        // This advances 25 steps of 0.1 seconds, 2.5 seconds in all. The requests are awaited
        // after each step and not just at the end, because a walk that finishes can send one and
        // its reply can start something new.
        for (int i = 0; i < 25; ++i) {
            RunFrame(0.1f);
            RunFramesUntil(practice::GameServer::IsIdle);
        }
    }
    void Tap(const std::string& path) {
        // Waiting before the click lets the target appear, and waiting after it lets the effects
        // arrive before the test checks them.
        Settle();
        user.Click(path);
        Settle();
    }
    /// Returns the requests since the last call, each as the last part of the path and some of its fields.
    std::vector<std::string> TakeAsked() {
        std::vector<std::string> asked;
        for (const auto& request : game.TakeRequests()) {
            // The path "/orvikchallengecampaign/moveToCampaign" becomes "moveToCampaign". A path
            // without a slash stays whole, because npos + 1 is 0.
            std::string line = request.path.substr(request.path.rfind('/') + 1);
            for (const char* name : {"campaignId", "boxId", "times", "stars", "chapterId", "level", "reward",
                                     "campaignName", "chapterName"}) {
                // Fields appear in the order of the list above and not in that of the request, so
                // expected lines must follow it: times comes before campaignName. A field that is
                // not in the list is left out.
                if (request.data.Contains(name)) line += Format(" {0}={1}", name, request.data[name]);
            }
            asked.push_back(line);
        }
        return asked;
    }
    ChallengeLevelHudController& OpenLevel() {
        // The level is entered by a request with no callback, and the screen is opened once the
        // reply has settled.
        DungeonServerRequest::Instance().RequestEnterChallengeChapter(1, {});
        Settle();
        auto& view = Open<ChallengeLevelHudController>("ZVChallengeLevelView", 1);
        Settle();
        // Drops the requests made by entering, so that TakeAsked starts with the test's own steps.
        game.TakeRequests();
        return view;
    }
    ChallengeDungeonCardController& OpenAltar() {
        // Walks to node 2 and on to node 5, where the altar's first choice opens the cards. The
        // requests of this walk are not dropped.
        auto& view = OpenLevel();
        Tap("Nodes/2");
        Tap("Nodes/5");
        view.OnAltarSelectBtnClick(0);
        Settle();
        return dynamic_cast<ChallengeDungeonCardController&>(
            *GlobalMenuManager::Instance()->GetMenu("ZVChallengeDungeonCardView"));
    }
    /// The fog at a point of the map: 0 is clear, 1 is opaque.
    static float GetFog(const ChallengeLevelHudController& view, const Vec2& point) {
        // The map is 3344 by 1881 units with its origin in the centre, while the texture is
        // sampled from 0 to 1. The point (-900, -300) is therefore read at about (0.23, 0.34).
        const Vec2 place = point / Vec2(3344, 1881) + 0.5f;
        return view.SightHelper->target->GetTexture()->Sample(place.x, place.y).a;
    }
};

TEST_F(CampaignTest, AChapterOpensWhenTheMainBattlesBeforeItAreWon) {
    EXPECT_TRUE(ChapterItemTemplate::GetChapterIsPassByCampaignId("101"));
    CompleteNodes({103});
    // Chapter 2 needs both 103 and 106, so one of them is not enough.
    EXPECT_FALSE(ChapterItemTemplate::GetChapterIsPassByCampaignId("202"));
    CompleteNodes({106});
    EXPECT_TRUE(ChapterItemTemplate::GetChapterIsPassByCampaignId("202"));
    // Won battles don't suffice either: a player of level 9 is refused, although the same progress
    // was accepted a line earlier.
    SetData("level", 9);
    EXPECT_FALSE(ChapterItemTemplate::GetChapterIsPassByCampaignId("202"));
    EXPECT_FALSE(ChapterItemTemplate::GetChapterIsPassByCampaignId("unknown"));
}

TEST_F(CampaignTest, LinksGetADotEveryFiftyUnits) {
    // The lengths lie on both sides of the limits: 74 gives no dot and 75 the first, 125 still has
    // one and 150 has two. The huge length must give none, instead of a number of dots that could
    // never be created.
    for (const auto [length, dots] : {std::pair(74.f, 0u), {75.f, 1u}, {125.f, 1u}, {150.f, 2u}, {1e30f, 0u}})
        EXPECT_EQ(NodeMapScreen::GetDotPositions({0, 0}, {length, 0}, 50).size(), dots) << length;
}

TEST_F(CampaignTest, ATapOnALandShowsItsChapters) {
    auto& view = Open<DungeonHudController>("ZVDungeonView");
    Settle();
    EXPECT_TRUE(view.MapTran->FindPath("1/2"));
    // The land is pressed as a point of the map, so the position goes from the map's own units to
    // the world and then to pixels. Press and release need frames between them to be seen as a
    // tap.
    GetInput().PressFinger(0, UIRoot::ToPixels(view.MapTran->ToWorld({-380, 340, 0})));
    RunFrames(1);
    GetInput().Release(0);
    RunFrames(2);
    // Nodes of the second land must replace those of the first, not join them.
    EXPECT_TRUE(view.MapTran->FindPath("2/3"));
    EXPECT_FALSE(view.MapTran->FindPath("1/2"));
}

TEST_F(CampaignTest, TheFirstVisitReportsAndCompletesTheEntry) {
    auto& view = Open<ChapterHudController>("ZVChapterView", "2");
    Settle();
    // Opening chapter 2 for the first time moves to its entry 201 and completes it without a tap.
    EXPECT_THAT(TakeAsked(), ElementsAre("moveToCampaign campaignId=201", "complete campaignId=201"));
    EXPECT_EQ(view.ParcentBarLabel->GetText(), "14%");
    EXPECT_FALSE(view.NodeContainerTran->FindPath("202/UnknownSprite")->IsActive());
    // With only 201 complete, a click on 203 must not send a request.
    view.OnNodeClick(view.NodeContainerTran->FindPath("203")->Get<CampaignItemTemplate>());
    Settle();
    EXPECT_THAT(TakeAsked(), IsEmpty());
}

TEST_F(CampaignTest, StarBoxesAndSweepsNeedStarsAndVigor) {
    auto& view = Open<ChapterHudController>("ZVChapterView", "1");
    // Of these three taps only one may reach the server: the box for 6 stars is not earned yet,
    // and the one for 3 is already open at the second tap.
    for (const char* box : {"6", "3", "3"}) Tap(Format("BackBarSprite/{0}", box));
    EXPECT_THAT(TakeAsked(), ElementsAre("getChapterReward stars=3 chapterId=1"));

    Tap("Nodes/102");
    Tap("BlitzBtn");
    // The label shows the vigor left after one sweep. The multiple sweep that follows must send
    // nothing, so the list below holds the single sweep alone.
    EXPECT_EQ(view.DialogController->VigorLeftLabel->GetText(), "74");
    Tap("MultiBlitzBtn");
    EXPECT_THAT(TakeAsked(), ElementsAre("blitzCampaign campaignId=102 times=1"));
}

TEST_F(CampaignTest, TheBoxOpensOnlyForTheRightOrder) {
    CompleteNodes({103});
    OpenChapterAt(105);
    // The wrong order sends no completion, only the move made on opening the screen.
    for (const char* button : {"moon", "sun", "BoxBtn"}) Tap(button);
    EXPECT_THAT(TakeAsked(), ElementsAre("moveToCampaign campaignId=105"));
    // The buttons of the failed attempt must not spoil this one, which starts over with the right
    // order.
    for (const char* button : {"sun", "sun", "moon", "BoxBtn"}) Tap(button);
    EXPECT_THAT(TakeAsked(), ElementsAre("complete campaignId=105"));
}

TEST_F(CampaignTest, AWishNamesTheReward) {
    CompleteNodes({103, 106});
    SetData("userCampaignStatus.normalChapters.1.starorbCount", 2);
    OpenChapterAt(107);
    Settle();
    Tap("WishBtn");
    Tap("Wishes/1");
    // The wish that was tapped travels with the completion: Wishes/1 becomes boxId=1.
    EXPECT_THAT(TakeAsked(), ElementsAre("moveToCampaign campaignId=107", "complete campaignId=107 boxId=1"));
}

TEST_F(CampaignTest, ChallengeMovesFollowSightEnemiesAndCampPoints) {
    const auto node = [](int type, int parent, int complete) {
        return Table{{"type", type}, {"pre", List{parent}}, {"complete", complete}};
    };
    // Builds a chain in which each node names the one before it, 1 to 4, with the hero on node 2
    // and only node 1 complete.
    SetData("userCampaignStatus.challengeChapters.9",
            Table{{"curPoint", "2"},
                  {"campaigns",
                   Table{{"1", node(20, 0, 1)}, {"2", node(24, 1, 0)}, {"3", node(31, 2, 0)}, {"4", node(26, 3, 0)}}}});
    ChallengeDungeonMap map("9");
    const auto check = [&](const char* id) { return map.IsCanMoveTo(*map.GetNodeById(id)); };
    EXPECT_EQ(map.GetKnownNodeList().size(), 2u);
    // Arriving at node 3 changes the state of the node behind it, even though the stored data
    // still has 3 as incomplete.
    map.GetNodeById("3")->IsArrived = true;
    EXPECT_EQ(map.GetNodeById("4")->GetNodeState(), DungeonState::UnComplated);

    map.IsMapSight = true;
    // While node 2 is unresolved the hero can go back to the completed node 1 but not on to 3.
    EXPECT_FALSE(check("3").isAllowed);
    EXPECT_TRUE(check("1").isAllowed);
    // The map was built before this change, so the check has to read the current data and not a
    // copy from its construction.
    SetData(map.GetPath("campaigns.2.complete"), 1);
    EXPECT_TRUE(check("3").isAllowed);
    // Node 4 stays out of reach, as node 3 before it is not complete.
    EXPECT_FALSE(check("4").isAllowed);
    SetData(ChallengeDungeonMap::kCampPointPath, 0);
    EXPECT_EQ(check("3").messageId, 902259);
    // From a point that is not on the map, even a completed node can't be reached.
    SetData(map.GetPath("curPoint"), "77");
    EXPECT_FALSE(check("1").isAllowed);
}

TEST_F(CampaignTest, AMoveUncoversTheFogAndResolvesTheNode) {
    auto& view = OpenLevel();
    const auto& box = *view.NodeContainerTran->FindPath("2")->Get<ChallengeCampaignItemTemplate>();
    EXPECT_TRUE(box.GetBuilding());
    EXPECT_TRUE(view.NodeContainerTran->FindPath("3")->Get<ChallengeCampaignItemTemplate>()->GetMonster());
    // The hero's starting point is clear, while the point near the next node is still covered. The
    // same second point is read again after the move.
    EXPECT_EQ(GetFog(view, {-900, -300}), 0);
    EXPECT_GT(GetFog(view, {-520, -20}), 0.9f);
    EXPECT_FALSE(view.NodeContainerTran->FindPath("5")->IsActive());

    const eSceneState before = SceneLogic::SceneState();
    Tap("Nodes/2");
    EXPECT_THAT(TakeAsked(), ElementsAre("moveToCampaign campaignId=2", "complete campaignId=2"));
    EXPECT_EQ(GetFog(view, {-520, -20}), 0);
    EXPECT_TRUE(view.NodeContainerTran->FindPath("5")->IsActive());
    EXPECT_FALSE(box.GetBuilding());
    // Node 2 holds a building and no enemy, so resolving it must not lead into a battle.
    EXPECT_EQ(SceneLogic::SceneState(), before);
}

TEST_F(CampaignTest, NoNodeOfAFinishedLevelLiesUnderTheFog) {
    OpenLevel().Close();
    Settle();
    const ChallengeDungeonMap map("1");
    // The level is closed while its nodes are completed in the data, so the screen has to work out
    // the fog on opening and not from moves that it has seen.
    for (const auto& node : map.NodeList()) SetData(map.GetPath("campaigns." + node->NodeId() + ".complete"), 1);
    const auto& view = Open<ChallengeLevelHudController>("ZVChallengeLevelView", 1);
    Settle();
    for (const auto& node : map.NodeList()) EXPECT_EQ(GetFog(view, node->GetNodePos()), 0) << node->NodeId();
}

TEST_F(CampaignTest, ANodeCanBeCompletedWhileTheLevelCloses) {
    // There is deliberately no Settle here, because the events must arrive while the screen is
    // closing. Ten frames of 0.01 seconds spread them over 0.1 seconds. Nothing is compared: the
    // test is that handling them causes no failure.
    OpenLevel().Close();
    for (int frame = 0; frame < 10; ++frame) {
        EventManager::Raise(OnCompleteChallengeNode{.nodeId = "2"});
        RunFrame(0.01f);
    }
    Settle();
}

TEST_F(CampaignTest, ARefusedMovePutsTheHeroBack) {
    auto& view = OpenLevel();
    // The server's refusal is marked as neither fatal nor to be retried, so the screen itself has
    // to deal with it.
    game.Answer("/orvikchallengecampaign/moveToCampaign", {{"@error", "^No"}, {"fatal", false}, {"retry", false}});
    Tap("Nodes/2");
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("RequestMoveToCampaign failed")));
    EXPECT_FALSE(view.IsMoving());
    // This is the starting point of the level. The hero must return to it, as the server still has
    // him there.
    EXPECT_EQ(Vec2(view.LobbyTran->GetLocalPosition()), Vec2(-900, -300));
}

TEST_F(CampaignTest, ThePickedCardShowsTheRewardOfTheAltar) {
    auto& cards = OpenAltar();
    // The reward belongs to the pick and not to a card: Gold appears on card 1 here, and on card 0
    // when the player leaves without a pick.
    cards.OnCardClick(cards.CardItemList[1].Get());
    Settle();
    EXPECT_EQ(cards.CardItemList[1]->UIItem->m_ItemName, "Gold");
    EXPECT_TRUE(cards.CardItemList[1]->UIItem->GetSceneObject().IsActiveInTree());
    EXPECT_EQ(cards.CardItemList[0]->UIItem->m_ItemName, "Fire Stone") << "what the player has missed";
}

TEST_F(CampaignTest, LeavingTheAltarWithoutAPickShowsTheRewardFirst) {
    const auto& cards = OpenAltar();
    // The second key press follows at once, while the first is still being handled. Neither may
    // close the screen before the reward has been shown, and only the third press does.
    user.Strike(Key::Escape);
    user.Strike(Key::Escape);
    Settle();
    EXPECT_TRUE(cards.IsOpen());
    EXPECT_EQ(cards.CardItemList[0]->UIItem->m_ItemName, "Gold");
    user.Strike(Key::Escape);
    EXPECT_FALSE(cards.IsOpen());
}

TEST_F(CampaignTest, ThePortalLeadsOnOrOut) {
    auto& view = OpenLevel();
    view.OnPortalSelectBtnClick(2);
    Settle();
    EXPECT_EQ(view.ChapterNameLabel->GetText(), "Level 2");
    view.OnPortalSelectBtnClick(1);
    Settle();
    // The list covers both clicks. Button 2 moves to the next level, while button 1 completes node
    // 1 and leaves with the reward.
    EXPECT_THAT(TakeAsked(), ElementsAre("moveToNextLevel", "complete campaignId=1", "leaveChapter reward=True"));
    EXPECT_FALSE(GlobalMenuManager::IsContain("ZVChallengeLevelView"));
}

TEST_F(CampaignTest, ARefusedWayOutOfALevelCanBeTriedAgain) {
    auto& view = OpenLevel();
    // Gives a hero a health that can be recognised, to show that a refused move to the next level
    // leaves it alone.
    SetData(ChallengeHpDataLookup::curHpInfoPath, Table{{"101", Table{{"hp", 7}}}});
    game.Fail("", "^Not now");
    view.OnPortalSelectBtnClick(2);
    Settle();
    EXPECT_EQ(Dot::Integer("101.hp", Dot::Find(ChallengeHpDataLookup::curHpInfoPath, GetPlayerData()), 0), 7);
    view.OnPortalSelectBtnClick(1);
    Settle();
    EXPECT_TRUE(view.IsOpen());
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Not now")));

    game.Answer("", practice::Answerer());
    // The same button must work again once the server agrees, so the refusal may not have left the
    // screen locked.
    view.OnPortalSelectBtnClick(1);
    Settle();
    EXPECT_FALSE(GlobalMenuManager::IsContain("ZVChallengeLevelView"));
}

TEST_F(CampaignTest, TheBackButtonLeavesALevelEvenIfTheServerRefuses) {
    OpenLevel();
    game.Fail("/orvikchallengecampaign/leaveChapter", "^Not now");
    user.Strike(Key::Escape);
    Tap("OK");
    // The back button leaves without the reward, unlike the portal. It also closes the level
    // despite the refusal, while the portal keeps it open.
    EXPECT_THAT(TakeAsked(), Contains("leaveChapter reward=False"));
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Not now")));
    EXPECT_FALSE(GlobalMenuManager::IsContain("ZVChallengeLevelView"));
    // The test never opened the selection screen, so leaving the level must have done it.
    const UIController* selection = GlobalMenuManager::Instance()->GetMenu("ZVChallengeDungeonView");
    EXPECT_TRUE(selection && selection->IsOpen());
}

TEST_F(CampaignTest, ARefusedEntryKeepsTheProgress) {
    game.Answer("/orvikchallengecampaign/enterChapter", {{"@error", "^No"}, {"fatal", false}, {"retry", false}});
    Open<ChallengeDungeonHudController>("ZVChallengeDungeonView");
    Tap("Levels/11");
    Tap("OnEnterBtnClick");
    // The name of a button is not the level it enters: Levels/11 asks for level 6.
    EXPECT_THAT(TakeAsked(), ElementsAre("getInfo", "enterChapter level=6"));
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("RequestEnterChapter failed")));
    // The highest level reached must survive the refusal.
    EXPECT_EQ(ChallengeDungeonMap::GetMaxLevel(), 7);
}

TEST_F(CampaignTest, TheHealthOfTheFormationIsCarriedThroughTheLevel) {
    // The second place of the formation is empty and must not disturb the sum. With no health
    // stored yet, the first sum is that of unhurt heroes.
    SetData("userTeam.zv_challenge_camp.formation_info", List{Table{{"hero_id", 101}}, Table()});
    const double unhurt = ChallengeHpDataLookup::GetCurHpSum();
    // A stored 0 counts as no health and must not be mistaken for a missing entry, which would
    // mean full health.
    SetData(ChallengeHpDataLookup::curHpInfoPath, Table{{"101", Table{{"hp", 0}}}});
    EXPECT_EQ(ChallengeHpDataLookup::GetCurHpSum(), 0);
    ChallengeHpDataLookup::RestHpSum();
    EXPECT_EQ(ChallengeHpDataLookup::GetCurHpSum(), unhurt);
    EXPECT_GT(unhurt, 0);
}

TEST_F(CampaignTest, CampPointsAreToppedUpOnceADay) {
    OpenLevel().Close();
    Settle();
    const int32_t before = ChallengeDungeonMap::GetCampPoint();
    // Goes back to midnight and then on by 41 hours, which is 17:00 tomorrow. At 10:00, for
    // example, it subtracts 10 hours first, so the result doesn't depend on when the test runs.
    Time::SetNow(Time::Now() - Time::LocalTimeOfDay().TotalSeconds() + (24 + 17) * 3600);
    for (int visit = 0; visit < 2; ++visit) {
        auto& view = Open<ChallengeLevelHudController>("ZVChallengeLevelView", 1);
        RunFrames(3);
        view.Close();
        RunFrames(3);
    }
    // Two visits on the new day add 100 points once, not twice.
    EXPECT_EQ(ChallengeDungeonMap::GetCampPoint(), before + 100);
}

TEST_F(CampaignTest, TheTowerIsSweptAndReset) {
    auto& view = Open<InfiniteChallengeController>("UltimateChallengeUI");
    Tap("FlyupBtn");
    EXPECT_THAT(TakeAsked(), ElementsAre("getInfo", "sweeptohighest level=6"));
    EXPECT_EQ(view.ChallengeLevelLabel->GetText(), "Floor 6");
    // At the highest floor nothing is left to sweep, so the button is disabled until a reset.
    EXPECT_FALSE(view.FlyupBtn->IsClickable());
    Tap("Close");
    Tap("ResetBtn");
    EXPECT_EQ(view.ChallengeLevelLabel->GetText(), "Floor 1");
    EXPECT_EQ(view.ResetNumLabel->GetText(), "0");

    // The tower is finished, and its top layer is beyond the table of layers.
    GameDataLumoxManager::Instance().ProcessIncomingData(
        Table{{"infiniteChallenge", Table{{"info", Table{{"toplayer", 50}, {"currentlayer", 51}}}}}}, false);
    // The current layer is 51, but the label stops at the top layer, 50, and no further fight can
    // be started.
    EXPECT_EQ(view.ChallengeLevelLabel->GetText(), "Floor 50");
    EXPECT_FALSE(view.ChallengeBtn->IsClickable());
}

TEST_F(CampaignTest, ASweepIsShownEvenIfTheTowerHasClosedMeanwhile) {
    game.Delay("/infinitechallenge/sweeptohighest", std::chrono::milliseconds(500));
    // The reference becomes null when the screen is destroyed, which the loop below waits for.
    const Ref view = &Open<InfiniteChallengeController>("UltimateChallengeUI");
    Settle();
    // This calls the method directly, because Tap would wait for the delayed reply and the screen
    // could not close before it.
    view->OnFlyupClick();
    view->Close();
    RunFramesUntil([&] { return !view; });
    Settle();
    EXPECT_TRUE(GlobalMenuManager::Instance()->GetMenu("SweepView"));
}

TEST_F(CampaignTest, ChaptersAreNumberedInVerticalNumerals) {
    EXPECT_EQ(UIChapterListItem::GetChinaIndex(9), "第\n九\n章");
    // Ten is written with the sign for ten alone, without a one before it, whereas 21 is written
    // as two, ten, one. Each sign stands on its own line.
    EXPECT_EQ(UIChapterListItem::GetChinaIndex(10), "第\n拾\n章");
    EXPECT_EQ(UIChapterListItem::GetChinaIndex(21), "第\n二\n拾\n一\n章");
}

TEST_F(CampaignTest, TheChapterListStartsAtTheLastOpenChapterAndPaysItsReward) {
    const UIChapterList& list = *Open<ChaptersUI>("CampaignView").m_NormalChapterList;
    Settle();
    EXPECT_EQ(list.GetSelectedIndex(), 1);
    // Each closed chapter takes 150 units, and the selected one before this slot adds 3 * 172 =
    // 516 for its stages. The slot therefore lies at 816, and at 300 once the chapter is folded
    // up.
    EXPECT_EQ(list.FindSlot(2)->GetSceneObject().GetLocalPosition().x, 2 * 150 + 3 * 172);
    Tap("Chapters/1");
    // A tap on the chapter that is already selected folds it up, after which none is selected.
    EXPECT_EQ(list.GetSelectedIndex(), -1);
    EXPECT_EQ(list.FindSlot(2)->GetSceneObject().GetLocalPosition().x, 2 * 150);

    EXPECT_TRUE(list.mRewardBoxGuide->IsActive());
    Tap("Chapters/0/m_Reward/m_RewardBtn");
    EXPECT_THAT(TakeAsked(), ElementsAre("getChapterReward chapterName=1"));
    // The guide points to a reward to collect, so it must disappear with the only one.
    EXPECT_FALSE(list.mRewardBoxGuide->IsActive());
}

TEST_F(CampaignTest, ACampaignOpenedDirectlyTakesTheListAlongWhenItCloses) {
    const Ref view =
        &Open<ChaptersUI>("CampaignView", Table{{"chapter", "101"}, {"campaign", "Campaign_101_1"}, {"open", true}});
    Tap("CampaignDetailView(Clone)/backButton");
    // The list was only a way to the campaign, so closing the campaign must destroy it as well,
    // which makes the reference null.
    EXPECT_FALSE(view);
}

TEST_F(CampaignTest, SweepsUseUpTheFightsAndAResetBringsThemBack) {
    // The controller and the CampaignUI sit on the same object, so one is found through the other.
    const auto& view =
        *Open<UIController>("CampaignDetailView", DescribeStage("Campaign_1_2")).GetSceneObject().Get<CampaignUI>();
    Tap("MultiSweep");
    EXPECT_EQ(view.m_RestTimes->GetText(), "Fights left: 0/3");
    // The results of the sweep lie over the stage and have to be closed before its reset button
    // can be tapped.
    GlobalMenuManager::Instance()->CloseMenu("CampaignBlitzView");
    Tap("m_ButtonReset");
    Tap("OK");
    // One request covers all three sweeps, and the reset is sent after it has been confirmed with
    // OK.
    EXPECT_THAT(TakeAsked(),
                ElementsAre("blitz times=3 campaignName=Campaign_1_2", "resetTimes campaignName=Campaign_1_2"));
    EXPECT_EQ(view.m_RestTimes->GetText(), "Fights left: 3/3");
}

}  // namespace

}  // namespace game
