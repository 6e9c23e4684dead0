/*
 * Tests tabs, press triggers, the paged list and the rules dialog inside a running scene. The
 * fixture builds small controls in code under one root object, and the tests drive them by direct
 * calls or through a simulated user. Results are mostly compared as short strings: the names of
 * the shown pages, or one letter for each handler that fired. Frame lengths are chosen so that
 * each repeat and limit falls in a known frame.
 */
#include "engine/base/Describe.h"
#include "engine/base/system/Files.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/common/controls/PressTriggers.h"
#include "ui/common/controls/ReadableUIList.h"
#include "ui/common/controls/UIConditionTabAdapt.h"
#include "ui/common/controls/UIConditionTabController.h"
#include "ui/common/dialogs/RuleUIController.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::ElementsAre;

// The list hides its slots when it creates them, so a slot that is active here has been given a
// record.
class PlainSlot : public ReadableUIListItem {
    DESCRIBE(PlainSlot, ReadableUIListItem)
public:
    void InitData() override { GetSceneObject().SetActive(true); }
};
DESCRIBE_MEMBERS(PlainSlot)

class ControlsTest : public GameTest {
protected:
    SceneObject& Child(const std::string& name) { return SceneObject::Create(name, &root); }
    // Each call adds its letter, so one string shows both the number and the order of the calls.
    Handlers Note(char letter) {
        return [this, letter] { fired += letter; };
    }

    /// Three tabs of the same title; the last opens with the third team, at level 35.
    UIConditionTabController& AddTabs() {
        auto& bar = root.Add<UIConditionTabController>();
        for (const std::string name : {"a", "b", "c"}) {
            SceneObject& button = Child(name);
            auto& title = button.Add<Label>();
            title.SetText("Same");
            button.Add<Button>();
            bar.TabLibPrefabs.push_back({.TabObj = &button, .GameViewObj = &Child("page " + name), .TabTitle = &title});
        }
        bar.TabLibPrefabs[2].GameViewObj->Add<UIFuncConditionTabAdapt>().mFuncId = 10062;
        RunFrames(1);
        return bar;
    }
    // Joins the names of all active pages: if two were open at once, the result would be "ab" and
    // not "b".
    static std::string ShownPages(const UITabController& bar) {
        std::string shown;
        for (const auto& tab : bar.TabLibPrefabs) shown += tab.GameViewObj->IsActive() ? tab.TabObj->GetName() : "";
        return shown;
    }

    /// Cells of 100 by 100, 10 apart, in a view that is 300 high.
    ReadableUIList& AddList(int records) {
        auto& list = root.Add<ReadableUIList>();
        list.SlotsContainer = &Child("slots");
        auto& panel = list.SlotsContainer->Add<Panel>();
        panel.SetClipping(Clipping::SoftClip);
        // 320 is the width of three cells of 100 with two gaps of 10.
        panel.SetBaseClipRegion({{110, -100}, {320, 300}});
        const auto addCell = [&](float x, float y) {
            SceneObject& cell = SceneObject::Create("example", list.SlotsContainer.Get());
            cell.SetLocalPosition({x, y, 0});
            cell.Add<Widget>();
            list.ItemTemplatePlaceholders.push_back(&cell);
            return &cell;
        };
        // The first cell, its right neighbour and the one below it. The list measures its steps
        // from them: 110 to the right and 110 down.
        list.ItemTemplates = {&addCell(0, 0)->Add<PlainSlot>(), addCell(110, 0), addCell(0, -110)};
        list.m_ScrollType = eScrollType::Vertical;
        // Three columns with as many rows as the records need, and a fixed page of two by two.
        list.PageSettings = {{.PageID = "all", .Size = {3, 0}}, {.PageID = "few", .Size = {2, 2}}};
        list.PagesScroll.PagesCounterLabel = &Child("counter").Add<Label>();
        // Added before the frames run, because the list draws itself during them.
        for (int i = 0; i < records; ++i) list.m_ItemsData.Add(i);
        // One frame isn't enough: the list waits for the next frame after its start before it
        // draws.
        RunFrames(3);
        return list;
    }

    SceneObject& root = SceneObject::Create("controls", &ui.GetSceneObject());
    std::string fired;
};

