/*
 * Tests the recycling lists from outside: items go in, the view is scrolled, frames are run, and
 * then the texts of the cells in use are compared. Most tests share a view of 400 with cells of
 * 100, so 4 items fill it and up to 8 cells are used. Number cells serve the plain list and the
 * table. The last part does the same with a whole screen, where clicks have to reach the item that
 * a recycled cell shows at that moment.
 */
#include "engine/base/Describe.h"
#include "engine/testing/UITest.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "ui/framework/lists/DynamicTableScroll.h"
#include "ui/framework/stack/UIController.h"
#include "ui/testing/ScreenTest.h"

#include <numeric>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// A cell with a text for the tests to read: the number, or a dash once it was cleaned. A negative
// number stands for an item that can't be shown and makes Fill throw.
class NumberCell : public DynamicCellController<std::shared_ptr<int>> {
    DESCRIBE(NumberCell, DynamicCellController<std::shared_ptr<int>>)
public:
    std::string shown;

    void Fill(const std::shared_ptr<int>& number) override {
        if (*number < 0) throw std::runtime_error("no such number");
        shown = std::to_string(*number);
    }
    void Clean() override { shown = "-"; }
};
DESCRIBE_MEMBERS(NumberCell)

class NumberList : public DynamicGridScroll<NumberCell> {
    DESCRIBE(NumberList, DynamicGridScroll<NumberCell>)
public:
    // Selects the variant of Reposition that lays the cells out but leaves the scroll position
    // alone.
    bool staysInPlace = false;
    /// Called once.
    std::function<void()> onFilled;

protected:
    void Reposition() override { staysInPlace ? LayOutCells() : Super::Reposition(); }
    void OnFilled(NumberCell&, const std::shared_ptr<int>&) override {
        // Taken out before the call, so that the action doesn't run again for the cells that are
        // filled because of it.
        if (const auto act = std::exchange(onFilled, nullptr)) act();
    }
};
DESCRIBE_MEMBERS(NumberList)

class NumberRow : public DynamicRowController<NumberCell> {
    DESCRIBE(NumberRow, DynamicRowController<NumberCell>)
};
DESCRIBE_MEMBERS(NumberRow, cellCtrls)

class NumberTable : public DynamicTableScroll<NumberRow> {
    DESCRIBE(NumberTable, DynamicTableScroll<NumberRow>)
public:
    // One entry for each filled cell, such as "3=3", or the bare index where the row had no item
    // left.
    std::vector<std::string> filled;

protected:
    void OnFilled(NumberCell& cell, const std::shared_ptr<int>& number) override {
        filled.push_back(std::to_string(cell.DataIndex) + (number ? "=" + std::to_string(*number) : ""));
    }
};
DESCRIBE_MEMBERS(NumberTable, columns)

std::vector<std::shared_ptr<int>> Numbers(int count) {
    // New objects at every call, so a test may change its numbers without touching those that a
    // list holds.
    std::vector<std::shared_ptr<int>> numbers;
    for (int i = 0; i < count; ++i) numbers.push_back(std::make_shared<int>(i));
    return numbers;
}

/// A view of 400, with cells of 100.
class DynamicScrollTest : public UITest {
protected:
    DynamicScrollTest() {
        view.GetPanel().SetClipping(Clipping::SoftClip);
        // Centre and size: the view reaches from 0 to 400 across and from 0 down to -400, so its
        // top left corner is the origin.
        view.GetPanel().SetBaseClipRegion({{200, -200}, {400, 400}});
        placeholder.SetPivot(Pivot::TopLeft);
    }

    template <class List>
    List& AddList(Arrangement arrangement = Arrangement::Vertical) {
        SceneObject& object = SceneObject::Create("list", &view.GetSceneObject());
        auto& grid = object.Add<Grid>();
        grid.arrangement = arrangement;
        grid.cellWidth = grid.cellHeight = 100;
        // The view has to scroll the way the grid goes, as the list reads its offset along that
        // axis alone.
        view.movement = arrangement == Arrangement::Vertical ? Movement::Vertical : Movement::Horizontal;
        auto& list = object.Add<List>();
        // No scrollView is set: the list finds the one above it.
        list.placeholderWidget = &placeholder;
        return list;
    }
    NumberList& AddNumbers(int count, Arrangement arrangement = Arrangement::Vertical) {
        auto& list = AddList<NumberList>(arrangement);
        // Two cells to begin with; the list makes the others as copies.
        for (int i = 0; i < 2; ++i) SceneObject::Create("cell", &list.GetSceneObject()).Add<NumberCell>();
        list.SetDataItems(Numbers(count));
        RunFrames(2);
        return list;
    }
    void ScrollTo(const Vec2& offset) {
        // The content moves against the clip offset: from 0 to -650 takes a move of +650. The
        // frame after it lets the cells follow.
        view.MoveRelative(Vec3(view.GetPanel().GetClipOffset() - offset, 0));
        RunFrames(1);
    }
    static std::string Shown(const DynamicScroll& list) {
        std::string text;
        // In the order of activates, which is that of the items. The cast holds just for lists of
        // NumberCell.
        for (const auto& cell : list.GetActivates()) text += static_cast<NumberCell&>(*cell).shown + " ";
        return text;
    }

