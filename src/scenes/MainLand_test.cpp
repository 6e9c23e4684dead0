/*
 * Plays the lands, the city, the dungeons and their screens against a practice server, and checks
 * what the data, the world and the HUD show afterwards. The tours at the top open single screens.
 * The tests of LandTest share helpers that enter a place, tap an NPC or finish a battle. A test
 * sets a reply with Answer or Fail before the step that sends the request, then acts by user input
 * or a direct call, and lets PlayUntil run the game until the result shows. Where nothing may
 * happen, a fixed number of frames runs before the check.
 */
#include "characters/cameras/CityCamera.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerManager.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/looks/AvatarComponent.h"
#include "characters/looks/DynamicVisibilityComponent.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Format.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/alliance/AllianceUtil.h"
#include "features/battle/BattleResultScreenController.h"
#include "features/hud/MainMenuController.h"
#include "gamedata/PlayerData.h"
#include "gamedata/testing/DeliverTables.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/CampaignLogic.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/UIControllerBase.h"
#include "scenes/boss/UIWorldBoss.h"
#include "scenes/city/CityBuilding.h"
#include "scenes/city/CityViewController.h"
#include "scenes/city/CityViewHudController.h"
#include "scenes/city/CityViewLogic.h"
#include "scenes/city/MarketDeal.h"
#include "scenes/city/screens/BuildingMenus.h"
#include "scenes/city/screens/MarketController.h"
#include "scenes/city/screens/PvpMenuController.h"
#include "scenes/maps/MiniMapController.h"
#include "scenes/npcs/NpcFunctionMenus.h"
#include "scenes/npcs/NpcFunctions.h"
#include "scenes/players/PlayerManagerForFilter.h"
#include "scenes/streaming/HudLoadManager.h"
#include "scenes/testing/BattleTest.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Gallery.h"
#include "ui/testing/ScreenCheck.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TOUR(MapView) {
    for (const char* place : {"Harbour", "Hills", "Volcano", "Ruins", "City"}) Spare(place);
    Open("MapView");
}
TOUR(MiniMapView) {
    Open("MiniMapView");
}
TOUR(WorldBossRules) {
    Open("WorldBossRules");
}
TOUR(WorldBossRevive) {
    // The time is set before the screen opens and lies 600 seconds ahead, so the screen starts
    // with a wait that isn't over.
    DataLookupsCache::Instance().CacheData("world_boss.rt", Time::Now() + 600);
    Open("WorldBossRevive");
}
TOUR(NpcFuncMenu) {
    Open(
        "NpcFuncMenu",
        Table{{"npc", "Npc_Elder"}, {"scene", "Mainland_Harbour"}, {"task", Table{{"taskName", "A Word of Welcome"}}}});
}
TOUR(MarketView) {
    Open("MarketView"), Press("OnAddBtnClick1");
}
TOUR(PortView) {
    // Names the buttons of four rows, from Challenger0/plunderButton to Challenger3/plunderButton.
    for (int row = 0; row < 4; ++row) Spare(Format("Challenger{0}/plunderButton", row));
    Open("PortView");
}

// Takes the first object of this type, hidden ones included: tests use it to ask whether a closed
// menu is inactive. There must be at least one, and where several exist the caller gets the first.
template <class T>
static T& FindOne() {
    return *World::Get().GetAll<T>(Search::All).at(0);
}

// A path that is missing gives -1, so it can't be mistaken for an amount that has dropped to 0.
static int32_t ReadData(const std::string& path) {
    return Dot::Integer(path, GetPlayerData(), -1);
}

// The steps that several tests share. They wait for a view or a scene where the change takes time,
// so a test can go on with the next step at once.
class LandTest : public BattleTest {
protected:
    static void Picture(const std::string& name) { AddToGallery(name, FindOne<UIStack>().GetSceneObject()); }
    // Waits for the box before pressing OK, so it can be called right after the step that causes
    // the message. The wait is also the check that the player is told.
    void CloseMessageBox() {
        MessageDialog& box = FindOne<MessageDialog>();
        PlayUntil([&] { return box.IsOpen(); });
        box.OnOKButtonClick();
    }
    void EnterCity() {
        MainMenuController::Instance()->GetSceneObject().Get<UIControllerBase>()->ToCityScreen();
        WaitForView("CityView");
        // The view's name changes before its screen has settled, so some frames pass before a test
        // taps or measures something.
        RunFrames(20, kFrame);
    }
    void EnterCampaign() {
        CampaignLogic::GetInstance().RequestCreateCampaign("Campaign_1_1");
        WaitForScene("Campaign_1_1");
    }
    /// Taps an NPC that the hero stands next to.
    static void Meet(const std::string& npc) {
        // Raises the event itself, without a touch on the screen. The NPC must have spawned
        // already, as the controller is used unchecked; tests wait for it first.
        EventManager::Raise(
            OnInteractEvent{.player = &Hero(), .interactable = &Logic().GetEnemyController(npc)->GetSceneObject()});
    }
    /// Plays the battle that has been asked for, and leaves its result.
    static void FightAndReturn() {
        // The driver is asked only once the receiver exists, and the fight begins only after the
        // opening effect has played.
        PlayUntil([] { return ZVCombatEventReceiver::Instance() && Driver().BattleStartFXPlayed; });
        FightToTheEnd();
        BattleResultScreenController::LeaveResultScreen();
        // Waits just until the battle's view is gone. Which view or scene follows is for the
        // caller to wait for.
        PlayUntil([] { return GetView() != "CombatView"; });
    }
};

