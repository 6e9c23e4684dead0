/*
 * Plays dungeons from entry to return against a practice server, whose answers the tests preset
 * and whose received requests they check. DungeonRunTest opens hero 7, switches game states
 * directly and waits for level starts. DungeonFightTest builds on it, completes the templates and
 * plays by touches instead. Time passes while a test runs frames or waits, so a test triggers
 * something, awaits its effect and then checks. Taking the requests also empties their list, which
 * is why tests do so just before the step they examine.
 */
#include "characters/control/PlayerManager.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/testing/WorldTest.h"
#include "content/assets/Assets.h"
#include "content/assets/Scenes.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/levels/GameStateDungeon.h"
#include "dungeon/levels/GameStateStartLocalDungeon.h"
#include "dungeon/levels/Leaderboards.h"
#include "dungeon/objects/FlippyComponent.h"
#include "dungeon/objects/RewardsComponent.h"
#include "dungeon/overworld/GameStateOverworld.h"
#include "dungeon/overworld/HeroBar.h"
#include "dungeon/overworld/OverworldInfoHandler.h"
#include "dungeon/quests/QuestManager.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/DungeonLeaderboardUI.h"
#include "dungeon/screens/DungeonReadyUI.h"
#include "dungeon/screens/DungeonSelectorUI.h"
#include "dungeon/screens/testing/DungeonHero.h"
#include "dungeon/services/PlayerManager.h"
#include "engine/graph/StateMachine.h"
#include "realtime/session/GameManager.h"
#include "service/Hub.h"
#include "shell/boot/GameScreens.h"
#include "shell/boot/GameStateManager.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using namespace testing;
using QZ::Lumox::eResponseCode;

/// A client that plays dungeons: with the manager of real-time games, and a hero.
class DungeonRunTest : public GameTest {
protected:
    DungeonRunTest() : GameTest(AllManagers()) {
        // The game's numbers, not those of the test data.
        GlobalBalanceData::Instance();
        // These assets include the level, the dungeon group and the quests that the tests name.
        AddAssetFolder("src/dungeon/testdata");
        QZ::Lumox::Hub::Instance().AddManager(QZ::Lumox::GameManager::StaticClass());
        ui.GetSceneObject().KeepAcrossLevels();
        // Changes the template before a level is entered, so that the heroes created from it can
        // carry loot.
        QZ::Assets::Load<SceneObject>("Player")->Add<InventoryComponent>();
        Open(7);
        // AwaitLevel resets and reads this count.
        EventManager::AddListener<LevelStartEvent>([this](auto&) { ++levelStarts; });
        // Drops the requests from opening the hero, so that a test finds just its own.
        game.TakeRequests();
    }

    // Returns after the server has answered. The callback writes to a local variable, which is
    // alive because the wait ends no sooner than the callback has run. The response code is
    // ignored, so a refusal ends the wait, too.
    static void Open(int32_t characterId) {
        bool isOpen = false;
        CharacterManager::Instance().OpenCharacter(characterId, false, [&](eResponseCode) { isOpen = true; });
        RunFramesUntil([&] { return isOpen; });
    }
    // Requests the start and returns. Follow it with AwaitLevel, or with a wait for the error
    // message if the start is to fail.
    void Enter(const std::string& dungeon) {
        states.SetGameState<GameStateStartLocalDungeon>([&](GameStateStartLocalDungeon& start) {
            start.Dungeon = DungeonGroupCatalog::GetDungeonModel("OldKeep", dungeon);
        });
    }
    // Call this right after the change of state, before frames run: a level start that came
    // earlier is wiped by the reset. The state alone wouldn't do, since a test may enter the
    // overworld from the overworld, where the state matches at once.
    void AwaitLevel(eGameState state) {
        levelStarts = 0;
        Await([&] { return levelStarts > 0 && states.State() == state; });
    }
    // Goes back one step on the UI stack and gives the window a second to disappear, since it
    // would otherwise be in the way of touches.
    void CloseNews() {
        UIStack::Instance()->BackStack();
        user.Wait(1);
    }
    /// Ends the run, and presses the button of the window that shows how it went.
    template <class Window>
    void FinishRun(void (Window::*button)()) {
        // The callback refers to this local variable, so it has to be called before the function
        // returns. The last check makes sure of that.
        std::optional<eResponseCode> answer;
        states.GetGameState<GameStateDungeon>()->ShowSuccessDialogue([&](eResponseCode code) { answer = code; });
        Await([] { return !World::Get().GetAll<Window>().empty(); });
        user.Wait(1);
        // The window must hold back the answer until its button is pressed.
        EXPECT_FALSE(answer);
        (World::Get().GetAll<Window>().front()->*button)();
        // No frame runs after the press, so the button has to answer within its own call.
        EXPECT_EQ(answer, eResponseCode::Success);
    }
    /// Game time passes faster than the server's replies take.
    static void Await(const Delegate<bool()>& condition) {
        // Each check first runs a frame of 0.05 seconds, so a wait for one second of game time
        // needs about 20 checks.
        RunFramesUntil([&] {
            RunFrame(0.05f);
            return condition();
        });
    }

