/*
 * Plays changes of scene between mainlands, campaigns and battles against a scripted server. A
 * test first scripts the replies, then starts a change through the game's logic or by clicks, and
 * plays frames until a scene, a request or a message box turns up. SceneFlowTest begins with a
 * land on the screen, and BattleFlowTest also records what the battle's stage would be told. The
 * tests on FlowTest change the login data first and call BeginGame themselves, since that data
 * decides what the game shows first. Waiting plays the game on, so the order of scripting, acting
 * and waiting matters in each test.
 */
#include "characters/control/CharacterTargetingComponent.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/device/ScreenSize.h"
#include "engine/scene/World.h"
#include "engine/stage/looks/Texture.h"
#include "engine/window/Screen.h"
#include "features/campaigns/challenge/ChallengeLevelHudController.h"
#include "features/story/DialoguePlayUtil.h"
#include "gamedata/PlayerData.h"
#include "mining/scene/JQMinerManagerForFilter.h"
#include "platform/push/PushManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/CombatLinks.h"
#include "scenes/SceneManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/campaign/CampaignViewHudController.h"
#include "scenes/flow/WalkingViewAction.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/npcs/NpcFunctionMenus.h"
#include "scenes/npcs/NpcManager.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "scenes/npcs/PatrolController.h"
#include "scenes/paths/AutoPathMove.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "scenes/streaming/HudLoadManager.h"
#include "scenes/testing/MainLandTest.h"
#include "service/Hub.h"
#include "shell/boot/DesignResolution.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/Gallery.h"
#include "ui/testing/ScreenCheck.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using QZ::Lumox::Hub;
using QZ::Lumox::HubState;
using QZ::Lumox::PushManager;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Matches, testing::Not;
using testing::Pair, testing::SizeIs, testing::ValuesIn, testing::WithParamInterface;
using enum eSceneState;

// The SceneFlowTest cases begin in this land; a portal leads from it to kHills.
constexpr char kHarbour[] = "Mainland_Harbour";
constexpr char kHills[] = "Mainland_Hills";
// Replies are scripted and requests are found by the whole path, so these must match what the game
// sends to the letter.
constexpr char kTransfer[] = "/scenes/mainland/transfer";
constexpr char kHunt[] = "/scenes/mainland/requestPvECombatTransition";

class SceneFlowTest : public MainLandTest {
protected:
    // A walk needn't end exactly on its goal: 0.5 units beside it passes, 1 unit doesn't.
    static bool IsNear(const Vec3& place) { return glm::distance(Hero().GetPosition(), place) < 0.8f; }
    static eSceneState State() { return SceneLogic::SceneState(); }

    // Names "mapview" as the place of departure, so the same call works from either land. Returns
    // once the new land is shown.
    void TravelTo(const std::string& land, const Vec3& position = Vec3(0)) {
        SceneLogic::Transfer("mapview", Vec3(0), 0, land, position, 0);
        WaitForScene(land);
    }
    void EnterDungeon() {
        CampaignLogic::GetInstance().RequestEnterAllianceCampaign("Alliance_1", 11, {});
        WaitForScene("Alliance_1");
    }
    /// The fields of the next request to this path.
    Table WaitForRequest(const std::string& path) {
        // An optional tells "not sent yet" from "sent without fields", which an empty table
        // couldn't.
        std::optional<Table> fields;
        PlayUntil([&] {
            // Taking the requests removes them from the server's list. Requests to other paths in
            // the same batch are lost to later checks, and of two to this path in one batch the
            // last one counts.
            for (const auto& request : game.TakeRequests()) {
                if (request.path == path) fields = request.data;
            }
            return fields.has_value();
        });
        // If the wait ends without the request, the caller gets an empty table, and its own checks
        // on the fields fail.
        return fields.value_or(Table());
    }
    /// Waits for the message box, closes it, and gives its text.
    std::string ReadMessage() {
        // The box is looked up before it opens, so the search has to include hidden objects. One
        // must exist in the world, because front() has no answer for an empty list.
        MessageDialog& box = *World::Get().GetAll<MessageDialog>(Search::All).front();
        PlayUntil([&] { return box.IsOpen(); });
        const std::string text = box.m_Content->GetText();
        user.Wait(1);
        user.Click("MessageDialog/m_Control/Buttons/OK");
        return text;
    }
    // Hands the message straight to the SceneManager, past the connection. Some tests check errors
    // or results right after this call, so they rely on the message being handled before it
    // returns. `game.Push` takes the way over the server instead.
    static void Push(const std::string& message, const Table& payload) {
        SceneManager::Instance().Async(message, payload);
    }
    // The list lies under the key that "scenetype" names, as in the player's data.
    static Table Npcs(const Table& list) {
        return {{"scenetype", "mainlands"}, {"mainlands", Table{{"npc_list", list}}}};
    }
    // `sid` is the scene the ghost belongs to, which is 2 for kHills, and the place is a text such
    // as "72,0,4".
    static Table Ghost(int scene, const char* place) { return {{"role", "ghost"}, {"sid", scene}, {"pos", place}}; }
    // The id has 64 bits: one test uses 5,000,000,000, which is more than 32 bits can hold.
    static Table Battle(int64_t id, const std::string& stage = "") {
        return {{"combat", Table{{"combatId", id}, {"combatType", 4}, {"combatScene", stage}}}};
    }
    // Waits for the state as well as the view, because the view can be up before the battle has
    // reached its loop.
    void WaitForBattle() {
        WaitForView("CombatView");
        PlayUntil([] { return State() == CombatLoop; });
    }
    // Fits battles that were begun in kHarbour, since it waits for that land.
    void ReturnToLand() {
        MainLandLogic::GetInstance().RequestCombatResumeToScene();
        WaitForScene(kHarbour);
    }
    // The game goes on during the wait, so a hero who is walking has moved on by the time the
    // picture is taken.
    void Picture(const std::string& name) {
        user.Wait(1.5f);
        AddToGallery(name, ui.GetSceneObject());
    }
};