TEST_F(LandTest, TheMiningMenuAndTheHeroesHudLeadToEachOther) {
    user.Click("Heroes");
    // The old menu must be gone as well as the new views shown: during the switch both could be
    // found.
    PlayUntil(
        [] { return FindShownView("MainMenu") && FindShownView("ZVMainMenuHud") && !FindShownView("JQMainMenu"); });
    RunFrames(20, kFrame);
    user.Click("Portrait");
    RunFrames(20, kFrame);
    Picture("Heroes");
    user.Click("OnMoreBtnClick");
    RunFrames(20, kFrame);
    Picture("HeroesMore");
    user.Click("ToMine");
    PlayUntil([] { return FindShownView("JQMainMenu") && !FindShownView("MainMenu"); });
}

TEST_F(LandTest, AHouseThatHidesTheHeroFades) {
    const auto isHouseFaded = [] {
        return std::ranges::any_of(World::Get().GetAll<DynamicVisibilityComponent>(), [](const auto* obstacle) {
            // The parameter is declared auto, so the compiler needs the word template to read
            // Get<Renderer> as a call.
            const auto* renderer = obstacle->GetSceneObject().template Get<Renderer>();
            return obstacle->GetName() == "House" && renderer->sharedMaterials.at(0)->GetColour().a < 0.5;
        });
    };
    // Checked before the hero moves, so the fading that follows must come from the new position.
    EXPECT_FALSE(isHouseFaded());
    Hero().SetPosition({8.5, 0, 5});
    PlayUntil(isHouseFaded);
}

TEST_F(LandTest, ThePlayersFigureWearsTheLeadHerosGearInEachLand) {
    // Asks for the hero anew at each call, because a transfer creates another figure, and checks
    // each step for null, because avatar and weapon may not be there yet.
    const auto isArmed = [] {
        const auto* avatar = Hero().GetBelow<AvatarComponent>();
        const auto* weapon = avatar ? avatar->GetPartition("Weapon") : nullptr;
        return weapon && weapon->AssetName == "SteelSabre_Model_Weapon";
    };
    // The gear is awaited in the first land too, so that the second wait tests the transfer and
    // not a slow first load.
    PlayUntil(isArmed);
    SceneLogic::Transfer("mapview", Vec3(0), 90, "Mainland_Hills", Vec3(74, 0, 0), 90);
    WaitForScene("Mainland_Hills");
    PlayUntil(isArmed);
}

TEST_F(LandTest, AWaitingPlayerIsShownWhenAnotherLeaves) {
    // Players 11 and 31 fill the two places, so a third one has to wait.
    PlayerManagerForFilter::Instance().SetMaxManagedPlayer(2);
    PlayUntil([] { return PlayerManager::GetPlayerController(11) && PlayerManager::GetPlayerController(31); });
    const auto push = [&](const char* message, const char* uid, const Value& record) {
        game.Push("SceneManager", message,
                  Table{{"scenetype", "mainlands"}, {"mainlands", Table{{"pl", Table{{uid, record}}}}}});
    };
    push("newPlayer", "77", Table{{"un", "Pip"}, {"sid", 1}, {"pos", "(1,0,-6)"}});
    PlayUntil([] { return PlayerManagerForFilter::Instance().HasPlayer(77); });
    RunFrames(10, kFrame);
    // Player 77 is known to the filter by now but has no figure in the scene, since both places
    // are taken.
    EXPECT_FALSE(PlayerManager::GetPlayerController(77));

    // An empty record under the uid goes with the message that 11 has left; the free place must
    // then pass to 77.
    push("leavePlayer", "11", Value());
    PlayUntil([] { return PlayerManager::GetPlayerController(77) && !PlayerManager::GetPlayerController(11); });
    RunFrames(3, kFrame);
    // Sends 77 from x = 1 to x = 4. The check below allows 1 to either side, so a figure that
    // stayed at its start would fail it.
    DataLookupsCache::Instance().CacheData(
        Table{{"mainlands", Table{{"pl", Table{{"77", Table{{"dest", "(4,0,-6)"}, {"dest_ts", Time::Now()}}}}}}}});
    RunFrames(80, kFrame);
    Picture("OtherPlayers");
    EXPECT_NEAR(PlayerManager::GetPlayerController(77)->GetSceneObject().GetPosition().x, 4, 1);

    // A phone that was asleep has missed the pushes; the server's own list has Toran, and no Pip.
    SceneManager::Instance().OnEnteredForeground();
    // Both directions are checked: 11 has to come back although it was removed here, and 77 has to
    // go although no message said that it left.
    PlayUntil([] { return PlayerManager::GetPlayerController(11) && !PlayerManager::GetPlayerController(77); });
}

