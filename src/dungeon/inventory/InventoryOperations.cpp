// Buying, selling and upgrading items and spirits on the server, and the spirits that an evolution needs.

#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/services/EquipmentAPI.h"
#include "dungeon/services/SpiritsAPI.h"
#include "engine/base/Global.h"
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
    // Read when the request is sent. With no current character the id is 0.
    return current ? current->Id : 0;
}

/// They outlive the hero, whose level may change before the server has answered.
static Global<QZ::Lumox::SpiritsAPI> spiritsAPI(Lifetime::Account);
static Global<QZ::Lumox::EquipmentAPI> equipmentAPI(Lifetime::Account);

/// The reply may come when another character is played.
static void SetGold(const Ref<CharacterRecord>& record, int32_t gold) {
    // The number from the reply is handed on as it is, with no sum made here.
    if (record && record->LumoxCharacterData) record->LumoxCharacterData->SetGold(gold);
}

/// If the request has failed, shows the error, tells the hero's listeners and returns false.
static bool CheckResponse(const Ref<InventoryComponent>& hero, eResponseCode code) {
    // The error is shown even if the hero is gone by now; just the listeners need a living hero.
    if (eResponseCodeUIExtensions::CheckAndShowModal(code)) return true;
    if (hero) hero->ResponseFailureEvent();
    return false;
}

void InventoryComponent::PowerUpSpirit(const SpiritPtr& spirit, const SpiritList& sacrifices) {
    // Hero and record are captured separately because either may be gone when the reply comes.
    // Taking the record now also ties the gold to the character that made the request, not to the
    // one played later.
    const auto onReply = [hero = Ref(this), record = characterRecord](eResponseCode code, const SpiritPtr& newSpirit,
                                                                      int32_t gold) {
        if (!CheckResponse(hero, code)) return;
        // Stored before the hero is checked, so the balance is right even if the hero was
        // destroyed while waiting.
        SetGold(record, gold);
        if (!hero) return;
        EventManager::Raise(FuseOrPowerUpSpiritEvent());
        hero->SpiritPowerUpEvent(newSpirit);
        // Done after the listeners have run, so that changes they make to the bag or the sets are
        // counted in the flags.
        hero->UpdateSpiritInSetFlags();
    };
    spiritsAPI->PowerUp(GetCharacterId(), spirit, sacrifices, onReply);
}

void InventoryComponent::EvolveSpirit(const SpiritPtr& spirit, const SpiritList& ingredients) {
    const auto onReply = [hero = Ref(this), record = characterRecord](eResponseCode code, const SpiritPtr& newSpirit,
                                                                      int32_t gold) {
        // A reply without a spirit ends here even if its code is a success, so listeners of
        // SpiritEvolveEvent can rely on getting one.
        if (!CheckResponse(hero, code) || !newSpirit) return;
        SetGold(record, gold);
        if (!hero) return;
        EventManager::Raise(FuseOrPowerUpSpiritEvent());
        hero->SpiritEvolveEvent(newSpirit);
        hero->UpdateSpiritInSetFlags();
    };
    spiritsAPI->Evolve(GetCharacterId(), spirit, ingredients, onReply);
}

void InventoryComponent::SellSpirits(const SpiritList& spirits) {
    const auto onReply = [hero = Ref(this), record = characterRecord](eResponseCode code, int32_t gold) {
        // Runs before the code is checked, so the flags are also renewed after a refused sale.
        // They are worked out afresh from the bag and the sets, which makes an extra call
        // harmless.
        if (hero) hero->UpdateSpiritInSetFlags();
        if (!CheckResponse(hero, code)) return;
        SetGold(record, gold);
        if (!hero) return;
        EventManager::Raise(SellSpiritEvent());
        CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Inventory_SellItem);
    };
    spiritsAPI->Sell(GetCharacterId(), spirits, onReply);
}

void InventoryComponent::SellItems(const ItemList& items) {
    // As for spirits, but without flags to renew, since items belong to no set.
    const auto onReply = [hero = Ref(this), record = characterRecord](eResponseCode code, int32_t gold) {
        if (!CheckResponse(hero, code)) return;
        SetGold(record, gold);
        if (!hero) return;
        EventManager::Raise(SellItemEvent());
        CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Inventory_SellItem);
    };
    equipmentAPI->Sell(GetCharacterId(), items, onReply);
}

void InventoryComponent::BuyItemSlots(const SlotsBought& callback) {
    // The callback gets the reply directly: a failure is neither shown here nor reported through
    // ResponseFailureEvent, so the caller has to deal with the code.
    equipmentAPI->BuySlots(GetCharacterId(), callback);
}

void InventoryComponent::BuySpiritSlots(const SlotsBought& callback) {
    spiritsAPI->BuySlots(GetCharacterId(), callback);
}

SpiritList InventoryComponent::GetSpiritsOfModel(const SpiritModel* model) const {
    SpiritList found;
    // Keeps the order of the bag. A null model matches nothing, not even spirits that have no
    // model.
    std::ranges::copy_if(GetSpiritInventory(), std::back_inserter(found),
                         [&](const SpiritPtr& spirit) { return model && spirit && spirit->Model() == model; });
    return found;
}

// Picks one owned spirit for each ingredient and uses none twice. For the ingredients A, A and B,
// a bag with one A and one B gives two spirits; with a second A it gives three.
SpiritList InventoryComponent::GetSpiritsForEvolution(const SpiritInstance& spirit) const {
    SpiritList chosen;
    if (!spirit.Model()) return chosen;
    for (const Ref<SpiritModel>& ingredient : spirit.Model()->evolutionIngredients) {
        const SpiritList owned = GetSpiritsOfModel(ingredient.Get());
        // Taking the first free spirit can't spoil a later choice, because spirits of one model
        // can stand in for each other and fit no other model's ingredient.
        const auto next = std::ranges::find_if(
            owned, [&](const SpiritPtr& candidate) { return std::ranges::find(chosen, candidate) == chosen.end(); });
        if (next != owned.end()) chosen.push_back(*next);
    }
    return chosen;
}

bool InventoryComponent::SpiritCanEvolve(const SpiritInstance& spirit) const {
    // At most one spirit is chosen for each ingredient, so equal sizes mean that every ingredient
    // was found.
    return spirit.Model() && GetSpiritsForEvolution(spirit).size() == spirit.Model()->evolutionIngredients.size();
}

}  // namespace game
