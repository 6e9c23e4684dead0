#pragma once

#include "characters/abilities/Ability.h"
#include "core/runtime/Action.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "shell/events/LevelEvents.h"
#include "shell/util/objects/BaseComponent.h"

#include <array>

namespace game {

class CharacterModel;
class SpiritInstance;

/// The abilities of a dungeon character, one in each slot. Monsters have those of their class; the player's come from
/// the spirits of the active set. The client that owns the character sets its slots and sends them to the other
/// players.
class AbilityComponent : public BaseComponent, public IAbilityCaster, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(AbilityComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods = "SwitchAbilityRPC";
    /// Means an empty slot in calls between players.
    static constexpr int32_t INVALID_ABILITY_ID = -1;

    Delegate<void()> AbilitiesChangedEvent;

    void Initialize(CharacterModel& characterModel);
    /// Fills the slots from the class and the active spirits.
    void LoadAndCreateAbilities();
    /// Only on this client. Does nothing without a model.
    void CreateAbility(AbilityModel* abilityModel, int abilityIndex);
    /// For all players; null empties the slot.
    void SwitchAbility(int index, const AbilityModel* abilityModel);
    /// Into the slot that the ability is meant for.
    void SwitchAbility(const AbilityModel& abilityModel);
    void SwitchAbilityRPC(int32_t slotIndex, int32_t abilityModelId);
    void SendAbilitiesChangedEvent() { AbilitiesChangedEvent(); }

    // Indexes start at 0, slots at 1. Both return null for an empty slot and for a number out of range.

    Ability* GetAbility(int abilityIndex) const;
    Ability* GetAbilityInSlot(eSlotNumber slot) const;
    Ability* FindAbility(std::string_view abilityName) const override;
    /// DragFromSelf also finds an ability for DragReverse.
    Ability* AbilityForGesture(eGesture gesture) const;
    /// -1 if there is none.
    int AbilityIndexForGesture(eGesture gesture) const;
    static int ArrayIndexForSlot(eSlotNumber slot);
    std::vector<Ability*> GetActiveAbilities() const;
    /// Null for the empty slots.
    std::array<AbilityModel*, kAbilitySlots> ActiveAbilities() const;
    std::vector<AbilityModel*> GetSelectedAbilityModels() const;

    // False for an empty slot
    bool IsAvailable(int abilityIndex) const;
    bool IsInRange(int abilityIndex, const SceneObject& target) const;
    bool IsInRange(int abilityIndex, const Vec3& position) const;

    /// NotReady while the character is dead, or under a condition such as a stun.
    eCastResult CastAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position) override;
    void ApplyAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position) override;
    void FinishAbility(int abilityIndex, float actualDuration) override;
    void EndAbility(int abilityIndex) override;
    void InterruptAbility() override;
    void FinishAbilityAnimation() override;
    void StartPreparingToCast(int index) override;
    void UpdatePreparingAbility(const Vec3& position) override;
    /// True as soon as an ability is being prepared, since characters have no animation for it. Otherwise false.
    bool IsAbilityPreparationOver() const override;

    /// Shows how to cast the ability in the slot; calls back when the player has closed the window.
    void TeachGesture(eSlotNumber slot, const QZ::Action<>& completionCallback);
    /// Teaches the gestures of all slots that the player has never used, one after the other.
    void DisplayNewAbilityModals();
    void DelayDisplayNewAbilityModals();

    void OnLevelStart(const LevelStartEvent&) { SyncStartingAbilities(); }
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    bool CanUseAbilities() const;
    void LoadAbilitiesFromSpirits();
    void OnSpiritActivated(const std::shared_ptr<SpiritInstance>& spirit, eSlotNumber slot);
    void OnSpiritDeactivated(eSlotNumber slot);
    void SyncStartingAbilities();
    void EmptySlot(int index);

    template <class Condition>
    Ability* Find(const Condition& condition) const;

    std::array<std::unique_ptr<Ability>, kAbilitySlots> _abilities;
    /// They live until the next frame, since an ability may be replaced by its own effects.
    std::vector<std::unique_ptr<Ability>> _replaced;
    Ref<CharacterModel> _characterModel;
};

}  // namespace game