TEST_F(LandTest, AnNpcShowsItsFunctionsUntilThePlayerLeaves) {
    const auto isOffered = [] { return FindOne<NpcColliderUI>().GetSceneObject().IsActiveInTree(); };
    PlayUntil([] { return Logic().GetEnemyController("Npc_Smith") != nullptr; });
    SceneObject& smith = Logic().GetEnemyController("Npc_Smith")->GetSceneObject();
    // One unit from the smith is near enough for the offer; the six units used further down are
    // too far.
    Hero().SetPosition(smith.GetPosition() + Vec3(-1, 0, 0));
    EventManager::Raise(OnInteractEvent{.player = &Hero(), .interactable = &smith});
    RunFrames(5, kFrame);
    Picture("Smith");
    EXPECT_TRUE(isOffered());
    user.Strike(Key::Escape);
    EXPECT_FALSE(isOffered());
    // Closing by the back key must not block the NPC: a second tap offers the functions again.
    EventManager::Raise(OnInteractEvent{.player = &Hero(), .interactable = &smith});
    EXPECT_TRUE(isOffered());
    Hero().SetPosition(smith.GetPosition() + Vec3(-6, 0, 0));
    RunFrames(2, kFrame);
    EXPECT_FALSE(isOffered());

    // The arena has a picture of its own.
    FindOne<NpcColliderUI>().OnCollisionOpen(Table{{"npc", "Npc_Elder"}, {"scene", "Mainland_Harbour"}});
    RunFrames(2, kFrame);
    Picture("Arena");
    EXPECT_TRUE(FindOne<NpcColliderUI>().icons.at(0)->GetSceneObject().IsActiveInTree());
}

TEST_F(LandTest, ABountyIsHandedInAtTheSmith) {
    PlayUntil([] { return Logic().GetEnemyController("Npc_Smith") != nullptr; });
    // Marks the task as finished in the player's data, so that the smith has something to take in.
    DataLookupsCache::Instance().CacheData("tasks.4001.state", "finished");
    // The placeholder is filled with the task id of the request, so the reply completes the task
    // that was handed in. For task 4001 it sets tasks.4001.state to "completed".
    game.Answer("/kqrtasks/complete", {{"tasks", Table{{"${request.task_id}", Table{{"state", "completed"}}}}}});
    Hero().SetPosition(Logic().GetEnemyController("Npc_Smith")->GetSceneObject().GetPosition() + Vec3(-1, 0, 0));
    Meet("Npc_Smith");
    RunFrames(5, kFrame);
    user.Click("Touching/m_FuncObject/Func1");
    PlayUntil([] { return FindShownView("TaskChase") != nullptr; });
    // The panel is found before it is ready for a tap, hence the short wait.
    user.Wait(0.5f);
    user.Click("Panel/Task");
    PlayUntil([] { return Dot::String("tasks.4001.state", GetPlayerData(), "") == "completed"; });
}

TEST_F(LandTest, ADeliveredCartCantBeDeliveredAgain) {
    // Beside the joystick of their HUD.
    user.Click("Heroes");
    PlayUntil([] { return FindShownView("ZVMainMenuHud") != nullptr; });
    game.Push("AlliancesManager", "sync", JSON::Parse(R"({"escortAndRob": {"info": {"state": 2}, "transferDart": {
        "info": {"transferEndTs": 2000000000, "nextRefreshTs": 1}, "list": {"cart1": {"id": "cart1", "transferState": 1}}}}})"));
    // Waits for two independent things, the pushed cart data and the smith, because the offer
    // below needs both.
    PlayUntil([] { return NpcFunctions::IsCartUnderWay() && Logic().GetEnemyController("Npc_Smith"); });
    SceneObject& smith = Logic().GetEnemyController("Npc_Smith")->GetSceneObject();
    Hero().SetPosition(smith.GetPosition() + Vec3(-1, 0, 0));
    EventManager::Raise(OnInteractEvent{.player = &Hero(), .interactable = &smith});
    RunFrames(5, kFrame);
    // Kept as a reference, so that the same button is checked before and after the delivery. Its
    // index counts from 0, so this is the third function.
    const SceneObject& deliver = FindOne<NpcColliderUI>().listFunIconBtn.at(2)->GetSceneObject();
    EXPECT_TRUE(deliver.IsActiveInTree());
    user.Click("Touching/m_FuncObject/Func2");
    PlayUntil([] { return !NpcFunctions::IsCartUnderWay(); });
    RunFrames(5, kFrame);
    EXPECT_FALSE(deliver.IsActiveInTree());
}

