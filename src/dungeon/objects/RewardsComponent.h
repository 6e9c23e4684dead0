#pragma once

#include "characters/data/CharacterModel.h"
#include "dungeon/services/SocketData.h"
#include "shell/util/objects/BaseComponent.h"

#include <optional>

namespace game {

/// The rewards for an enemy's death: experience for the players nearby, and the loot that the server has assigned.
class RewardsComponent : public BaseComponent {
    DESCRIBE(RewardsComponent, BaseComponent)
public:
    using CharacterData = QZ::Lumox::SocketData::CharacterData;
    using DropData = QZ::Lumox::SocketData::DropData;

    std::optional<CharacterData> PredeterminedCharacterData;
    int32_t PredeterminedXP = 0;
    /// None if the server assigned no loot.
    std::optional<std::vector<DropData>> PredeterminedDrops;

    void Initialize(CharacterModel& model) { _characterModel = &model; }
    CharacterModel* CharModel() const { return _characterModel.Get(); }
    /// Reads the experience and the local player's drops from the server's data of the enemy. Null takes all rewards
    /// away.
    void SetServerData(const CharacterData* data);

    void OnStarted() override;
    void OnEnabled() override { _hasBeenKilled = false; }

private:
    void OnDeath(SceneObject* dead, SceneObject* killer, bool isForcedKill);
    void GiveExperience(const SceneObject* killer) const;

    Ref<CharacterModel> _characterModel;
    bool _hasBeenKilled = false;
};

}  // namespace game
