/*
 * Opens one of two menus with a list of items, and fills its table by cloning a template once per
 * item. The static methods only pass the list on, boxed in a Value; SetMenuData unpacks it.
 */
#include "features/common/rewards/UIShowItemsController.h"

#include "engine/base/Describe.h"
#include "engine/ui/placement/TableLayout.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(UIShowItemsController, m_Tempalte, m_Table, Close)

void UIShowItemsController::Show(const std::vector<ShowItemData>& items) {
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open("ShowItems", Value::Of(items));
}

void UIShowItemsController::ShowPreview(const std::vector<ShowItemData>& items) {
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open("RewardPreview", Value::Of(items));
}

void UIShowItemsController::SetMenuData(const Value& data) {
    const auto* items = data.As<std::vector<ShowItemData>>();
    // A parameter of another type leaves the table as it is.
    if (!items) return;
    for (size_t i = 0; i < items->size(); ++i) {
        // Each clone is named after its index, from "0" on.
        GameUtils::InstantiateEx(*m_Tempalte, &m_Table->GetSceneObject(), std::to_string(i)).SetItemData((*items)[i]);
    }
}

Task UIShowItemsController::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

}  // namespace game
