// Spirit sets, and the spirits that are active on the character.

#include "characters/stats/StatsComponent.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/base/maths/Clamp.h"
#include "realtime/Replication.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

// Keeps two layers in step: the sets, which are copied from the record and written back on each
// change, and the active spirits, which give the bonuses and are mirrored on other clients. A
// change to the current set is passed on to the active layer; other sets are just stored. The
// methods ending in RPC do the work on one client, and their namesakes run them here first and
// then on the others. Copies of other players' heroes have no sets, just active spirits. Slot 0
// has no ability slot, since it holds the auto-attack spirit.
eSlotNumber InventoryComponent::AbilitySlotForSpiritSlot(int32_t spiritSlot) {
    return spiritSlot >= 1 && spiritSlot <= kAbilitySlots ? static_cast<eSlotNumber>(spiritSlot) : eSlotNumber::None;
}

void InventoryComponent::InitializeSpirits() {
    // The server may have changed the number of slots.
    const auto numSlots = static_cast<size_t>(SecureCharacterRecordEntrySpirits::NumSpiritSlots());
    // Must come before the resize: slots beyond the list's end count as invalid, so their bonuses
    // could no longer be removed. Going from 6 slots to 4 deactivates slots 4 and 5.
    for (size_t slot = numSlots; slot < activeSpirits.size(); ++slot)
        DeactivateSpiritInSlot(static_cast<int32_t>(slot));
    activeSpirits.resize(numSlots);
    // Remembered before the sets are cleared, as they are the sign that this hero had a record
    // until now.
    const bool hadRecord = !spiritSets.empty();
    spiritSets.clear();
    if (!characterRecord) {
        // Another player's spirits are kept: that player changes them by remote calls.
        if (!hadRecord) return;
        // The active spirits came from a record that is gone, so they go with it.
        for (int32_t slot = 0; IsSpiritSlot(slot); ++slot) DeactivateSpiritInSlot(slot);
        return;
    }
    const SecureCharacterRecordEntrySpirits& stored = characterRecord->SpiritsRecord;
    for (int32_t i = 0; i < stored.NumSpiritSets; ++i) spiritSets.push_back(stored.GetSpiritSet(i));
    // Calls SwitchSpiritSet directly, because SetCurrentSpiritSet would skip an unchanged index
    // although the set's contents were just reloaded. A stored index that no longer exists falls
    // back to the first set.
    SwitchSpiritSet(IsSpiritSet(stored.currentSpiritSet) ? stored.currentSpiritSet : 0);
}

void InventoryComponent::OnSpiritsLoad() {
    DebugSystem::Log("Spirits loaded, re-initializing", "Inventory");
    InitializeSpirits();
    SpiritInventoryChangedEvent();
}

bool InventoryComponent::IsSpiritSlot(int32_t slotIndex) const {
    return slotIndex >= 0 && std::cmp_less(slotIndex, activeSpirits.size());
}

bool InventoryComponent::IsSpiritSet(int32_t setIndex) const {
    return setIndex >= 0 && std::cmp_less(setIndex, spiritSets.size());
}

void InventoryComponent::SetCurrentSpiritSet(int32_t setIndex) {
    if (setIndex != currentSpiritSet) SwitchSpiritSet(setIndex);
}

void InventoryComponent::SwitchSpiritSet(int32_t newSetIndex) {
    if (!IsSpiritSet(newSetIndex) || !characterRecord) return;
    // Listeners may change the sets.
    const SpiritSet spirits = spiritSets[newSetIndex];
    // Empty slots are passed on too, as null, which clears what the former set had there.
    for (int32_t slot = 0; IsSpiritSlot(slot); ++slot) ActivateSpirit(slot, spirits.GetSpirit(slot));
    // Changed after the spirits, so listeners called during the switch still find the former set
    // as the current one.
    currentSpiritSet = newSetIndex;
    characterRecord->SpiritsRecord.currentSpiritSet = newSetIndex;
}

InventoryComponent::SpiritPtr InventoryComponent::GetSpirit(int32_t slotIndex, int32_t setIndex) const {
    setIndex = ResolveSet(setIndex);
    return IsSpiritSet(setIndex) ? spiritSets[setIndex].GetSpirit(slotIndex) : nullptr;
}

static int32_t CostOf(const std::shared_ptr<SpiritInstance>& spirit) {
    return spirit && spirit->Model() ? spirit->Model()->cost : 0;
}