    // Made before the constructor's body, and the view before the placeholder, which is its child.
    ScrollView& view = SceneObject::Create("view", &root).Add<ScrollView>();
    Widget& placeholder = SceneObject::Create("placeholder", &view.GetSceneObject()).Add<Widget>();
};

TEST_F(DynamicScrollTest, FewCellsFollowTheView) {
    auto& list = AddNumbers(20);
    EXPECT_EQ(placeholder.GetHeight(), 2000);
    EXPECT_EQ(Shown(list), "0 1 2 3 4 5 6 7 ");

    const struct {
        float scrolled, gridY;
        // At 150 the threshold of 200 isn't passed. At 250 the cells are placed anew, but 2 - 2 =
        // 0 leaves them where they were. At 650 the first is 6 - 2 = 4 and the grid moves by 400.
        // At 1500 it would be 13, but the last 8 of 20 items begin at 12.
        std::string shown;
    } steps[] = {{150, 0, "0 1 2 3 4 5 6 7 "},
                 {250, 0, "0 1 2 3 4 5 6 7 "},
                 {650, -400, "4 5 6 7 8 9 10 11 "},
                 {1500, -1200, "12 13 14 15 16 17 18 19 "},
                 {0, 0, "0 1 2 3 4 5 6 7 "}};
    for (const auto& step : steps) {
        SCOPED_TRACE(step.scrolled);
        ScrollTo({0, -step.scrolled});
        EXPECT_EQ(list.GetSceneObject().GetLocalPosition().y, step.gridY);
        EXPECT_EQ(Shown(list), step.shown);
    }
    // The two given cells and six copies: scrolling has made no more of them.
    EXPECT_THAT(list.GetSceneObject().GetChildren(), SizeIs(8));

    // Five of the eight cells go back to the pool, among them possibly one that was named "2"
    // before.
    list.SetDataItems(Numbers(3));
    RunFrames(1);
    EXPECT_EQ(TestUser::Find("list/2").Get<NumberCell>()->shown, "2") << "and not one of the unused cells";
}

TEST_F(DynamicScrollTest, TheViewIsFullWhereverItStops) {
    auto& list = AddNumbers(20);
    for (int scrolled = 0; scrolled < 3200; scrolled += 30) {
        // Down to 1600, where the last item ends the view, and back up in the same steps, so both
        // directions are covered.
        const int top = scrolled < 1600 ? scrolled : 3200 - scrolled;
        ScrollTo({0, -float(top)});
        // The items at the first and the last unit of the view: at 630 these are 6 and 1029 / 100
        // = 10.
        const int first = top / 100, last = (top + 399) / 100;
        EXPECT_LE(list.GetActivates().front()->DataIndex, first) << top;
        EXPECT_GE(list.GetActivates().back()->DataIndex, last) << top;
    }

    // A view may also unfold.
    ScrollTo({0, -650});
    // Twice as high with the same top edge, so the scroll position stays. 8 items fill it now, 16
    // cells are used, and the first is 6 - 8 / 2 = 2.
    view.GetPanel().SetBaseClipRegion({{200, -400}, {400, 800}});
    RunFrames(1);
    EXPECT_EQ(list.GetClipOffset(), Vec2(0, -650));
    EXPECT_EQ(Shown(list), "2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 ");
}