TEST_F(LandTest, TheMapTakesNobodyAwayFromAnEscortedCart) {
    game.Push("AlliancesManager", "sync", JSON::Parse(R"({"escortAndRob": {"info": {"state": 2}}})"));
    // The push must have reached the player's data before the map opens, or the tap on Hills would
    // be an ordinary transfer.
    PlayUntil([] { return AllianceUtil::IsInTransferDart(); });
    GlobalMenuManager::Instance()->Open("MapView");
    PlayUntil([] { return FindShownView("MapView"); });
    RunFrames(30, kFrame);
    user.Click("Hills");
    // A refused transfer leaves nothing to wait for. The frames give a wrongly started one time to
    // show, and then both the open map and the scene's name are checked.
    RunFrames(30, kFrame);
    EXPECT_TRUE(FindShownView("MapView"));
    EXPECT_EQ(Logic().CurrentSceneName, "Mainland_Harbour");
}

TEST_F(LandTest, EnteringADungeonClosesTheScreensAndARobberysResultWaitsForTheMainMenu) {
    GlobalMenuManager::Instance()->Open("AllianceCopyHudUI");
    PlayUntil([] { return FindShownView("AllianceCopyHudUI"); });
    CampaignLogic::GetInstance().RequestEnterAllianceCampaign("Alliance_2", 2, {});
    WaitForScene("Alliance_2");
    // Opened in the land, the screen must not stay above the dungeon that replaces it.
    EXPECT_FALSE(FindShownView("AllianceCopyHudUI"));

    // Asked for inside the dungeon, the result must not show there. It is kept, and appears once
    // the player has quit.
    AllianceEscortUtil::OpenEscortResultHud(eDartResultType::RobFail);
    EXPECT_FALSE(FindShownView("ZVShowDartResultHud"));
    CampaignLogic::GetInstance().RequestQuitCampaign();
    PlayUntil([] { return FindShownView("ZVShowDartResultHud"); });
}

TEST_F(LandTest, TheWorldMapLeadsBackToTheLandThatThePlayerCameFrom) {
    MainMenuController::Instance()->GetSceneObject().Get<UIControllerBase>()->ToMapScreen();
    WaitForView("MapView");
    RunFrames(20, kFrame);
    // The first tap meets a refusal. The map must stay usable after the message, since the next
    // tap is made on the same screen.
    game.Fail("/scenes/mainland/transfer", "ID_SCENE_ENTER_FAILED");
    user.Click("Hills");
    CloseMessageBox();
    // Answers with a copy of the land data as it stands, which is still that of the harbour. The
    // second tap must therefore lead back into the land that the player came from.
    game.Answer("/scenes/mainland/transfer",
                {{"mainlands", DataLookupsCache::CloneData(GetPlayerData()["mainlands"])}});
    RunFrames(20, kFrame);
    user.Click("Harbour");
    WaitForScene("Mainland_Harbour");
}

TEST_F(LandTest, TheMinimapListsNpcsBeforePortalsAndWalksThere) {
    RunFrames(40, kFrame);
    GlobalMenuManager::Instance()->Open("MiniMapView");
    PlayUntil([] { return FindShownView("MiniMapView"); });
    RunFrames(10, kFrame);
    Picture("MiniMap");
    const auto& map = FindOne<MiniMapController>();
    // Converts a place to the map and back: z must return as -3, within 0.01, or taps on the map
    // would lead to the wrong spot.
    EXPECT_NEAR(map.TranslateMapToPos(map.TranslatePosToMap({4, 7, -3})).z, -3, 0.01);
    // The order of the list is tested through the walk: the entry at index 2 has to lead the hero
    // past x = 8.
    user.Click("m_GridScroll/2");
    PlayUntil([] { return Hero().GetPosition().x > 8; });
}

