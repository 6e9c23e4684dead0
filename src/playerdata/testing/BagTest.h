/*
 * Sets up a small screen on which tests can use a bag. The constructor creates the UI root,
 * redirects sounds and tooltips into lists that a test can read, and merges the items. MakeBag
 * then builds the list with its templates, its page and the two selection slots, and OpenBag also
 * lets it draw. The slots' type is a template parameter, so tests can put in their own.
 */
#pragma once

#include "engine/testing/TestUser.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/TooltipHooks.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "playerdata/widgets/lists/UIListDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupDragDrop.h"

namespace game {

/// A test with a bag that is open on a screen: a list of what the player owns, 3 x 2 slots of 100 units, and below it
/// a hand for weapons and a head for hats.
class BagTest : public DataTest {
protected:
    BagTest() {
        root.Add<UIRoot>();
        SceneObject::Create("dragged", &root).Add<UIBindableItemDataLookupDragDropContainer>();
        GetWidgetHooks().postSound = [this](const std::string& event) { sounds.push_back(event); };
        GetTooltipHooks().showSlotItem = [this](UIBindableItemDataLookup& slot) {
            tooltips.push_back(slot.FinalDataID());
        };
        // Four items for the six places of the page, so an open bag starts with two empty slots.
        // The gem has no selection slot that takes it.
        Merge(
            R"({"bag": {"axe": {"type": "weapon"}, "sword": {"type": "weapon"}, "hat": {"type": "hat"}, "gem": {"type": "gem"}}})");
    }

    SceneObject& AddObject(const std::string& name, SceneObject& parent, Vec2 place, Vec2 size = Vec2(100)) {
        auto& object = SceneObject::Create(name, &parent);
        object.SetLocalPosition(Vec3(place, 0));
        object.Add<Widget>().SetSize(int(size.x), int(size.y));
        return object;
    }

    template <std::derived_from<UIBindableItemDataLookup> Slot>
    Slot& AddSlot(const std::string& name, SceneObject& parent, Vec2 place, const std::string& dataID = "") {
        auto& slot = AddObject(name, parent, place).template Add<Slot>();
        // Without an id the slot stays unbound, as the template AA does.
        if (!dataID.empty()) slot.dataIDList = {dataID};
        return slot;
    }

    static InspectablePredicate TypeIs(const std::string& type) { return {{{.PropertyName = "type", .Value = type}}}; }

    /// Creates the list without starting it. OpenBag also runs the frames until it is drawn.
    template <std::derived_from<UIBindableItemDataLookup> Slot,
              std::derived_from<UIListDataLookup> T = UIListDataLookup>
    T& MakeBag() {
        SceneObject& object = SceneObject::Create("bag", &root);
        T& list = object.Add<T>();
        SceneObject& slots = SceneObject::Create("slots", &object);
        auto& panel = slots.Add<Panel>();
        panel.SetClipping(Clipping::SoftClip);
        panel.SetBaseClipRegion({{0, 200}, {320, 220}});
        list.SlotsContainer = &slots;
        // AA is the one template with a slot component; AB and BA are bare widgets that mark
        // places. AB stands 110 to the right of AA and BA 105 below it, which leaves gaps of 10
        // and 5 between slots of 100.
        list.ItemTemplates.AA = &AddSlot<Slot>("AA", object, {-100, 250});
        list.ItemTemplates.AB = &AddObject("AB", object, {10, 250});
        list.ItemTemplates.BA = &AddObject("BA", object, {-100, 145});
        list.ItemTemplatePlaceholders = {list.ItemTemplates.AB, list.ItemTemplates.BA};
        list.PageSettings = {{.PageID = "all", .DataID = "bag", .Size = {3, 2}}};
        // These two are children of the root, outside the bag's clipped panel.
        list.SelectionSlots = {&AddSlot<Slot>("hand", root, {-100, -200}, "worn.hand"),
                               &AddSlot<Slot>("head", root, {100, -200}, "worn.head")};
        // The paths must be the ones the selection slots above are bound to. An axe has the type
        // "weapon" and so belongs to "worn.hand".
        list.InspectableSelectionMap = {{TypeIs("weapon"), "worn.hand"}, {TypeIs("hat"), "worn.head"}};
        return list;
    }
    template <std::derived_from<UIBindableItemDataLookup> Slot>
    UIListDataLookup& OpenBag() {
        auto& list = MakeBag<Slot>();
        RunFrames(2);
        return list;
    }

    /// The slots' items as text, such as "axe sword - hat".
    static std::string Shown(const UIListDataLookup& list) {
        std::string shown;
        for (const auto& slot : list.Slots()) {
            // No space goes before the first slot. Since an empty slot adds "-", the text is empty
            // at the first slot alone.
            shown += shown.empty() ? "" : " ";
            shown += slot->ShowEmpty() ? "-" : list.GetItemKeyFromDataID(slot->FinalDataID());
        }
        return shown;
    }

    SceneObject& root = SceneObject::Create("root");
    TestUser user;
    std::vector<std::string> sounds;
    std::vector<std::string> tooltips;
};

}  // namespace game
