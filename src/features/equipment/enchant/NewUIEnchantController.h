#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/enchant/NewUIEquipEnchantController.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace game {

/// The enchant page: spends the player's gold evenly on the selected hero's pieces, and saves when it is left.
class NewUIEnchantController : public Component {
    DESCRIBE(NewUIEnchantController, Component)
public:
    static constexpr int32_t kAtPlayerLevel = 901075;

    Ref<UIServerRequest> m_EnchantSave;
    Ref<SceneObject> TabRedPoint;
    std::vector<Ref<NewUIEquipEnchantController>> EquipControllers;
    Blacksmith::SlotFlags IsCanStrengthenArr;

    /// The page while it is shown.
    static Ref<NewUIEnchantController>& Instance();
    void OnQuickStrengthenClick() { QuickStrength(); }
    void QuickStrength();
    /// The callback runs once the server has the pending levels, at once if there are none.
    void SendEnchantRequest(const Delegate<void()>& callback);
    void SetStrengthenData();
    void ResetStrengthenArr() { IsCanStrengthenArr = {}; }
    void UpdateStrengthenTabRedPoint();

    void OnEnabled() override { Instance() = this; }
    void OnDisabled() override;

private:
    void PlaySuccessFx(int32_t inventoryId) const;
};

/// The ways from the equipment screens to buying currencies.
class CurrencyBarController : public Component {
    DESCRIBE(CurrencyBarController, Component)
public:
    /// Saves pending enchant levels first: the purchase's reply would bring their gold back.
    static void ShowGoldBuyPanel();
    static void PopGoldScreen();
    static void PopHcScreen();
};

}  // namespace game