    // As a member initializer this runs after the base class is set up and before the
    // constructor's body, which opens a hero.
    GameStateManager& states = SceneObject::Create("States").Add<GameStateManager>();
    int levelStarts = 0;
};

TEST_F(DungeonRunTest, LeadsThroughADungeonAndBackToItsEntrance) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    EXPECT_EQ(QZ::Assets::CurrentScene(), "DungeonTestLevel");
    // Belongs to this level. After the return the test asks for the local player again instead of
    // using this reference.
    SceneObject& hero = *PlayerManager::LocalPlayerGameObject();
    EXPECT_LT(GameUtils::GetDistXZ(hero.GetPosition(), {10, 0, 10}), 1);
    EXPECT_THAT(game.TakePaths(), Contains("/level/get"));

    // The enemies appear once the hero is near, so the test moves him there and waits for three.
    hero.SetPosition({30, 0, 22});
    Await([] { return EnemyManager::sEnemyControllers().size() == 3; });
    EXPECT_EQ(EnemyManager::sEnemyControllers().front()->Model()->GetName(), "Imp");

    // The two gains of 5 and 7 add up to the 12 that the player's gold must show after the return.
    EventManager::Raise(OnGoldGainedEvent(&hero, 5));
    EventManager::Raise(OnGoldGainedEvent(&hero, 7));
    // With true the run is reported as completed, which the requests below confirm.
    states.GetGameState<GameStateDungeon>()->GoToOverworld(true);
    AwaitLevel(eGameState::Overworld);
    EXPECT_THAT(game.TakePaths(), IsSupersetOf({"/level/complete", "/character/update"}));
    EXPECT_LT(GameUtils::GetDistXZ(PlayerManager::LocalPlayerGameObject()->GetPosition(), {12, 0, 4}), 1);
    EXPECT_EQ(QZ::Lumox::PlayerManager::Instance().GetStat("gold"), 12);
    EXPECT_EQ(World::Get().GetAll<DungeonSelectorUI>(Search::All).size(), 1u) << "the next dungeon of the group waits";

    // Raises the event of the ready screen itself, so no button has to be found and clicked.
    DungeonReadyUI::EnterEvent()(DungeonGroupCatalog::GetDungeonModel("OldKeep", "Cellar"));
    AwaitLevel(eGameState::Dungeon);
    EXPECT_EQ(states.GetGameState<GameStateDungeon>()->Dungeon->GetName(), "Cellar");
    // Gives the selector time to go away after the level has started.
    user.Wait(3);
    EXPECT_THAT(World::Get().GetAll<DungeonSelectorUI>(Search::All), IsEmpty());
}