// Puts a spirit into a set, moving it if the set already has it elsewhere. The slot's former
// spirit is pushed out of the set but stays in the bag.
bool InventoryComponent::SetSpirit(int32_t slotIndex, const SpiritPtr& spirit, int32_t setIndex) {
    setIndex = ResolveSet(setIndex);
    if (!IsSpiritSet(setIndex) || !IsSpiritSlot(slotIndex)) return false;
    if (!spirit || !spirit->Model() || !spirit->Model()->equippable) return false;
    if (!characterRecord || !characterRecord->SpiritsRecord.IsSlotUnlocked(slotIndex)) return false;

    // All is checked before anything changes: a refused spirit keeps its place.
    std::vector<int32_t> formerSlots;
    // Sums up the set as it would be afterwards. Say slots 0 to 2 hold A, B and C at costs 4, 3
    // and 2, with a limit of 10. Moving C to slot 1 costs 2 + 4 = 6, as B leaves and C counts
    // once. A new spirit of cost 7 there makes 7 + 4 + 2 = 13 and is refused.
    int32_t cost = CostOf(spirit);
    for (int32_t slot = 0; IsSpiritSlot(slot); ++slot) {
        const SpiritPtr other = GetSpirit(slot, setIndex);
        if (other == spirit) formerSlots.push_back(slot);
        else if (slot != slotIndex) cost += CostOf(other);
    }
    if (cost > MaxSpiritCost()) return false;

    // The spirit leaves its old slots first, so that it is in the set once. If it was already in
    // the target slot, it is taken out and put back, and the next check finds the slot empty.
    for (const int32_t slot : formerSlots) RemoveSpiritInSlot(slot, setIndex);
    if (GetSpirit(slotIndex, setIndex)) RemoveSpiritInSlot(slotIndex, setIndex);
    SetSlotInSpiritSet(setIndex, slotIndex, spirit);
    if (setIndex == currentSpiritSet) ActivateSpirit(slotIndex, spirit);
    return true;
}

// Each change of a single slot goes through here, so the copy, the record and the flags can't
// drift apart. The record is given the whole set, not just the slot.
void InventoryComponent::SetSlotInSpiritSet(int32_t setIndex, int32_t slotIndex, const SpiritPtr& spirit) {
    if (!IsSpiritSet(setIndex) || !characterRecord) return;
    spiritSets[setIndex].SetSpirit(slotIndex, spirit);
    characterRecord->SpiritsRecord.UpdateSpiritSet(setIndex, spiritSets[setIndex]);
    UpdateSpiritInSetFlags();
}

void InventoryComponent::RemoveSpiritInSlot(int32_t slotIndex, int32_t setIndex) {
    setIndex = ResolveSet(setIndex);
    SetSlotInSpiritSet(setIndex, slotIndex, nullptr);
    // For the current set the bonuses must go as well; in another set the spirit isn't active.
    if (setIndex == currentSpiritSet) DeactivateSpiritInSlot(slotIndex);
}

void InventoryComponent::RemoveSpirit(const SpiritPtr& spirit, int32_t setIndex) {
    setIndex = ResolveSet(setIndex);
    if (!spirit || !IsSpiritSet(setIndex) || !characterRecord) return;
    // The set is searched for this very object, while the active spirits are matched by unique id.
    spiritSets[setIndex].Remove(spirit.get());
    characterRecord->SpiritsRecord.UpdateSpiritSet(setIndex, spiritSets[setIndex]);
    UpdateSpiritInSetFlags();
    if (setIndex == currentSpiritSet) DeactivateSpirit(spirit);
}

void InventoryComponent::RemoveSpiritFromAllSets(const SpiritPtr& spirit) {
    for (int32_t set = 0; std::cmp_less(set, spiritSets.size()); ++set) RemoveSpirit(spirit, set);
}

void InventoryComponent::ReplaceSpirit(const SpiritPtr& oldSpirit, const SpiritPtr& newSpirit) {
    // The new spirit enters the bag before any set refers to it, and the old one leaves after the
    // last set has let go of it.
    AddSpiritToInventory(newSpirit);
    for (int32_t set = 0; std::cmp_less(set, spiritSets.size()); ++set) {
        for (int32_t slot = 0; IsSpiritSlot(slot); ++slot) {
            if (!oldSpirit || GetSpirit(slot, set) != oldSpirit) continue;
            // The old spirit no longer exists in any case.
            if (!SetSpirit(slot, newSpirit, set)) RemoveSpiritInSlot(slot, set);
        }
    }
    RemoveSpiritFromInventory(oldSpirit);
}

void InventoryComponent::DestroySpirit(const SpiritPtr& spirit) {
    // Every set is emptied of the spirit before it leaves the bag, so none keeps a spirit that is
    // no longer owned.
    for (int32_t set = 0; std::cmp_less(set, spiritSets.size()); ++set) {
        for (int32_t slot = 0; IsSpiritSlot(slot); ++slot) {
            if (spirit && GetSpirit(slot, set) == spirit) RemoveSpiritInSlot(slot, set);
        }
    }
    RemoveSpiritFromInventory(spirit);
}

int32_t InventoryComponent::SpiritCostForSet(int32_t setIndex) const {
    // UseCurrentSpiritSet isn't resolved here and gives 0, like other invalid indices.
    if (!IsSpiritSet(setIndex)) return 0;
    int32_t cost = 0;
    for (const SpiritPtr& spirit : spiritSets[setIndex]) cost += CostOf(spirit);
    return cost;
}

