#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/base/Enum.h"

namespace game {

ENUM(eCurrencyType, Hard = 0, Gold, Social)

/// The account's currencies and the limits of its characters and bags.
class ProfileManager : public Tracked {
public:
    static ProfileManager& Instance();
    static ProfileManager& Initialize() { return Instance(); }
    ProfileManager();

    /// Raised with the new value, even if that hasn't changed.
    QZ::Action<eCurrencyType, int32_t> onCurrencyChange;

    int32_t NumCharacterSlots = 0;

    int32_t HardCurrency() const { return _hardCurrency; }
    void SetHardCurrency(int32_t value);
    int32_t SocialCurrency() const { return _socialCurrency; }
    void SetSocialCurrency(int32_t value);
    int32_t MaxCharacterSlots() const { return _maxCharacterSlots; }
    int32_t CharacterSlotCost() const { return _characterSlotCost; }
    int32_t MaxItemSlots() const { return _maxItemSlots; }
    int32_t MaxSpiritSlots() const { return _maxSpiritSlots; }

    /// Reads the limits from the login data.
    void OnLogin();
    void OnHardCurrencyChange(int32_t value) { SetHardCurrency(value); }
    void OnSocialCurrencyChange(int32_t value) { SetSocialCurrency(value); }

private:
    int32_t _hardCurrency = 0;
    int32_t _socialCurrency = 0;
    int32_t _maxCharacterSlots = 0;
    int32_t _characterSlotCost = 0;
    int32_t _maxItemSlots = 0;
    int32_t _maxSpiritSlots = 0;
};

}  // namespace game