TEST_F(DungeonRunTest, AQuestEndsInADungeonAndIsSavedAfterIt) {
    QuestManager& quests = QuestManager::Instance();
    // The fixture of this test doesn't wake the quest manager, so the test does it before it
    // enters the level.
    quests.Awake();
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    // Raised by hand, in place of a hero who walks into the volume.
    QuestVolumeEnteredEvent courtyard;
    courtyard.volumeName = "Courtyard";
    EventManager::Raise(courtyard);
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Kill three imps");

    SceneObject& hero = *PlayerManager::LocalPlayerGameObject();
    hero.SetPosition({30, 0, 22});
    Await([] { return EnemyManager::sEnemyControllers().size() == 3; });
    // The objective's location is read after an update that takes place with the imps already
    // there.
    quests.Update();
    SceneObject& imp = EnemyManager::sEnemyControllers().front()->GetSceneObject();
    EXPECT_EQ(quests.GetCurrentObjectiveLocation(), &imp);
    // The same imp dies three times: the objective counts death events, not different enemies.
    for (int kills = 0; kills < 3; ++kills) EventManager::Raise(OnDeathEvent(&hero, &imp));
    EXPECT_EQ(quests.GetCurrentQuest()->questName, "ArmedAndReady");

    states.GetGameState<GameStateDungeon>()->GoToOverworld(true);
    AwaitLevel(eGameState::Overworld);
    // Switching to hero 8 and back shows that progress is kept per hero and restored when the hero
    // is opened again.
    Open(8);
    EXPECT_EQ(quests.GetCurrentQuest()->questName, "TheGate") << "the other hero has quests of her own";
    Open(7);
    EXPECT_EQ(quests.GetCurrentQuest()->questName, "ArmedAndReady");
}

TEST_F(DungeonRunTest, ADialogueEndsWithTheLevelThatIsLeft) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    // Starts the dialogue without its trigger in the level. The assertion after it matters, since
    // the final check would also pass if no dialogue had ever begun.
    Dialogue::Play(LoadAsset<DialogueModel>("Bundles/DataModels/Dialogues/AtTheGate")->dialogueData);
    ASSERT_TRUE(Dialogue::GetActiveDialogue());
    states.GetGameState<GameStateDungeon>()->GoToOverworld(false);
    AwaitLevel(eGameState::Overworld);
    EXPECT_FALSE(Dialogue::GetActiveDialogue());
}

TEST_F(DungeonRunTest, ReportsTheBestScoresOfTheHero) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    // Drops what entering the level has sent, because the wait below ends at two different paths
    // of whatever kind.
    game.TakeRequests();
    Leaderboards::ReportAccountXP();
    Leaderboards::ReportSpiritScore();
    // The reports may arrive in different frames, so they are gathered by path until both are
    // there. A repeated report replaces the former one instead of ending the wait early.
    std::map<std::string, std::string> scores;
    RunFramesUntil([&] {
        for (const auto& request : game.TakeRequests())
            scores[request.path] = request.data["update"].ToText() + request.data["score"].ToText();
        return scores.size() == 2;
    });
    // Each text joins the update mode and the score: "max" and 120 give "max120". The map is
    // sorted by path, which fixes the order here. For the spirits just the mode is checked, not
    // the score.
    EXPECT_THAT(scores, ElementsAre(Pair("/leaderboards/2", "max120"), Pair("/leaderboards/5", StartsWith("max"))));

    // The figure is still that of the former hero.
    RunFramesUntil(practice::GameServer::IsIdle);
    // The server is idle by now, so no late request of the first hero can slip into the list
    // checked below.
    game.TakeRequests();
    Open(8);
    RunFramesUntil(practice::GameServer::IsIdle);
    // ElementsAre allows nothing else: account experience is reported on opening, but no spirit
    // score, which would be taken from the wrong hero.
    EXPECT_THAT(game.TakePaths(), ElementsAre("/character/open", "/leaderboards/2"));
}