// The clicked place is about 6.3 units from the start, far more than the 0.8 that IsNear forgives,
// so standing still can't pass.
TEST_F(SceneFlowTest, TheHeroStandsAmongTheNpcsAndWalksWhereThePlayerClicks) {
    EXPECT_TRUE(IsNear({0, 0, -3}));
    EXPECT_THAT(Logic().EnemyControllers(), ElementsAre(testing::Key("Npc_Elder"), testing::Key("Npc_Smith")));
    ClickWorld({2, 0, 3});
    PlayUntil([] { return IsNear({2, 0, 3}); });
    // These places are looked up by name, so the level has to contain them under exactly these
    // names.
    for (const char* spot : {"MidWareHouse_A", "WestWareHouse_A", "EastWareHouse_A", "NPCSpawns_A", "NPCSpawns_D"})
        EXPECT_TRUE(LocatorManager::Instance().GetLocator(spot)) << spot;
}

TEST_F(SceneFlowTest, AWorldPathLeadsThroughThePortalToTheNpc) {
    LocatorManager::Instance().GetLocator("Gate_1")->SetActive(false);
    WorldMapPathManager::Instance().StartPathFindToNpc(kHarbour, kHills, "Npc_Herder");
    EXPECT_TRUE(AutoPathMove::Instance()->IsMoving());
    Picture("Harbour");
    const Table transfer = WaitForRequest(kTransfer);
    // Though the hero walks there from kHarbour, the journey names "mapview" as its origin. The
    // positions go out as text with one decimal, which is why they are compared as text.
    EXPECT_EQ(transfer["fromScene"].ToText(), "mapview");
    EXPECT_EQ(transfer["fromPos"].ToText(), "(25.0, 0.0, 45.0)");
    EXPECT_EQ(transfer["toScene"].ToText(), kHills);
    EXPECT_EQ(transfer["toPos"].ToText(), "(67.0, 0.0, -7.0)");
    WaitForScene(kHills);
    EXPECT_FALSE(Logic().GetEnemyController("Npc_Elder"));
    // Read after the arrival, because this NPC belongs to the new land. The walk may stop short of
    // the figure, hence the 3.5 units below.
    const Vec3 herder = Logic().GetEnemyController("Npc_Herder")->GetSceneObject().GetPosition();
    PlayUntil([&] { return glm::distance(Hero().GetPosition(), herder) < 3.5f; });
    Picture("Hills");
}

// Another player comes first and gets ten frames in which no dialogue may open. Then the local
// player's walk to the portal opens it, and once it is finished the walk has to go on to kHills
// without a new order.
TEST_F(SceneFlowTest, ADialogueTriggerPlaysOnceAndOnlyInterruptsTheLocalPlayersWalk) {
    Logic().CreateOtherPlayer({12, 0, -4}, Quat(), 77, 0);
    RunFrames(10, kFrame);
    EXPECT_FALSE(DialoguePlayUtil::State());
    Logic().LocatorPathFinding(kHarbour, "Portal_1");
    PlayUntil(DialoguePlayUtil::State);
    DialoguePlayUtil::FinishDialogue();
    WaitForScene(kHills);
}

