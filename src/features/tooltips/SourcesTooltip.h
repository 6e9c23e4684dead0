#pragma once

#include "features/common/items/UIShowItem.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// Base of the tooltips that show an item, an amount and the item's sources, and that are opened as views.
class SourcesTooltip : public UIController {
    DESCRIBE(SourcesTooltip, UIController)
public:
    Ref<SceneObject> dataPanelObj;
    Ref<UIShowItem> showItem;
    Ref<Label> numLabel;
    /// The labels of the sources' buttons; see GenericItemController::ShowName.
    std::vector<Ref<Label>> dropLabelList;

    void OnDropBtnClick(int32_t index);

    bool ShowUIBlocker() const override { return true; }
    Task OnRemoveFromStack() override;

protected:
    void Fill(const ShowItemData& item, const Value& amount, std::vector<DropData> sources);

private:
    std::vector<DropData> dropDatas;
};

/// "SimpleCommonTooltipView": the tooltip of animals and their shards.
class UISimpleCommonTooltipController : public SourcesTooltip {
    DESCRIBE(UISimpleCommonTooltipController, SourcesTooltip)
public:
    static void Show(const ShowItemData& itemdata);
    using UIController::Show;

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;

private:
    ShowItemData itemData;
};

/// "WingItemView": the tooltip of wings.
class WingItemToolTipController : public SourcesTooltip {
    DESCRIBE(WingItemToolTipController, SourcesTooltip)
public:
    static void Show(const std::string& modelId);
    /// Without this overload, a string literal would be converted to bool and call UIController::Show.
    static void Show(const char* modelId) { Show(std::string(modelId)); }
    using UIController::Show;

    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;

private:
    std::string modelId;
};

}  // namespace game