TEST_F(LandTest, ABoxIsOpenedOnTheServerAndLeavesTheScene) {
    EnterCampaign();
    PlayUntil([] { return Logic().GetEnemyController("Box_1") != nullptr; });
    // Read before the box is opened, because the check is on the gain of 1000 and not on a total.
    const int32_t gold = ReadData("res.gold.v");
    Hero().SetPosition({-4, 0, 7});
    // A fixed seed makes the draws that follow the same in each run.
    GetRandom() = Random(3);
    Logic().GetEnemyController("Box_1")->GetSceneObject().Get<InteractableComponent>()->Interact(&Hero());
    RunFrames(20, kFrame);
    Picture("Box");
    // The gold and the vanished box are awaited together, as the reply and the removal need not
    // fall into the same frame.
    PlayUntil([&] { return ReadData("res.gold.v") == gold + 1000 && !Logic().GetEnemyController("Box_1"); });
}

TEST_F(LandTest, ARefusedBoxIsToldAndCanBeOpenedLater) {
    EnterCampaign();
    PlayUntil([] { return Logic().GetEnemyController("Box_1") != nullptr; });
    const int32_t gold = ReadData("res.gold.v");
    Hero().SetPosition({-4, 0, 7});
    // Held as a Ref, which turns null when the box is destroyed. That is how the end of this test
    // sees that the box has gone.
    const Ref box = Logic().GetEnemyController("Box_1")->GetSceneObject().Get<InteractableComponent>();
    const auto open = [&] {
        GetRandom() = Random(3);
        box->Interact(&Hero());
    };
    game.Fail("/scenes/scene/openBox", "^It is locked");
    open();
    CloseMessageBox();
    // Also ends if the box has vanished, so that the assertion below reports that case clearly
    // instead of the wait running out.
    PlayUntil([&] { return !box || box->IsAlive(); });
    ASSERT_TRUE(box);
    // An empty answerer replaces the refusal set above, so the second attempt gets the practice
    // server's usual reply.
    game.Answer("/scenes/scene/openBox", practice::Answerer());
    open();
    PlayUntil([&] { return ReadData("res.gold.v") == gold + 1000 && !box; });
}

TEST_F(LandTest, AGhostIsGoneAfterItsDefeat) {
    SceneLogic::Transfer("mapview", Vec3(0), 90, "Mainland_Hills", Vec3(74, 0, 0), 90);
    WaitForScene("Mainland_Hills");
    PlayUntil([] { return Logic().GetEnemyController("Ghost_1") != nullptr; });
    Meet("Ghost_1");
    FightAndReturn();
    WaitForScene("Mainland_Hills");
    // Waits for another enemy of the land first. Before the spawning has run, the ghost would be
    // missing for the wrong reason.
    PlayUntil([] { return Logic().GetEnemyController("Enemy_1") != nullptr; });
    RunFrames(20, kFrame);
    EXPECT_FALSE(Logic().GetEnemyController("Ghost_1"));
}

TEST_F(LandTest, TheWorldBossCanBeAttackedOnlyInItsWindowAndWhileItLives) {
    // The activity is open on the days 0 to 6 and from 00:00 to 24:00, so the result doesn't
    // depend on when the test runs.
    DeliverTables("Event", R"({"special_activity": [{"id": 9003, "open_time": "0,1,2,3,4,5,6", "level": 20,
        "start_end_time": "[{\"b\": \"00:00\", \"s\": \"00:00\", \"e\": \"24:00\"}]"}]})");
    // In the harbour the boss's health bar is hidden; it must show only after the transfer.
    EXPECT_FALSE(UIWorldBoss::Instance()->m_BloodObject->IsActive());
    HudLoadManager::UseSubstitutes(true);
    SceneLogic::Transfer("mapview", Vec3(0), 90, "HuoShan", Vec3(73, 0, 4), 90);
    WaitForScene("HuoShan");
    PlayUntil([] { return Logic().GetEnemyController("Enemy_1") != nullptr; });
    RunFrames(30, kFrame);
    Picture("WorldBoss");
    EXPECT_TRUE(UIWorldBoss::Instance()->m_BloodObject->IsActive());
    Hero().SetPosition(Logic().GetEnemyController("Enemy_1")->GetSceneObject().GetPosition() + Vec3(1, 0, 0));
    RunFrames(10, kFrame);
    // SceneLoop means that the scene is still running and no battle has begun, although the hero
    // stands one unit from the boss.
    EXPECT_EQ(SceneLogic::SceneState(), eSceneState::SceneLoop) << "coming near is no attack";

    const int32_t health = ReadData("world_boss.blood.l");
    Meet("Enemy_1");
    FightAndReturn();
    // The battle has to count in two places: the boss has lost health, and one attempt is noted
    // for the activity.
    EXPECT_LT(ReadData("world_boss.blood.l"), health);
    EXPECT_EQ(ReadData("special_activity.9003.c_times"), 1);
    PlayUntil([] { return Logic().GetEnemyController("Enemy_1") != nullptr; });
    // A second attack straight after the first must bring up the revive screen instead of a
    // battle.
    Meet("Enemy_1");
    RunFrames(10, kFrame);
    EXPECT_TRUE(FindShownView("WorldBossRevive")) << testing::PrintToString(TakeFloatingTexts());
    // Drops the texts gathered so far, so that the check below sees just the one that the fallen
    // boss causes.
    TakeFloatingTexts();
    DataLookupsCache::Instance().CacheData("world_boss.blood.l", 0);
    Meet("Enemy_1");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("fallen")));
    // The table above has replaced the rows of the other activities, which the HUD asks for.
    EXPECT_THAT(TakeErrors(), testing::Each(testing::AnyOf(HasSubstr("SpecialActivityTemplate =null"),
                                                           HasSubstr("TimeLimitActivity contains nothing"))));
}

