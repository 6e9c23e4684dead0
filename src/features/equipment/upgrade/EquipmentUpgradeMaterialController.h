#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/widgets/DataLookup.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// A material for an upgrade, with the owned and the required amount.
class EquipmentUpgradeMaterial : public Component {
    DESCRIBE(EquipmentUpgradeMaterial, Component)
public:
    Ref<DynamicUISprite> m_Icon;
    Ref<Label> m_Cost, m_MaterialName;
    Ref<Sprite> m_Frame;

    static bool GetItemIsEnough(int32_t MaterialId, int32_t num);
    /// Returns false if the player doesn't have enough of it.
    bool ShowMaterial(int32_t MaterialId, int32_t num);
    void OnItemClick();

private:
    int32_t materialId = 0;
};

/// Lists the materials for upgrading a piece. The value at its first data path is the piece's path.
class EquipmentUpgradeMaterialController : public DataLookup {
    DESCRIBE(EquipmentUpgradeMaterialController, DataLookup)
public:
    std::vector<Ref<EquipmentUpgradeMaterial>> m_Materials;
    Ref<Button> m_UpgradeBtn;
    std::string EquipmentId;
    int CurrMaterialNum = 0;

    void ShowMaterials(std::string equipmentId);
    void ClearMaterials();
    void RefreshMaterialNum();

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
