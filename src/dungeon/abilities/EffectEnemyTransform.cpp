/*
 * Has an enemy's spawner replace it with randomly chosen characters, and holds the enemy still and
 * immune meanwhile. Start disables its locomotion, requests the successors and then casts the
 * immunity; Stop reverses the first and the last of these. The effect doesn't end by itself, so
 * both last until it is removed.
 */
#include "dungeon/abilities/EffectEnemyTransform.h"

#include "characters/control/CharacterComponent.h"
#include "characters/data/CharacterModel.h"
#include "characters/effects/kinds/EffectCondition.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

DESCRIBE_MEMBERS(EffectEnemyTransformModel, characterModels, count, radius, animationIndex)

/// Immunity that lasts until it is removed.
static const EffectConditionModel& ImmuneModel() {
    static Global<Ref<EffectConditionModel>> model;
    // Built on the first call and shared by later ones. The fields must be set before Preload.
    if (!*model) {
        *model = &engine::NewAsset<EffectConditionModel>("TransformImmunity");
        (*model)->condition = eCondition::Immune;
        (*model)->durationFormula = LinkedEffectValueModel("-1");
        (*model)->Preload();
    }
    return **model;
}

class EffectEnemyTransform : public EffectOf<EffectEnemyTransformModel> {
    bool IsFinished() const override { return false; }

    void Start() override {
        SceneObject* target = Context().Target.Get();
        // Nothing has been stored yet, so Stop has nothing to undo.
        if (!target) return;
        locomotion = target->Get<LocomotionComponentAPP>();
        if (locomotion) locomotion->SetEnabled(false);
        const auto* enemy = target->Get<EnemyController>();
        // Only the side that owns the enemy asks for successors, so they aren't requested once per
        // machine. The other steps run everywhere.
        if (enemy && enemy->IsLocallyOwned()) Transform(*enemy);
        // Asks the context again instead of using the local pointer, because the transform may
        // have removed the enemy.
        if (Context().Target) immunity = ImmuneModel().CreateAndCast(Owner(), target, Context());
    }

    void Stop() override {
        if (locomotion) locomotion->SetEnabled(true);
        if (immunity) immunity->Remove();
        immunity = nullptr;
    }

    // Forgets the last target, so that a later Stop can't touch its components.
    void Reset() override {
        Effect::Reset();
        locomotion = nullptr;
        immunity = nullptr;
    }

    void Transform(const EnemyController& enemy) const {
        const auto& model = Parameters();
        if (model.characterModels.empty())
            return DebugSystem::LogError("There is not a character model to transform to in effect");
        // An enemy without such a spawner isn't replaced, but Start still holds it and makes it
        // immune.
        auto* spawner = dynamic_cast<SpawnerLocationComponent*>(enemy.ParentSpawnerLoc());
        if (!spawner) return;

        SceneObject& object = enemy.GetSceneObject();
        std::vector<Vec3> places;
        // For a single successor or no radius the list stays empty, and the old position is used
        // below.
        if (model.count > 1 && model.radius > 0)
            places = AStarPathfindingUtils::GetRandomPointsOnNavmesh(object.GetPosition(), model.count, model.radius);
        std::vector<TransformData> successors;
        for (int i = 0; i < model.count; ++i) {
            TransformData& successor = successors.emplace_back();
            // Relies on Range leaving out its upper bound: with three models the index is 0 to 2.
            successor.characterModel = model.characterModels[GetRandom().Range(0, int(model.characterModels.size()))];
            // The search may find fewer points than asked for. With a count of 3 and two points,
            // the third successor takes the old position.
            successor.position = i < std::ssize(places) ? places[i] : object.GetPosition();
            successor.rotation = object.GetRotation();
        }
        spawner->Transform(object, model.animationIndex, std::move(successors));
    }

    Ref<LocomotionComponentAPP> locomotion;
    EffectHandle immunity;
};

EffectModelAttribute EffectEnemyTransformModel::GetAttribute() const {
    return EffectModelAttribute::Of<EffectEnemyTransform, CharacterComponent>(
        "Enemy Transform",
        "Transform an EnemyCharacter into another character(s). See the class definition to configure the final "
        "character class and count",
        "4EF5D1");
}

void EffectEnemyTransformModel::Preload() {
    // Loads the possible successors along with the effect; empty entries in the list are skipped.
    for (const auto& model : characterModels) {
        if (model) model->Preload();
    }
    EffectModel::Preload();
}

}  // namespace game
