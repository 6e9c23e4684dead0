#pragma once

#include "features/alliance/AllianceScreen.h"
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

/// The alliance's items. A member selects one and takes part in a lottery for it; the server determines the prize.
class AllianceInventoryController : public AllianceScreen {
    DESCRIBE(AllianceInventoryController, AllianceScreen)
public:
    Ref<Label> LotteryCostLabel;
    Ref<Label> CountdownLabel;
    Ref<Button> LotteryBtn;
    Ref<AllianceInventoryScroll> ItemScroll;

    int GetSelectedIndex() const { return selectedIndex; }
    /// If the item is already selected, shows its tooltip.
    void Select(int index);

    void OnLotteryClick();

    /// Requests the inventory every 10 seconds, until the screen closes.
    Task IntervalReq();

    Task OnAddToStack() override;
    void OnFrame() override;

private:
    /// Closes the screen if the request fails.
    void RequestInventory();
    void ShowInventory();
    /// 0 if a free draw is available; negative if no draw is possible.
    int32_t GetCost() const;

    int selectedIndex = 0;
};

}  // namespace game
