// Buying, selling and upgrading items and spirits on the server, and the spirits that an evolution needs.

#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/services/EquipmentAPI.h"
#include "dungeon/services/SpiritsAPI.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/events/EventManager.h"
#include "shell/events/InventoryEvents.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using QZ::Lumox::eResponseCode;

/// The current character's id: the requests refuse any other.
static int32_t GetCharacterId() {
    const CharacterRecord* current = CharacterManager::Instance().CurrentCharacter();
    return current ? current->Id : 0;
}

/// Created on demand, since the hub doesn't exist when templates are created.
template <class API>
static API& GetAPI(std::unique_ptr<API>& api) {
    if (!api) api = std::make_unique<API>();
    return *api;
}

/// The reply may come when another character is played.
static void SetGold(const Ref<CharacterRecord>& record, int32_t gold) {
    if (record && record->LumoxCharacterData) record->LumoxCharacterData->SetGold(gold);
}

bool InventoryComponent::CheckResponse(eResponseCode code) {
    if (eResponseCodeUIExtensions::CheckAndShowModal(code)) return true;
    ResponseFailureEvent();
    return false;
}

void InventoryComponent::PowerUpSpirit(const SpiritPtr& spirit, const SpiritList& sacrifices) {
    const auto onReply = [this, record = characterRecord](eResponseCode code, const SpiritPtr& newSpirit,
                                                          int32_t gold) {
        if (!CheckResponse(code)) return;
        SetGold(record, gold);
        EventManager::Raise(FuseOrPowerUpSpiritEvent());
        SpiritPowerUpEvent(newSpirit);
        UpdateSpiritInSetFlags();
    };
    GetAPI(spiritsAPI).PowerUp(GetCharacterId(), spirit, sacrifices, {this, onReply});
}

void InventoryComponent::EvolveSpirit(const SpiritPtr& spirit, const SpiritList& ingredients) {
    const auto onReply = [this, record = characterRecord](eResponseCode code, const SpiritPtr& newSpirit,
                                                          int32_t gold) {
        if (!CheckResponse(code) || !newSpirit) return;
        SetGold(record, gold);
        EventManager::Raise(FuseOrPowerUpSpiritEvent());
        SpiritEvolveEvent(newSpirit);
        UpdateSpiritInSetFlags();
    };
    GetAPI(spiritsAPI).Evolve(GetCharacterId(), spirit, ingredients, {this, onReply});
}

void InventoryComponent::SellSpirits(const SpiritList& spirits) {
    const auto onReply = [this, record = characterRecord](eResponseCode code, int32_t gold) {
        UpdateSpiritInSetFlags();
        if (!CheckResponse(code)) return;
        SetGold(record, gold);
        EventManager::Raise(SellSpiritEvent());
        CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Inventory_SellItem);
    };
    GetAPI(spiritsAPI).Sell(GetCharacterId(), spirits, {this, onReply});
}

void InventoryComponent::SellItems(const ItemList& items) {
    const auto onReply = [this, record = characterRecord](eResponseCode code, int32_t gold) {
        if (!CheckResponse(code)) return;
        SetGold(record, gold);
        EventManager::Raise(SellItemEvent());
        CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Inventory_SellItem);
    };
    GetAPI(equipmentAPI).Sell(GetCharacterId(), items, {this, onReply});
}

void InventoryComponent::BuyItemSlots(const SlotsBought& callback) {
    GetAPI(equipmentAPI).BuySlots(GetCharacterId(), callback);
}

void InventoryComponent::BuySpiritSlots(const SlotsBought& callback) {
    GetAPI(spiritsAPI).BuySlots(GetCharacterId(), callback);
}

SpiritList InventoryComponent::GetSpiritsOfModel(const SpiritModel* model) const {
    SpiritList found;
    std::ranges::copy_if(GetSpiritInventory(), std::back_inserter(found),
                         [&](const SpiritPtr& spirit) { return model && spirit && spirit->Model() == model; });
    return found;
}

SpiritList InventoryComponent::GetSpiritsForEvolution(const SpiritInstance& spirit) const {
    SpiritList chosen;
    if (!spirit.Model()) return chosen;
    for (const Ref<SpiritModel>& ingredient : spirit.Model()->evolutionIngredients) {
        const SpiritList owned = GetSpiritsOfModel(ingredient.Get());
        const auto next = std::ranges::find_if(
            owned, [&](const SpiritPtr& candidate) { return std::ranges::find(chosen, candidate) == chosen.end(); });
        if (next != owned.end()) chosen.push_back(*next);
    }
    return chosen;
}

bool InventoryComponent::SpiritCanEvolve(const SpiritInstance& spirit) const {
    return spirit.Model() && GetSpiritsForEvolution(spirit).size() == spirit.Model()->evolutionIngredients.size();
}

}  // namespace game