TEST_F(ControlsTest, TabsSwitchUnlessTheyAreLocked) {
    auto& bar = AddTabs();
    EXPECT_EQ(ShownPages(bar), "a");
    bar.TabLibPrefabs[1].TabObj->Get<Button>()->OnClick();
    EXPECT_EQ(ShownPages(bar), "b");

    // The third tab is still locked, so both the page and the current name stay at "b" and a text
    // tells why.
    bar.SelectTab(2);
    EXPECT_EQ(ShownPages(bar) + bar.CurTabName(), "bb");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Unlocks at level 35."));
    DataLookupsCache::Instance().CacheData("level", 35);
    bar.SelectTab(2);
    EXPECT_EQ(ShownPages(bar), "c");

    // The third tab is already the current one, and selecting it again must still open its page.
    bar.InitGameViewObjs();
    bar.SelectTab(2);
    EXPECT_EQ(ShownPages(bar), "c") << "a page that was hidden can be shown again";
}

TEST_F(ControlsTest, TheKitsTabsAreMarkedOnlyWhenTheirPageOpens) {
    // The layout is written to a file and its folder added, so that it loads like any other asset.
    WriteFile(GetFolders().cache / "assets/Views/Tasks.layout", R"(
UIConditionTabController column width=600
    tabs
        TabLibPrefabs[0].TabObj TabLibPrefabs[0].TabTitle #Daily: tab "Daily"
        TabLibPrefabs[1].TabObj TabLibPrefabs[1].TabTitle #Main: tab "Main"
        TabLibPrefabs[2].TabObj TabLibPrefabs[2].TabTitle #Late: tab "Late"
    stack grow
        TabLibPrefabs[0].GameViewObj: column
        TabLibPrefabs[1].GameViewObj: column
        TabLibPrefabs[2].GameViewObj: column UIFuncConditionTabAdapt mFuncId=10062
)");
    AddAssetFolder(GetFolders().cache / "assets");
    root.Add<Panel>();
    auto& bar = *Clone(*LoadAsset<SceneObject>("Tasks"), &root).Get<UITabController>();
    RunFrames(2);
    user.Click("Main");
    user.Click("Late");
    EXPECT_EQ(ShownPages(bar), "Main");
    EXPECT_TRUE(TestUser::Find("Main/Mark").Get<Widget>()->IsVisible());
    // Find throws when there is no such object, which proves that the refused tab got no mark.
    EXPECT_THROW(TestUser::Find("Late/Mark"), std::runtime_error);
}

TEST_F(ControlsTest, TabsChangeBehindTheMask) {
    auto& bar = AddTabs();
    bar.ShowBlackTransition = true;
    bar.SelectTab(1);
    // Right after the call the old page is still there; the change comes some frames later.
    EXPECT_EQ(ShownPages(bar), "a");
    user.WaitUntil([&] { return ShownPages(bar) == "b"; });
}

TEST_F(ControlsTest, AHeldTriggerRepeatsWithItsFasterHandlers) {
    auto& trigger = root.Add<ContinuePressTrigger>();
    trigger.m_CallBackPress = Note('n');
    trigger.mFasterCallBackPress = Note('f');
    trigger.fasterTime = 0.6f;
    trigger.fastestTime = 1.1f;
    trigger.OnPress(true);
    // A repeat needs more than 0.2 seconds, so it comes every second frame: at 0.25 and 0.5 the
    // plain handler, at 0.75 and 1.0 the faster one. At 1.25 the fastest stage is reached, but it
    // has no handlers and the plain one fires again. The first "n" is the press itself.
    RunFrames(10, 0.125f);
    EXPECT_EQ(fired, "nnnffn");

    root.SetActive(false);
    // Shown again without a new press, the trigger must stay silent.
    root.SetActive(true);
    RunFrames(10, 0.125f);
    EXPECT_EQ(fired, "nnnffn") << "hiding ends the press";
}

TEST_F(ControlsTest, TriggersTellTapsFromHoldsAndCoolDown) {
    auto& trigger = root.Add<PressOrClick>();
    trigger.m_CallBackClick = Note('c');
    trigger.m_CallBackPress = Note('l');
    trigger.m_CallBackRelease = Note('r');
    auto& cooling = root.Add<ContinueClickCDTrigger>();
    cooling.m_CallBackPress = Note('.');
    // One frame of 0.1 seconds is a tap, and five exceed the 0.3 seconds of a long press.
    for (const int frames : {1, 5}) {
        for (const bool isPressed : {true, false}) {
            trigger.OnPress(isPressed);
            cooling.OnPress(isPressed);
            RunFrames(isPressed ? frames : 5, 0.1f);
        }
    }
    // The first release comes 0.1 seconds after the press, within the cooldown of 0.2, and adds no
    // dot. The second comes after 0.5 seconds and does.
    EXPECT_EQ(fired, ".c.lr.");
}

