/*
 * Copies a template into a grid for each row and turns row numbers into scroll distances. index is
 * both the number of rows and the position of the next entry in the data, so AddRow and Clear keep
 * names, paths and rows in step. Distances run along the direction in which the ScrollView moves,
 * and GetScrolled and SetScrolled convert them to the signs of the panel.
 */
#include "features/battle/rewards/GridListView.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Panel.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

DESCRIBE_MEMBERS(GridListItem, m_DataID)
DESCRIBE_MEMBERS(GridListView, m_DataID, item_template, SlotsContainer, Onclick)

GridListItem& GridListView::AddRow() {
    SceneObject& row = Clone(item_template->GetSceneObject(), SlotsContainer.Get());
    row.SetName(ToText(index++));
    row.SetActive(true);
    SlotsContainer->Get<Grid>()->Reposition();
    return *row.Get<GridListItem>();
}

void GridListView::Onclick() {
    AddRow();
    ScrollToFrame(index);
}

void GridListView::Clear() {
    index = 0;
    // The template may itself lie in the container and must survive, as later rows are copied from
    // it.
    for (SceneObject* row : SlotsContainer->GetChildren()) {
        if (row != &item_template->GetSceneObject()) Destroy(row);
    }
    SetScrolled(0);
}

// With the path "a.items" and two rows present, this gives "a.items[2]".
std::string GridListView::GetNextDataID() const {
    return Format("{0}[{1}]", m_DataID, index);
}

size_t GridListView::CountEntries() const {
    const auto entries = DataLookup::GetLookupData<Value>(m_DataID);
    return entries.As<List>() ? entries.As<List>()->Size() : 0;
}

// Scrolling

void GridListView::ScrollToFrame(int32_t frames) {
    SetScrolled(GetRowLength() * static_cast<float>(frames));
}

bool GridListView::IsVertical() const {
    return GetSceneObject().Get<ScrollView>()->CanMoveVertically();
}

float GridListView::GetRowLength() const {
    const Grid& grid = *SlotsContainer->Get<Grid>();
    return IsVertical() ? grid.cellHeight : grid.cellWidth;
}

float GridListView::GetScrolled() const {
    const Vec2& offset = GetSceneObject().Get<Panel>()->GetClipOffset();
    return IsVertical() ? -offset.y : offset.x;
}

// Scroll takes a relative move, so the current distance is subtracted: from 100 to 250, a vertical
// list moves by y = 150 and a horizontal one by x = -150.
void GridListView::SetScrolled(float length) {
    const float way = length - GetScrolled();
    GetSceneObject().Get<Panel>()->Scroll(IsVertical() ? Vec3(0, way, 0) : Vec3(-way, 0, 0));
}

}  // namespace game
