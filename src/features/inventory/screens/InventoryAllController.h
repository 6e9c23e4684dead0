#pragma once

#include "features/inventory/screens/InventoryScreen.h"

namespace game {

/// The inventory with 3D models of the team, and with buttons for the lead hero's skills and wings. The layout has no
/// buttons for OnPopSkillClick, OnPopFashionClick and OnPopAnimalClick, since they would lead nowhere.
class InventoryAllController : public InventoryScreen {
    DESCRIBE(InventoryAllController, InventoryScreen)
public:
    Ref<SceneObject> SkillRedPoint;
    /// The object with the ISkillPanel.
    Ref<SceneObject> SkillGrid;
    /// The name of this object is also that of the screen's render settings.
    Ref<SceneObject> mRenderSettingObj;
    /// One object for each position, with an ICharacterSpawner.
    std::vector<Ref<SceneObject>> m_Buddys;

    void OnPopSkillClick();
    void OnPopGiftClick();
    void OnPopFashionClick() { OpenOverHero("FashionHud"); }
    void OnPopWingClick() { OpenOverHero("WingUI"); }
    void OnPopAnimalClick();
    void InitBuddys();
    void StartInitBuddysAsync();
    void DestroyBuddys();

    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    Task InitBuddysAsync();
    /// Hides the lead hero's model until the opened view calls its "OnClose" parameter.
    void OpenOverHero(const std::string& viewname);
    void ShowHeroAgain();

    bool IsHeroBuddyVisible = false;
    TaskHandle building;
};

}  // namespace game