TEST_F(SceneFlowTest, AFailedTransferLeavesThePlayerInTheRunningScene) {
    std::vector<bool> results;
    const auto transfer = [&] {
        // Each call adds one entry to `results`, so the list shows both the outcome and how often
        // the callback ran.
        SceneLogic::Transfer(kHarbour, Vec3(0), 0, kHills, Vec3(0), 0,
                             [&](bool granted) { results.push_back(granted); });
    };
    // The message box shows this text without its leading caret.
    game.Fail(kTransfer, "^The way is shut");
    transfer();
    transfer();
    // The one entry belongs to the second call, which is refused at once while the first still
    // waits for its reply. It sends nothing either: a single request is found below.
    EXPECT_THAT(results, ElementsAre(false)) << "only one can be under way";
    EXPECT_EQ(ReadMessage(), "The way is shut");
    EXPECT_THAT(game.TakePaths(), ElementsAre(kTransfer));

    // The server grants this transfer, but its reply has no data for a mainland. That has to count
    // as a failure: with the first two calls, it makes three times false.
    game.Answer(kTransfer, {{"other", 1}});
    transfer();
    EXPECT_THAT(ReadMessage(), HasSubstr("can't go there"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Wrong mainland session data format")));
    EXPECT_THAT(results, ElementsAre(false, false, false));
    EXPECT_EQ(State(), SceneLoop);
    EXPECT_FALSE(stack.IsLoadingScreenUp());
    // The bad reply must leave the data of the running land as it was, since the player goes on in
    // it.
    EXPECT_TRUE(QZ::Dot::Find("mainlands.npc_list.Npc_Elder", GetPlayerData()));
}

TEST_F(SceneFlowTest, ARefusedJourneyToAnNpcGivesTheHudBack) {
    game.Fail(kTransfer, "^The way is shut");
    for (const char* hud : {"JQMainMenu", "ZVMainMenuHud"}) {
        SCOPED_TRACE(hud);
        // The comparison needs a std::string, because two plain literals would be compared by
        // address. The first round runs with the ordinary HUD, the second with its substitute.
        HudLoadManager::UseSubstitutes(hud != std::string("JQMainMenu"));
        PlayUntil([&] { return FindShownView(hud); });
        WorldMapPathManager::Instance().TravelToNpc(kHills, "Npc_Herder");
        // The HUD has to be seen leaving first. Otherwise the last wait could pass on a HUD that
        // had stayed on the screen.
        PlayUntil([&] { return !FindShownView(hud); });
        EXPECT_EQ(ReadMessage(), "The way is shut");
        PlayUntil([&] { return FindShownView(hud); });
    }
}

// Switching to the substitutes makes another HUD load while the task view is already open. The
// newcomer has to go below it in the stack, and shows itself once Escape closes the view.
TEST_F(SceneFlowTest, AHudThatLoadsLateLiesBelowTheOpenScreen) {
    GlobalMenuManager::Instance()->Open("NormalTaskView");
    HudLoadManager::UseSubstitutes(true);
    user.Wait(1);
    EXPECT_TRUE(stack.IsTop(*GlobalMenuManager::Instance()->GetMenu("NormalTaskView")));
    user.Strike(Key::Escape);
    PlayUntil([] { return FindShownView("ZVMainMenuHud") && FindShownView("MainMenu"); });
}

TEST_F(SceneFlowTest, AHudThatWasClosedWithAllScreensComesBackWhileTheHeroWalks) {
    stack.ExitStack(true);
    // Waits for the HUD to go before it waits for its return, so that the second wait can't be met
    // by the old one.
    PlayUntil([] { return !FindShownView("JQMainMenu"); });
    PlayUntil([] { return FindShownView("JQMainMenu"); });

    // The scene lives on for a moment after a log-out.
    Hub::Instance().Disconnect(true);
    stack.ExitStack(true);
    // That something stays away can't be waited for, so the test gives the HUD 50 frames in which
    // it could wrongly come back.
    RunFrames(50);
    EXPECT_FALSE(FindShownView("JQMainMenu"));
}

TEST_F(SceneFlowTest, AConnectionThatIsLostDuringATransferIsTold) {
    game.Drop(kTransfer);
    SceneLogic::Transfer(kHarbour, Vec3(0), 0, kHills, Vec3(0), 0);
    PlayUntil(practice::GameServer::IsIdle);
    // Which state follows the loss doesn't matter here, as long as the game no longer counts as
    // connected and the error was told.
    EXPECT_NE(Hub::Instance().State(), HubState::Connected);
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Lumox Fatal Error")));
}

// The first journey fails, and its robbery must not be carried over to the next arrival in kHills.
// The second one arrives, and its robbery must not be repeated on the journey after it. So "found"
// is expected exactly once, and "lost" not at all.
TEST_F(SceneFlowTest, ARobberyStartsOnlyOnItsOwnArrival) {
    game.Answer("/escortAndRob/fight", Table());
    SceneLogic::Transfer_RobDart(kHarbour, Vec3(0), 0, "Nowhere", Vec3(0), 0, 5, "lost");
    ReadMessage();
    TravelTo(kHills);
    SceneLogic::Transfer_RobDart(kHills, Vec3(0), 0, kHarbour, Vec3(0), 0, 5, "found");
    WaitForScene(kHarbour);
    TravelTo(kHills);
    std::vector<std::string> robbed;
    for (const auto& request : game.TakeRequests()) {
        // Searches the request's fields as one text, so the test doesn't depend on the path or on
        // the field that carries the cart.
        const std::string fields = QZ::JSON::Stringify(request.data).value();
        for (const char* cart : {"lost", "found"}) {
            if (fields.find(cart) != fields.npos) robbed.push_back(cart);
        }
    }
    EXPECT_THAT(robbed, ElementsAre("found"));
}

TEST_F(SceneFlowTest, ManyChangesOfSceneLeaveAsManyObjectsAsOne) {
    // Miners slack at random, which adds a mark and a move.
    JQMinerManagerForFilter::Instance().ClearAllMiner();
    // Goes through both lands and a campaign and ends where it began, so that the counts can be
    // compared. The three seconds at the end let leftovers of the last change disappear before
    // counting.
    const auto roundTrip = [&] {
        TravelTo(kHills);
        EnterDungeon();
        CampaignLogic::GetInstance().RequestQuitCampaign();
        WaitForScene(kHills);
        TravelTo(kHarbour);
        user.Wait(3);
        size_t count = 0;
        for (const SceneObject* root : World::Get().GetRoots())
            count += root->GetAllBelow<Component>(Search::All).size();
        return count;
    };
    // The first trip is the yardstick, and not the start, since things that are loaded once may
    // stay. An object left behind on each trip would make the third count two higher than this
    // one.
    const size_t afterOne = roundTrip();
    roundTrip();
    EXPECT_EQ(roundTrip(), afterOne);
}

TEST_F(SceneFlowTest, GuardsAndGhostsAppearNearTheHeroAndFollowThePushes) {
    TravelTo(kHills);
    PlayUntil([] { return Logic().GetEnemyController("Ghost_1") && Logic().GetEnemyController("Enemy_1"); });
    EXPECT_LT(glm::distance(Logic().GetEnemyController("Ghost_1")->GetSceneObject().GetPosition(), Vec3(75, 0, 1)),
              0.5f);

    Push("leaveNpc", Npcs({{"Ghost_1", Table()}}));
    // Of these four, Ghost_4 alone may appear. Ghost_2 belongs to scene 9 instead of 2, Ghost_3
    // stands at x = 1e30, far out of reach, and Npc_Other has the role "func" and no position.
    Push("newNpc", Npcs({{"Ghost_2", Ghost(9, "72,0,2")},
                         {"Ghost_3", Ghost(2, "1e30,0,2")},
                         {"Npc_Other", Table{{"role", "func"}}},
                         {"Ghost_4", Ghost(2, "72,0,4")}}));
    PlayUntil([] { return Logic().GetEnemyController("Ghost_4"); });
    EXPECT_THAT(Logic().EnemyControllers(), ElementsAre(testing::Key("Bounty_Imp"), testing::Key("Enemy_1"),
                                                        testing::Key("Ghost_4"), testing::Key("Npc_Herder")));

    // The server's own list has the first ghost, and not the new one.
    SceneManager::Instance().OnEnteredForeground();
    PlayUntil([] { return Logic().GetEnemyController("Ghost_1") && !Logic().GetEnemyController("Ghost_4"); });
}

TEST_F(SceneFlowTest, NpcsThatComeAndLeaveBehindTheLoadingScreenCount) {
    SceneLogic::Transfer("mapview", Vec3(0), 0, kHills, Vec3(0), 0);
    // The name changes before the land is shown, which opens a gap in which pushes arrive behind
    // the loading screen. They have to change the NPCs that are about to appear.
    PlayUntil([] { return Logic().CurrentSceneName == kHills; });
    Push("leaveNpc", Npcs({{"Npc_Herder", Table()}, {"Ghost_1", Table()}}));
    Push("newNpc", Npcs({{"Ghost_4", Ghost(2, "72,0,4")}}));
    WaitForScene(kHills);
    PlayUntil([] { return Logic().GetEnemyController("Ghost_4") && Logic().GetEnemyController("Enemy_1"); });
    // Gives the two NPCs that left another second in which they could wrongly appear.
    user.Wait(1);
    EXPECT_FALSE(Logic().GetEnemyController("Npc_Herder"));
    EXPECT_FALSE(Logic().GetEnemyController("Ghost_1"));
}

TEST_F(SceneFlowTest, TheMonsterOfATaskStaysThoughTheServerDoesntKnowIt) {
    DataLookupsCache::Instance().SetCache("tasks", Table{{"4001", Table{{"task_type", 4}, {"state", "running"}}}});
    // The running task 4001 aims at Enemy_1 in kHills, which ties the monster to the task. Both
    // this table and the state cached above are needed for that.
    DeliverTables("Task", R"({"tasks": [{"task_id": "4001", "task_type": 4, "target_type": 8,
        "target_parameter_1": "Mainland_Hills", "target_parameter_2": "Enemy_1"}]})");
    TravelTo(kHills);
    PlayUntil([] { return Logic().GetEnemyController("Enemy_1") && Logic().GetEnemyController("Ghost_1"); });
    // The server's list for the land is empty, so by itself it would remove both the ghost and the
    // monster.
    game.Answer("/playstate/getPlayState",
                {{"playstate", Table{{"state", "MainLand"}}}, {"mainlands", Table{{"id", 2}, {"npc_list", Table()}}}});
    SceneManager::Instance().OnEnteredForeground();
    // The ghost's leaving shows that the new list has been applied. Before that, finding the
    // monster would prove nothing.
    PlayUntil([] { return !Logic().GetEnemyController("Ghost_1"); });
    EXPECT_TRUE(Logic().GetEnemyController("Enemy_1"));
}

