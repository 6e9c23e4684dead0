#pragma once

#include "features/inventory/screens/InventoryScreen.h"

namespace game {

/// The inventory with the team as 3D models, and with ways to the lead hero's skills, fashions, animals and wings.
class InventoryAllController : public InventoryScreen {
    DESCRIBE(InventoryAllController, InventoryScreen)
public:
    Ref<SceneObject> SkillRedPoint;
    /// Has an ISkillPanel.
    Ref<SceneObject> SkillGrid;
    /// Its name is that of the screen's render settings.
    Ref<SceneObject> mRenderSettingObj;
    /// One for each position, with an ICharacterSpawner.
    std::vector<Ref<SceneObject>> m_Buddys;

    void OnPopSkillClick();
    void OnPopGiftClick();
    void OnPopFashionClick() { OpenOverHero("FashionHud"); }
    void OnPopWingClick() { OpenOverHero("WingUI"); }
    void OnPopAnimalClick();
    void InitBuddys();
    void StartInitBuddysAsync() { StartTask(InitBuddysAsync()); }
    void DestroyBuddys();

    Task OnRemoveFromStack() override;
    void OnFocus() override;

private:
    Task InitBuddysAsync();
    /// Hides the lead hero's model until the view calls its "OnClose".
    void OpenOverHero(const std::string& viewname);
    void ShowHeroAgain();

    bool IsHeroBuddyVisible = false;
};

}  // namespace game