TEST_F(DungeonRunTest, TheOverworldKeepsTheHerosPlaceAndShowsWhoIsThere) {
    states.SetGameState<GameStateOverworld>();
    AwaitLevel(eGameState::Overworld);
    CloseNews();
    // The hero is put here by hand. Coming back within a distance of 1 shows that the place was
    // remembered.
    constexpr Vec3 kPlace{-1, 0, 6};
    PlayerManager::LocalPlayerGameObject()->SetPosition(kPlace);
    // A reference to the live list, so that the wait sees players arrive.
    const auto& others = OverworldInfoHandler::Instance().GetOverworldPlayerList();
    Await([&] { return !others.empty(); });
    user.Wait(1);

    const SceneObject& mira = *others.begin()->second.ProxyObject();
    // Aims one unit above the position, so that the touch meets the body rather than the ground at
    // the feet.
    GetInput().PressFinger(0, Vec2(Camera::GetMain()->WorldToScreen(mira.GetPosition() + Vec3(0, 1, 0))));
    // A frame has to pass between press and release for the game to notice the finger.
    RunFrame(0.05f);
    GetInput().Release(0);
    Await([] { return !World::Get().GetAll<HeroBar>().empty(); });
    const HeroBar& bar = *World::Get().GetAll<HeroBar>().front();
    EXPECT_EQ(bar.playerName->GetText(), "Mira");
    user.Click(GetTransformPath(bar.inviteButton->GetSceneObject()));
    Await([&] { return bar.inviteLabel->GetText() == "Asked"; });

    // Enters the overworld anew, which creates the level again and has to restore the place from
    // before.
    states.SetGameState<GameStateOverworld>();
    AwaitLevel(eGameState::Overworld);
    EXPECT_LT(GameUtils::GetDistXZ(PlayerManager::LocalPlayerGameObject()->GetPosition(), kPlace), 1);
}

TEST_F(DungeonRunTest, ARefusalToLeaveAPartyIsntAskedForWithoutEnd) {
    // Both answers have to be set before the overworld is entered, as the client may ask for its
    // party at once.
    game.Fail("/party/leave", "3");
    game.Answer("/party/getInfo",
                {{"_id", "p1"}, {"leader", 5}, {"member", List{Table{{"uid", 5}}, Table{{"uid", 6}}}}});
    states.SetGameState<GameStateOverworld>();
    AwaitLevel(eGameState::Overworld);
    user.Wait(2);
    // Two attempts are tolerated. Asking again in every frame would go far beyond that within two
    // seconds.
    EXPECT_LE(std::ranges::count(game.TakePaths(), "/party/leave"), 2);
}

TEST_F(DungeonRunTest, ADungeonThatCantBeStartedLeadsBack) {
    // The refusal must be in place before Enter, which leads to this request.
    game.Fail("/level/get", "3");
    Enter("Gatehouse");
    Await([] { return !World::Get().GetAll<UIModalWindow>().empty(); });
    UIModalWindow& message = *World::Get().GetAll<UIModalWindow>().front();
    EXPECT_EQ(message.body->GetText(), "Could not start dungeon.");
    // Confirming the message is what leads back, so the wait for the overworld follows directly.
    message.OnConfirm();
    AwaitLevel(eGameState::Overworld);
}

TEST_F(DungeonRunTest, ShowsWhatWasFoundBeforeItGoesOn) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    // The button also selects the window: FinishRun deduces the class to wait for from this member
    // pointer.
    FinishRun(&UIModalWindow::OnConfirm);
    Await([] { return World::Get().GetAll<UIModalWindow>().empty(); });
}

TEST_F(DungeonRunTest, ADeadHeroSeesTheStatisticsAndCompletesNothing) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    // The same call that shows a modal window to a living hero must now show the leaderboard,
    // hence the other button below.
    PlayerManager::LocalPlayerGameObject()->Get<StatsComponent>()->ForceKill();
    user.Wait(1);
    // From here on a completion in the list could stem from nothing but the end of the run.
    game.TakeRequests();
    FinishRun(&DungeonLeaderboardUI::OnContinue);
    EXPECT_THAT(game.TakePaths(), Not(Contains("/level/complete")));
}

