#pragma once

#include "features/alliance/screens/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"
#include "ui/framework/lists/DynamicTableScroll.h"

namespace game {

class AllianceInventoryCell : public DynamicCellController<ShowItemData> {
    DESCRIBE(AllianceInventoryCell, DynamicCellController<ShowItemData>)
public:
    Ref<UIShowItem> Slot;
    Ref<SceneObject> SelectedGo;

    void Fill(const ShowItemData& item) override;
    void Clean() override;
    void OnCellClick();
};

class AllianceInventoryRow : public DynamicRowController<AllianceInventoryCell> {
    DESCRIBE(AllianceInventoryRow, DynamicRowController<AllianceInventoryCell>)
};

class AllianceInventoryScroll : public DynamicTableScroll<AllianceInventoryRow> {
    DESCRIBE(AllianceInventoryScroll, DynamicTableScroll<AllianceInventoryRow>)
};

/// The alliance's items. A member picks one and draws for it; the server decides what is won.
class AllianceInventoryController : public AllianceScreen {
    DESCRIBE(AllianceInventoryController, AllianceScreen)
public:
    Ref<Label> LotteryCostLabel;
    Ref<Label> CountdownLabel;
    Ref<Button> LotteryBtn;
    Ref<AllianceInventoryScroll> ItemScroll;

    int GetSelectedIndex() const { return selectedIndex; }
    /// Choosing the chosen item again shows its tooltip.
    void Select(int index);

    void OnLotteryClick();

    Task OnAddToStack() override;
    void OnFrame() override;

private:
    void ShowInventory();
    /// 0 once the free draw is due; negative when no draw is possible.
    int32_t GetCost() const;

    int selectedIndex = 0;
};

}  // namespace game
