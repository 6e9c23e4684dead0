#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/enchant/NewUIEquipEnchantController.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace game {

/// The page for enchanting the selected hero's pieces. Can spend the player's gold evenly on all of them. The new
/// levels are sent to the server when the page is closed.
class NewUIEnchantController : public Component {
    DESCRIBE(NewUIEnchantController, Component)
public:
    static constexpr int32_t kAtPlayerLevel = 901075;

    Ref<UIServerRequest> m_EnchantSave;
    Ref<SceneObject> TabRedPoint;
    std::vector<Ref<NewUIEquipEnchantController>> EquipControllers;
    Blacksmith::SlotFlags IsCanStrengthenArr;

    /// The page, if it is visible.
    static Ref<NewUIEnchantController>& Instance();
    void OnQuickStrengthenClick() { QuickStrength(); }
    void QuickStrength();
    /// For a request that raises the levels on the server. No layout has one yet.
    void OnQuickStrengthResponse(const QZ::Lumox::Response& response);
    /// Shows the current levels, with the effects of a success.
    void RefreshAfterStrengthInfo();
    /// Sends the new enchant levels. The callback runs when the server has accepted them, or immediately if there are
    /// none.
    void SendEnchantRequest(const Delegate<void()>& callback);
    void SetStrengthenData();
    void ResetStrengthenArr() { IsCanStrengthenArr = {}; }
    void UpdateStrengthenTabRedPoint();

    void OnEnabled() override { Instance() = this; }
    void OnDisabled() override;

private:
    void PlaySuccessFx(int32_t inventoryId) const;
    void OnStrengthened() const;
};

/// Opens the screens for buying currencies from the equipment screens.
class CurrencyBarController : public Component {
    DESCRIBE(CurrencyBarController, Component)
public:
    /// First saves the new enchant levels, because the reply to the purchase would reset the player's gold.
    static void ShowGoldBuyPanel();
    static void PopGoldScreen();
    static void PopHcScreen();
};

}  // namespace game
