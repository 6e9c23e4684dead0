#pragma once

#include "core/Names.h"
#include "features/common/items/ItemRewardDynamicScroll.h"
#include "gamedata/ShowItemData.h"
#include "ui/framework/lists/DynamicScroll.h"
#include "ui/framework/lists/DynamicTableScroll.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace game {

class AwardRowController : public DynamicRowController<ScrollItemCellController> {
    DESCRIBE(AwardRowController, DynamicRowController<ScrollItemCellController>)
};

/// A recycling table of items.
class AwardDynamicScroll : public DynamicTableScroll<AwardRowController> {
    DESCRIBE(AwardDynamicScroll, DynamicTableScroll<AwardRowController>)
};

/// "CheckAwardUI": shows the list of reward entries that is its parameter.
class CheckAwardController : public UIController {
    DESCRIBE(CheckAwardController, UIController)
public:
    Ref<AwardDynamicScroll> DynamicScroll;

    /// From entries such as {"type": "res", "data": "gold", "quantity": 5}; the quantity is 1 unless it is given.
    static std::vector<ShowItemData> ReadAwards(const Value& list);

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
