/*
 * Keeps a character's abilities in a fixed array of slots, fills them from its class or its active
 * spirits, and hands the controller's requests to them. Initialize has to come before
 * LoadAndCreateAbilities, which needs the character model for the class. Later changes go through
 * SwitchAbility, which applies them here and sends them to the other clients. An ability that
 * leaves its slot waits in _replaced until the next frame, so pointers from the look-ups stay
 * valid until then.
 */
#include "dungeon/abilities/AbilityComponent.h"

#include "characters/abilities/AbilityCatalog.h"
#include "characters/control/CharacterComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/CharacterModel.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/stats/BaseStatsComponent.h"
#include "characters/stats/ConditionComponent.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "dungeon/abilities/AbilitySetModel.h"
#include "dungeon/hud/modal/UIModalAbilityModel.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/events/EventManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

// CallOthers gets SwitchAbilityRPC as a string, so a new name for the method has to be entered
// here and in both places that send it.
DESCRIBE_MEMBERS(AbilityComponent, SwitchAbilityRPC, FinishAbilityAnimation)

static bool IsSlotIndex(int index) {
    return index >= 0 && index < kAbilitySlots;
}

void AbilityComponent::OnCreated() {
    ReplicationView::Observe(*this);
}

// Each listener added here has its removal in OnDisabled; a new one needs both, or it would be
// called twice after the component is enabled again.
void AbilityComponent::OnEnabled() {
    EventManager::AddListener(this, &AbilityComponent::OnLevelStart);
    auto* inventory = GetSceneObject().Get<InventoryComponent>();
    if (!inventory) return;
    inventory->SpiritActivatedEvent.Add(this, &AbilityComponent::OnSpiritActivated);
    inventory->SpiritDeactivatedEvent.Add(this, &AbilityComponent::OnSpiritDeactivated);
}

void AbilityComponent::OnDisabled() {
    if (auto* inventory = GetSceneObject().Get<InventoryComponent>()) {
        inventory->SpiritActivatedEvent.Remove(this, &AbilityComponent::OnSpiritActivated);
        inventory->SpiritDeactivatedEvent.Remove(this, &AbilityComponent::OnSpiritDeactivated);
    }
    EventManager::RemoveListener(this, &AbilityComponent::OnLevelStart);
}

// Emptying the slots unloads the sounds. The abilities themselves go with _replaced when the
// component is destroyed.
void AbilityComponent::OnDestroyed() {
    for (int index = 0; index < kAbilitySlots; ++index) EmptySlot(index);
}

void AbilityComponent::OnFrame() {
    // Frees what was replaced since the last frame. This comes before the updates, so an ability
    // that is replaced during its own Update lives until the next frame.
    _replaced.clear();
    for (int index = 0; index < kAbilitySlots; ++index) {
        if (_abilities[index]) _abilities[index]->Update();
    }
}

// The slots

void AbilityComponent::Initialize(CharacterModel& characterModel) {
    _characterModel = &characterModel;
    // The old abilities belong to the previous model. The slots stay empty until
    // LoadAndCreateAbilities or a switch fills them.
    for (int index = 0; index < kAbilitySlots; ++index) EmptySlot(index);
}

// Takes an ability out of its slot without destroying it, since the call may come from that
// ability's own code. An empty slot is left alone. The index isn't checked here, so callers must
// pass a valid one.
void AbilityComponent::EmptySlot(int index) {
    if (!_abilities[index]) return;
    _abilities[index]->UnloadSounds();
    _replaced.push_back(std::move(_abilities[index]));
}

// Without a model or a valid index the slot keeps what it has. The old ability is moved out first,
// because assigning over it would destroy it at once and leave its sounds loaded.
void AbilityComponent::CreateAbility(AbilityModel* abilityModel, int abilityIndex) {
    if (!abilityModel || !IsSlotIndex(abilityIndex)) return;
    EmptySlot(abilityIndex);
    _abilities[abilityIndex] = std::make_unique<Ability>(*abilityModel, GetSceneObject(), abilityIndex);
}

// A character other than the local player gets the abilities of its class by their place in the
// list, and those beyond the last slot are ignored. The local player gets those of its spirits, as
// LoadAbilitiesFromSpirits returns at once for others.
void AbilityComponent::LoadAndCreateAbilities() {
    const ClassModel* characterClass = _characterModel ? _characterModel->characterClass.Get() : nullptr;
    if (characterClass && !PlayerManager::IsLocalPlayer(&GetSceneObject())) {
        const auto& models = characterClass->monsterAbilities;
        for (int index = 0; index < std::min<int>(kAbilitySlots, std::ssize(models)); ++index)
            CreateAbility(models[index].Get(), index);
    }
    LoadAbilitiesFromSpirits();
    // Comes after both sources, so it also resets abilities that the loading has left in their
    // slots.
    for (const auto& ability : _abilities) {
        if (ability) ability->Reset();
    }
}

