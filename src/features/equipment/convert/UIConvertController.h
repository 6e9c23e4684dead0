#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Ease.h"
#include "engine/ui/motion/Motion.h"
#include "features/common/items/UIGameItem.h"
#include "features/equipment/convert/ConvertWidgets.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "GemConvertView": converts whole stacks of gems to another type, for gold.
class UIConvertController : public UIController {
    DESCRIBE(UIConvertController, UIController)
public:
    Ref<ConvertGemSelector> ConvertTypeSelector;
    /// The conversion slots are its SelectionSlots.
    Ref<InventoryUIListDataLookup> GemsListDataLookup;
    Ref<UIServerRequest> request;
    /// Copied for each stack when the request is sent. The copies are shown instead of the stacks, and get the same
    /// parent.
    Ref<UIGameItem> flyingGem;
    Ref<SceneObject> sparkEffect, successEffect, startEffect;
    Ease tweenAnimEaseType = Ease::InCirc;
    /// If it has keys, it is used instead of tweenAnimEaseType.
    Curve customEaseType;
    float flyingAnimTimer = 0.5f;
    std::string FlyToInventorySound = "UI/Convert/FlyToInventory";
    std::string SelectEquipmentSound = "UI/Convert/Select";
    std::string UnselectEquipmentSound = "UI/Convert/Unselect";
    std::string SparkHitGemSound = "UI/Convert/SparkHit";
    std::string SparkPowSound = "UI/Convert/SparkPow";

    /// Logs a warning and returns an empty text if there is no type in the middle.
    std::string SelectedGemType() const;
    void OnConvertButtonClick();
    void OnConvertResponse(const QZ::Lumox::Response& response);

    bool IsFullscreen() const override { return true; }
    Task OnRemoveFromStack() override;
    void OnCreated() override;
    void OnFrame() override;

private:
    /// A stack in the current request.
    struct GemInfo {
        std::string InventoryId;
        std::string TargetSpriteName;
        Ref<UIGameItem> copy;
    };

    void SendConvertRequest();
    void EnableInventoryListUIUpdate(bool isOn) const;
    Task PlayConversion(GemInfo gem, std::string targetId, Vec3 start);
    MotionHandle Fly(SceneObject& object, const Vec3& target);
    UIBindableItemDataLookup* FindInventoryItem(const std::string& id) const;
    /// Shows the changes in the list of gems, and accepts input again.
    void ReleaseList();

    std::vector<GemInfo> GemsInfoList;
    std::vector<std::string> m_lastselecteditem;
    bool isListHeld = false;
    /// Alternates between 1 and -1, so that items fly along curves to different sides.
    float fakeRandomSign = 1;
};

}  // namespace game
