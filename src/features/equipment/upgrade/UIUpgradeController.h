#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/upgrade/EquipmentUpgradeMaterialController.h"
#include "features/inventory/slots/ItemTemplateComponent.h"
#include "gamedata/templates/tables/TemplateId.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"

namespace game {

/// The page for upgrading a piece to the next one in its series. The value at its first data path is the piece's path.
class UIUpgradeController : public DataLookup {
    DESCRIBE(UIUpgradeController, DataLookup)
public:
    static constexpr auto EquipmentStr = Blacksmith::kSlots;

    Ref<ItemTemplateComponent> m_Current, m_Next;
    Ref<EquipmentUpgradeMaterialController> materials;
    Ref<UIServerRequest> request;
    std::vector<Ref<SceneObject>> m_ToMaxWillDisable, m_ToMaxWillEnable;
    Ref<SceneObject> m_EquipFx, successEffect;
    std::string m_SucessSound = "UI/Upgrade/Success";
    std::string m_FailureSound = "UI/Upgrade/Failure";
    std::vector<Ref<SceneObject>> EquipPointList;
    Ref<SceneObject> UpgradeBtnRedPoint;
    Blacksmith::SlotFlags UpgradeArr;

    static bool GetMaterialIsEnough(const TemplateId& equipEconomyId) {
        return Blacksmith::GetMaterialIsEnough(equipEconomyId);
    }
    static int GetEquipmentIndex(std::string_view slot) { return Blacksmith::GetEquipmentIndex(slot); }
    bool IsCanUpgrade() const { return UpgradeArr.Any(); }
    void SetUpgradeData();
    void ResetUpgradeArr() { UpgradeArr = {}; }
    void DrawEquipRedPoint(int buddyIndex);
    void DrawUpgradeButtonRedPoint();
    void OnUpgradeResponse(const QZ::Lumox::Response& response);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowEndOfLine(bool isAtEnd);
    void PlayFx();

    Ref<SceneObject> fx_sucessinstance;
};

/// Shows a piece's main attribute before and after an upgrade.
class UpgradeStatsDataLookup : public DataLookup {
    DESCRIBE(UpgradeStatsDataLookup, DataLookup)
public:
    Ref<Label> m_CurrentBaseValue, m_NextBaseValue;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Makes the button on the same object send the request on that object.
class UpradeViewUpgradeButtonHandler : public DataLookup {
    DESCRIBE(UpradeViewUpgradeButtonHandler, DataLookup)
public:
    void SendUpgradeRequest();
    void OnStarted() override;
};

}  // namespace game
