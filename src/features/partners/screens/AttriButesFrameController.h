#pragma once

#include "features/inventory/team/TeamPositions.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
}

namespace game {

class HeroPortraitController;
struct AttributesData;

/// "AttributesFrameView": the attributes of the selected position, or of the position "pos" in the parameter.
class AttriButesFrameController : public UIController {
    DESCRIBE(AttriButesFrameController, UIController)
public:
    Ref<Label> m_Des;
    Ref<Label> m_Inc_MaxHP, m_Inc_PDEF, m_Inc_MDEF, m_Inc_PATK, m_Inc_MATK;
    Ref<Label> m_MaxHP, m_PDEF, m_PATK, m_MDEF, m_MATK;
    Ref<Label> m_Speed, m_Stun, m_Critical, m_CriticalHit;
    Ref<Label> m_Penetration, m_Damage_Reduction, m_Heal_Recover, m_Spell_Penetration;
    Ref<Label> m_Anti_Mu_Rating, m_Anti_Jin_Rating, m_Anti_Shui_Rating, m_Anti_Huo_Rating, m_Anti_Tu_Rating;
    Ref<SceneObject> leftBtn;
    Ref<SceneObject> rightBtn;
    /// Optional.
    Ref<HeroPortraitController> HeroPortraitCtrl;
    std::string InventoryPosDataId = TeamPositions::kSelected;

    void ShowData(const AttributesData& set);
    void OnLeftBtnClick() { Step(-1); }
    void OnRightBtnClick() { Step(1); }
    /// Shows another position, and also selects it in the inventory.
    void UpdateFrameInfo(const std::string& position);

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;

private:
    void InitCurBuddyList();
    void ShowRoleAttr();
    /// The occupied position this many steps from the current one; empty if there is none.
    std::string GetNeighbour(int steps) const;
    void Step(int steps);

    std::vector<std::string> curBuddyList;
    std::string curBuddyPos;
};

}  // namespace game
