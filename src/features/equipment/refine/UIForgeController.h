#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIShowItem.h"
#include "features/equipment/refine/UICostDataLookup.h"
#include "features/equipment/screens/EquipController.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"

namespace game {

/// The page for forging, which replaces the random attributes of a piece, except the locked ones.
class UIForgeController : public Component {
    DESCRIBE(UIForgeController, Component)
public:
    std::string m_SucessSound;
    /// One object per attribute line, with its tweens.
    std::vector<Ref<SceneObject>> m_ValuesObj;
    Ref<SceneObject> m_EquipFx, successEffect;
    Ref<UIShowItem> ForgeStone, LockStone;
    Ref<Label> ForgeStoneCostLabel, LockStoneCostLabel;
    Ref<SceneObject> SelectBox;
    /// The third to fifth parameters are the number of forge stones, lock stones and diamonds.
    Ref<UIServerRequest> ForgeReq;
    bool IsSelectAutoBugMaterail = false;
    /// The number of diamonds in the current request.
    int32_t m_CurForgeCost = 0;

    static Ref<UIForgeController>& instance();
    static List GetAttrList();
    static bool GetIsOrangeAttr(const List& list, size_t index);
    static bool IsHaveOrange();
    /// Like IsHaveOrange, but without the fifth line.
    static bool GetIsHaveOrangeAttr();
    static bool GetIsLockLock(size_t index);
    static bool GetIsLockAllOrangeAttr();
    static int32_t GetLockNum();
    static bool GetIsRefineLevelMeet();
    /// Checks the piece and its locks, and calls `send` if forging is possible. If this would replace an orange
    /// attribute, the player must confirm it.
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

/// The forge page's slot selector. Removes the locks when another piece is selected.
class ForgeViewEquipController : public EquipController {
    DESCRIBE(ForgeViewEquipController, EquipController)
public:
    std::string LockDataID = "blacksmith.forge.lockStats.all";

    void ResetLock();
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// A button that pays with diamonds only. Its request is on the same object. No screen has it yet.
class ForgeViewForgeButtonHandler : public DataLookup {
    DESCRIBE(ForgeViewForgeButtonHandler, DataLookup)
public:
    Ref<UICostDataLookup> CostNum;

    void OnButtonClick();
    void OnStarted() override;
};

}  // namespace game
