#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ease.h"
#include "engine/ui/Motion.h"
#include "features/common/items/UIGameItem.h"
#include "features/equipment/convert/ConvertWidgets.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// The view "GemConvertView": turns whole stacks of gems into gems of one type, for gold.
class UIConvertController : public UIController {
    DESCRIBE(UIConvertController, UIController)
public:
    Ref<ConvertGemSelector> ConvertTypeSelector;
    /// Its selection slots are the conversion slots.
    Ref<InventoryUIListDataLookup> GemsListDataLookup;
    Ref<UIServerRequest> request;
    /// The template of what stands in for a stack from the request on; its copies stay beside it.
    Ref<UIGameItem> flyingGem;
    Ref<SceneObject> sparkEffect, successEffect, startEffect;
    Ease tweenAnimEaseType = Ease::InCirc;
    /// Takes the place of the ease if it has keys.
    Curve customEaseType;
    float flyingAnimTimer = 0.5f;
    std::string FlyToInventorySound = "UI/Convert/FlyToInventory";
    std::string SelectEquipmentSound = "UI/Convert/Select";
    std::string UnselectEquipmentSound = "UI/Convert/Unselect";
    std::string SparkHitGemSound = "UI/Convert/SparkHit";
    std::string SparkPowSound = "UI/Convert/SparkPow";

    /// Empty, with a warning, while no type is in the middle.
    std::string SelectedGemType() const;
    void OnConvertButtonClick();
    void OnConvertResponse(const QZ::Lumox::Response& response);

    bool IsFullscreen() const override { return true; }
    Task OnRemoveFromStack() override;
    void OnCreated() override;
    void OnFrame() override;

private:
    /// A stack that was sent to be converted.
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
    void EndConversion();

    std::vector<GemInfo> GemsInfoList;
    std::vector<std::string> m_lastselecteditem;
    int flights = 0;
    /// Flights bend to alternate sides.
    float fakeRandomSign = 1;
};

}  // namespace game
