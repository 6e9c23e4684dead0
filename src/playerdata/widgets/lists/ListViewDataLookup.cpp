/*
 * Draws list entries as clones of one template, spaced by a WrapContent, and rebuilds all of them
 * at each draw. Data updates lead to DrawList() except during a page switch, which draws once at
 * its end. TaskFollowListDataLookup only adds an order, while UIScrollListLogicDataLookup passes
 * the sorted items on to derived classes.
 */
#include "playerdata/widgets/lists/ListViewDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/placement/WrapContent.h"

namespace game {

DESCRIBE_MEMBERS(ListItemDataLookup)
DESCRIBE_MEMBERS(ListViewDataLookup, item_template, SlotsContainer)
DESCRIBE_MEMBERS(TaskFollowListDataLookup)
DESCRIBE_MEMBERS(UIScrollListLogicDataLookup)

void ListViewDataLookup::OnStarted() {
    // Each item has an object of its own, so nothing needs to be recycled while scrolling.
    GetContainer().SetEnabled(false);
    AlignContainer();
    Super::OnStarted();
}

void ListViewDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    if (!IsSwitchingCurrentPageIndex() && PreDraw()) DrawList();
}

WrapContent& ListViewDataLookup::GetContainer() const {
    return SlotsContainer->GetOrAdd<WrapContent>();
}

void ListViewDataLookup::AlignContainer() {
    const auto& view = GetSceneObject().GetOrAdd<ScrollView>();
    view.GetPanel().UpdateAnchors();
    const Vec2 size = view.GetPanel().GetViewSize();
    const auto halfItem = float(GetContainer().itemSize / 2);
    Vec3 place = SlotsContainer->GetLocalPosition();
    // Puts the first entry half an item inside the view's edge. For a view of 300 by 400 and an
    // itemSize of 81, halfItem is 40: x becomes 40 - 150 = -110, or y becomes 200 - 40 - 1 = 159.
    if (view.CanMoveHorizontally()) place.x = halfItem - size.x / 2;
    else place.y = size.y / 2 - halfItem - 1;
    SlotsContainer->SetLocalPosition(place);
}

void ListViewDataLookup::DrawList() {
    // Emptying slots first makes the indices below start at 0 again.
    for (const auto& slot : std::exchange(slots, {})) Destroy(&slot->GetSceneObject());
    const std::vector<Item> items = SortedItems();
    for (const Item& item : items) {
        const int index = int(slots.size());
        SceneObject& object = Clone(item_template->GetSceneObject(), SlotsContainer.Get());
        object.SetName(std::to_string(index));
        slots.push_back(object.Get<ListItemDataLookup>());
        // The entry is bound before it is activated, so it never shows up without its item.
        SeedItem(index, GetItemDataIDFromKey(item.key));
        object.SetActive(true);
    }
    GetContainer().ResetChildPositions();
    ScrollToFrame(0);
    // The list may now be shorter than the scroll position.
    GetSceneObject().GetOrAdd<ScrollView>().RestrictWithinBounds(true);
}

ListItemDataLookup& ListViewDataLookup::SeedItem(int slotIndex, const std::string& itemDataID) {
    ListItemDataLookup& slot = *slots.at(slotIndex);
    slot.SetDefaultDataID(itemDataID);
    return slot;
}

void ListViewDataLookup::ScrollToFrame(int frames) {
    auto& panel = GetSceneObject().GetOrAdd<ScrollView>().GetPanel();
    panel.Scroll({panel.GetClipOffset().x - float(frames * GetContainer().itemSize), 0, 0});
}

void TaskFollowListDataLookup::OnStarted() {
    // A task without a type counts as type 1 and so comes before type 2.
    SortingComparison = [](const Table& a, const Table& b) { return CompareNumbers("task_type", a, b, 1); };
    Super::OnStarted();
}

void UIScrollListLogicDataLookup::OnLookupUpdate(const std::string&, const Value&) {
    if (!IsSwitchingCurrentPageIndex()) DrawList();
}

}  // namespace game
