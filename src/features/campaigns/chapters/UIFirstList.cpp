/*
 * Lays out columns side by side and expands one at a time by opening the shared second list beside
 * it. DrawList loads the data, creates the columns and starts the subclass's initial state, which
 * may expand a column through SelectItem; later changes come from clicks through ClickItem. Both
 * fill the second list first, because its returned width becomes offset, the distance by which the
 * following columns move. m_curselectindex and offset describe the open column together, and
 * canclick keeps two clicks from changing them at once.
 */
#include "features/campaigns/chapters/UIFirstList.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/SpringPanel.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/Panel.h"
#include "features/campaigns/chapters/UISecondList.h"
#include "ui/common/util/Copies.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIFirstListItem, OnItemClick)
DESCRIBE_MEMBERS(UIFirstList, m_SlotsContainer, m_SlotsTemplate, LabelUpdateDeltaSpeed, width, ForwardTime, BackTime,
                 m_SecondList)

void UIFirstListItem::Init(UIFirstList& list, int position, const Value& data) {
    m_ListView = &list;
    index = position;
    m_Data = data;
    UpdateDataToUI();
}

// The click runs as a task on the list rather than on the item, since it spans several frames.
void UIFirstListItem::DoClickItem() {
    m_ListView->StartTask(m_ListView->ClickItem(index));
}

UIFirstListItem* UIFirstList::FindSlot(int index) const {
    return index >= 0 && index < std::ssize(slots) ? slots[index].Get() : nullptr;
}

void UIFirstList::DrawList() {
    InitData();
    // Columns are created from the data that InitData has just loaded. A later DrawList keeps the
    // existing ones.
    if (slots.empty()) CreateSlots();
    StartTask(InitStartState());
}

void UIFirstList::CreateSlots() {
    for (int i = 0; i < int(m_SlotsData.Size()); ++i) {
        SceneObject& slot =
            AddCopyAt(m_SlotsTemplate->GetSceneObject(), *m_SlotsContainer, ToText(i), Vec2(width * i, 0));
        slots.emplace_back(slot.Get<UIFirstListItem>())->Init(*this, i, m_SlotsData[i]);
    }
}

void UIFirstList::UpdateItemsDataToUI() {
    for (const Ref<UIFirstListItem>& slot : slots) slot->UpdateDataToUI();
}

void UIFirstList::SelectItem(int firstindex, int secondindex, bool opensecond) {
    constexpr int kEntriesInView = 3;
    if (!FindSlot(firstindex)) return Debug::LogError("inde is out of range");
    // Zero seconds puts the following columns back at once, before the new column is expanded.
    if (m_curselectindex >= 0) ScrollBack(m_curselectindex, 0);

    m_curselectindex = firstindex;
    slots[firstindex]->Light();
    offset = m_SecondList->DrawList(GetSecondListData(m_SlotsData[firstindex]));
    // The first three entries fit with one column kept in view on the left: column 4 of width 100
    // scrolls to 300. For later entries the scroll goes past the column: entry 5 of width 80 gives
    // 400 + 2 * 80 = 560.
    if (secondindex < kEntriesInView) ScrollToFloatX(float(std::max(0, firstindex - 1) * width));
    else ScrollToFloatX(float(firstindex * width) + float(secondindex - kEntriesInView) * float(m_SecondList->width));
    StartTask(ScrollForwadForFirstOpen(firstindex, opensecond));
}

Task UIFirstList::ClickItem(int index) {
    co_await EndOfFrame();
    StartClick(index);
    // Takes the flag and tests it in one step. StartClick has already run by now, even for a click
    // that is dropped here.
    if (!std::exchange(canclick, false)) co_return;

    const int former = m_curselectindex;
    if (former >= 0) co_await CloseOpenItem(index);
    // Clicking the open column gives offset 0, which means collapse. An empty second list also
    // returns 0, so a column without entries never counts as selected.
    offset = index == former ? 0 : m_SecondList->DrawList(GetSecondListData(m_SlotsData[index]));
    m_curselectindex = offset > 0 ? index : -1;

    if (offset > 0) {
        StartTask(ScrollToFloatXLazy(float(width * index)));
        // The scroll runs alongside as its own task. This pause only delays the unfolding and does
        // not wait for the scroll to arrive.
        co_await Seconds(0.5f);
        ScrollForwad(index);
    } else if (former >= 0 && index != former) {
        StartTask(ScrollToFloatXLazy(float(width * former)));
    }
    canclick = true;
}

