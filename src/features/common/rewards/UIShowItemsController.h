#pragma once

#include "features/common/items/UIShowItem.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class TableLayout;
}

namespace game {

/// "ShowItems" shows items that the player has just received, "RewardPreview" items that can be earned. The parameter
/// is a std::vector<ShowItemData>.
class UIShowItemsController : public UIController {
    DESCRIBE(UIShowItemsController, UIController)
public:
    Ref<UIShowItem> m_Tempalte;
    Ref<TableLayout> m_Table;

    static void Show(const std::vector<ShowItemData>& items);
    static void ShowPreview(const std::vector<ShowItemData>& items);
    using UIController::Show;

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& data) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