TEST_F(SceneFlowTest, AFigureIsReachedByAClickFromAfar) {
    // The menu is still hidden here, so the search has to include inactive objects.
    const NpcColliderUI& functions = *World::Get().GetAll<NpcColliderUI>(Search::All).front();
    // Aims 0.9 units above the figure's position, so that the click meets its body and not the
    // ground.
    ClickWorld(Logic().GetEnemyController("Npc_Smith")->GetSceneObject().GetPosition() + Vec3(0, 0.9f, 0));
    PlayUntil([&] { return functions.GetSceneObject().IsActiveInTree(); });
}

TEST_F(SceneFlowTest, AnEnemyThatWasOutOfSightCanBeFoughtAgain) {
    TravelTo(kHills);
    PlayUntil([] { return Logic().GetEnemyController("Enemy_1"); });
    const Vec3 start = Hero().GetPosition();
    // 60 units are far enough for the enemy to be removed. On the way back it is spawned anew, and
    // the new one must be able to ask for a battle.
    Hero().SetPosition(start + Vec3(0, 0, 60));
    PlayUntil([] { return !Logic().GetEnemyController("Enemy_1"); });
    Hero().SetPosition(start);
    PlayUntil([] { return Logic().GetEnemyController("Enemy_1"); });
    Logic().NpcPathFinding(kHills, "Enemy_1");
    EXPECT_EQ(WaitForRequest(kHunt)["enemyGroup"].ToText(), R"(["Enemy_1"])");
}

TEST_F(SceneFlowTest, MeetingAnEnemyAsksForABattleOnceAndARefusalGivesTheSceneBack) {
    TravelTo(kHills);
    game.Fail(kHunt, "^Not enough vigor");
    PlayUntil([] { return Logic().GetEnemyController("Enemy_1"); });
    Logic().NpcPathFinding(kHills, "Enemy_1");
    const Table request = WaitForRequest(kHunt);
    EXPECT_EQ(request["enemyGroup"].ToText(), R"(["Enemy_1"])");
    // On a mainland this field carries the id of the land, which is 2 for kHills.
    EXPECT_EQ(request["campaignId"].ToText(), "2");
    EXPECT_EQ(ReadMessage(), "Not enough vigor");
    WaitForScene(kHills);
    // The hero still stands beside the enemy. In this second, a meeting that was counted again
    // would send another request.
    user.Wait(1);
    EXPECT_EQ(SceneLogic::BattleType(), eBattleType::None);
    EXPECT_THAT(game.TakePaths(), Not(Contains(kHunt)));

    // The first one is still in range.
    Logic().RegisterPlacementData(Table{{"npc_list", Table{{"Enemy_2", Table{{"role", "guard"}}}}}, {"pl", Table()}});
    // Enemy_2 is put right where the hero stands. The request must name it alone, because the
    // refused Enemy_1 may not join in again.
    Logic().SpawnNpc("Enemy_2", "MudImp", "guard", Hero().GetPosition(), Quat());
    EXPECT_EQ(WaitForRequest(kHunt)["enemyGroup"].ToText(), R"(["Enemy_2"])");
    ReadMessage();
}