void AbilityComponent::LoadAbilitiesFromSpirits() {
    const auto* inventory = GetSceneObject().Get<InventoryComponent>();
    if (!inventory || !PlayerManager::IsLocalPlayer(&GetSceneObject())) return;
    const SpiritList spirits = inventory->GetActiveSpirits();
    for (int32_t spiritSlot = 0; spiritSlot < std::ssize(spirits); ++spiritSlot) {
        const eSlotNumber slot = InventoryComponent::AbilitySlotForSpiritSlot(spiritSlot);
        // An empty spirit slot is treated like a spirit just taken off, so an old ability doesn't
        // stay behind and mobility goes back to the class's default.
        if (spirits[spiritSlot]) OnSpiritActivated(spirits[spiritSlot], slot);
        else OnSpiritDeactivated(slot);
    }
}

// The spirit's set holds abilities by class and slot, so the same spirit can give two classes
// different ones. When the player, the set or a fitting ability is missing, the slot keeps its
// present ability.
void AbilityComponent::OnSpiritActivated(const std::shared_ptr<SpiritInstance>& spirit, eSlotNumber slot) {
    const int index = ArrayIndexForSlot(slot);
    const auto* player = GetSceneObject().Get<PlayerController>();
    const SpiritModel* model = spirit ? spirit->Model() : nullptr;
    if (index < 0 || !player || !model || !model->abilitySet) return;
    const auto* ability = model->abilitySet->GetAbilityForClassAndSlot(player->ClassId(), static_cast<int>(slot));
    if (ability) SwitchAbility(index, ability);
}

void AbilityComponent::OnSpiritDeactivated(eSlotNumber slot) {
    const int index = ArrayIndexForSlot(slot);
    if (index < 0) return;
    const ClassModel* characterClass = _characterModel ? _characterModel->characterClass.Get() : nullptr;
    // Only mobility has a default to fall back on. The other slots get null, which empties them.
    const bool hasDefault = slot == eSlotNumber::Mobility && characterClass;
    SwitchAbility(index, hasDefault ? characterClass->defaultMobilityAbility.Get() : nullptr);
}

// Only the owner of the character may switch; on other clients the call does nothing. The owner
// changes its own slot first and then sends the model's id, from which the receivers look up the
// model in their own catalog. Null travels as INVALID_ABILITY_ID.
void AbilityComponent::SwitchAbility(int index, const AbilityModel* abilityModel) {
    if (!NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject())) return;
    const int32_t id = abilityModel ? abilityModel->GetId() : INVALID_ABILITY_ID;
    SwitchAbilityRPC(index, id);
    CallOthers(*this, "SwitchAbilityRPC", int32_t(index), id);
}

void AbilityComponent::SwitchAbility(const AbilityModel& abilityModel) {
    const int index = ArrayIndexForSlot(abilityModel.slotNumber);
    if (index >= 0) SwitchAbility(index, &abilityModel);
}

// Runs on the owner directly and on the others by message, so the index is checked again.
// AbilitiesChangedEvent follows for each valid index, even when no model was found and the slot is
// unchanged.
void AbilityComponent::SwitchAbilityRPC(int32_t slotIndex, int32_t abilityModelId) {
    if (!IsSlotIndex(slotIndex)) return;
    if (abilityModelId == INVALID_ABILITY_ID) EmptySlot(slotIndex);
    else CreateAbility(AbilityCatalog::Instance().GetModel(abilityModelId), slotIndex);
    AbilitiesChangedEvent();
}

// Sends the state of all slots without changing them here. Empty ones are sent too, so that the
// others clear whatever they have there.
void AbilityComponent::SyncStartingAbilities() {
    if (!PlayerManager::IsLocalPlayer(&GetSceneObject())) return;
    for (int32_t index = 0; index < kAbilitySlots; ++index) {
        const int32_t id = _abilities[index] ? _abilities[index]->Model().GetId() : INVALID_ABILITY_ID;
        CallOthers(*this, "SwitchAbilityRPC", index, id);
    }
}

// Look-ups

Ability* AbilityComponent::GetAbility(int abilityIndex) const {
    if (IsSlotIndex(abilityIndex)) return _abilities[abilityIndex].get();
    QZ::Debug::LogWarning("{0} trying to get ability for invalid index {1}", GetName(), abilityIndex);
    return nullptr;
}

