#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "engine/ui/motion/Ease.h"

#include <vector>

namespace game {

class UISecondList;

class UIFirstList;

/// A column of a UIFirstList.
class UIFirstListItem : public Component {
    DESCRIBE(UIFirstListItem, Component)
public:
    void Init(UIFirstList& list, int position, const Value& data);
    void OnItemClick() { DoClickItem(); }

    virtual void DoClickItem();
    virtual void UpdateDataToUI() {}
    virtual void Light() {}
    virtual void UnLight() {}

protected:
    int index = 0;
    Ref<UIFirstList> m_ListView;
    Value m_Data;
};

/// A horizontal list of columns on a scroll view. One column at a time can be expanded: a second list opens next to it,
/// and moves the following columns to the right.
class UIFirstList : public Component {
    DESCRIBE(UIFirstList, Component)
public:
    Ref<SceneObject> m_SlotsContainer;
    Ref<UIFirstListItem> m_SlotsTemplate;
    /// The distance of a gradual scroll per frame.
    float LabelUpdateDeltaSpeed = 40;
    /// The width of one column.
    int width = 0;
    // The time in seconds in which the following columns move to the right, and back.
    float ForwardTime = 0.1f;
    float BackTime = 0.1f;
    Ref<UISecondList> m_SecondList;

    /// -1 if no column is expanded.
    int GetSelectedIndex() const { return m_curselectindex; }
    /// Null if the index is invalid.
    UIFirstListItem* FindSlot(int index) const;

    void DrawList();
    void UpdateItemsDataToUI();
    /// Expands a column without a click, and scrolls so that the given entry of the second list is visible.
    void SelectItem(int firstindex, int secondindex, bool opensecond);
    /// Expands or collapses a column. Ignored while an earlier click is being processed.
    Task ClickItem(int index);
    bool CanClick() const { return canclick; }

    float GetScrollX() const;
    void ScrollToFloatX(float to);
    void ScrollDeltaX(float delta) { ScrollToFloatX(GetScrollX() + delta); }

    void OnDisabled() override { canclick = true; }

protected:
    virtual void InitData() {}
    virtual Task InitStartState() { co_return; }
    virtual List GetSecondListData(const Value& /*data*/) { return {}; }
    virtual void StartClick(int /*index*/) {}

    List m_SlotsData;

private:
    void CreateSlots();
    Task CloseOpenItem(int clicked);
    Task ScrollToFloatXLazy(float to);
    void ScrollForwad(int index);
    void ScrollBack(int index, float seconds);
    Task ScrollForwadForFirstOpen(int index, bool opensecond);
    void PlaceSecondList(int index);
    void MoveFollowingItems(int index, int shift, float seconds, Ease ease = Ease::Linear);

    std::vector<Ref<UIFirstListItem>> slots;
    int m_curselectindex = -1;
    /// The width of the second list while it is open.
    int offset = 0;
    bool canclick = true;
};

}  // namespace game
