/*
 * Lists what the upgrade of a piece costs and enables the upgrade button if the player owns
 * enough. A lookup update follows the piece's path to its economy id, ShowMaterials fills a row
 * for each material and combines their answers, and ClearMaterials resets the rows, the count and
 * the button. EquipmentId is kept so that RefreshMaterialNum can repeat the listing with current
 * amounts.
 */
#include "features/equipment/upgrade/EquipmentUpgradeMaterialController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/common/GameItemUtil.h"
#include "features/equipment/Blacksmith.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EquipmentUpgradeMaterial, m_Icon, m_Cost, m_MaterialName, m_Frame, OnItemClick)
DESCRIBE_MEMBERS(EquipmentUpgradeMaterialController, m_Materials, m_UpgradeBtn)

bool EquipmentUpgradeMaterial::GetItemIsEnough(int32_t MaterialId, int32_t num) {
    return GameItemUtil::GetInventoryItemNum(MaterialId) >= num;
}

bool EquipmentUpgradeMaterial::ShowMaterial(int32_t MaterialId, int32_t num) {
    materialId = MaterialId;
    const auto item = EconemyTemplateManager::Instance().GetItem(MaterialId);
    GetSceneObject().SetActive(item != nullptr);
    if (!item) {
        Debug::LogError("UPGrade Material not Find? id={0}", MaterialId);
        // A material without a template hides its row and counts as enough, which leaves the
        // decision about the button to the other rows.
        return true;
    }
    m_Icon->SetSpriteName(item->IconId);
    m_MaterialName->SetText(item->Name);
    if (m_Frame) m_Frame->SetSpriteName(UIItemLvlDataLookup::LvlToStr(ToText(item->QualityLevel)));
    m_Cost->SetText(Blacksmith::FormatOwned(GameItemUtil::GetInventoryItemNum(MaterialId), num));
    return GetItemIsEnough(MaterialId, num);
}

void EquipmentUpgradeMaterial::OnItemClick() {
    if (auto* tooltips = UITooltipManager::Instance()) tooltips->DisplayTooltipSrc(ToText(materialId), "Generic");
}

void EquipmentUpgradeMaterialController::OnLookupUpdate(const std::string&, const Value&) {
    const std::string id = Dot::String("economy_id", GetLookupData<Value>(GetDefaultLookupData<std::string>()), "");
    if (id.empty()) ClearMaterials();
    else ShowMaterials(id);
}

// The id is taken by value because RefreshMaterialNum passes EquipmentId itself, which
// ClearMaterials empties before it is assigned again.
void EquipmentUpgradeMaterialController::ShowMaterials(std::string equipmentId) {
    ClearMaterials();
    EquipmentId = std::move(equipmentId);
    const auto equipment = EconemyTemplateManager::Instance().GetEquipment(EquipmentId);
    if (!equipment) return;
    bool isEnough = true;
    for (const auto& [material, needed] : equipment->UpgradeMaterials.Items) {
        // CurrMaterialNum is the index of the next free row, so going on once it equals the number
        // of rows would read past the end of m_Materials.
        if (CurrMaterialNum == std::ssize(m_Materials)) break;
        // The operator &= doesn't short-circuit, so later rows are still filled after one falls
        // short. Owning 3 of 5 in the first row makes isEnough false for good.
        isEnough &= m_Materials[CurrMaterialNum++]->ShowMaterial(material, needed);
    }
    if (m_UpgradeBtn) m_UpgradeBtn->SetClickable(isEnough);
}

void EquipmentUpgradeMaterialController::ClearMaterials() {
    EquipmentId.clear();
    CurrMaterialNum = 0;
    ShowFirst(m_Materials, 0);
    if (m_UpgradeBtn) m_UpgradeBtn->SetClickable(false);
}

void EquipmentUpgradeMaterialController::RefreshMaterialNum() {
    if (ActiveInHierarchy() && !EquipmentId.empty()) ShowMaterials(EquipmentId);
}

}  // namespace game
