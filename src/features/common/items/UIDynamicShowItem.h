#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"
#include "features/common/items/UIShowItem.h"

namespace engine {
class Grid;
}

namespace game {

/// Shows any number of items, all at once or one after the other. In layouts, its names are ItemRow and ItemGrid.
class UIDynamicShowItem : public Component {
    DESCRIBE(UIDynamicShowItem, Component)
public:
    Ref<UIShowItem> m_Tempalte;
    Ref<Grid> m_Table;
    /// The delay between two items, in seconds.
    float m_DeltaTime = 0.3f;
    /// Called when all items of ShowItems are visible.
    Delegate<void()> OnShowFinished;

    /// Replaces all items. They are visible immediately.
    void SetItems(const std::vector<ShowItemData>& items);
    // Both add items to the existing ones; ShowItems shows them one after the other.
    void ShowItems(const std::vector<ShowItemData>& items);
    void ShowItemsImediatly(const std::vector<ShowItemData>& items);
    void Clear();
    const std::vector<Ref<UIShowItem>>& Items() const { return m_Items; }
    /// For testing templates: shows five empty items.
    void Test();

private:
    void CreateItems(const std::vector<ShowItemData>& items);
    Task Reveal();

    std::vector<Ref<UIShowItem>> m_Items;
    TaskHandle revealing;
};

}  // namespace game
