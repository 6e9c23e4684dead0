#pragma once

#include "ui/framework/lists/DynamicGridScroll.h"

#include <algorithm>
#include <vector>

namespace game {

/// A row of a DynamicTableScroll. A class derived from it names cellCtrls among its described members.
template <class C>
class DynamicRowController : public DynamicCellController<std::vector<typename C::Item>> {
public:
    using Cell = C;
    using CellItem = typename C::Item;

    /// The row's cells, from the left to the right.
    std::vector<Ref<Cell>> cellCtrls;

    /// The row's items, which may be fewer than its cells.
    const std::vector<CellItem>& GetCellDatas() const { return cellDatas; }

    void Fill(const std::vector<CellItem>& rowItemDatas) override {
        cellDatas = rowItemDatas;
        ShowCells();
    }
    void Clean() override {
        cellDatas.clear();
        ShowCells();
    }

    /// Calls action(cell, item, column) for all cells; those without an item come with a default one.
    template <class Action>
    void ForEach(Action action) {
        for (int column = 0; column < int(cellCtrls.size()); ++column) {
            const bool hasItem = column < int(cellDatas.size());
            action(*cellCtrls[column], hasItem ? cellDatas[column] : CellItem(), column);
        }
    }

private:
    void ShowCells() {
        for (int column = 0; column < int(cellCtrls.size()); ++column) {
            Cell& cell = *cellCtrls[column];
            cell.ViewIndex = this->ViewIndex;
            cell.DataIndex = this->DataIndex * int(cellCtrls.size()) + column;
            if (column < int(cellDatas.size())) cell.Show(cellDatas[column]);
            else cell.Clean();
        }
    }

    std::vector<CellItem> cellDatas;
};

/// A list of rows with several cells each.
template <class Row>
class DynamicTableScroll : public DynamicItems<Row> {
public:
    using Cell = typename Row::Cell;
    using CellItem = typename Row::CellItem;

    /// Items in a row; 0 for as many as a row has cells.
    int columns = 0;

    void SetItemDatas(const std::vector<CellItem>& items) { this->SetDataItems(Split(items, GetColumns())); }

    /// Runs of so many items; the last one holds what is left.
    static std::vector<std::vector<CellItem>> Split(const std::vector<CellItem>& items, int sliceSize) {
        std::vector<std::vector<CellItem>> slices;
        for (auto item = items.begin(); item != items.end();) {
            const auto end = item + std::min<std::ptrdiff_t>(sliceSize, items.end() - item);
            slices.emplace_back(item, end);
            item = end;
        }
        return slices;
    }

protected:
    /// Called after a cell was filled, to add handlers to its events; cells without an item get a default one.
    virtual void OnFilled(Cell& /*itemCtrl*/, const CellItem& /*itemData*/) {}

private:
    void OnShown(Row& row, const std::vector<CellItem>&) final {
        row.ForEach([this](Cell& cell, const CellItem& item, int) { OnFilled(cell, item); });
    }
    int GetColumns() const {
        if (columns > 0) return columns;
        const Row* row = this->GetSceneObject().template GetBelow<Row>(Search::All);
        return std::max(1, row ? int(row->cellCtrls.size()) : 0);
    }
};

}  // namespace game