TEST_F(DynamicScrollTest, AListMayStayWhereItIsWhenItsLengthChanges) {
    auto& list = AddNumbers(20);
    list.staysInPlace = true;
    ScrollTo({0, -650});
    // The cells are filled from item 0 first. The view at 650 then reaches to 1050, behind their
    // end at 800, so they move on in the same frame.
    list.SetDataItems(Numbers(21));
    RunFrames(1);
    EXPECT_EQ(list.GetClipOffset(), Vec2(0, -650));
    EXPECT_EQ(Shown(list), "4 5 6 7 8 9 10 11 ");
    // 6 items are 600 long, which leaves 200 to scroll in a view of 400.
    list.SetDataItems(Numbers(6));
    RunFrames(1);
    EXPECT_EQ(list.GetClipOffset(), Vec2(0, -200)) << "there is nothing behind the last item";
    EXPECT_EQ(Shown(list), "0 1 2 3 4 5 ");
}

TEST_F(DynamicScrollTest, ABadItemSpoilsOnlyItsOwnCell) {
    auto& list = AddNumbers(4);
    // As many items as before, so the cells aren't cleaned: the one whose Fill throws still shows
    // its old 1, and the 33 behind it proves that the loop went on.
    auto others = Numbers(4);
    *others[1] = -1;
    *others[3] = 33;
    list.SetDataItems(others);
    RunFrames(1);
    EXPECT_EQ(Shown(list), "0 1 2 33 ");
    EXPECT_EQ(TakeErrors().size(), 1);
}

TEST_F(DynamicScrollTest, ItemsMayChangeWhileTheyAreShown) {
    auto& list = AddNumbers(8);
    // Runs while the first cell is filled. Filling stops there, and the two new items appear one
    // frame later, hence two frames.
    list.onFilled = [&] { list.SetDataItems(Numbers(2)); };
    list.SetDataItems(Numbers(8));
    RunFrames(2);
    EXPECT_EQ(Shown(list), "0 1 ");
    // Clear does its work at once, so the cells are retired while the loop that fills them is
    // still running.
    list.onFilled = [&] { list.Clear(); };
    list.SetDataItems(Numbers(2));
    RunFrames(2);
    EXPECT_THAT(list.GetActivates(), IsEmpty());
}

TEST_F(DynamicScrollTest, AHorizontalListGoesToTheRight) {
    auto& list = AddNumbers(20, Arrangement::Horizontal);
    // To the right the offset is positive, unlike the way down, and the grid moves by +400.
    ScrollTo({650, 0});
    EXPECT_EQ(list.GetSceneObject().GetLocalPosition(), Vec3(400, 0, 0));
    EXPECT_EQ(Shown(list), "4 5 6 7 8 9 10 11 ");
}

TEST_F(DynamicScrollTest, NewItemsKeepThePlaceWhenThereAreAsMany) {
    auto& list = AddNumbers(20);
    ScrollTo({0, -650});
    auto others = Numbers(20);
    *others[4] = 44;
    // A null item is no error: Show cleans the cell, which gives the dash.
    others[5] = nullptr;
    list.SetDataItems(others);
    RunFrames(1);
    EXPECT_EQ(Shown(list), "44 - 6 7 8 9 10 11 ");

    // Another length starts the list from the top again, as staysInPlace is not set.
    list.SetDataItems(Numbers(3));
    RunFrames(1);
    EXPECT_EQ(Shown(list), "0 1 2 ");
    EXPECT_EQ(list.GetClipOffset(), Vec2(0));
    // Not 300: the placeholder is at least as long as the view.
    EXPECT_EQ(placeholder.GetHeight(), 400);

    // No frame is run before the check, because Clear takes effect at once.
    list.Clear();
    EXPECT_THAT(list.GetActivates(), IsEmpty());
}

TEST_F(DynamicScrollTest, MovesToAnItemOnceTheDataIsShown) {
    auto& list = AddNumbers(20);
    list.SetDataItems(Numbers(30));
    // Two frames are needed: the first lays out the 30 items at the top, the second scrolls to 10
    // * 100. The cells then begin two items earlier, at 8.
    list.MoveTo(10);
    RunFrames(1);
    EXPECT_EQ(list.GetClipOffset(), Vec2(0));
    RunFrames(1);
    EXPECT_EQ(list.GetClipOffset(), Vec2(0, -1000));
    EXPECT_EQ(Shown(list), "8 9 10 11 12 13 14 15 ");

    // Item 29 would start at 2900, but the view can't go beyond 3000 - 400 = 2600.
    list.MoveTo(29);
    RunFrames(1);
    EXPECT_EQ(list.GetClipOffset(), Vec2(0, -2600)) << "there is nothing behind the last item";

    // The view goes from 1050 to 1450 and so cuts item 10 (1000 to 1100) and item 14 (1400 to
    // 1500). Cells for 8, 9 and 15 exist too but lie outside.
    ScrollTo({0, -1050});
    std::string visible, cut;
    for (const auto& cell : list.GetActivates()) {
        if (list.IsVisible(*cell)) visible += std::to_string(cell->DataIndex) + " ";
        if (list.IsFade(*cell)) cut += std::to_string(cell->DataIndex) + " ";
    }
    EXPECT_EQ(visible, "10 11 12 13 14 ");
    EXPECT_EQ(cut, "10 14 ");
}