// Replaces the links through which the game's flow talks to a battle, and writes down the ids
// shown and the results in their order.
class BattleFlowTest : public SceneFlowTest {
protected:
    struct Result {
        eCombatOutcome outcome;
        bool isFinished;
        // ElementsAre needs this to compare whole results.
        bool operator==(const Result&) const = default;
    };
    BattleFlowTest() {
        // What happens on the stage is the battle's own business.
        CombatLinks& links = GetCombatLinks();
        // The links keep `this`, so they may be called as long as the fixture lives. A battle
        // without an id is written down as 0.
        links.setCombatData = [this](const Table& data) { shown.push_back(QZ::Dot::Long("combat.combatId", data, 0)); };
        links.onCombatViewLoaded.Clear();
        // Takes the place of the result screen, so a test has to start the return to the scene
        // itself.
        links.showBattleResult = [this](eBattleType, eCombatOutcome outcome, bool isFinished) {
            results.push_back({outcome, isFinished});
        };
    }

    std::vector<int64_t> shown;
    std::vector<Result> results;
};

TEST_F(BattleFlowTest, AGrantedBattleBeginsWithItsPushAndEndsOnTheMainLand) {
    // This reply grants the battle without beginning it. The game counts as being in combat from
    // here on, but its state stays at the request until the push comes.
    game.Answer(kHunt, {{"playstate", Table{{"state", "Combat"}}}});
    Logic().RequestCombatTransition(eBattleType::HantBattle, {1, 0, 2.25f}, FromEuler(0, -90, 0), {});
    const Table request = WaitForRequest(kHunt);
    // The turn of -90 degrees goes out as -90 + 360 = 270.
    EXPECT_NEAR(request["dir"].ToNumber(), 270, 0.01);
    EXPECT_EQ(request["enemyGroup"].ToText(), "[]");
    PlayUntil(SceneLogicManager::isCombat);
    EXPECT_EQ(State(), RequestingCombatTransition);

    game.Push("SceneManager", "combatTransition", Battle(5'000'000'000));
    WaitForBattle();
    EXPECT_TRUE(SceneObject::FindInScene("DezEvAdezov"));
    // The win comes as the text "true". The push says nothing of a finished campaign, which
    // therefore counts as false.
    Push("campaignTransition", {{"combatId", 5'000'000'000}, {"isCombatWon", "true"}});
    EXPECT_THAT(results, ElementsAre(Result{eCombatOutcome::Win, false}));
    EXPECT_EQ(State(), SceneTransition);

    // The server gets a copy of the land's data, so that changes in the game's cache can't reach
    // into the scripted reply.
    game.Answer("/playstate/getPlayState", {{"playstate", Table{{"state", "MainLand"}}},
                                            {"mainlands", DataLookupsCache::CloneData(GetPlayerData()["mainlands"])}});
    ReturnToLand();
    EXPECT_THAT(Logic().EnemyControllers(), SizeIs(2)) << "the NPCs of the same scene are spawned again";
}

// While battle 1 runs, 2, 3 and 4 wait in the queue. The end of 2 takes it out of the queue
// without a result, since it isn't the battle on the stage. After the return, 3 is the oldest one
// left and starts, while 4 goes on waiting.
TEST_F(BattleFlowTest, BattlesPushedDuringABattleWaitInTheirOrderUnlessTheyEndUnseen) {
    Push("combatTransition", Battle(1, "Combat_Cave"));
    WaitForBattle();
    for (const int id : {2, 3, 4}) Push("combatTransition", Battle(id));
    Push("campaignTransition", {{"combatId", 2}});
    EXPECT_THAT(results, IsEmpty());
    MainLandLogic::GetInstance().RequestCombatResumeToScene();
    PlayUntil([&] { return shown.size() == 2; });
    WaitForBattle();
    EXPECT_THAT(shown, ElementsAre(1, 3));
}

// The reply grants the battle, but no push follows. The wait has to end by itself with two errors:
// first the timeout, then the message that ends the session.
TEST_F(BattleFlowTest, AGrantedBattleThatNeverBeginsEndsTheSessionWithAMessage) {
    game.Answer(kHunt, Table());
    SceneScreens::ShowLoading();
    Logic().RequestCombatTransition(eBattleType::HantBattle, Vec3(0), Quat(), {});
    PlayUntil([] { return Hub::Instance().State() != HubState::Connected; });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("loading timedout"), HasSubstr("could not be loaded")));
}

TEST_F(BattleFlowTest, ARefusalBehindTheLoadingScreenWaitsForThePlayer) {
    game.Fail(kHunt, "^Not enough vigor");
    SceneScreens::ShowLoading();
    Logic().RequestCombatTransition(eBattleType::HantBattle, Vec3(0), Quat(), {});
    PlayUntil([this] { return stack.IsAsking(); });
    // Sixty frames of one second each: a minute passes with the box open, and no timeout may end
    // the session meanwhile.
    RunFrames(60, 1);
    EXPECT_EQ(ReadMessage(), "Not enough vigor");
    WaitForScene(kHarbour);
}

// The resume is refused, yet the play state still says "Combat". So the game has to keep waiting
// behind the loading screen, and the push that comes later still starts the battle.
TEST_F(BattleFlowTest, ALatePushWinsOverARefusedResume) {
    game.Fail("/combat/resume", "^Please wait");
    game.Answer("/playstate/getPlayState", {{"playstate", Table{{"state", "Combat"}}}});
    SceneScreens::ShowLoading();
    Logic().RequestResumeCombat(5);
    EXPECT_EQ(ReadMessage(), "Please wait");
    WaitForRequest("/playstate/getPlayState");
    // Lets the reply with the play state arrive first, so that the push really is the later of the
    // two.
    PlayUntil(practice::GameServer::IsIdle);
    Push("combatTransition", Battle(5));
    WaitForBattle();
}

TEST_F(BattleFlowTest, ABattleThatWasAnnouncedToALostConnectionIsEntered) {
    // Has the form of a push: who receives it, which message it is, and its payload.
    const Table announcement{{"component", "SceneManager"}, {"message", "combatTransition"}, {"payload", Battle(7)}};
    game.Answer("/playstate/getPlayState",
                {{"playstate", Table{{"state", "Combat"}, {"Combat", Table{{"combat_id", 7}}}}}});
    // Pushes can also travel inside a reply, under "@async". That is how the battle is announced
    // again after the first announcement was lost.
    game.Answer("/combat/resume", {{"@async", List{announcement}}});
    // Once the connection is back, the game asks for the play state, finds battle 7 in it and
    // resumes that battle.
    game.Stop();
    RunFramesUntil([] { return !PushManager::Instance().IsConnected(); });
    game.Start();
    WaitForBattle();
    EXPECT_THAT(shown, ElementsAre(7));
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Lost connection")));
}

TEST_F(BattleFlowTest, ABattleThatIsOverIsLeftThoughItsExitIsRefused) {
    // Without the caret this is a code for the game and not a text for the player, so the test has
    // no box to close.
    game.Fail("/combat/resume", "combatOver");
    // The refused exit is written to the errors, but it must not keep the player in a battle that
    // is over.
    game.Fail("/combat/exit", "^Nobody is there");
    SceneScreens::ShowLoading();
    Logic().RequestResumeCombat(5'000'000'000);
    EXPECT_EQ(WaitForRequest("/combat/exit")["combat_id"].ToText(), "5000000000");
    WaitForScene(kHarbour);
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Nobody is there")));
}

TEST_F(BattleFlowTest, ABattleThatIsOverEndsTheSessionIfTheServerNamesNoScene) {
    game.Fail("/combat/resume", "combatOver");
    // The battle is over and the server doesn't say where the player is, so no scene is left to
    // show.
    game.Fail("/playstate/getPlayState", "^Please wait");
    SceneScreens::ShowLoading();
    Logic().RequestResumeCombat(5);
    EXPECT_EQ(ReadMessage(), "Please wait");
    PlayUntil([] { return Hub::Instance().State() != HubState::Connected; });
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("could not be loaded")));
}

TEST_F(BattleFlowTest, AMissingStageEndsTheSessionWithAMessage) {
    Push("combatTransition", Battle(1, "Lost"));
    // Waits for the loading screen to go as well, since it would cover the message.
    PlayUntil([&] { return Hub::Instance().State() != HubState::Connected && !stack.IsLoadingScreenUp(); });
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("could not be loaded")));
}

