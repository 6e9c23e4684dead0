#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/templates/heroes/FashionTemplates.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"

namespace game {

/// The page for refining. Its data paths are the piece's progress, the progress required for the next level, and the
/// current level.
class UIRefineController : public DataLookup {
    DESCRIBE(UIRefineController, DataLookup)
public:
    Ref<Label> m_RefineCost, m_RefineFreeNumLabel, VipOpenLevelLabel;
    Ref<Button> m_AutoRefineButton, m_RefineButton;
    Ref<SceneObject> m_EquipFx, successEffect;
    std::string m_RefineSucessSound, m_RefineFailureSound;
    /// The second and third parameters are the number of stones and diamonds.
    Ref<UIServerRequest> RefineReq, AutoRefineReq;
    Ref<UIShowItem> RefineStone;
    Ref<SceneObject> AutoBuyMaterialSelectBox;
    bool IsAutoBuyMaterial = false;

    void UpdateUI();
    /// Shows the free attempts in place of the price. Nothing calls it: every request needs stones, so "free" would
    /// mislead the player.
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
    /// The number of stones for completing the level, including the discount.
    int32_t CalcAutoRefineCost() const;
    void Send(bool isAutoRefine, int32_t stones, int32_t diamonds);
    void ShowSuccess();

    /// The table row for the piece's level. Null if there is no piece or if it can't be refined further.
    std::shared_ptr<const RefineInfo> row;
    /// The number of diamonds in the current request.
    int32_t RefineCostCache = 0;
    Ref<SceneObject> effectInstance;
};

}  // namespace game