TEST_F(ControlsTest, ATapIsNoLongPressOnASlowMachine) {
    SceneObject& button = Child("plus");
    button.Add<Widget>().SetSize(100, 100);
    // Comes after the size is set, since the collider is fitted to it.
    FitCollider(button);
    button.Add<ContinuePressTrigger>().m_CallBackPress = Note('n');
    auto& trigger = button.Add<PressOrClick>();
    trigger.m_CallBackClick = Note('c');
    trigger.m_CallBackPress = Note('l');
    // Longer than the limits of both triggers, so counting the delta of the press's own frame
    // would add an "n" and turn the tap into a long press.
    user.frameSeconds = 0.5f;
    user.Click("plus");
    EXPECT_EQ(fired, "nc");
}

TEST_F(ControlsTest, AHeldTriggerStopsWhenTheFingerSlidesOff) {
    SceneObject& button = Child("plus");
    button.Add<Widget>().SetSize(100, 100);
    FitCollider(button);
    button.Add<ContinuePressTrigger>().m_CallBackPress = Note('n');
    user.Press("plus");
    user.MoveBy({20, 0});
    // Long enough for one repeat after 0.2 seconds, but not for two.
    user.Wait(0.25f);
    EXPECT_EQ(fired, "nn") << "it is still on the button";
    // More than the button's width, so the finger leaves it wherever it went down.
    user.MoveBy({100, 0});
    user.Wait(1);
    EXPECT_EQ(fired, "nn");
}

TEST_F(ControlsTest, ThePagedListLaysOutScrollsAndReusesItsSlots) {
    auto& list = AddList(20);
    // A view holds three rows of three. 20 records need three such views, and so 27 slots.
    ASSERT_EQ(list.Slots().size(), 27u);
    // With three columns, slot 4 is in column 1 of row 1.
    EXPECT_EQ(list.Slots()[4]->GetSceneObject().GetLocalPosition(), Vec3(110, -110, 0));
    // Slots 0 to 19 hold the records, so slot 20 is the first without one.
    EXPECT_FALSE(list.Slots()[20]->GetSceneObject().IsActive());

    // There are three pages, so the third call has nowhere further to go.
    for (int i = 0; i < 3; ++i) {
        list.ScrollPage(false);
        user.Wait(0.5f);
    }
    EXPECT_EQ(list.PagesScroll.PagesCounterLabel->GetText(), "3 of 3");
    // Seven rows are 7 * 110 - 10 = 760 high, and the view shows 300 of them.
    EXPECT_NEAR(list.ScrollAmount(), 760 - 300, 1);

    // The smaller page must take its slots from the pool, so the number of children may not
    // change.
    const size_t made = list.SlotsContainer->GetChildren().size();
    list.SetCurrentPageID("few");
    ASSERT_EQ(list.Slots().size(), 4u);
    // With two columns, slot 3 lands where slot 4 was with three.
    EXPECT_EQ(list.Slots()[3]->GetSceneObject().GetLocalPosition(), Vec3(110, -110, 0));
    EXPECT_EQ(list.SlotsContainer->GetChildren().size(), made);
    EXPECT_TRUE(list.IsSlotVisible(*list.Slots()[0]));
}

TEST_F(ControlsTest, OnlyLongRulesScroll) {
    // A single line fits into the view, and 60 don't.
    for (const int lines : {1, 60}) {
        std::string text;
        for (int i = 0; i < lines; ++i) text += "A rule.\n";
        const Ref rules = &Open<RuleUIController>("RuleUIView", text);
        user.Wait(0.6f);
        EXPECT_EQ(rules->ScrollView->IsEnabled(), lines > 1);
        const float viewTop = rules->ScrollView->GetPanel().GetWorldCorners()[1].y;
        EXPECT_NEAR(rules->Context->GetWorldCorners()[1].y, viewTop, 0.03) << "the text starts at the top";
        user.Click("SureBtn");
        // The reference becomes empty once the dialog is destroyed.
        user.WaitUntil([&] { return !rules; });
    }
}

TOUR(RuleUIView) {
    Open("RuleUIView",
         "1. You have five fights a day.\n\n2. Beat a player of a higher rank to take that rank.\n\n"
         "3. Rewards arrive by mail at 21:00.");
}

}  // namespace
}  // namespace game