TEST_F(BattleFlowTest, ABattleThatEndsWhileItsStageLoadsLeadsBackToo) {
    EnterDungeon();
    Push("combatTransition", Battle(1));
    // In this state the stage is still loading, so the end of the battle arrives before its
    // beginning is shown.
    PlayUntil([] { return State() == CombatTransition; });
    Push("campaignTransition", {{"combatId", 1}, {"isCombatWon", "true"}});
    // The early end doesn't cut the loading short: the battle's view still comes up, and the way
    // back starts from there.
    WaitForBattle();
    Logic().ContinueLastScene(GetPlayerData()["campaigns"]);
    WaitForScene("Alliance_1");
}

TEST_F(BattleFlowTest, ARefusedNextBattleLeadsBackToTheLand) {
    // Brings a first battle to the stage, then asks for the next one. The type decides which
    // request that is, and its path is made to fail.
    const auto goOn = [&](eBattleType type, const std::string& path) {
        Push("combatTransition", Battle(1));
        WaitForBattle();
        SceneLogic::BattleType() = type;
        game.Fail(path, "^Too tired");
        SceneLogic::GoToQuickCombatView();
    };
    goOn(eBattleType::FastCampaignBattle, "/combat/startFirstCombat");
    EXPECT_EQ(ReadMessage(), "Too tired");
    WaitForScene(kHarbour);
    // The first refusal is read in its box before the land comes back; this one leads back without
    // a click.
    goOn(eBattleType::InfiniteChallenge, "/infinitechallenge/startChallenge");
    WaitForScene(kHarbour);
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Too tired")));
}

TEST_F(BattleFlowTest, AReplyThatThePushHasOvertakenUndoesNothing) {
    Push("combatTransition", Battle(1));
    WaitForBattle();
    for (const bool isGranted : {true, false}) {
        // Calls the handler by hand, because the push has already started the battle. Neither a
        // late grant nor a late refusal may move the state away from the running battle.
        QZ::Lumox::Response late;
        late.sucessful = isGranted;
        late.result = Table();
        MainLandLogic::GetInstance().OnRequestCombatTransition(late);
        EXPECT_EQ(State(), CombatLoop);
    }
}

TEST_F(BattleFlowTest, AMalformedOutcomeIsALossAndABuffWithoutALotteryGoesToTheRating) {
    // The empty tables contain no lottery, although the player's data names a spin.
    DeliverTables("Alliance", "{}");
    DataLookupsCache::Instance().CacheData("combat.buff.spinId", 5);
    // "maybe" is neither true nor false. It is told as an error and counts as a loss, so the
    // player still gets a result.
    Push("campaignTransition", {{"isCombatWon", "maybe"}});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("isWon")));
    // With a spin but no lottery for it, the win is reported as finished, although the push says
    // "false".
    Push("campaignTransition", {{"isCombatWon", true}, {"isCampaignFinished", "false"}});
    EXPECT_THAT(results, ElementsAre(Result{eCombatOutcome::Lose, false}, Result{eCombatOutcome::Win, true}));
    // The spin is used up and reset to 0. The default of -1 would show if the entry were missing
    // instead.
    EXPECT_EQ(QZ::Dot::Integer("combat.buff.spinId", GetPlayerData(), -1), 0);
}

