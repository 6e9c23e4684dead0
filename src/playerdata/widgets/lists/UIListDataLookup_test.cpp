/*
 * Checks how the list places, fills, filters and scrolls its slots, using the bag from BagTest.
 * Tests that change settings before the start use MakeBag and then run two frames, one for the
 * start and one for the first draw; the others use OpenBag, whose slots are there at once. Shown
 * gives the slots in order as text, with a dash for an empty one.
 */
#include "playerdata/widgets/lists/UIListDataLookup.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "playerdata/testing/BagTest.h"

namespace game {
namespace {

class ListTest : public BagTest {
protected:
    using Slot = UIBindableItemDataLookup;

    /// Only as many items as given, with names from "0" on.
    void SetItemCount(int count) {
        Table items;
        for (int i = 0; i < count; ++i) items.Set(std::to_string(i), Table{{"type", "gem"}});
        data.SetCache("bag", items);
    }
};

TEST_F(ListTest, StandsLikeItsTemplates) {
    auto& list = OpenBag<Slot>();
    EXPECT_EQ(list.Slots()[0]->GetSceneObject().GetLocalPosition(), Vec3(-100, 250, 0));
    // In three columns, slot 4 is in column 1 of row 1: one column step of 110 to the right and
    // one row step of 105 down.
    EXPECT_EQ(list.Slots()[4]->GetSceneObject().GetLocalPosition(), Vec3(10, 145, 0));
    EXPECT_FALSE(list.ItemTemplates.AB);

    // The steps keep their sizes but swap axes: the next column now lies 110 below, and the next
    // row 105 to the right.
    list.orientation = OrientationValue::DOW_RIGHT;
    list.DrawList();
    EXPECT_EQ(list.Slots()[1]->GetSceneObject().GetLocalPosition(), Vec3(-100, 140, 0));
    EXPECT_EQ(list.Slots()[3]->GetSceneObject().GetLocalPosition(), Vec3(5, 250, 0));
}

TEST_F(ListTest, NewItemsFillTheHolesOfRemovedOnes) {
    auto& list = OpenBag<Slot>();
    Merge(R"({"bag": {"sword": null}})");
    EXPECT_EQ(Shown(list), "axe - hat gem - -");
    // The hat already has a slot and stays there, while the bow takes slot 1, which the sword has
    // left.
    Merge(R"({"bag": {"hat": {"num": 3}, "bow": {"type": "weapon"}}})");
    EXPECT_EQ(Shown(list), "axe bow hat gem - -");

    // The spear is worn as soon as it arrives, so it must stay out of the grid although two slots
    // are free.
    Merge(R"({"worn": {"hand": "bag.spear"}, "bag": {"spear": {"type": "weapon"}}})");
    EXPECT_EQ(Shown(list), "axe bow hat gem - -");
    Merge(R"({"bag": null})");
    EXPECT_EQ(Shown(list), "- - - - - -");
}

TEST_F(ListTest, APageShowsWhatPassesItsFilter) {
    auto& list = MakeBag<Slot>();
    SceneObject& tab = AddObject("tab", root, {0, 400});
    list.PageSettings.push_back({.PageID = "weapons",
                                 .DataID = "bag",
                                 .InspectableFilter = TypeIs("weapon"),
                                 .TabButton = &tab,
                                 .Size = {1, 3}});
    // Comparing b with a sorts downwards, so the sword with "5" comes before the axe with "3".
    list.SortingComparison = [](const Table& a, const Table& b) {
        return b["power"].ToText().compare(a["power"].ToText());
    };
    Merge(R"({"bag": {"axe": {"power": "3"}, "sword": {"power": "5"}}})");
    list.SetCurrentPageID("weapons");
    RunFrames(2);
    EXPECT_EQ(Shown(list), "sword axe -") << "chosen before the start";
    list.SetCurrentPageID("all");
    EXPECT_EQ(Shown(list), "sword axe hat gem - -");
    user.Click("tab");
    EXPECT_EQ(list.CurrentPageID(), "weapons");
    EXPECT_EQ(Shown(list), "sword axe -");

    // Only a part of an item arrives with a change.
    Merge(R"({"bag": {"gem": {"num": 4}}})");
    EXPECT_EQ(Shown(list), "sword axe -");
    list.SetCurrentPageID("unknown");
    EXPECT_EQ(list.CurrentPageID(), "weapons");
    // The axe must move up to the first slot. Clearing only the sword's slot would give "- axe -",
    // so the list has to be drawn again when it is shown.
    list.GetSceneObject().SetActive(false);
    Merge(R"({"bag": {"sword": null}})");
    list.GetSceneObject().SetActive(true);
    EXPECT_EQ(Shown(list), "axe - -");
}

TEST_F(ListTest, DrawsOnlyWhenItsViewIsKnown) {
    auto& list = MakeBag<Slot>();
    list.dataIDList = {"missing"};
    // Without a number of rows, the number of slots depends on the view, so the test compares only
    // the names at the front.
    list.PageSettings[0].Size = {3, 0};
    RunFrames(1);
    EXPECT_THAT(list.Slots(), testing::IsEmpty());
    EXPECT_THAT(list.SlotsContainer->GetChildren(), testing::IsEmpty());
    RunFrames(1);
    EXPECT_EQ(Shown(list).substr(0, 17), "axe sword hat gem");
}

TEST_F(ListTest, WithoutRowsItHasWholePages) {
    auto& list = MakeBag<Slot>();
    list.PageSettings[0].Size = {3, 0};
    list.SlotsContainerUIPanel().SetBaseClipRegion({{0, 200}, {200, 220}});
    // A view holds 6 slots here: 7 items need two views, 6 fill one exactly, and an empty bag
    // still gets one.
    for (const auto& [items, slots] : {std::pair(7, 12u), {6, 6u}, {0, 6u}}) {
        SetItemCount(items);
        RunFrames(2);
        // Changes only fill or clear existing slots, so their number needs a new draw to adapt.
        list.DrawList();
        EXPECT_EQ(list.Slots().size(), slots) << items;
    }
}

TEST_F(ListTest, TurnsItsPages) {
    auto& list = MakeBag<Slot>();
    list.m_ScrollType = eScrollType::Vertical;
    list.PageSettings[0].Size = {3, 6};
    list.PagesScroll.PreviousPageButton = &AddObject("previous", root, {-300, 0}).Add<Button>();
    list.PagesScroll.NextPageButton = &AddObject("next", root, {300, 0}).Add<Button>();
    for (auto* button : {"previous", "next"}) FitCollider(TestUser::Find(button));
    auto& counter = SceneObject::Create("counter", &root).Add<Label>();
    list.PagesScroll.PagesCounterLabel = &counter;
    RunFrames(2);
    EXPECT_EQ(counter.GetText(), "1 of 3");

    const float start = list.ScrollAmount();
    user.Click("next");
    // This click comes while the first one is still scrolling and must have no effect. The wait of
    // 0.4 seconds outlasts the default scroll time of 0.3.
    user.Click("next");
    user.Wait(0.4f);
    EXPECT_EQ(counter.GetText(), "2 of 3");
    EXPECT_EQ(list.ScrollAmount(), start + 220);
    user.Click("next");
    user.Wait(0.4f);
    // The last page is already shown, so the counter must stay as it is.
    user.Click("next");
    EXPECT_EQ(counter.GetText(), "3 of 3");

    // Half the rows leave two pages, so the third no longer exists, and the view must move back
    // until it ends with the list.
    list.PageSettings[0].Size = {3, 3};
    list.DrawList();
    EXPECT_EQ(counter.GetText(), "2 of 2");
    EXPECT_EQ(list.ScrollAmount(), start + list.SlotsContainerLength() - 220);
    list.PageSettings[0].Size = {3, 1};
    list.DrawList();
    EXPECT_FALSE(counter.GetSceneObject().IsActive());
}

TEST_F(ListTest, AShorterPageIsSeenWhereverTheFingerHasGone) {
    auto& list = MakeBag<Slot>();
    list.m_ScrollType = eScrollType::Vertical;
    list.PageSettings[0].Size = {3, 9};
    list.PageSettings.push_back({.DataID = "bag", .Size = {3, 1}});
    RunFrames(2);
    // Moves the first slot out of view. If the position were kept, the page with a single row
    // would look empty.
    list.SetScrollAmount(list.ScrollAmount() + 700);
    EXPECT_FALSE(list.IsSlotVisible(*list.Slots()[0]));
    list.SetCurrentPageIndex(1);
    EXPECT_TRUE(list.IsSlotVisible(*list.Slots()[0]));
}

TEST_F(ListTest, AGemFliesToItsEquals) {
    auto& list = OpenBag<Slot>();
    // The hat in slot 2 has the level of the socketed gem. Nothing has level 9, so that gem goes
    // to the first empty slot, 4.
    Merge(R"({"bag": {"hat": {"level": 2}, "gem": {"level": "3"}}, "socketed": {"level": 2}, "other": {"level": 9}})");
    EXPECT_EQ(list.GetUnSocketTargetItem("socketed"), list.Slots()[2].Get());
    EXPECT_EQ(list.GetUnSocketTargetItem("other"), list.Slots()[4].Get());
    EXPECT_EQ(list.GetUnSocketTargetItem("missing"), nullptr);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("SearchDataByID gemData error")));
}

}  // namespace
}  // namespace game
