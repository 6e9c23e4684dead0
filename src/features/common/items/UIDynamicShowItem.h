#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"
#include "features/common/items/UIShowItem.h"

namespace engine {
class Grid;
}

namespace game {

/// Any number of items, shown at once or revealed one by one. Layouts use it as ItemRow or ItemGrid.
class UIDynamicShowItem : public Component {
    DESCRIBE(UIDynamicShowItem, Component)
public:
    Ref<UIShowItem> m_Tempalte;
    Ref<Grid> m_Table;
    /// Seconds between two reveals.
    float m_DeltaTime = 0.3f;
    /// Called when ShowItems has revealed the last item.
    Delegate<void()> OnShowFinished;

    /// Shows these items at once, in place of the former ones.
    void SetItems(const std::vector<ShowItemData>& items);
    // These two add to the items that are there.
    void ShowItems(const std::vector<ShowItemData>& items);
    void ShowItemsImediatly(const std::vector<ShowItemData>& items);
    void Clear();
    const std::vector<Ref<UIShowItem>>& Items() const { return m_Items; }
    /// Reveals five blank items, to try a template out.
    void Test();

private:
    void CreateItems(const std::vector<ShowItemData>& items);
    Task Reveal();

    std::vector<Ref<UIShowItem>> m_Items;
    TaskHandle revealing;
};

}  // namespace game