TEST_F(LandTest, AQuitIntoTheCityShowsTheCity) {
    EnterCampaign();
    // The reply names the city as the place to be, so quitting must lead there and not back to the
    // land.
    game.Answer("/allianceCampaign/leaveCampaign", {{"playstate", Table{{"state", "CityView"}}}});
    CampaignLogic::GetInstance().RequestQuitCampaign();
    WaitForView("CityView");
}

TEST_F(LandTest, ARefusedResumeIsToldAndLeadsBackToTheLand) {
    game.Fail("/combat/resume", "ID_SCENE_ENTER_FAILED");
    // Puts the loading screen up before the resume is asked for. The refusal must still show its
    // message and then bring the land back.
    SceneScreens::ShowLoading();
    Logic().RequestResumeCombat(5);
    CloseMessageBox();
    WaitForScene("Mainland_Harbour");
}

TEST_F(LandTest, TheCityCollectsAndUpgradesTheBuildingThatWasAskedFor) {
    EnterCity();
    Picture("City");
    const SceneObject& eye = Camera::GetMain()->GetSceneObject();
    // The camera's place and rotation are noted before a building is approached, to be compared
    // once the menu has closed.
    const Quat overview = eye.GetRotation();
    const Vec3 place = eye.GetPosition();
    EXPECT_EQ(CityViewLogic::GetInstance().EnemyControllers().size(), 4u);
    CityViewController& city = *CityViewController::Instance();
    const auto farm = city.GetBuilding(2)->buildingData();
    user.Click("m_GrainRes/resProductAni");
    PlayUntil([&] { return !farm->IsResProductNeedShow(); });
    EXPECT_EQ(ReadData("res.food.v"), 3200);

    GetInput().PressMouse(Vec2(Camera::GetMain()->WorldToScreen(city.GetBuilding(2)->GetSceneObject().GetPosition())));
    // One frame passes between press and release, so that the game sees the button held and then
    // let go, as in a tap.
    RunFrame(kFrame);
    GetInput().Release(Input::kMouse);
    RunFrames(5, kFrame);
    user.Click("iconsMenu/OnLevelUpBtnClick");
    RunFrames(40, kFrame);
    Picture("CityUpgrade");
    FindOne<BuildingLevelUpMenu>().OnLevelUpBtnClick();
    // Selects building 3 while the upgrade of building 2 is under way. The reply must go to the
    // building that was asked for: 2 rises to level 2, and 3 stays at 1.
    city.SetCurSlectBuilding(&city.GetBuilding(3)->GetSceneObject());
    PlayUntil([&] { return farm->nLevel == 2; });
    EXPECT_EQ(farm->nResProductSpeed, 2);
    EXPECT_EQ(city.GetBuilding(3)->buildingData()->nLevel, 1);

    PlayUntil([] { return FindShownView("MainMenu"); });
    // The camera is measured only after it has come to rest; on its way back it would be off the
    // overview.
    PlayUntil([] { return FindOne<CityCamera>().GetMotionState() == CityCamera::MotionState::Idle; });
    EXPECT_LT(Angle(eye.GetRotation(), overview), 1);
    EXPECT_LT(glm::distance(eye.GetPosition(), place), 0.1f);
    // Builds the list again from the player's data. The building is fetched anew, and its name
    // shows that the new level is in the data and not just in the old object.
    city.LoadBuildings();
    EXPECT_EQ(city.GetBuilding(2)->buildingData()->strName, "Farm Lv2");
    user.Click("ExitCityView");
    WaitForScene("Mainland_Harbour");
}

