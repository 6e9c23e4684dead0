#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/templates/FashionTemplates.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"

namespace game {

/// The refine page. Its paths are the piece's progress, the progress that completes its level, and that level.
class UIRefineController : public DataLookup {
    DESCRIBE(UIRefineController, DataLookup)
public:
    Ref<Label> m_RefineCost, m_RefineFreeNumLabel, VipOpenLevelLabel;
    Ref<Button> m_AutoRefineButton, m_RefineButton;
    Ref<SceneObject> m_EquipFx, successEffect;
    std::string m_RefineSucessSound, m_RefineFailureSound;
    /// Their second and third parameters are the stones and the diamonds to spend.
    Ref<UIServerRequest> RefineReq, AutoRefineReq;
    Ref<UIShowItem> RefineStone;
    Ref<SceneObject> AutoBuyMaterialSelectBox;
    bool IsAutoBuyMaterial = false;

    void UpdateUI();
    void SetFreeRefine();
    void OnRefineClick() { Refine(false); }
    void OnAutoRefineClick() { Refine(true); }
    void OnAutoBuyMaterialClick();
    void OnRefineResponse(const QZ::Lumox::Response& response);
    void OnAutoRefineResponse(const QZ::Lumox::Response& response);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Refine(bool isAutoRefine);
    /// The stones for the rest of the level, after the discount.
    int32_t CalcAutoRefineCost() const;
    void Send(bool isAutoRefine, int32_t stones, int32_t diamonds);
    void ShowSuccess();

    /// Of the piece's level; null without a piece, or when it can't be refined further.
    std::shared_ptr<const RefineInfo> row;
    /// The diamonds of the request in flight.
    int32_t RefineCostCache = 0;
    Ref<SceneObject> effectInstance;
};

}  // namespace game