// With no battle in the queue, "idle" gives up after 5 seconds, within the 6.5 waited. "last"
// takes the place of "replaced", which reports false at once. Battle 7 then arrives but may start
// after 3 seconds at the earliest, so at 2.5 nothing new is reported. When it starts, "last"
// reports true.
TEST_F(BattleFlowTest, ADelayedWaitReportsOnce) {
    std::vector<std::string> reports;
    const auto wait = [&](const std::string& name) {
        // Set before the wait begins, so that a pushed battle goes to the queue instead of
        // starting at once.
        SceneLogic::SceneState() = DelayCombatTransition;
        Logic().DoDelayCombatTransition(3, 5,
                                        [&, name](bool started) { reports.push_back(name + ToText(int(started))); });
    };
    wait("idle");
    user.Wait(6.5f);
    wait("replaced");
    wait("last");
    Push("combatTransition", Battle(7));
    user.Wait(2.5f);
    EXPECT_THAT(reports, ElementsAre("idle0", "replaced0"));
    WaitForBattle();
    EXPECT_THAT(reports, ElementsAre("idle0", "replaced0", "last1"));
}

TEST_F(BattleFlowTest, TheAutomaticWalkOfACampaignGoesOnAfterEachBattle) {
    constexpr char kFight[] = "/allianceCampaign/requestPvECombatTransition";
    game.Answer(kFight, Table());
    EnterDungeon();
    Picture("Campaign");
    user.Click("CampaignHud/AutoPathButton");
    PlayUntil(DialoguePlayUtil::State);
    DialoguePlayUtil::FinishDialogue();
    const Table request = WaitForRequest(kFight);
    EXPECT_EQ(request["enemyGroup"].ToText(), R"(["Enemy_1"])");
    PlayUntil([] { return Logic().EnemyControllers().empty(); });
    Push("combatTransition", Battle(1));
    WaitForBattle();
    Push("campaignTransition", {{"isCombatWon", "true"}});

    auto& data = DataLookupsCache::Instance();
    // Does what the server would do after the win: the beaten enemy is gone, and the hero stands
    // where the fight was.
    data.SetCache("campaigns.npc_list.Enemy_1", {});
    data.CacheData("campaigns.pl.1.pos", "(0,0,-4)");
    Logic().ContinueLastScene(GetPlayerData()["campaigns"]);
    // The walk was switched on once, before the first battle, and has to go on without another
    // click until it meets the next enemy.
    EXPECT_EQ(WaitForRequest(kFight)["enemyGroup"].ToText(), R"(["Boss_1"])") << "past the dialogue, which was played";
}

TEST_F(SceneFlowTest, ACampaignIsCreatedEnteredAndLeftByItsButton) {
    auto& campaign = CampaignLogic::GetInstance();
    // Without a scene for the name, the game refuses and stays in the running land.
    campaign.RequestCreateCampaign("Nowhere");
    EXPECT_EQ(ReadMessage(), "This campaign has no scene");
    EXPECT_EQ(State(), SceneLoop);

    campaign.RequestCreateCampaign("Campaign_1_1");
    // Entering follows the creation by itself, without another call from the test.
    EXPECT_EQ(WaitForRequest("/scenes/campaign/enterCampaign")["campaignId"].ToText(), "21");
    WaitForScene("Campaign_1_1");
    user.Wait(1);
    user.Click("CampaignHud/ExtBtn");
    // The button asks first, so the question needs a moment to open before it can be confirmed.
    user.Wait(0.5f);
    user.Click("OK");
    EXPECT_EQ(WaitForRequest("/allianceCampaign/leaveCampaign")["campaignId"].ToText(), "21");
    WaitForScene(kHarbour);
}

TEST_F(SceneFlowTest, ASlowDeviceDrawsTheSameStageInFewerPixels) {
    // Lets the picture come to rest, since two screenshots of it are compared.
    user.Wait(2);
    const Colour sharp = TakeScreenshot()->GetPixel(60, 100);
    setDesignContentScale(1334, 750);
    EXPECT_FALSE(GetStageResolution()) << "the design is wider than this screen";
    setDesignContentScale(180, 320);
    const Colour stretched = TakeScreenshot()->GetPixel(60, 100);
    // Stretching mixes neighbouring pixels, so the colours may differ a little.
    EXPECT_NEAR(stretched.r, sharp.r, 0.05);
    EXPECT_NEAR(stretched.g, sharp.g, 0.05);

    // Clears the resolution of the part above, so that the widths below come from the new screen
    // alone.
    GetStageResolution().reset();
    GetScreenSize() = {2340, 1080};
    // The design's height of 750 on this screen gives 750 * 2340 / 1080 = 1625 in width. Repeated
    // calls with the same design switch between 1624 and 1625, so each result differs from the one
    // before.
    for (const int width : {1624, 1625, 1624}) {
        setDesignContentScale(1334, 750);
        EXPECT_EQ(GetStageResolution()->width, width);
        EXPECT_EQ(GetStageResolution()->height, 750);
    }
}

TEST_F(SceneFlowTest, APatrolWalksBackAndForth) {
    auto& patrol = Logic().GetEnemyController("Npc_Elder")->GetSceneObject().Add<PatrolController>();
    patrol.m_PatrolPoints = {{-3.6f, 0, -0.5f}, {-3, 0, 4}, {3, 0, 3}};
    patrol.StartMove();
    // The patrol starts at point 0 and turns at point 2, so it passes the middle one again on the
    // way back.
    for (const int point : {1, 2, 1, 0})
        PlayUntil(
            [&] { return glm::distance(patrol.GetSceneObject().GetPosition(), patrol.m_PatrolPoints[point]) < 1; });
}