// Slots count from 1 and the array from 0: slot 1 is index 0. Slot 0 gives -1, as does one beyond
// the array.
int AbilityComponent::ArrayIndexForSlot(eSlotNumber slot) {
    const int index = static_cast<int>(slot) - 1;
    return IsSlotIndex(index) ? index : -1;
}

Ability* AbilityComponent::GetAbilityInSlot(eSlotNumber slot) const {
    const int index = ArrayIndexForSlot(slot);
    // Asking GetAbility with -1 would give null as well, but log a warning.
    return index >= 0 ? GetAbility(index) : nullptr;
}

// Returns the first match in the order of the slots, or null. Empty slots are skipped before the
// condition sees a model.
template <class Condition>
Ability* AbilityComponent::Find(const Condition& condition) const {
    const auto found =
        std::ranges::find_if(_abilities, [&](const auto& ability) { return ability && condition(ability->Model()); });
    return found == _abilities.end() ? nullptr : found->get();
}

Ability* AbilityComponent::FindAbility(std::string_view abilityName) const {
    return Find([&](const AbilityModel& model) { return model.abilityName == abilityName; });
}

// A drag from the character also finds an ability for DragReverse, but not the other way round.
// The order of the slots decides: DragReverse in the first slot wins over an exact match in the
// second.
Ability* AbilityComponent::AbilityForGesture(eGesture gesture) const {
    return Find([&](const AbilityModel& model) {
        return model.gesture == gesture ||
               (gesture == eGesture::DragFromSelf && model.gesture == eGesture::DragReverse);
    });
}

int AbilityComponent::AbilityIndexForGesture(eGesture gesture) const {
    const Ability* ability = AbilityForGesture(gesture);
    return ability ? ability->Index() : -1;
}

std::vector<Ability*> AbilityComponent::GetActiveAbilities() const {
    std::vector<Ability*> active;
    for (const auto& ability : _abilities) {
        if (ability && ability->IsActive()) active.push_back(ability.get());
    }
    return active;
}

// Holds the model of each filled slot, whether or not its ability is active, unlike
// GetActiveAbilities. The position is the slot's index, with null for an empty one.
std::array<AbilityModel*, kAbilitySlots> AbilityComponent::ActiveAbilities() const {
    std::array<AbilityModel*, kAbilitySlots> models{};
    for (int index = 0; index < kAbilitySlots; ++index) {
        if (_abilities[index]) models[index] = &_abilities[index]->Model();
    }
    return models;
}

// Leaves out the empty slots, so positions no longer tell the slot: models from indices 0 and 2
// end up at 0 and 1.
std::vector<AbilityModel*> AbilityComponent::GetSelectedAbilityModels() const {
    std::vector<AbilityModel*> models;
    for (AbilityModel* model : ActiveAbilities()) {
        if (model) models.push_back(model);
    }
    return models;
}

bool AbilityComponent::IsAvailable(int abilityIndex) const {
    Ability* ability = GetAbility(abilityIndex);
    return ability && ability->IsAvailable() == eCastResult::ReadyToCast;
}

bool AbilityComponent::IsInRange(int abilityIndex, const SceneObject& target) const {
    const Ability* ability = GetAbility(abilityIndex);
    return ability && ability->IsInRange(target);
}

bool AbilityComponent::IsInRange(int abilityIndex, const Vec3& position) const {
    const Ability* ability = GetAbility(abilityIndex);
    return ability && ability->IsInRange(position);
}

// Requests of the controller

bool AbilityComponent::CanUseAbilities() const {
    // A missing component is no obstacle, so an object without conditions or stats can still cast.
    const auto* conditions = GetSceneObject().Get<ConditionComponent>();
    const auto* stats = GetSceneObject().Get<BaseStatsComponent>();
    return (!conditions || conditions->CanUseAbilities()) && (!stats || stats->IsAlive());
}

// Rejects a bad index, an empty slot and an unfit character before the ability is asked. The
// result of the ability's own Cast is passed on as it is.
eCastResult AbilityComponent::CastAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position) {
    if (!IsSlotIndex(abilityIndex)) {
        QZ::Debug::LogWarning("Trying to cast ability at invalid index {0} for {1}", abilityIndex, GetName());
        return eCastResult::InvalidAbility;
    }
    if (!_abilities[abilityIndex]) {
        QZ::Debug::LogWarning("Trying to cast null ability with index {0} for {1}", abilityIndex, GetName());
        return eCastResult::InvalidAbility;
    }
    // The character may have died or been stunned while the player was still aiming.
    if (!CanUseAbilities()) return eCastResult::NotReady;
    return _abilities[abilityIndex]->Cast(target, position);
}

