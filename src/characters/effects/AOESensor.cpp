#include "characters/effects/AOESensor.h"

#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/effects/EffectModel.h"
#include "characters/effects/EffectObjects.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"

namespace game {

DESCRIBE_MEMBERS(AOESensor)

void AOESensor::Activate(SceneObject* caster, float radius, int victimLimit, const EffectTargetType& filter,
                         const EffectModel* model, EffectContext& activation) {
    effectsCreated.clear();
    GetSceneObject().GetOrAdd<SphereCollider>().radius = radius;
    source = caster;
    targetType = filter;
    effectModel = model;
    context = &activation;
    maxVictims = victimLimit;

    // The list is copied, since an effect may remove a character from it.
    const auto applyToThoseInside = [&](const auto controllers) {
        for (const auto& controller : controllers) {
            if (!controller) continue;
            SceneObject& character = controller->GetSceneObject();
            if (glm::distance(character.GetPosition(), GetSceneObject().GetPosition()) <= radius)
                ApplyEffect(character);
        }
    };
    applyToThoseInside(PlayerManager::sPlayerControllers());
    applyToThoseInside(EnemyManager::sEnemyControllers());
}

void AOESensor::Deactivate() {
    for (const auto& [victim, effect] : std::exchange(effectsCreated, {})) {
        if (effect) effect->RemoveQueued();
    }
    effectModel = nullptr;
    context = nullptr;
    maxVictims = 0;
}

void AOESensor::ApplyEffect(SceneObject& target) {
    if (!effectModel || !targetType.IsValidTarget(source.Get(), &target)) return;
    // A destroyed victim never leaves the sphere, and would keep its place.
    std::erase_if(effectsCreated, [](const auto& entry) { return !entry.first; });
    if (std::ssize(effectsCreated) >= maxVictims || effectsCreated.contains(&target)) return;

    // Each victim needs its own context: a sequence of effects reads its target again after the next character has
    // entered.
    const ContextHandle activation = context;
    const ContextHandle chain = EffectContext::Create();
    chain->Initialize(*activation);
    chain->SetOriginPosition(GetSceneObject().GetPosition());
    chain->Target = &target;
    chain->TargetPosition = target.GetPosition();
    EffectHandle effect = effectModel->CreateAndCast(source.Get(), &target, *chain);
    // The effect may have ended the ability, and this sensor with it.
    if (IsActiveWith(*activation)) effectsCreated[&target] = std::move(effect);
    else if (effect) effect->RemoveQueued();
}

void AOESensor::OnTriggerEnter(Collider& other) {
    SceneObject& object = other.GetSceneObject();
    if (EffectObjects::IsOnLayers(object, EffectObjects::CharacterLayers())) ApplyEffect(object);
}

void AOESensor::OnTriggerExit(Collider& other) {
    const auto entry = effectsCreated.extract(&other.GetSceneObject());
    if (entry && entry.mapped()) entry.mapped()->Remove();
}

}  // namespace game