TEST_F(DungeonRunTest, ARefusedCompletionIsReportedAgainWithItsLoot) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    auto& dungeon = *states.GetGameState<GameStateDungeon>();
    auto& inventory = *PlayerManager::LocalPlayerGameObject()->Get<InventoryComponent>();
    // One spirit and one item that the server doesn't know yet. They have to stay in the reports
    // until it confirms them.
    inventory.AddSpiritToTemporaryInventory(std::make_shared<SpiritInstance>(202));
    ASSERT_TRUE(inventory.AddLootedItem(std::make_shared<ItemInstance>(401, 1, eItemRarity::Common)));

    std::vector<std::string> reported;
    // Completes the run, waits for the answer and notes the size of both loot lists for each
    // report sent meanwhile. One spirit and one item become "1 spirit, 1 item".
    const auto complete = [&] {
        std::optional<eResponseCode> answer;
        game.TakeRequests();
        dungeon.CompleteDungeon([&](eResponseCode code) { answer = code; });
        RunFramesUntil([&] { return answer.has_value(); });
        for (const auto& request : game.TakeRequests()) {
            if (request.path != "/level/complete") continue;
            const auto count = [&](const char* list) { return ToText(QZ::Dot::Array(list, request.data).Size()); };
            reported.push_back(count("acquiredSpirits") + " spirit, " + count("acquiredItems") + " item");
        }
        return *answer;
    };
    // The refusal isn't fatal, so the session goes on and the completion can be tried again.
    game.Fail("/level/complete", "3", {{"fatal", false}});
    EXPECT_NE(complete(), eResponseCode::Success);
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Failed to complete level")));
    // Replaces the refusal: from now on the server accepts the report.
    game.Answer("/level/complete", nullptr);
    // Its answer isn't awaited, so the next completion begins while this one may still be under
    // way.
    dungeon.CompleteDungeon([](eResponseCode) {});
    EXPECT_EQ(complete(), eResponseCode::Success);
    // Completing once more after the confirmation must succeed as well.
    EXPECT_EQ(complete(), eResponseCode::Success);
    // At least two full reports are needed, for the refused attempt and for the repeated one. Each
    // also rules out an empty "0 spirit, 0 item" after the loot has been confirmed.
    EXPECT_THAT(reported, testing::AllOf(Contains("1 spirit, 1 item").Times(testing::Ge(2)), Each("1 spirit, 1 item")))
        << "each report has all that the server hasn't confirmed";
}

TEST_F(DungeonRunTest, APlayerWhoLeavesIsToldThatTheServerHasRefusedTheRun) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    // Set after the level has started, so that just the completion is refused and not the way in.
    game.Fail("/level/complete", "3", {{"fatal", false}});
    states.GetGameState<GameStateDungeon>()->GoToOverworld(true);
    Await([] { return !World::Get().GetAll<UIModalWindow>().empty(); });
    UIModalWindow& message = *World::Get().GetAll<UIModalWindow>().front();
    EXPECT_THAT(message.body->GetText(), HasSubstr("hasn't accepted the run"));
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Failed to complete level")));
    // The player reads the message first. After the confirmation the way to the overworld is open
    // in spite of the refusal.
    message.OnConfirm();
    AwaitLevel(eGameState::Overworld);
}

// Gives an empty template to whatever path below Equipment is loaded, so that worn items need no
// models in the test data. As a global object it is created before the first test runs.
const engine::AssetRule equipment("Equipment/*", [](const std::string& path) {
    return std::make_unique<engine::ObjectTemplate>(SceneObject::CreateTemplate(path));
});

/// Adds what the game's data lacks: components of its templates, the steps of the quests, and the screens.
class DungeonFightTest : public DungeonRunTest {
protected:
    // The base constructor has already opened a hero, but no level has been entered, so these
    // changes of the templates reach the objects that the tests play with.
    DungeonFightTest() {
        for (const char* name : {"Player", "PlayerOverworld"}) {
            auto& player = *QZ::Assets::Load<SceneObject>(name);
            AddRig(player);
            // The base constructor has given Player an inventory already, but not PlayerOverworld.
            player.GetOrAdd<InventoryComponent>();
            player.Add<AbilityComponent>();
        }
        auto& enemy = *QZ::Assets::Load<SceneObject>("EnemyCharacter");
        enemy.Add<AbilityComponent>();
        enemy.Add<RewardsComponent>();
        // The stand-in has the animations for battles, which have no hit events.
        LoadAsset<SceneObject>("StandIns/Bodies/Imp")->Get<Animator>()->graph =
            LoadAsset<AnimatorGraph>("Animators/Fighter");
        // Needed before the first level, because the quests react to events from there on.
        QuestManager::Instance().Awake();
        GetGameScreens().showLoadingScreen = [](const QZ::Action<>& onReady) {
            UIStack::Instance()->ShowLoadingScreen(onReady, true, true, false);
        };
        GetGameScreens().hideLoadingScreen = [] { UIStack::Instance()->HideLoadingScreen(true); };
    }