// Unlike CastAbility, this and the two methods below don't ask CanUseAbilities, so a cast under
// way can be completed after the character's condition has changed.
void AbilityComponent::ApplyAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position) {
    if (Ability* ability = GetAbility(abilityIndex)) ability->ApplyHitEffects(target, position);
}

void AbilityComponent::FinishAbility(int abilityIndex, float actualDuration) {
    if (Ability* ability = GetAbility(abilityIndex)) ability->FinishCastingHitEffects(actualDuration);
}

void AbilityComponent::EndAbility(int abilityIndex) {
    if (Ability* ability = GetAbility(abilityIndex)) ability->EndFinish();
}

void AbilityComponent::InterruptAbility() {
    // The list is a copy, so an interrupt that changes which abilities are active doesn't disturb
    // the loop.
    for (Ability* ability : GetActiveAbilities()) ability->OnCastingInterruptEvent();
}

void AbilityComponent::FinishAbilityAnimation() {
    if (auto* character = GetSceneObject().Get<CharacterComponent>()) character->CastingHitEvent();
}

void AbilityComponent::StartPreparingToCast(int index) {
    if (Ability* ability = GetAbility(index)) ability->StartPreparingToCast();
}

// Tells every filled slot, whatever its state; it is up to the ability what it does with the
// position.
void AbilityComponent::UpdatePreparingAbility(const Vec3& position) {
    for (const auto& ability : _abilities) {
        if (ability) ability->UpdatePreparingTarget(position);
    }
}

// True while at least one ability is in the state PreparingToCast, and false when all slots are
// empty.
bool AbilityComponent::IsAbilityPreparationOver() const {
    return std::ranges::any_of(
        _abilities, [](const auto& ability) { return ability && ability->State() == eAbilityState::PreparingToCast; });
}

// Lessons for the player

void AbilityComponent::TeachGesture(eSlotNumber slot, const QZ::Action<>& completionCallback) {
    // Every way out of this method leads to the callback, since the chain of lessons waits for it:
    // at once without an ability or a window, otherwise from the button.
    const Ability* ability = GetAbilityInSlot(slot);
    if (!ability) return completionCallback();
    const GestureUIData* lesson = GlobalUIData::Instance().GetGestureData(slot);
    UIModalAbilityModel model;
    model.textTitle = lesson ? lesson->modalTitle : "";
    // A lesson without a title, or no lesson at all, gets a general title with the slot's name in
    // it.
    if (model.textTitle->empty())
        model.textTitle = QZ::Localizer::Format("ID_Ability_GestureUnlocked",
                                                QZ::Localizer::GetString("ID_Ability_Slot_" + ToText(slot)));
    model.iconPath = ability->Model().BackgroundIconPath();
    model.SetSlot(slot);
    // The back key would close the window without an answer, and the next lesson would never come.
    model.canAutoBackstack = false;
    // The callback is captured by value, because the button is pressed after this method has
    // returned.
    model.action = [completionCallback](eModalButtons) {
        // Closes this window before the callback opens the next one, which BackStack would
        // otherwise close.
        UIStack::Instance()->BackStack();
        completionCallback();
    };
    // Without a window there is no button that would answer the caller.
    if (!model.CreateAndShow()) completionCallback();
}

// Shows at most one lesson per call and passes itself as the callback, so the next follows when
// the window is answered. A slot without an ability keeps its flag and gets its lesson on a later
// call.
void AbilityComponent::DisplayNewAbilityModals() {
    CharacterRecord* character = CharacterManager::Instance().CurrentCharacter();
    if (!character) return;
    for (auto& [slotNumber, wasTaught] : character->ProgressFlagsRecord.abilityUsedFlags) {
        const auto slot = static_cast<eSlotNumber>(slotNumber);
        // Everybody starts with a mobility ability.
        if (slot == eSlotNumber::Mobility || wasTaught || !GetAbilityInSlot(slot)) continue;
        // Written to the character's record before the lesson starts. TeachGesture may call back
        // at once, and with the flag still unset this would start the same slot over and over.
        wasTaught = true;
        return TeachGesture(slot, {this, &AbilityComponent::DisplayNewAbilityModals});
    }
}

void AbilityComponent::DelayDisplayNewAbilityModals() {
    StartTask([this]() -> Task {
        co_await Seconds(1);
        DisplayNewAbilityModals();
    });
}

}  // namespace game