TEST_F(LandTest, ARefusedUpgradeIsToldAndCanBeRepeatedFromANewMenu) {
    EnterCity();
    CityViewController& city = *CityViewController::Instance();
    city.SetCurSlectBuilding(&city.GetBuilding(2)->GetSceneObject());
    const CityViewHudController& hud = FindOne<CityViewHudController>();
    hud.levelUpMenu->SetActive(true);
    auto& menu = *hud.levelUpMenu->Get<BuildingLevelUpMenu>();
    game.Fail("/buildings/upgrade", "^The builders are asleep");
    menu.OnLevelUpBtnClick();
    PlayUntil([&] { return stack.GetDialog().IsOpen() && FindOne<MessageDialog>().IsOpen(); });
    // The button is locked by the first press and isn't released by the refusal itself. Closing
    // the menu and opening it again must give a usable button.
    EXPECT_FALSE(menu.m_BuildingLevelupBtn->IsClickable());
    menu.OnCancelBtnClick();
    hud.levelUpMenu->SetActive(true);
    EXPECT_TRUE(menu.m_BuildingLevelupBtn->IsClickable());
}

TEST_F(LandTest, TheCityCameraApproachesTheBuildingThatWasOpenedLast) {
    EnterCity();
    CityViewController& city = *CityViewController::Instance();
    const CityCamera& camera = FindOne<CityCamera>();
    const auto approach = [&](int slot) {
        // The motion goes to the currently selected building, so the selection has to be set
        // first.
        city.SetCurSlectBuilding(&city.GetBuilding(slot)->GetSceneObject());
        city.EnterCurBuildingCameraMotion();
    };
    const auto getDistance = [&](int slot) {
        return glm::distance(camera.GetSceneObject().GetPosition(),
                             city.GetBuilding(slot)->GetSceneObject().GetPosition());
    };
    approach(2);
    // After only two frames the first approach is still running when the return and the second
    // approach are asked for.
    RunFrames(2, kFrame);
    city.EnterDefaultCameraMotion();
    approach(3);
    PlayUntil(
        [&] { return camera.GetMotionState() == CityCamera::MotionState::HangOn && getDistance(3) < getDistance(2); });
    // Gives the earlier motions time to end. None of them may pull the camera out of its final
    // state.
    RunFrames(20, kFrame);
    EXPECT_EQ(camera.GetMotionState(), CityCamera::MotionState::HangOn);
}

TEST_F(LandTest, TheMenuOfACityBuildingBehindTheMainMenuCanBeReached) {
    EnterCity();
    // Shifts the view so that the port lies behind the main menu, where its icons could be
    // covered.
    Camera::GetMain()->GetSceneObject().Move({0, 0, 8});
    CityBuilding& port = *CityViewController::Instance()->GetBuilding(5);
    port.OnMeshClick(port.GetSceneObject());
    RunFrames(2, kFrame);
    user.Click("iconsMenu/OnDetailsBtnClick");
    EXPECT_TRUE(FindOne<CityViewHudController>().detailsMenu->IsActiveInTree());
}

TEST_F(LandTest, TheBackKeyClosesTheMenusOfACityBuilding) {
    EnterCity();
    const auto tapFarm = [] {
        const SceneObject& farm = CityViewController::Instance()->GetBuilding(2)->GetSceneObject();
        GetInput().PressMouse(Vec2(Camera::GetMain()->WorldToScreen(farm.GetPosition())));
        RunFrame(kFrame);
        GetInput().Release(Input::kMouse);
        // The icons appear some frames after the tap, and the steps that follow need them.
        PlayUntil([] { return FindOne<CityViewIcons>().GetSceneObject().IsActiveInTree(); });
    };
    const SceneObject& icons = FindOne<CityViewHudController>().iconsMenu->GetSceneObject();
    tapFarm();
    user.Strike(Key::Escape);
    EXPECT_FALSE(icons.IsActive());
    EXPECT_FALSE(CityViewController::Instance()->CurSlectBuilding());

    for (const char* button : {"iconsMenu/OnDetailsBtnClick", "iconsMenu/OnLevelUpBtnClick"}) {
        SCOPED_TRACE(button);
        tapFarm();
        user.Click(button);
        PlayUntil([] { return !FindShownView("MainMenu"); });
        user.Strike(Key::Escape);
        PlayUntil([] { return FindShownView("MainMenu"); });
        // The next tap is aimed through the camera, so the camera must be at rest before the loop
        // goes on.
        PlayUntil([] { return FindOne<CityCamera>().GetMotionState() == CityCamera::MotionState::Idle; });
    }
}