// Needs m_curselectindex and offset to still describe the column being closed. ClickItem replaces
// them after this task has finished.
Task UIFirstList::CloseOpenItem(int clicked) {
    // Closing the second list moves the columns on its right, so scroll by the same distance.
    if (clicked > m_curselectindex) ScrollDeltaX(float(-offset));
    ScrollBack(m_curselectindex, BackTime);
    co_await Seconds(0.2f);

    const int count = int(slots.size());
    const float viewWidth = GetSceneObject().Get<Panel>()->GetViewSize().x;
    const int columnsInView = int(RoundToEven(viewWidth)) / std::max(width, 1);
    // Only columns near the end can leave empty space on the right. With 10 columns of width 100
    // and a view of 450, 4 fit, so this goes on from index 6 and the last valid scroll position is
    // 1000 - 450 = 550.
    if (m_curselectindex < count - columnsInView) co_return;
    const float end = std::max(float(count * width) - viewWidth, 0.f);
    SpringPanel::Begin(GetSceneObject(), GetSceneObject().GetLocalPosition() + Vec3(GetScrollX() - end, 0, 0), 8);
}

float UIFirstList::GetScrollX() const {
    return GetSceneObject().Get<Panel>()->GetClipOffset().x;
}

void UIFirstList::ScrollToFloatX(float to) {
    // Scroll takes a relative distance with the opposite sign: going from 300 to 500 passes -200.
    GetSceneObject().Get<Panel>()->Scroll({GetScrollX() - to, 0, 0});
}

Task UIFirstList::ScrollToFloatXLazy(float to) {
    co_await EndOfFrame();
    GetSceneObject().Get<ScrollView>()->StopMoving();
    for (float x = GetScrollX(); x != to;) {
        co_await EndOfFrame();
        // The step is at least 1, so the loop also ends with a speed of 0. From 100 to 190 at
        // speed 40 it passes 140 and 180, then lands exactly on 190, which the loop condition
        // relies on.
        x = MoveTowards(x, to, std::max(LabelUpdateDeltaSpeed, 1.f));
        ScrollToFloatX(x);
    }
}

void UIFirstList::ScrollForwad(int index) {
    PlaceSecondList(index);
    m_SecondList->ScrollForwad();
    MoveFollowingItems(index, offset, ForwardTime);
}

void UIFirstList::ScrollBack(int index, float seconds) {
    m_SecondList->ScrollBack();
    MoveFollowingItems(index, 0, seconds);
}

Task UIFirstList::ScrollForwadForFirstOpen(int index, bool opensecond) {
    PlaceSecondList(index);
    if (opensecond) {
        m_SecondList->ScrollForwardFast();
        co_return MoveFollowingItems(index, offset, 0);
    }
    co_await NextFrame();
    // The columns take the duration that the second list returns, so both move in step.
    MoveFollowingItems(index, offset, m_SecondList->ScrollForwardLow(), Ease::OutCubic);
}

void UIFirstList::PlaceSecondList(int index) {
    m_SecondList->GetSceneObject().SetLocalPosition(Vec3(index * width + width / 2, 0, 0));
}

// Places are computed from the index, not from the current position, so repeated calls don't add
// up. With width 100 and shift 240, column 3 goes to 540; shift 0 restores 300.
void UIFirstList::MoveFollowingItems(int index, int shift, float seconds, Ease ease) {
    for (int i = index + 1; i < std::ssize(slots); ++i) {
        SceneObject& slot = slots[i]->GetSceneObject();
        const Vec3 place(shift + i * width, 0, 0);
        // An earlier move still under way would otherwise keep pulling the column to its old
        // target.
        StopMotions(slot);
        if (seconds > 0) MoveTo(slot, place, {.seconds = seconds, .ease = ease, .local = true});
        else slot.SetLocalPosition(place);
    }
}

}  // namespace game