// A new player's first battle is refused, which leaves the game without a scene to return to. It
// has to ask the server for the play state and go where the reply says.
TEST_F(FlowTest, ANewPlayerWhoseFirstBattleIsRefusedGetsWhereTheServerSays) {
    const Value land = GetPlayerData()["mainlands"];
    DataLookupsCache::Instance().CacheData("playstate", Table{{"state", "init"}});
    game.Fail("/combat/startFirstCombat", "^The gate is shut");
    game.Answer("/playstate/getPlayState", {{"playstate", Table{{"state", "MainLand"}}}, {"mainlands", land}});
    BeginGame();
    MessageDialog& box = *World::Get().GetAll<MessageDialog>(Search::All).front();
    PlayUntil([&] { return box.IsOpen(); });
    box.OnOKButtonClick();
    WaitForScene(kHarbour);
}

TEST_F(FlowTest, AScreenThatOpensDuringTheFirstLoadLiesOverTheHud) {
    BeginGame();
    // Three frames are enough to begin the load but not to finish it, so the screen opens before
    // the HUD is there.
    RunFrames(3, kFrame);
    GlobalMenuManager::Instance()->Open("WorldBossRules");
    WaitForScene(kHarbour);
    PlayUntil([] { return FindShownView("WorldBossRules"); });
    user.Wait(1);
    AddToGallery("FirstLoad", ui.GetSceneObject());
    const auto* rules = FindShownView("WorldBossRules")->Get<UIController>();
    EXPECT_TRUE(stack.IsTop(*rules));
}

TEST_F(FlowTest, AChallengeThatTheLoginFindsComesFirstAndLeadsToTheLand) {
    const Table challenge{{"VKlevel", 3}};
    DataLookupsCache::Instance().CacheData("playstate", Table{{"state", "VKCampaign"}, {"VKCampaign", challenge}});
    game.Answer("/orvikchallengecampaign/leaveChapter", {{"playstate", Table{{"state", "MainLand"}}}});
    BeginGame();
    // The view can be ready behind the loading screen, so the test waits until that is gone too
    // before it acts.
    PlayUntil([&] { return FindShownView("ZVChallengeLevelView") && !stack.IsLoadingScreenUp(); });
    constexpr int kLeaveWithRewards = 1;
    FindShownView("ZVChallengeLevelView")
        ->Get<ChallengeLevelHudController>()
        ->OnPortalSelectBtnClick(kLeaveWithRewards);
    WaitForScene(kHarbour);
}

TEST_F(FlowTest, TasksMarkTheirNpcs) {
    const Table running{{"state", "running"}};
    // Task 1001 puts its mark on Npc_Smith; 1002 must not replace it.
    DataLookupsCache::Instance().SetCache("tasks", Table{{"1001", running}, {"1002", Table{{"state", "acceptable"}}}});
    BeginGame();
    WaitForScene(kHarbour);
    const auto* mark = Logic().GetEnemyController("Npc_Smith")->GetSceneObject().GetBelow<NpcTaskDataLookup>();
    ASSERT_NE(mark, nullptr);
    // Assigns the marks a second time from the same tasks, which must change nothing.
    Logic().SpawnTasks();
    EXPECT_EQ(mark->DefaultDataID(), "tasks.1001") << "a daily task leaves the mark alone";
    DataLookupsCache::Instance().CacheData("tasks.1005", Table{{"state", "acceptable"}});
    // Checked without playing a frame: the change in the cache has to reach the mark within the
    // call.
    EXPECT_EQ(mark->DefaultDataID(), "tasks.1005");
}

struct Start {
    // Becomes part of the test's name, so it must be unique and made of letters, digits and
    // underscores.
    const char* name;
    // Laid over the data the fixture already has, so a case names just what differs. A null takes
    // an entry away.
    const char* playerData;
    /// The request that goes out, the view that is shown, or "" if the session ends with a message.
    std::string expected;
};
class StartTest : public FlowTest, public WithParamInterface<Start> {};

TEST_P(StartTest, ThePlayStateChoosesWhatComesFirst) {
    DataLookupsCache::Instance().CacheData(QZ::JSON::Parse(GetParam().playerData));
    const std::string& expected = GetParam().expected;
    // Without a scripted reply, the request itself might fail and add errors that this test
    // doesn't expect.
    if (expected.starts_with('/')) game.Answer(expected, Table());
    BeginGame();
    if (expected.starts_with('/')) {
        bool hasAsked = false;
        // Each look empties the list of paths, so `|=` keeps a hit from an earlier frame.
        PlayUntil([&] { return (hasAsked |= Matches(Contains(expected))(game.TakePaths())); });
    } else if (!expected.empty()) {
        WaitForView(expected);
    } else {
        PlayUntil([] { return Hub::Instance().State() != HubState::Connected; });
        EXPECT_THAT(TakeErrors(), Contains(HasSubstr("could not be loaded")));
    }
}

// The cases that end with a message each lack something the start needs: the battle's id, the
// land's data, a level's name or the level itself. The last one names a level outside of the
// folder, which has to be refused like a missing one.
const Start kStarts[] = {
    {"NoPlayState", R"({"playstate": null})", "CityView"},
    {"NewPlayer", R"({"playstate": {"state": "init"}})", "/combat/startFirstCombat"},
    {"InABattle", R"({"playstate": {"state": "Combat", "Combat": {"combat_id": 8}}})", "/combat/resume"},
    {"InANamelessBattle", R"({"playstate": {"state": "Combat"}})", ""},
    {"NoSession", R"({"mainlands": null})", ""},
    {"NoLevelName", R"({"mainlands": {"map_name": ""}})", ""},
    {"MissingLevel", R"({"playstate": {"state": "Campaign"}, "campaigns": {"map_name": "Lost"}})", ""},
    {"LevelOutsideOfTheFolder",
     R"({"playstate": {"state": "Campaign"}, "campaigns": {"map_name": "../Streaming/Ruins"}})", ""},
};
INSTANTIATE_TEST_SUITE_P(All, StartTest, ValuesIn(kStarts), [](const auto& start) { return start.param.name; });

}  // namespace
}  // namespace game
