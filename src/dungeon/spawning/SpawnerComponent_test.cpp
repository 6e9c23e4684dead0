/*
 * Plays whole spawner runs in a test world and checks who appears where, and which events follow
 * in which order. The fixture builds a spawner with named locations and records each enemy as a
 * line of text, so a run can be compared as a list. The cases cover the automatic and the manual
 * trigger, the removal of the dead, groups from the server, the division of rewards and the debug
 * spawner. Since enemies arrive over several frames, the tests let time pass before they look.
 */
#include "dungeon/spawning/SpawnerComponent.h"

#include "characters/stats/BaseStatsComponent.h"
#include "characters/testing/WorldTest.h"
#include "content/assets/Assets.h"
#include "dungeon/objects/RewardsComponent.h"
#include "dungeon/spawning/ServerSpawning.h"
#include "dungeon/spawning/SpawnerGroupLogic.h"
#include "dungeon/spawning/SpecificGroupSpawning.h"
#include "practice/GameServer.h"
#include "shell/events/LevelEvents.h"

namespace game {
namespace {

using namespace testing;
using QZ::Lumox::SocketData;

class SpawnerTest : public WorldTest {
protected:
    /// A spawner with locations in a row, named like the letters.
    SpawnerComponent& AddSpawner(const Vec3& position, std::string_view locations, eSpawnTriggerType trigger) {
        auto& object = SceneObject::Create("Spawner");
        // Inactive while it is put together, because the spawner collects its locations and reads
        // its character ids when it is created.
        object.SetActive(false);
        object.SetPosition(position);
        float x = 0;
        for (const char name : locations) {
            auto& location = SceneObject::Create(std::string(1, name), &object);
            // The locations A, B and C of a row lie at x = 2, 4 and 6, in the order of the given
            // letters.
            location.SetLocalPosition({x += 2, 0, 0});
            location.Add<SpawnerLocationComponent>();
        }
        auto& spawner = object.Add<SpawnerComponent>();
        spawner.spawnTriggerType = trigger;
        spawner.spawnRadius = 5;
        spawner.SetSpawnerType(eSpawnerType::Character);
        spawner.SetCharactersSpawnedIDs({201, 202});
        spawner.onSpawnEnemy.Add([this](SpawnerComponent&, SceneObject& enemy) {
            const auto& controller = *enemy.Get<EnemyController>();
            const auto& place = dynamic_cast<const Component&>(*controller.ParentSpawnerLoc());
            // Gives entries such as "A M001-Variant": the location's name, then the model's.
            spawned.push_back(place.GetName() + " " + controller.Model()->GetName());
        });
        spawner.onEnemiesCleared.Add([this] { ++cleared; });
        object.SetActive(true);
        return spawner;
    }
    /// Spawning groups that the client has chosen is only for testing, and logs an error for each enemy.
    void ExpectLocalSpawns() { EXPECT_THAT(TakeErrors(), Each("Using local DR spawning logic")); }

