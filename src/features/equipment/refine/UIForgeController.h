#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "features/common/items/UIShowItem.h"
#include "features/equipment/screens/EquipController.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/states/UICostDataLookup.h"
#include "service/Response.h"

namespace game {

/// The page that rolls a piece's random attributes anew, but for the locked ones.
class UIForgeController : public Component {
    DESCRIBE(UIForgeController, Component)
public:
    std::string m_SucessSound;
    /// One for each attribute line, with its tweens.
    std::vector<Ref<SceneObject>> m_ValuesObj;
    Ref<SceneObject> m_EquipFx, successEffect;
    Ref<UIShowItem> ForgeStone, LockStone;
    Ref<Label> ForgeStoneCostLabel, LockStoneCostLabel;
    Ref<SceneObject> SelectBox;
    /// Its third to fifth parameters are the forge stones, lock stones and diamonds to spend.
    Ref<UIServerRequest> ForgeReq;
    bool IsSelectAutoBugMaterail = false;
    /// The diamonds of the request in flight.
    int32_t m_CurForgeCost = 0;

    static Ref<UIForgeController>& instance();
    static List GetAttrList();
    static bool GetIsOrangeAttr(const List& list, size_t index);
    static bool IsHaveOrange();
    static bool GetIsLockLock(size_t index);
    static bool GetIsLockAllOrangeAttr();
    static int32_t GetLockNum();
    static bool GetIsRefineLevelMeet();
    /// Calls send unless the piece or its locks rule a forge out, or the player wants to keep an unlocked orange line.
    static void CheckAndSend(const Delegate<void()>& send);

    void UpdateMaterial();
    void OnForgeClick();
    void OnAutoForgeBoxSelect();
    void SendReq(int32_t materialNum, int32_t protectMaterialNum, int32_t hcNum);
    void OnForgeResponse(const QZ::Lumox::Response& response);

    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void PlayFx();

    Ref<SceneObject> effectInstance;
};

/// The forge's slot selector: another piece starts without locks.
class ForgeViewEquipController : public EquipController {
    DESCRIBE(ForgeViewEquipController, EquipController)
public:
    std::string LockDataID = "blacksmith.forge.lockStats.all";

    void ResetLock();
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// A button that forges for diamonds alone, with the request on its own object.
class ForgeViewForgeButtonHandler : public DataLookup {
    DESCRIBE(ForgeViewForgeButtonHandler, DataLookup)
public:
    Ref<UICostDataLookup> CostNum;

    void OnButtonClick();
    void OnStarted() override;
};

}  // namespace game