TEST_F(LandTest, TheMarketTradesOnlyTheDealThatItShows) {
    GlobalMenuManager::Instance()->Open("MarketView");
    PlayUntil([] { return FindShownView("MarketView"); });
    RunFrames(5, kFrame);
    // Discards the requests made while the screen opened, so that what is taken later belongs to
    // the trade.
    game.TakeRequests();
    const int32_t food = ReadData("res.food.v");
    // Asks to sell 100 more than the player owns. A message appears, and the text stays for the
    // player to correct.
    user.Type("m_input1", ToText(food + 100));
    user.Click("OnSureBtnClick");
    CloseMessageBox();
    RunFrames(10, kFrame);
    EXPECT_EQ(FindOne<MarketController>().m_input1->GetValue(), ToText(food + 100));
    user.Type("m_input1", "6,00");
    user.Click("OnSureBtnClick");
    CloseMessageBox();

    // 650 is corrected to 600. This press shows the new deal but sends nothing, so the player
    // never trades an amount that wasn't on the screen.
    user.Type("m_input1", "650");
    user.Click("OnSureBtnClick");
    EXPECT_EQ(FindOne<MarketController>().m_input1->GetValue(), "600");
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    FindOne<MarketController>().OnSureBtnClick();
    // Pressed again before the reply has come: just one request may go out, and the food drops by
    // 600, not 1200.
    FindOne<MarketController>().OnSureBtnClick();
    PlayUntil([&] { return ReadData("res.food.v") == food - 600; });
    CloseMessageBox();
    RunFramesUntil(practice::GameServer::IsIdle);
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1u) << "a second press during the trade sends nothing";
    EXPECT_EQ(requests[0].data["foodNum"].ToText(), "600");
}

TEST_F(LandTest, EnterOnTheMarketsBuyTabLeavesGoldForTheTax) {
    GlobalMenuManager::Instance()->Open("MarketView");
    PlayUntil([] { return FindShownView("MarketView"); });
    RunFrames(5, kFrame);
    user.Click("OnToResTabPress");
    user.Type("m_input1", "999999999");
    // Enter cuts the huge number down to what the gold can pay, tax included. Without room for the
    // tax, the purchase below would not go through.
    user.Strike(Key::Return);
    game.TakeRequests();
    const int32_t food = ReadData("res.food.v");
    user.Click("OnSureBtnClick");
    PlayUntil([&] { return ReadData("res.food.v") > food; });
    CloseMessageBox();
}

TEST_F(LandTest, ARefusedRaidGivesThePortBackAndAGrantedOneLeadsIntoTheBattleAndBack) {
    GlobalMenuManager::Instance()->Open("MapView");
    PlayUntil([] { return FindShownView("MapView"); });
    RunFrames(30, kFrame);
    user.Click("City");
    WaitForView("CityView");
    GlobalMenuManager::Instance()->Open("PortView");
    PlayUntil([] { return FindShownView("PortView"); });
    RunFrames(5, kFrame);
    game.Fail("/buildings/startChallenge", "ID_SCENE_ENTER_FAILED");
    FindOne<PvpMenuController>().challengers[0]->OnPlunderButtonClick();
    // After the refusal two things must be undone: the loading screen, and the entry for the port
    // among the open menus.
    PlayUntil([&] { return !stack.IsLoadingScreenUp() && !GlobalMenuManager::IsContain("PortView"); });

    game.Answer("/buildings/startChallenge",
                {{"@battle", Table{{"name", "ShortWin"}, {"combatType", "CityRobBattle"}}}});
    // The second raid shows that coming back from the first one leaves the port ready for another.
    for (int raid = 0; raid < 2; ++raid) {
        SCOPED_TRACE(raid);
        FindOne<PvpMenuController>().challengers[1]->OnPlunderButtonClick();
        FightAndReturn();
        PlayUntil([&] { return GetView() == "CityView" && FindShownView("PortView") && !stack.IsLoadingScreenUp(); });
    }
}

TEST(MarketTerms, TheQuotaWaivesTaxOnBothTabs) {
    struct Case {
        bool isSelling;
        float currentTrade;
        int64_t gold;
    };
    // The tax on 200 at a rate of 5 is 10, and what is left of the quota is taken off it. With 120
    // of 100 traded nothing is left: 200 - 10 = 190. With 0 traded the whole tax is waived: 200.
    // Buying with 95 traded leaves 5 of quota, so the price is 200 + 5 = 205. With 95.5 traded the
    // tax is 5.5, and the fraction goes to the seller: 195.
    for (const Case& each : {Case{true, 95.5, 195}, {true, 120, 190}, {true, 0, 200}, {false, 95, 205}}) {
        const MarketTerms terms{.taxRate = 5, .tradeLimit = 100, .currentTrade = each.currentTrade};
        EXPECT_EQ(terms.ExchangeGold(each.isSelling, 200, 0).goldRealNum, each.gold) << each.currentTrade;
    }
    // 100 - 95.5 leaves 4.5, which is shown rounded down.
    EXPECT_EQ((MarketTerms{.tradeLimit = 100, .currentTrade = 95.5}.GetShownQuota()), 4);
    // A left side of 0 in the server's rate is read as 1.
    EXPECT_EQ(ExchangeData::Read(Table{{"foodToGold", List{0, -3}}}).foodToGold.left, 1);
}

}  // namespace game
