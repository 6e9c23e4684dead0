/*
 * Declares the blacksmith's screen, which ties the choice of hero to the pages that work on the
 * hero's equipment. Other code reaches it through Instance or the static methods. The heroes' red
 * points depend on the open tab, so a tab press redraws them, as does UpdateRedPoint after
 * recalculating the pages.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/enchant/NewUIEnchantController.h"
#include "features/equipment/refine/UIForgeController.h"
#include "features/equipment/refine/UIRefineController.h"
#include "features/equipment/screens/EquipEnchantBuddyController.h"
#include "features/equipment/upgrade/UIUpgradeController.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "ui/common/controls/UIConditionTabController.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "NewBB_Strech": the blacksmith. The optional parameter is the name of the page to open, such as "NewRefine_Stretch".
class EnchantAllController : public UIController {
    DESCRIBE(EnchantAllController, UIController)
public:
    // The request that EnchantCache saves with, both on closing and on leaving for another view.
    Ref<UIServerRequest> m_EnchantSave;
    Ref<UIConditionTabController> m_CategoryTabs;
    Ref<EquipEnchantBuddyController> buddies;
    Ref<NewUIEnchantController> m_NewUIEnchantController;
    Ref<UIUpgradeController> upgradePage;
    Ref<UIRefineController> m_UIRefineController;
    Ref<UIForgeController> m_UIForgeController;
    // One point per hero, in the order of the positions in the pages' flags.
    std::vector<Ref<SceneObject>> m_BuddyPoints;

    // Empty until OnCreated has run, so check it before use.
    static Ref<EnchantAllController>& Instance();
    static bool GetIsCanStrengthenOrUpgrade() { return Blacksmith::GetIsCanStrengthenOrUpgrade(); }
    /// Calls UpdateRedPoint if the screen exists.
    static void RefreshRedPoints();

    void UpdateRedPoint();
    void DrawBuddyRedPoint();
    void DisableAllBuddyRedPoint();
    std::string GetCurRuleId() const;
    void OnRuleBtnClick();
    void OnWingClick() { OpenWhenSaved("WingUI"); }
    void OnLuckstoneClick() { OpenWhenSaved("LuckstoneEnchantView"); }
    /// Sends new enchant levels to the server before closing.
    void OnCloseClick();

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    // Takes the same way out as the close button, so that the enchant levels are sent here too.
    void OnCancelButtonClick() override { OnCloseClick(); }
    void OnFocus() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;

private:
    void OpenWhenSaved(const std::string& view);
};

}  // namespace game
