#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Grid;
class Panel;
}  // namespace engine

namespace game {

/// A row of a GridListView. It shows the data at a path of the player's data.
class GridListItem : public Component {
    DESCRIBE(GridListItem, Component)
public:
    std::string m_DataID;

    virtual void SetIndex(int32_t /*index*/) {}
    virtual void SetDataID(const std::string& dataId) { m_DataID = dataId; }
};

/// A scrolling list to which rows are added one by one, from a list in the player's data. Must be on the same object as
/// the ScrollView.
class GridListView : public Component {
    DESCRIBE(GridListView, Component)
public:
    std::string m_DataID;
    Ref<GridListItem> item_template;
    /// The parent of the rows. Its Grid's cell size must include the gap between rows.
    Ref<SceneObject> SlotsContainer;

    /// Scrolls to the row with this index.
    virtual void ScrollToFrame(int32_t frames);
    virtual void Clear();
    /// For testing templates: adds an empty row and scrolls to it.
    void Onclick();

protected:
    GridListItem& AddRow();
    /// The data path for the next row.
    std::string GetNextDataID() const;
    size_t CountEntries() const;

    bool IsVertical() const;
    /// The distance from the list's start, and the length of a row, in design units.
    float GetScrolled() const;
    void SetScrolled(float length);
    float GetRowLength() const;

    /// The number of rows.
    int32_t index = 0;
};

}  // namespace game
