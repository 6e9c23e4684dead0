/*
 * Fills and opens the tooltips that show an item, an amount and its sources. A static Show asks
 * the menu manager for a view and passes the item as menu data; SetMenuData keeps it, and
 * OnAddToStack passes it to the shared Fill. The sources that Fill keeps are those that a button's
 * index later refers to.
 */
#include "features/tooltips/SourcesTooltip.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/GameItemUtil.h"
#include "features/tooltips/GenericItemController.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SourcesTooltip, dataPanelObj, showItem, numLabel, dropLabelList, OnDropBtnClick)
DESCRIBE_MEMBERS(UISimpleCommonTooltipController)
DESCRIBE_MEMBERS(WingItemToolTipController)

void SourcesTooltip::Fill(const ShowItemData& item, const Value& amount, std::vector<DropData> sources) {
    dataPanelObj->SetActive(true);
    showItem->SetItemData(item);
    numLabel->SetText(Localizer::Format("ID_SHARD_NUM_FORMAT", amount));
    // The labels are filled from this same list, so a label's index is also the index of its
    // source.
    dropDatas = std::move(sources);
    GenericItemController::ShowName(dropLabelList, dropDatas);
}

void SourcesTooltip::OnDropBtnClick(int32_t index) {
    // With two sources, indexes 0 and 1 lead somewhere and 2 is ignored.
    if (index >= 0 && index < std::ssize(dropDatas)) GenericItemController::GotoDrop(dropDatas[index], this);
}

Task SourcesTooltip::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

void UISimpleCommonTooltipController::Show(const ShowItemData& itemdata) {
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open("SimpleCommonTooltipView", Value::Of(itemdata));
}

void UISimpleCommonTooltipController::SetMenuData(const Value& param) {
    // Null data keeps the previous item, while data of another type resets it to an empty one, for
    // which OnAddToStack skips Fill.
    if (!param) return;
    itemData = param.As<ShowItemData>() ? *param.As<ShowItemData>() : ShowItemData();
}

Task UISimpleCommonTooltipController::OnAddToStack() {
    if (!itemData.id.empty())
        Fill(itemData, itemData.count, UIShowItem::GetItemDropDatas(itemData).value_or(std::vector<DropData>()));
    co_await Super::OnAddToStack();
}

void WingItemToolTipController::Show(const std::string& modelId) {
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open("WingItemView", modelId);
}

void WingItemToolTipController::SetMenuData(const Value& param) {
    if (param) modelId = param.ToText();
}

Task WingItemToolTipController::OnAddToStack() {
    if (!modelId.empty()) {
        const auto model = EconemyTemplateManager::Instance().GetWingModelInfo(modelId);
        // The amount on the label is what the player owns; the 1 in the item below is just its
        // count.
        const int32_t owned = GameItemUtil::GetItemAlreadyHave(modelId, UIGameItem::TYPE_WING);
        Fill({UIGameItem::TYPE_WING, modelId, 1}, owned, model ? model->DropDatas : std::vector<DropData>());
    }
    co_await Super::OnAddToStack();
}

}  // namespace game
