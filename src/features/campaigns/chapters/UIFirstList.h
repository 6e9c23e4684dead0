#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "engine/ui/Ease.h"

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

/// A horizontal strip of columns on a scroll view. One column at a time opens a second strip beside it, which pushes
/// the following columns to the right.
class UIFirstList : public Component {
    DESCRIBE(UIFirstList, Component)
public:
    Ref<SceneObject> m_SlotsContainer;
    Ref<UIFirstListItem> m_SlotsTemplate;
    /// The step of the gradual scroll in each frame.
    float LabelUpdateDeltaSpeed = 40;
    /// Of one column.
    int width = 0;
    // Seconds in which the following columns make room, and move back.
    float ForwardTime = 0.1f;
    float BackTime = 0.1f;
    Ref<UISecondList> m_SecondList;

    /// -1 while no column is open.
    int GetSelectedIndex() const { return m_curselectindex; }
    /// Null for an index outside the list.
    UIFirstListItem* FindSlot(int index) const;

    void DrawList();
    void UpdateItemsDataToUI();
    /// Opens a column without a click, scrolled so that an entry of its strip is seen.
    void SelectItem(int firstindex, int secondindex, bool opensecond);
    /// Opens or closes a column. A click is dropped while another one is being processed.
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
    /// The width of the open strip.
    int offset = 0;
    bool canclick = true;
};

}  // namespace game
