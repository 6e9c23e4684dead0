/*
 * Builds the widgets that slots and lists need when a template supplies only their components.
 * Each rule takes a component, creates child objects below it and stores them in the component's
 * own fields. The rule for lists applies the one for slots to its slot template, and the rule for
 * inventories passes its list on to the rule for lists. Both list rules have the ScrollView rule
 * prepare their view before they set its clip region.
 */
#include "engine/assets/Scaffold.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/placement/WrapContent.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/widgets/items/UIImageDataLookup.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "playerdata/widgets/lists/ListViewDataLookup.h"
#include "playerdata/widgets/slots/GAMUIBindableItemDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"

namespace game {

namespace {

constexpr int kSlotSize = 124;
constexpr int kRowsInView = 3;

/// A widget of the toolkit below a slot, with what binds it to the item.
template <class Binding, class Look>
Binding& AddPart(SceneObject& slot, std::string name, float height, int size, int depth) {
    // The parts differ only in look, binding, place and depth. Each is 114 wide, which leaves 5 on
    // either side of a slot of 124.
    SceneObject& object = SceneObject::Create(std::move(name), &slot);
    object.SetLocalPosition({0, height, 0});
    auto& look = object.Add<Look>();
    look.SetSize(kSlotSize - 10, size);
    look.SetDepth(depth);
    return object.Add<Binding>();
}

const ScaffoldRule slots([](GAMUIBindableItemDataLookup& slot, std::string_view) {
    SceneObject& object = slot.GetSceneObject();
    object.GetOrAdd<Widget>().SetSize(kSlotSize, kSlotSize);
    // An empty slot is a plain box.
    slot.Background = &SceneObject::Create("Background", &object);
    auto& box = slot.Background->Add<Sprite>();
    box.SetSize(kSlotSize - 10, kSlotSize - 10);
    box.SetSpriteName(" ");
    // The depths rise from the border at 1 over the picture at 2 to the two labels at 3, so the
    // text stays readable on top of the picture.
    slot.LvlBorder = &AddPart<UIItemLvlDataLookup, Sprite>(object, "LvlBorder", 0, kSlotSize - 10, 1);
    slot.Image = &AddPart<UIImageDataLookup, Sprite>(object, "Image", 10, 60, 2);
    slot.Name = &AddPart<UINameDataLookup, Label>(object, "Name", -35, 24, 3);
    slot.QuantityLabel = &AddPart<UILabelDataLookup, Label>(object, "QuantityLabel", -5, 24, 3);
    // A finger that doesn't rest scrolls the list.
    auto& drag = object.GetOrAdd<UIBindableItemDataLookupDragDrop>();
    drag.restriction = DragRestriction::PressAndHold;
    drag.pressAndHoldDelay = 0.3f;
});

const ScaffoldRule lists([](UIListDataLookup& list, std::string_view) {
    SceneObject& container = SceneObject::Create("SlotsContainer", &list.GetSceneObject());
    auto& view = container.Add<ScrollView>();
    ScaffoldRule::Find(ScrollView::StaticClass())->Apply(view, "");
    list.PageSettings.resize(1);
    // The page is added first, because the width depends on the column count of the current page.
    // Four columns would give 496 by 372, with three rows in view.
    const Vec2 size(list.CurrentPageNumColumns() * kSlotSize, kRowsInView * kSlotSize);
    // The centre lies half a size right and down, so the top left corner of the region is the
    // container's origin.
    view.GetPanel().SetBaseClipRegion({{size.x / 2, -size.y / 2}, size});
    list.SlotsContainer = &container;
    list.m_ScrollType = eScrollType::Vertical;
    list.IsScrollable = true;

    SceneObject& slot = SceneObject::Create("AA", &list.GetSceneObject());
    // This is the centre of the first cell, (62, -62), when the cells are counted from the top
    // left corner.
    slot.SetLocalPosition({kSlotSize / 2, -kSlotSize / 2, 0});
    slot.SetActive(false);
    auto& first = slot.Add<GAMUIBindableItemDataLookup>();
    // The template gets its parts here by a direct call, so it looks like a slot that the rule is
    // applied to on its own.
    slots.Apply(first, "");
    list.ItemTemplates.AA = &first;
});

// Its methods are for the buttons of a single screen.
const ScaffoldRule inventories([](InventoryUIListDataLookup& list, std::string_view) { lists.Apply(list, ""); });

const ScaffoldRule listViews([](ListViewDataLookup& list, std::string_view) {
    constexpr Vec2 kEntry(640, 60);
    SceneObject& object = list.GetSceneObject();
    auto& view = object.GetOrAdd<ScrollView>();
    ScaffoldRule::Find(ScrollView::StaticClass())->Apply(view, "");
    // Five entries of 60 give a height of 300. Unlike the region of a slot list, this one is
    // centred on the origin.
    view.GetPanel().SetBaseClipRegion({{0, 0}, {kEntry.x, 5 * kEntry.y}});
    list.SlotsContainer = &SceneObject::Create("SlotsContainer", &object);
    list.SlotsContainer->Add<WrapContent>().itemSize = int(kEntry.y);
    list.PageSettings.resize(1);

    SceneObject& entry = SceneObject::Create("item_template", &object);
    entry.SetActive(false);
    auto& box = entry.Add<Sprite>();
    // The box is 54 high while the entries are 60 apart, which leaves a gap of 6 between
    // neighbours.
    box.SetSize(int(kEntry.x), int(kEntry.y) - 6);
    box.SetSpriteName(" ");
    list.item_template = &entry.Add<ListItemDataLookup>();
});

}  // namespace

}  // namespace game