TEST_F(DynamicScrollTest, ATableSplitsItsItemsIntoRows) {
    auto& table = AddList<NumberTable>();
    SceneObject& object = SceneObject::Create("row", &table.GetSceneObject());
    auto& row = object.Add<NumberRow>();
    // columns stays 0, so the table takes the row's three cells as its number of columns. They
    // must be in place before SetItemDatas splits the items.
    for (int i = 0; i < 3; ++i) row.cellCtrls.push_back(&SceneObject::Create("cell", &object).Add<NumberCell>());

    table.SetItemDatas(Numbers(7));
    RunFrames(1);
    // Seven items make rows of 3, 3 and 1. The last row has index 2, so its cells are 6, 7 and 8,
    // and the latter two come without an item.
    EXPECT_THAT(table.filled, ElementsAre("0=0", "1=1", "2=2", "3=3", "4=4", "5=5", "6=6", "7", "8"));
    auto& last = static_cast<NumberRow&>(*table.GetActivates()[2]);
    EXPECT_EQ(last.cellCtrls[0]->shown + last.cellCtrls[1]->shown, "6-");
}

// A screen with a list, and no template for any of it.

class LetterCell : public DynamicCellController<std::string> {
    DESCRIBE(LetterCell, DynamicCellController<std::string>)
public:
    Ref<Label> title;
    Delegate<void(int)> onOpen;

    void Fill(const std::string& letter) override { title->SetText(letter); }
    void Clean() override { title->SetText(""); }
    // Reads the index at the time of the click, so a cell that was filled again reports its
    // present item.
    void Open() { onOpen(DataIndex); }
};
DESCRIBE_MEMBERS(LetterCell, title, Open)

class LetterList : public DynamicGridScroll<LetterCell> {
    DESCRIBE(LetterList, DynamicGridScroll<LetterCell>)
public:
    Delegate<void(int)> onOpen;

protected:
    // Handed over at each filling, so copied and reused cells get it as well. A handler set on the
    // list later reaches a cell when that is next filled.
    void OnFilled(LetterCell& cell, const std::string&) override { cell.onOpen = onOpen; }
};
DESCRIBE_MEMBERS(LetterList)

class LettersView : public UIController {
    DESCRIBE(LettersView, UIController)
public:
    Ref<LetterList> letters;
};
DESCRIBE_MEMBERS(LettersView, letters)

using DynamicScrollScreenTest = ScreenTest;

TEST_F(DynamicScrollScreenTest, AScreenWithoutATemplateHasAListThatScrolls) {
    auto& view = *ui.LoadAndPlace("LettersView", eUIType::Dynamic)->Get<LettersView>();
    std::vector<std::string> letters;
    for (int i = 0; i < 40; ++i) letters.push_back("Letter " + std::to_string(i));
    int opened = -1;
    view.letters->onOpen = [&](int index) { opened = index; };
    view.letters->SetDataItems(letters);
    view.Open();
    RunFrames(3);
    // Gives the cell at this place a name that a click can address without mistaking it for
    // another. It lasts until the cell is filled again, which restores the number.
    const auto nameOf = [&](int place) {
        SceneObject& cell = view.letters->GetActivates()[place]->GetSceneObject();
        cell.SetName("cell" + std::to_string(place));
        return cell.GetName();
    };
    user.Click(nameOf(1) + "/Open");
    EXPECT_EQ(opened, 1);

    view.letters->MoveTo(20);
    // The first of these frames scrolls and moves the cells along, as no new items are waiting.
    RunFrames(2);
    for (const auto& cell : view.letters->GetActivates()) {
        // ViewIndex is the cell's place in activates, which nameOf expects, while DataIndex tells
        // the item. The click has to report 21 although the cell has shown another item before or
        // is a copy.
        if (cell->DataIndex == 21) user.Click(nameOf(cell->ViewIndex) + "/Open");
    }
    EXPECT_EQ(opened, 21);
}

}  // namespace
}  // namespace game
