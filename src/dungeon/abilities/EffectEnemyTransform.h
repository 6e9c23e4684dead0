#pragma once

#include "characters/effects/EffectModel.h"
#include "dungeon/spawning/SpawnerLocationComponent.h"

namespace game {

/// Turns an enemy into one or more others. Until that is done, the enemy stands still and is immune.
class EffectEnemyTransformModel : public EffectModel {
    DESCRIBE(EffectEnemyTransformModel, EffectModel)
public:
    /// One of them is drawn for each new enemy.
    std::vector<Ref<CharacterModel>> characterModels;
    int count = 0;
    /// Several enemies are spread this far around the old one.
    float radius = 0;
    eSpawnAnimation animationIndex = eSpawnAnimation::Transform;

    EffectModelAttribute GetAttribute() const override;
    ParameterNames GetIgnoredParameters() const override { return {"inheritDuration", "duration", "endEvents"}; }
    void SetRequiredParameterValues() override { duration = -1; }
    void Preload() override;
};

}  // namespace game
