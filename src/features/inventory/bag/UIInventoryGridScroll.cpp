/*
 * Draws the cells of the bag's grid and fades the rows at its edges. A cell holds only a path and
 * looks up its item whenever it is updated, then compares the item's id with the selection shared
 * through ZVInventoryAllController. A click changes that selection first and then updates the cell
 * and the detail panel. Each row asks the grid every frame how much of it is visible and sets its
 * transparency from the answer.
 */
#include "features/inventory/bag/UIInventoryGridScroll.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/inventory/bag/ShowBagContent.h"
#include "features/inventory/screens/ZVInventoryAllController.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(UIInventoryBagCellController, Border, m_cell, OnthisItemClick)
DESCRIBE_MEMBERS(UIInventoryBagRowController, cellCtrls, m_FadeAlpha)
DESCRIBE_MEMBERS(UIInventoryGridScroll)

void UIInventoryBagCellController::Fill(const UIInventoryBagCellData& itemData) {
    data = itemData;
    UpdateUI();
}

void UIInventoryBagCellController::UpdateUI() {
    const Value item = DataLookup::GetLookupData<Value>(data.m_DataID);
    m_cell->Put(item);
    // Other items don't need a tooltip: the detail panel shows everything, and its use button must stay visible.
    m_cell->TooltipEnabled = QZ::Dot::String("system", item, "") == "Equipment";

    BagSelection& selection = ZVInventoryAllController::Selection();
    // The test for an item matters for filler cells: their id is "", which would match an empty
    // selection and show the border.
    const bool isSelected = item && QZ::Dot::String("inventory_id", item, "") == selection._CurrentSelectCellId;
    // Keeps the shared pointer on the cell that now displays the selected item, as a cell can be
    // filled with another item.
    if (isSelected) selection._CurrentSelectCell = this;
    Border->GetSceneObject().SetActive(isSelected);
}

void UIInventoryBagCellController::OnthisItemClick() {
    // Must come before UpdateUI, which reads the selection to decide about the border.
    ZVInventoryAllController::SelectFirst(QZ::Dot::String("inventory_id", m_cell->ItemData(), ""));
    UpdateUI();
    if (auto* details = ShowBagContent::Instance()) details->SetBagContent(m_cell->ItemData());
}

void UIInventoryBagRowController::OnFrame() {
    const auto* list = GetSceneObject().GetInParents<UIInventoryGridScroll>();
    auto* widget = GetSceneObject().Get<Widget>();
    if (!list || !widget || DataIndex < 0) return;
    const float share = list->FadeOffSet(*this);
    // With m_FadeAlpha at 0.5, a half visible row gets 0.25. The exact comparison works because
    // FadeOffSet returns a literal 1 for rows that are fully inside.
    widget->SetAlpha(share == 1 ? 1 : share * m_FadeAlpha);
}

float UIInventoryGridScroll::FadeOffSet(const UIInventoryBagRowController& row) const {
    const Grid& cells = GetGrid();
    const bool isVertical = cells.arrangement == Arrangement::Vertical;
    const float length = isVertical ? cells.cellHeight : cells.cellWidth;
    // Also keeps the division at the end away from a length of 0.
    if (cells.arrangement == Arrangement::CellSnap || length <= 0) return 1;

    const float scrolled = isVertical ? -GetClipOffset().y : GetClipOffset().x;
    // Offsets below 1 count as 0, so a tiny scroll doesn't fade the first row.
    const float viewStart = scrolled >= 1 ? scrolled : 0;
    const float viewEnd = scrolled + (isVertical ? GetPanelSize().y : GetPanelSize().x);
    const float rowStart = float(row.DataIndex) * length;
    const float rowEnd = rowStart + length;
    if (rowStart >= viewStart && rowEnd <= viewEnd) return 1;
    // With rows of 100, a view of 300 and an offset of 50, the view spans 50 to 350. Row 0 gets
    // (100 - 50) / 100 = 0.5, and row 4 gets (350 - 400) / 100, which is clamped to 0.
    return Clamp01((std::min(rowEnd, viewEnd) - std::max(rowStart, viewStart)) / length);
}

}  // namespace game
