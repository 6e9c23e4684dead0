#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Grid;
class Panel;
}  // namespace engine

namespace game {

/// A row of a GridListView, which shows what stands at a path of the player's data.
class GridListItem : public Component {
    DESCRIBE(GridListItem, Component)
public:
    std::string m_DataID;

    virtual void SetIndex(int32_t /*index*/) {}
    virtual void SetDataID(const std::string& dataId) { m_DataID = dataId; }
};

/// A scrolling list that gains its rows one by one, from a list in the player's data. It stands on the scroll view.
class GridListView : public Component {
    DESCRIBE(GridListView, Component)
public:
    std::string m_DataID;
    Ref<GridListItem> item_template;
    /// The parent of the rows. Its Grid has the size of a row with its gap.
    Ref<SceneObject> SlotsContainer;

    /// Scrolls so many rows away from the start.
    virtual void ScrollToFrame(int32_t frames);
    virtual void Clear();
    /// Adds an empty row and scrolls to it, to try a template out.
    void Onclick();

protected:
    GridListItem& AddRow();
    /// The path of the row that comes next.
    std::string GetNextDataID() const;
    size_t CountEntries() const;

    bool IsVertical() const;
    /// How far the list is scrolled from its start, and the length of a row, both in design units.
    float GetScrolled() const;
    void SetScrolled(float length);
    float GetRowLength() const;

    /// The number of rows.
    int32_t index = 0;
};

}  // namespace game
