/*
 * Checks the handlers one kind at a time, with a monster as the enemy and the hero as its target.
 * Handlers draw their limits and copy the context when they are created, so each test changes the
 * settings or the context first and creates the handler afterwards. Random limits are narrowed
 * until one value is left, which makes the results exact.
 */
#include "dungeon/abilities/AbilityHandlers.h"

#include "characters/testing/WorldTest.h"

namespace game {
namespace {

class AbilityHandlersTest : public WorldTest {
protected:
    std::unique_ptr<AbilityAvailabilityHandler> Make(eAbilityAvailabilityHandlers kind) const {
        return AbilityAvailabilityHandler::Create(kind, context, settings);
    }
    static bool FiresAfter(AbilityAvailabilityHandler& handler, int frames) {
        // The frame comes first, because OnUpdate reads the clock's step of half a second that it
        // sets.
        for (int i = 0; i < frames; ++i) RunFrame(0.5f), handler.OnUpdate();
        return handler.ShouldFireAbility();
    }

    // Declared before the context, which takes its address.
    EnemyController& monster = SpawnNpc("M001-Variant", {0, 0, 3});
    AbilityHandlerContext context{&monster, &hero, {}};
    AbilityCheckSettings settings;
};

TEST_F(AbilityHandlersTest, TimersDelayAbilities) {
    // Equal limits leave 2 seconds as the single possible draw.
    settings.minTimeBetweenAbilities = settings.maxTimeBetweenAbilities = 2;
    settings.minStartingBufferTime = settings.maxStartingBufferTime = 2;
    const auto interval = Make(eAbilityAvailabilityHandlers::Time);
    const auto buffer = Make(eAbilityAvailabilityHandlers::StartingTimeBuffer);
    for (auto* handler : {interval.get(), buffer.get()}) {
        // Three frames make 1.5 seconds, which is too early; the fourth reaches 2. Each handler
        // counts through its own OnUpdate, so the frames run for the first don't advance the
        // second.
        EXPECT_FALSE(FiresAfter(*handler, 3));
        EXPECT_TRUE(FiresAfter(*handler, 1));
        handler->OnAbilityFired();
    }
    EXPECT_FALSE(interval->ShouldFireAbility());
    EXPECT_TRUE(buffer->ShouldFireAbility()) << "only the first ability is held";
}

TEST_F(AbilityHandlersTest, DistanceCountsToTheTargetAsLongAsThereIsOne) {
    settings.minDistance = 2;
    settings.maxDistance = 3;
    const auto handler = Make(eAbilityAvailabilityHandlers::Distance);
    // Both limits, 2 and 3, still count as inside. One handler serves all distances, since it
    // reads the positions anew at each call.
    for (const auto& [distance, fires] :
         {std::pair(3.f, true), {3.1f, false}, {2.f, true}, {1.f, false}, {2.5f, true}}) {
        monster.GetSceneObject().SetPosition({0, 0, distance});
        hero.SetPosition(Vec3(0));
        EXPECT_EQ(handler->ShouldFireAbility(), fires) << distance;
    }
    // The existing handler has its own copy of the context, so a new one is needed to see the
    // change.
    context.target = nullptr;
    EXPECT_FALSE(Make(eAbilityAvailabilityHandlers::Distance)->ShouldFireAbility());
}

TEST_F(AbilityHandlersTest, HitsOfTheEnemyAllowOneAbility) {
    settings.minAttackCount = 2;
    // The upper limit is exclusive, so the handler needs exactly 2 hits. The hero's hit in between
    // doesn't count, and the monster's second one completes them.
    settings.maxAttackCount = 3;
    const auto handler = Make(eAbilityAvailabilityHandlers::AttackCount);
    const auto hit = [&](SceneObject& attacker) {
        OnDamageEvent event;
        event.attacker = &attacker;
        EventManager::Raise(event);
        return handler->ShouldFireAbility();
    };
    EXPECT_FALSE(hit(monster.GetSceneObject()));
    EXPECT_FALSE(hit(hero));
    EXPECT_TRUE(hit(monster.GetSceneObject()));
    handler->OnAbilityFired();
    EXPECT_FALSE(hit(monster.GetSceneObject()));
}

TEST_F(AbilityHandlersTest, AnEnemyWalksToWhereItCanShootAndIsReadyThere) {
    // Captures the context by reference, so the change of controller further down reaches the
    // handler created after it.
    const auto prepare = [&](eAbilityTargetHandlers target) {
        return AbilityPreparationHandler::Create(eAbilityPreparationHandlers::Position, context, target);
    };
    int ready = 0;
    const auto handler = prepare(eAbilityTargetHandlers::Ranged);
    handler->OnPreparationOver = [&] { ++ready; };
    monster.GetSceneObject().SetPosition({-8, 0, 8});
    handler->Prepare();
    RunFrame(kFrame);
    EXPECT_EQ(ready, 0);
    EventManager::Raise(PathTargetReachedEvent{.pather = &hero});
    EXPECT_EQ(ready, 0) << "somebody else has arrived";
    user.WaitUntil([&] { return ready > 0; });
    EXPECT_LE(glm::distance(monster.GetSceneObject().GetPosition(), hero.GetPosition()),
              monster.Model()->autoAttack->range + 1);
    // The monster may both arrive and stop, and time passes here for a second signal, which must
    // not be reported again.
    user.Wait(1);
    EXPECT_EQ(ready, 1);

    // There is nothing to prepare without a position, or for a character that isn't an enemy.
    const auto nowhere = prepare(eAbilityTargetHandlers::Self);
    nowhere->OnPreparationOver = [&] { ++ready; };
    nowhere->Prepare();
    context.controller = &player;
    const auto noEnemy = prepare(eAbilityTargetHandlers::Ranged);
    noEnemy->OnPreparationOver = [&] { ++ready; };
    noEnemy->Prepare();
    // The walk counted 1, and the two preparations without a walk add 1 each from within Prepare,
    // with no frame in between.
    EXPECT_EQ(ready, 3);
}

TEST_F(AbilityHandlersTest, TheSelectionIsDrawnAnewAfterEachCast) {
    AbilityModel& model = NewAsset<AbilityModel>("ability");
    // The abilities are declared before the selection and so outlive it.
    Ability first(model, monster.GetSceneObject(), 0), second(model, monster.GetSceneObject(), 1);
    const auto selection =
        AbilitySelectionHandler::Create(eAbilitySelectionHandlers::Random, context, {&first, &second});
    std::set<Ability*> chosen;
    // If both are equally likely, 50 draws miss one of them with a chance of 1 in 2 to the power
    // of 49.
    for (int i = 0; i < 50; ++i) {
        chosen.insert(selection->Select());
        selection->OnAbilityFired();
    }
    EXPECT_EQ(chosen, (std::set{&first, &second}));
    // Without abilities there is a handler with nothing to select; for the kind None there is no
    // handler at all.
    EXPECT_EQ(AbilitySelectionHandler::Create(eAbilitySelectionHandlers::Random, context, {})->Select(), nullptr);
    EXPECT_EQ(AbilitySelectionHandler::Create(eAbilitySelectionHandlers::None, context, {&first}), nullptr);
}

}  // namespace
}  // namespace game
