#pragma once

#include "characters/state/CharacterStateHandler.h"

namespace game {

class AnimatedInteractableComponent;

/// Stands still. Enemies leave it by themselves when their target is out of range; players never do.
class IdleStateHandler : public CharacterStateHandler {
public:
    void Begin(eCampaignCharacterState previousState) override;
    void End(eCampaignCharacterState newState) override;
    void Update() override;
};

/// Walks to the point of a move command.
class MoveStateHandler : public CharacterStateHandler {
public:
    void Begin(eCampaignCharacterState previousState) override;
    void End(eCampaignCharacterState newState) override;
    void Update() override;

private:
    bool IsClosingInOnMeleeTarget() const;
    void Arrive();
};

/// Waits for the character's interaction animation, then finishes the interaction. Leaving earlier cancels it.
class InteractStateHandler : public CharacterStateHandler {
public:
    /// Set right after Begin.
    Ref<AnimatedInteractableComponent> Interactable;

    void Reset() override;
    void Begin(eCampaignCharacterState previousState) override;
    void End(eCampaignCharacterState newState) override;
    void Update() override;
    void OnAttackedBy(SceneObject*) { SetState(eCampaignCharacterState::Idle); }
};

}  // namespace game
