/*
 * Casts the transform on a monster and checks both of its outcomes. Tied to a spawner's place, the
 * monster gives way to three others; without that tie it stays, held and immune, until the effect
 * is removed.
 */
#include "dungeon/abilities/EffectEnemyTransform.h"

#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/stats/ConditionComponent.h"
#include "characters/testing/WorldTest.h"

namespace game {
namespace {

class EnemyTransformTest : public WorldTest {
protected:
    EnemyTransformTest() {
        effect.characterModels = {CharacterCatalog::Instance().GetModel("M002-Variant")};
        effect.count = 3;
        effect.SetRequiredParameterValues();
    }

    EffectEnemyTransformModel& effect = NewAsset<EffectEnemyTransformModel>("transform");
    SceneObject& spawner = SceneObject::Create("Spawner");
    // Must be declared after the spawner, since members are initialized in this order and this one
    // becomes its child.
    SpawnerLocationComponent& place = SceneObject::Create("Place", &spawner).Add<SpawnerLocationComponent>();
};

TEST_F(EnemyTransformTest, AnEnemyBecomesOthersAroundItsPlace) {
    EnemyController& monster = SpawnNpc("M001-Variant", {-9, 0, 9});
    // Gives the monster the spawner location that the effect asks for; without it no successors
    // would appear.
    monster.OnSpawn(monster.Model(), &place);
    effect.radius = 2;
    effect.CastOnSelf(monster.GetSceneObject());
    user.Wait(1);
    int successors = 0;
    for (const auto& enemy : EnemyManager::sEnemyControllers()) {
        if (enemy->Model() != effect.characterModels[0]) continue;
        ++successors;
        // Twice the radius of 2, which leaves some slack for where they end up.
        EXPECT_LT(glm::distance(enemy->GetSceneObject().GetPosition(), monster.SpawnLocation()), 4);
    }
    EXPECT_EQ(successors, 3);
}

TEST_F(EnemyTransformTest, AnEnemyStandsStillAndIsImmuneUntilTheEffectIsRemoved) {
    EnemyController& monster = SpawnNpc("M001-Variant", {-9, 0, 9});
    const auto& conditions = *monster.GetSceneObject().Get<ConditionComponent>();
    const auto& locomotion = *monster.GetSceneObject().Get<LocomotionComponentAPP>();
    const EffectHandle transform = effect.CastOnSelf(monster.GetSceneObject());
    // Long enough to show that neither the hold nor the immunity runs out by itself.
    user.Wait(2);
    EXPECT_FALSE(locomotion.IsEnabled());
    EXPECT_TRUE(conditions.IsImmune());
    transform->Remove();
    user.Wait(0.2f);
    EXPECT_TRUE(locomotion.IsEnabled());
    EXPECT_FALSE(conditions.IsImmune());

    // The list is checked before the spawner, so the error is logged even for this monster.
    effect.characterModels.clear();
    effect.CastOnSelf(monster.GetSceneObject());
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("not a character model to transform to")));
}

}  // namespace
}  // namespace game