int32_t InventoryComponent::SpiritCost() const {
    int32_t cost = 0;
    for (const SpiritPtr& spirit : activeSpirits) cost += CostOf(spirit);
    return cost;
}

int32_t InventoryComponent::MaxSpiritCost() const {
    const auto* stats = GetSceneObject().Get<StatsComponent>();
    // Halves go to the even neighbour: an Affinity of 10.5 allows 10, and 11.5 allows 12. Without
    // stats the limit is 0, which leaves room just for spirits that cost nothing.
    return stats ? ClampToInt32(double(RoundToEven(stats->Affinity.Value()))) : 0;
}

void InventoryComponent::ActivateSpirit(int32_t slotIndex, const SpiritPtr& spirit) {
    // Null has to be turned away here, since the remote call below sends the spirit by value.
    if (!spirit) return DeactivateSpiritInSlot(slotIndex);
    ActivateSpiritRPC(slotIndex, spirit);
    CallOthers(*this, "ActivateSpiritRPC", slotIndex, *spirit);
}

void InventoryComponent::ActivateSpiritRPC(int32_t slotIndex, const SpiritPtr& spirit) {
    if (!IsSpiritSlot(slotIndex) || !spirit) return;
    // The former spirit's bonuses must be taken back before the slot's entry is used again. This
    // calls the local version, because the other clients do the same step themselves when they get
    // the activation.
    DeactivateSpiritInSlotRPC(slotIndex);
    if (auto* stats = GetSceneObject().Get<StatsComponent>())
        spiritBonuses[slotIndex].Apply(*stats, spirit->GetModifiers());
    // Stored before the events, so that listeners asking for the active spirits already see the
    // new one.
    activeSpirits[slotIndex] = spirit;
    if (slotIndex == AutoAttackSlot) onAutoAttackSpiritActivated(*spirit);
    SpiritActivatedEvent(spirit, AbilitySlotForSpiritSlot(slotIndex));
}

void InventoryComponent::DeactivateSpiritInSlot(int32_t slotIndex) {
    DeactivateSpiritInSlotRPC(slotIndex);
    CallOthers(*this, "DeactivateSpiritInSlotRPC", slotIndex);
}

void InventoryComponent::DeactivateSpiritInSlotRPC(int32_t slotIndex) {
    // A slot that is already empty raises no event and removes no bonuses, so calling this twice
    // does no harm.
    if (!IsSpiritSlot(slotIndex) || !activeSpirits[slotIndex]) return;
    activeSpirits[slotIndex] = nullptr;
    // Takes back what was recorded for the slot at activation, without asking the spirit for its
    // modifiers again.
    if (auto* stats = GetSceneObject().Get<StatsComponent>()) spiritBonuses[slotIndex].Remove(*stats);
    if (slotIndex == AutoAttackSlot) onAutoAttackSpiritDeactivated();
    SpiritDeactivatedEvent(AbilitySlotForSpiritSlot(slotIndex));
}

void InventoryComponent::DeactivateSpirit(const SpiritPtr& spirit) {
    if (!spirit) return;
    DeactivateSpiritRPC(spirit);
    CallOthers(*this, "DeactivateSpiritRPC", *spirit);
}

void InventoryComponent::DeactivateSpiritRPC(const SpiritPtr& spirit) {
    if (!spirit) return;
    // A peer's spirit is a copy, which has the same id.
    for (int32_t slot = 0; IsSpiritSlot(slot); ++slot) {
        if (activeSpirits[slot] && activeSpirits[slot]->UID() == spirit->UID()) DeactivateSpiritInSlotRPC(slot);
    }
}

void InventoryComponent::UpdateSpiritInSetFlags() {
    // Clears all flags first; the sets below then just switch them on. A spirit in sets 0 and 2
    // with 0 as the current one ends with both flags set, as set 2 doesn't undo what set 0 did.
    for (const SpiritPtr& spirit : GetSpiritInventory()) {
        if (spirit) spirit->IsInSet = spirit->IsInCurrentSet = false;
    }
    for (int32_t set = 0; std::cmp_less(set, spiritSets.size()); ++set) {
        for (const SpiritPtr& spirit : spiritSets[set].GetSpiritList()) {
            spirit->IsInSet = true;
            if (set == currentSpiritSet) spirit->IsInCurrentSet = true;
        }
    }
}

std::vector<StatModifier> InventoryComponent::GetCombinedSpiritStatModifiers() const {
    std::vector<StatModifier> combined;
    // Reads the active spirits and not a set, so it also works for other players' heroes, which
    // have no sets here.
    for (const SpiritPtr& spirit : activeSpirits) {
        if (!spirit) continue;
        for (StatModifier& modifier : spirit->GetModifiers()) MergeModifier(combined, std::move(modifier));
    }
    return combined;
}

}  // namespace game
