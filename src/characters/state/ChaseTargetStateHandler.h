#pragma once

#include "characters/state/CharacterStateHandler.h"

namespace game {

/// Walks to the attack target until it is in range, then stops or uses it. NPCs that are led too far walk home.
class ChaseTargetStateHandler : public CharacterStateHandler {
public:
    /// The squared distance between the target's point and the destination from which a new path is searched.
    static constexpr float MinDistForRepathSq = 1;

    void Begin(eCampaignCharacterState previousState) override;
    void End(eCampaignCharacterState newState) override;
    void Update() override;

private:
    bool IsLedTooFar() const;
    void StopAt(SceneObject& target);
    void InteractWith(SceneObject& target);
    void Follow(SceneObject& target);

    Vec3 m_ChaseStartLocation{0};
};

}  // namespace game
