/*
 * Keeps the account's currencies and limits, filled from the login data and, for hard currency,
 * also by the player manager's event. Both balances change through setters that store the value
 * before raising onCurrencyChange, so a listener that reads the manager back sees the new amount.
 */
#include "dungeon/records/ProfileManager.h"

#include "core/json/Dot.h"
#include "dungeon/services/PlayerManager.h"
#include "engine/base/Global.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;
using Lumox::Hub;

ProfileManager& ProfileManager::Instance() {
    static Global<ProfileManager> manager(Lifetime::Account);
    return *manager;
}

ProfileManager::ProfileManager() {
    // Without a hub there is no subscription, and it isn't tried again later, so the hub should
    // exist before the first call of Instance.
    if (!Hub::Exists()) return;
    if (auto* player = Hub::Instance().GetManager<Lumox::PlayerManager>())
        player->OnHardCurrencyChange.Add(this, &ProfileManager::OnHardCurrencyChange);
}

void ProfileManager::SetHardCurrency(int32_t value) {
    _hardCurrency = value;
    onCurrencyChange(eCurrencyType::Hard, value);
}

void ProfileManager::SetSocialCurrency(int32_t value) {
    _socialCurrency = value;
    onCurrencyChange(eCurrencyType::Social, value);
}

void ProfileManager::OnLogin() {
    const Table& data = Lumox::LoginManager::Instance().LoginData();
    NumCharacterSlots = Dot::Integer("characterSlots", data, 1);
    _characterSlotCost = Dot::Integer("characterSlotCost", data, 1);
    _maxCharacterSlots = Dot::Integer("maxCharacterSlots", data, 4);
    _maxItemSlots = Dot::Integer("inventoryLimits.items", data, 100);
    _maxSpiritSlots = Dot::Integer("inventoryLimits.spirits", data, 100);
    // The currencies come last because their setters raise events; listeners then already find the
    // new limits.
    SetSocialCurrency(Dot::Integer("socialCurrency", data, 0));
    SetHardCurrency(Dot::Integer("wallet.balance", data, 0));
}

}  // namespace game
