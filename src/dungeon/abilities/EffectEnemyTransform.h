#pragma once

#include "characters/effects/EffectModel.h"
#include "dungeon/spawning/SpawnerLocationComponent.h"

namespace game {

/// Turns an enemy into one or more others. Until that is done, the enemy stands still and is immune.
class EffectEnemyTransformModel : public EffectModel {
    DESCRIBE(EffectEnemyTransformModel, EffectModel)
public:
    /// One of these is chosen at random for each new enemy.
    std::vector<Ref<CharacterModel>> characterModels;
    int count = 0;
    /// The distance of several new enemies from the position of the old one.
    float radius = 0;
    eSpawnAnimation animationIndex = eSpawnAnimation::Transform;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"inheritDuration", "duration", "endEvents"}; }
    void SetRequiredParameterValues() override { duration = -1; }
    void Preload() override;
};

}  // namespace game