    std::vector<std::string> spawned;
    int cleared = 0;
};

TEST_F(SpawnerTest, AutomaticSpawnersWaitForTheLevelAndAPlayerNearby) {
    // The letters are out of order on purpose, so the expected list below also proves the sorting
    // by name.
    AddSpawner({0, 0, -10}, "BAC", eSpawnTriggerType::Automatic);
    // The distance is 4 and the radius 5, so the missing level start is all that holds the spawner
    // back.
    hero.SetPosition({0, 0, -6});
    user.Wait(1);
    EXPECT_THAT(spawned, IsEmpty()) << "the level hasn't begun";

    // Now the level runs but the distance is 10, outside the radius.
    hero.SetPosition({0, 0, 0});
    EventManager::Raise(LevelStartEvent());
    user.Wait(1);
    EXPECT_THAT(spawned, IsEmpty()) << "the player is too far away";

    hero.SetPosition({0, 0, -6});
    user.WaitUntil([&] { return spawned.size() == 3; });
    // Two ids for three locations: the group starts over, so C gets the first model again.
    EXPECT_THAT(spawned, ElementsAre("A M001-Variant", "B M002-Variant", "C M001-Variant"));
    // The player stays in range for several more polls, so a second run would show here.
    user.Wait(1);
    EXPECT_EQ(spawned.size(), 3u) << "it spawns once";
    ExpectLocalSpawns();
}

TEST_F(SpawnerTest, ManualSpawnersAnnounceTheirEnemiesFromTheirWakingToTheLastDeath) {
    SpawnerComponent& spawner = AddSpawner({0, 0, 12}, "AB", eSpawnTriggerType::Manual);
    std::vector<std::string> heard;
    spawner.onEnemiesSpawned.Add([&](auto&, int count) { heard.push_back("spawned " + std::to_string(count)); });
    EventManager::AddListener<SpawnerFinishedSpawningEvent>([&](auto&) { heard.push_back("finished"); });
    EventManager::AddListener<AllSpawnerEnemiesKilledEvent>([&](auto&) { heard.push_back("killed"); });
    EventManager::AddListener<SpawnerEnemiesAggroEvent>(
        [&](auto& event) { heard.push_back(event.isAggroStarting ? "aggro" : "calm"); });
    // SpawnEnemies works without this, but the spawner doesn't look for aggro before the level has
    // begun.
    EventManager::Raise(LevelStartEvent());

    EXPECT_EQ(spawner.SpawnEnemies(), 0) << "the enemies come in the next frames";
    EXPECT_FALSE(spawner.CanSpawn());
    user.WaitUntil([&] { return heard.size() == 2; });
    // The run is over, so this starts nothing and returns the two living enemies.
    EXPECT_EQ(spawner.SpawnEnemies(), 2);

    const auto enemies = spawner.GetSpawnedEnemies();
    ASSERT_EQ(enemies.size(), 2u);
    // One enemy with a target is enough to make the group aggroed.
    enemies[1]->SetAttackTarget(&hero);
    // Longer than the third of a second between two polls, so the change is noticed.
    user.Wait(0.5f);
    enemies[1]->SetAttackTarget(nullptr);
    user.Wait(0.5f);
    // Destroying it directly skips the delay of a normal death. The count falls from 2 to 1, so
    // nothing is cleared yet.
    enemies[0]->Destroy();
    EXPECT_EQ(cleared, 0);
    const engine::Ref<EnemyController> killed = enemies[1];
    // The kill takes the target away again before the next poll, which is why the list below holds
    // no second "aggro".
    killed->SetAttackTarget(&hero);
    killed->GetSceneObject().Get<BaseStatsComponent>()->ForceKill();
    user.Wait(0.5f);
    EXPECT_EQ(killed->AttackTarget(), nullptr) << "the dead don't fight on";
    // A killed enemy stays for two seconds and counts as living until it is destroyed.
    user.WaitUntil([&] { return cleared == 1; });
    EXPECT_FALSE(killed);
    EXPECT_THAT(heard, ElementsAre("spawned 2", "finished", "aggro", "calm", "killed"));
    EXPECT_THAT(spawner.GetSpawnedEnemies(), IsEmpty());

    // No enemy is left and no run is active, so the flag for a finished run is what blocks this
    // one.
    spawner.SpawnEnemies();
    user.Wait(0.5f);
    EXPECT_EQ(spawned.size(), 2u) << "it has spawned already";
    spawner.ForceSpawnEnemies(eSpawnAnimation::None);
    user.WaitUntil([&] { return spawned.size() == 4; });
    ExpectLocalSpawns();
}

TEST_F(SpawnerTest, DeadEnemiesAreRemovedEvenIfTheirSpawnerIsInactive) {
    SpawnerComponent& spawner = AddSpawner({0, 0, 12}, "A", eSpawnTriggerType::Manual);
    spawner.SpawnEnemies();
    user.WaitUntil([&] { return spawned.size() == 1; });
    user.Wait(0.5f);
    // This stops the spawner's own tasks, so the removal has to run on the enemy.
    spawner.GetSceneObject().SetActive(false);
    const engine::Ref<EnemyController> killed = EnemyManager::sEnemyControllers().front();
    killed->GetSceneObject().Get<BaseStatsComponent>()->ForceKill();
    user.WaitUntil([&] { return !killed; });
    ExpectLocalSpawns();
}

TEST_F(SpawnerTest, ARunEndsWhereTheServersEnemiesEnd) {
    SpawnerComponent& spawner = AddSpawner({0, 0, 12}, "ABC", eSpawnTriggerType::Manual);
    // Replaces the logic that the spawner made from its ids when it was created. Two enemies for
    // three locations: at C the data are null, the run ends there and still counts as done.
    spawner.SetSpawningLogic(std::make_unique<ServerSpawning>(
        SocketData::SpawnerData{.SpawnedCharacters = {{.CharacterId = 202}, {.CharacterId = 201}}}));
    spawner.SpawnEnemies();
    user.WaitUntil([&] { return spawner.HasSpawnedOnce(); });
    EXPECT_THAT(spawned, ElementsAre("A M002-Variant", "B M001-Variant"));
}

TEST_F(SpawnerTest, ATransformedEnemySharesItsRewards) {
    const practice::GameServer game;
    // Added to the template, so that the enemies created from it carry rewards.
    QZ::Assets::Load<SceneObject>("EnemyCharacter")->Add<RewardsComponent>();
    SpawnerComponent& spawner = AddSpawner({0, 0, 12}, "A", eSpawnTriggerType::Manual);
    const SocketData::CharacterData rewards{.CharacterId = 201, .XP = 10};
    spawner.SetSpawningLogic(std::make_unique<ServerSpawning>(SocketData::SpawnerData{.SpawnedCharacters = {rewards}}));
    spawner.SpawnEnemies();
    user.WaitUntil([&] { return spawner.HasSpawnedOnce(); });

    EnemyController& source = *spawner.GetSpawnedEnemies().front();
    const auto xpOf = [](const EnemyController* enemy) {
        return enemy->GetSceneObject().Get<RewardsComponent>()->PredeterminedXP;
    };
    EXPECT_EQ(xpOf(&source), 10);
    CharacterModel* imp = CharacterCatalog::Instance().GetModel("M002-Variant");
    const TransformData next{.characterModel = imp, .position = {3, 0, 12}};
    // The 10 XP go to three enemies, 3 for each; the remainder of 1 is dropped.
    spawner.GetLocations().front()->Transform(source.GetSceneObject(), eSpawnAnimation::None, {next, next, next});
    // The source and the first replacement, which is made before Transform returns. With the other
    // two it makes 4.
    EXPECT_EQ(spawned.size(), 2u) << "the first one comes at once";
    user.WaitUntil([&] { return spawned.size() == 4; });
    EXPECT_EQ(xpOf(&source), 0) << "it gives nothing more";
    // The source has left the list of living enemies but not the count, which falls from 4 to 3
    // here and reaches 0 with the last replacement.
    source.Destroy();
    EXPECT_EQ(cleared, 0);
    const auto enemies = spawner.GetSpawnedEnemies();
    EXPECT_EQ(enemies.size(), 3u);
    for (EnemyController* enemy : enemies) EXPECT_EQ(xpOf(enemy), 3);
    for (EnemyController* enemy : enemies) enemy->Destroy();
    EXPECT_EQ(cleared, 1);
}

TEST_F(SpawnerTest, TheDebugSpawnerPutsAnyEnemyBeforeThePlayer) {
    auto& debug = SceneObject::Create("debug").Add<SpawnerGroupLogic>();
    for (const char* name : {"M001-Variant", "M002-Variant"}) {
        debug.StartTask(debug.SpawnEnemy(CharacterCatalog::Instance().GetModel(name)));
        // Taken after the start of the task, which waits for the end of the frame before it
        // spawns.
        const size_t before = EnemyManager::sEnemyControllers().size();
        user.WaitUntil([&] { return EnemyManager::sEnemyControllers().size() > before; });
        const EnemyController& enemy = *EnemyManager::sEnemyControllers().back();
        EXPECT_EQ(enemy.Model()->GetName(), name);
        EXPECT_LT(DistanceTo(enemy.GetSceneObject().GetPosition()), 14);
    }
    // The second enemy came from the same spawner as the first.
    EXPECT_EQ(World::Get().GetAll<SpawnerComponent>().size(), 1u);
    ExpectLocalSpawns();
}

}  // namespace
}  // namespace game