    // Asks anew each time, because a change of level replaces the hero's object. Don't keep the
    // result across one.
    static SceneObject& Hero() { return *PlayerManager::LocalPlayerGameObject(); }
    static float DistanceTo(const Vec3& place) { return GameUtils::GetDistXZ(Hero().GetPosition(), place); }

    // The press and the release get a frame each, so that the game sees both. Together they take
    // 0.1 seconds of game time.
    static void Touch(const Vec2& pixels) {
        GetInput().PressFinger(0, pixels);
        RunFrame(0.05f);
        GetInput().Release(0);
        RunFrame(0.05f);
    }
    static void Touch(const Vec3& place) { Touch(Vec2(Camera::GetMain()->WorldToScreen(place))); }
    void Tap(const Vec3& place) {
        // Two in a row would be a double tap.
        user.Wait(0.5f);
        Touch(place);
    }
    // Goes in steps of at most 3 units, so that the touched place is near the hero. From a
    // distance of 8 the aims are 3 units ahead, then 3 again, then the remaining 2 if he arrives
    // in between. Since he may still be on his way, position and direction are read again before
    // each tap.
    void WalkTo(const Vec3& place) {
        constexpr float kStep = 3;
        for (int steps = 0; DistanceTo(place) > 1; ++steps) {
            // A step takes about 0.6 seconds with its wait, so a blocked hero gives up after some
            // 36 seconds. The assertion leaves this function alone, and the calling test goes on.
            ASSERT_LT(steps, 60) << "something is in the way";
            const Vec3 way = place - Hero().GetPosition();
            Tap(Hero().GetPosition() + Normalize(way) * std::min(kStep, glm::length(way)));
        }
    }
    /// Walks to an object and uses it.
    void Use(const SceneObject& thing) {
        // The first tap brings the hero close, and the second one, after two seconds for the walk,
        // uses the object.
        Tap(thing.GetPosition());
        user.Wait(2);
        Tap(thing.GetPosition());
    }

    void EnterFromTheOverworld() {
        states.SetGameState<GameStateOverworld>();
        AwaitLevel(eGameState::Overworld);
        CloseNews();
        const Vec3 keep = SceneObject::FindInScene("Keep")->GetPosition();
        // Stops two units before the keep, so that the next tap meets the keep with the hero
        // beside it.
        WalkTo(keep - Vec3(2, 0, 0));
        Tap(keep);
        Await([] { return DungeonSelectorUI::instance() != nullptr; });
        user.Wait(2);
        // The dungeon in the middle.
        Touch(Vec2(GetInput().GetScreenWidth(), GetInput().GetScreenHeight()) / 2.0f);
        Await([] { return !World::Get().GetAll<DungeonReadyUI>().empty(); });
        user.Wait(1);
        // Clicks by the button's path in the scene, as a player would, instead of calling its
        // handler.
        user.Click(GetTransformPath(*World::Get().GetAll<DungeonReadyUI>().front()->enterDungeonButton));
        AwaitLevel(eGameState::Dungeon);
        // The level can start while the loading screen still covers it and would catch the
        // touches.
        Await([] { return !UIStack::Instance()->IsLoadingScreenUp(); });
        user.Wait(2);
    }
    /// Leaps at the enemies, one after the other, until none is left.
    void KillAllEnemies() {
        auto& player = *Hero().Get<PlayerController>();
        Ability* leap = player.FindAbility("Leap");
        // The ability comes from equipped spirits. Without it the loop below would use a null
        // pointer.
        ASSERT_TRUE(leap) << "a spirit of the hero has it";
        // A reference to the live list: it shrinks as enemies die, which ends the loop.
        const auto& enemies = EnemyManager::sEnemyControllers();
        while (!enemies.empty() && !player.IsDead()) {
            player.SetInputHandler(leap->GetInputHandler());
            const Vec3 place = enemies.front()->GetSceneObject().GetPosition();
            // Tap and Touch in a row make a double tap: Tap waits before its touch to keep it
            // apart from earlier ones, whereas Touch follows at once.
            Tap(place);
            Touch(place);
            // The leap must be ready again before the next round, or the taps would cast nothing.
            Await([&] { return leap->IsAvailable() == eCastResult::ReadyToCast; });
        }
        // The loop also ends with the hero's death, so this tells victory from defeat.
        ASSERT_FALSE(player.IsDead());
    }
};

