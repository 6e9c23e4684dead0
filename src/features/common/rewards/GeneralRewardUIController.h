#pragma once

#include "features/common/items/UIShowItem.h"
#include "features/common/items/UIShowRes.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Grid;
}

namespace game {

/// "GeneralRewardUI": shows a list of rewards, with currencies and items in separate rows.
class GeneralRewardUIController : public UIController {
    DESCRIBE(GeneralRewardUIController, UIController)
public:
    std::vector<Ref<UIShowItem>> m_Items;
    std::vector<Ref<UIShowRes>> m_Ress;
    Ref<Grid> m_ItemGrid;
    Ref<Grid> m_ResGrid;

    void PrepareData();
    void ShowRess();
    void ShowItems();
    void UpdateUI();

    bool ShowUIBlocker() const override { return true; }
    /// The parameter is the list's path in the player's data.
    void SetMenuData(const Value& param) override;

private:
    std::string m_DataPath;
    std::vector<ShowItemData> m_ItemDatas;
    std::vector<ShowResData> m_ResDatas;
};

}  // namespace game
