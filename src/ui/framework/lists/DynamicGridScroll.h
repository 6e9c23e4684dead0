#pragma once

#include "ui/framework/lists/DynamicScroll.h"

#include <memory>
#include <utility>
#include <vector>

namespace game {

/// A cell that shows items of one type. A screen derives its own and draws the item in Fill.
template <class T>
class DynamicCellController : public DynamicCell {
public:
    using Item = T;

    virtual void Fill(const T& itemData) = 0;

    /// Fills the cell, or cleans it when the item is a null pointer.
    void Show(const T& itemData) {
        if constexpr (requires { itemData == nullptr; }) {
            if (itemData == nullptr) return this->Clean();
        }
        Fill(itemData);
    }
};

/// A recycling list of the items that its cells show.
template <class Cell>
class DynamicItems : public DynamicScroll {
public:
    using Item = typename Cell::Item;

    const std::vector<Item>& GetDataItems() const { return *dataItems; }
    /// Shown in the next frame. With as many items as before, the list stays where it is scrolled to.
    void SetDataItems(std::vector<Item> items) {
        MarkAsDirty(items.size() != dataItems->size());
        dataItems = std::make_shared<const std::vector<Item>>(std::move(items));
    }
    /// Empties the list at once.
    void Clear() {
        SetDataItems({});
        MarkAsDirty(true);
        OnLateFrame();
    }

    int GetItemCount() const override { return int(dataItems->size()); }
    const Class& GetCellClass() const override { return Cell::StaticClass(); }

protected:
    virtual void OnShown(Cell& cell, const Item& itemData) = 0;

private:
    void FillCell(DynamicCell& cell, int dataIndex) override {
        // The cell may give the list other items.
        const auto items = dataItems;
        const Item& item = items->at(dataIndex);
        static_cast<Cell&>(cell).Show(item);
        OnShown(static_cast<Cell&>(cell), item);
    }

    std::shared_ptr<const std::vector<Item>> dataItems = std::make_shared<const std::vector<Item>>();
};

/// A list with a cell for each item.
template <class Cell>
class DynamicGridScroll : public DynamicItems<Cell> {
protected:
    /// Called after a cell was filled, to add handlers to its events.
    virtual void OnFilled(Cell& /*cell*/, const typename Cell::Item& /*itemData*/) {}

private:
    void OnShown(Cell& cell, const typename Cell::Item& itemData) final { OnFilled(cell, itemData); }
};

}  // namespace game
