#pragma once

#include "playerdata/widgets/lists/ListViewDataLookup.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

struct UINormalTaskScrollItemData {
    /// The task's path in the player's data.
    std::string data_id;
    int32_t index = 0;
};

/// A cell that binds a list row to a task.
class UINormalTaskScrollItem : public DynamicCellController<UINormalTaskScrollItemData> {
    DESCRIBE(UINormalTaskScrollItem, DynamicCellController<UINormalTaskScrollItemData>)
public:
    Ref<DataLookup> m_Item;

    void Fill(const UINormalTaskScrollItemData& item) override { m_Item->SetDefaultDataID(item.data_id); }
    void Clean() override {}
};

class UINormalTaskScroll : public DynamicGridScroll<UINormalTaskScrollItem> {
    DESCRIBE(UINormalTaskScroll, DynamicGridScroll<UINormalTaskScrollItem>)
};

/// Lists the tasks that match its page's filter: the current guide step's task first, then finished, running and other
/// ones. Works with any list of UINormalTaskScrollItems.
class UINormalTaskScrollListLogicDataLookup : public UIScrollListLogicDataLookup {
    DESCRIBE(UINormalTaskScrollListLogicDataLookup, UIScrollListLogicDataLookup)
public:
    Ref<UINormalTaskScroll> m_GridScroll;
    /// Optional; shown while the list is empty.
    Ref<SceneObject> m_DefaultTip;

    void RealDrawList(const std::vector<Item>& items) override;
    void OnStarted() override;
};

}  // namespace game
