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

/// A table of items that reuses its rows when scrolling.
class AwardDynamicScroll : public DynamicTableScroll<AwardRowController> {
    DESCRIBE(AwardDynamicScroll, DynamicTableScroll<AwardRowController>)
};

/// "CheckAwardUI": shows a list of rewards. The parameter is the list that ReadAwards expects.
class CheckAwardController : public UIController {
    DESCRIBE(CheckAwardController, UIController)
public:
    Ref<AwardDynamicScroll> DynamicScroll;

    /// Reads entries like {"type": "res", "data": "gold", "quantity": 5}. The default quantity is 1.
    static std::vector<ShowItemData> ReadAwards(const Value& list);

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnRemoveFromStack() override;
};

}  // namespace game