TEST_F(DungeonFightTest, ASwitchOpensTheGate) {
    Enter("Gatehouse");
    AwaitLevel(eGameState::Dungeon);
    user.Wait(3);
    const SceneObject& lever = *SceneObject::FindInScene("Switch");
    // Starts five units away, so that the hero has to walk to the switch before he can use it.
    Hero().SetPosition(lever.GetPosition() - Vec3(5, 0, 0));
    user.Wait(2);
    Use(lever);
    auto& gate = *SceneObject::FindInScene("Gate")->Get<Animator>();
    // The animator knows its state by the hash of the full path, so the name is hashed for the
    // comparison.
    Await([&] { return gate.GetCurrentState().path == AnimatorHash("Base Layer.Open"); });
}

// Everything is driven by touches and data: the graphs of the level and its enemies, abilities, effects, loot and
// quests.
TEST_F(DungeonFightTest, TheHeroKillsForLootWearsItAndBringsItHome) {
    EnterFromTheOverworld();
    const QuestManager& quests = QuestManager::Instance();
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Enter the courtyard");
    // Walking into the courtyard fulfils the first objective, here without an event raised by
    // hand.
    WalkTo({28, 0, 24});
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Kill three imps");

    const CappedResource& health = *Hero().Get<StatsComponent>()->GetHealthResource();
    // The enemies must have hurt the hero before he strikes back, which shows that their attacks
    // work, too.
    Await([&] { return health.Value() < 95; });
    KillAllEnemies();
    EXPECT_EQ(quests.GetCurrentObjectiveText(), "Put on a piece of equipment") << "the first quest has ended";

    // Gold comes by itself, an item waits until the hero takes it.
    const auto& inventory = *Hero().Get<InventoryComponent>();
    Await([&] { return inventory.TemporaryGold() == 7; });
    // This list is taken once, after the gold has been collected, so it has to contain the item
    // that still lies there.
    const auto loot = World::Get().GetAll<FlippyComponent>();
    const auto item = std::ranges::find(loot, eFlippyType::Item, &FlippyComponent::Type);
    ASSERT_NE(item, loot.end());
    Use((*item)->GetSceneObject());
    Await([&] { return inventory.NewItemsCount() == 1; });
    // Putting the item on ends the second quest, so the check below expects the third.
    EXPECT_TRUE(Hero().Get<InventoryComponent>()->EquipItem(inventory.GetNewItems().front()));
    EXPECT_EQ(quests.GetCurrentQuest()->questName, "Below");

    // Leaves just the requests of the way home, among which the report is looked for.
    game.TakeRequests();
    states.GetGameState<GameStateDungeon>()->GoToOverworld(true);
    AwaitLevel(eGameState::Overworld);
    const auto requests = game.TakeRequests();
    const auto report = std::ranges::find(requests, "/level/complete", &practice::ApiRequest::path);
    ASSERT_NE(report, requests.end());
    // The 7 gold of this run come on top of the 300 that the hero had before.
    EXPECT_EQ(QZ::Dot::Integer("gold", report->data, 0), 307) << "what the hero owned counts, too";
    // The chest slot refers to the new item by the uid it has in the same report, so both entries
    // must agree.
    EXPECT_EQ(QZ::Dot::Find("equipment.chest", report->data), QZ::Dot::Find("acquiredItems.0.uid", report->data));
}

}  // namespace
}  // namespace game
