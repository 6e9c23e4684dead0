/*
 * Gives an interactable object the interface of a stats component while leaving out health, damage
 * and effects. Interactions take the inherited IInteractable path, which reaches the scene object
 * through AsStats.
 */
#pragma once

#include "characters/stats/BaseStatsComponent.h"
#include "characters/stats/IInteractable.h"

namespace game {

/// Makes an interactable object a target that can't be damaged, and sends interactions to the other players.
class InteractableStatsComponent : public BaseStatsComponent, public IInteractable {
    DESCRIBE(InteractableStatsComponent, BaseStatsComponent)
public:
    // The name has to match the string that Interact passes to CallOthers.
    static constexpr std::string_view kPeerMethods = "InteractRPC";

    bool IsInRange(const SceneObject* character) const override;

    bool IsAlive() const override;
    eTeamId Team() const override { return eTeamId::Interactable; }
    void SetTeam(eTeamId) override {}
    // Callers must expect null here and from GetEffectReceiver.
    HealthResource* GetHealthResource() override { return nullptr; }
    EffectReceiver* GetEffectReceiver() override { return nullptr; }
    bool IsCountedAsTarget() const override { return false; }
    bool CanReceivePrefabEffects() const override { return false; }
    void DealDamage(float, SceneObject*, eDamageType, eEffectChainType) override {}
    void Heal(float, SceneObject*) override {}
    void ForceKill() override {}

    void OnStarted() override;

protected:
    // IInteractable isn't a component itself, so it needs this to find its object and LocalOnly.
    const BaseStatsComponent& AsStats() const override { return *this; }
};

}  // namespace game
