/*
 * Checks where Grid and TableLayout put the children of one list object, in which order
 * GetChildList() gives them, and when a postponed placement runs. The placement cases change one
 * layout and place the same children again, so each starts from the places that the case before
 * left. Expected places are relative to the list object, with y falling downwards.
 */
#include "engine/ui/placement/ChildLayout.h"

#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/placement/TableLayout.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

class ChildLayoutTest : public SceneTest {
protected:
    /// Adds a child with a widget, named after its number.
    SceneObject& AddChild(int width = 10, int height = 10) {
        auto& child = SceneObject::Create(std::to_string(list.GetChildren().size()), &list);
        child.Add<Widget>().SetSize(width, height);
        return child;
    }
    // In the children's own order, whatever the layout's sorting, and with the hidden ones.
    std::vector<Vec2> GetPlaces() const {
        std::vector<Vec2> places;
        for (const SceneObject* child : list.GetChildren()) places.emplace_back(child->GetLocalPosition());
        return places;
    }
    std::vector<std::string> GetNames(ChildLayout& layout) const {
        std::vector<std::string> names;
        for (const SceneObject* child : layout.GetChildList()) names.push_back(child->GetName());
        return names;
    }

    SceneObject& list = SceneObject::Create("list");
};

TEST_F(ChildLayoutTest, AGridPlacesItsCellsLineByLine) {
    struct Case {
        Arrangement arrangement;
        int perLine;
        Pivot pivot;
        std::vector<Vec2> places;
    };
    Grid& grid = list.Add<Grid>();
    grid.cellWidth = 100;
    grid.cellHeight = 50;
    for (int i = 0; i < 5; ++i) AddChild();
    for (const auto& [arrangement, perLine, pivot, places] : {
             Case{Arrangement::Horizontal, 0, Pivot::TopLeft, {{0, 0}, {100, 0}, {200, 0}, {300, 0}, {400, 0}}},
             Case{Arrangement::Vertical, 0, Pivot::TopLeft, {{0, 0}, {0, -50}, {0, -100}, {0, -150}, {0, -200}}},
             Case{Arrangement::Horizontal, 3, Pivot::TopLeft, {{0, 0}, {100, 0}, {200, 0}, {0, -50}, {100, -50}}},
             Case{Arrangement::Vertical, 3, Pivot::TopLeft, {{0, 0}, {0, -50}, {0, -100}, {100, 0}, {100, -50}}},
             Case{Arrangement::Horizontal, 3, Pivot::Center, {{-100, 25}, {0, 25}, {100, 25}, {-100, -25}, {0, -25}}},
             Case{Arrangement::Vertical, 9, Pivot::Bottom, {{0, 200}, {0, 150}, {0, 100}, {0, 50}, {0, 0}}},
         }) {
        SCOPED_TRACE(ToText(arrangement) + " " + std::to_string(perLine) + " " + ToText(pivot));
        grid.arrangement = arrangement;
        grid.maxPerLine = perLine;
        grid.pivot = pivot;
        grid.Reposition();
        EXPECT_EQ(GetPlaces(), places);
    }
    grid.arrangement = Arrangement::CellSnap;
    // Counted in cells this is (1.4, -1.6), which rounds to (1, -2).
    list.GetChildren()[1]->SetLocalPosition({140, -80, 0});
    grid.Reposition();
    EXPECT_EQ(GetPlaces()[1], Vec2(100, -100));
}

TEST_F(ChildLayoutTest, ATableMakesRoomForItsWidgets) {
    struct Case {
        const char* what;
        int columns;
        TableDirection direction;
        Pivot pivot, align;
        std::vector<Vec2> places;
    };
    TableLayout& table = list.Add<TableLayout>();
    table.padding = {1, 2};
    AddChild(10, 10);
    AddChild(30, 20);
    // The scale counts, so this child takes 40 by 12.
    AddChild(20, 6).SetLocalScale(Vec3(2));
    // The places are the widgets' centres. In one row the first cell is 10 wide and 20 high, so
    // its child is at 1 + 5 = 6 and -(2 + 5) = -7. The second cell starts at 10 + 2 * 1 = 12,
    // which gives 12 + 1 + 15 = 28. With two columns the scaled child makes the first one 40 wide,
    // and the second child moves to 42 + 1 + 15 = 58.
    for (const auto& [what, columns, direction, pivot, align, places] : {
             Case{"one row", 0, TableDirection::Down, Pivot::TopLeft, Pivot::TopLeft, {{6, -7}, {28, -12}, {65, -8}}},
             Case{"two columns",
                  2,
                  TableDirection::Down,
                  Pivot::TopLeft,
                  Pivot::TopLeft,
                  {{6, -7}, {58, -12}, {21, -32}}},
             Case{"upwards", 1, TableDirection::Up, Pivot::BottomLeft, Pivot::BottomLeft, {{6, 7}, {16, 26}, {21, 46}}},
             Case{"centred", 1, TableDirection::Down, Pivot::Center, Pivot::Center, {{0, 20}, {0, 1}, {0, -19}}},
         }) {
        SCOPED_TRACE(what);
        table.columns = columns;
        table.direction = direction;
        table.pivot = pivot;
        table.cellAlignment = align;
        table.Reposition();
        EXPECT_EQ(GetPlaces(), places);
        table.Reposition();
        EXPECT_EQ(GetPlaces(), places) << "the place where a child stands doesn't matter";
    }
}

/// Puts long names first.
class ByLength : public TableLayout {
    DESCRIBE(ByLength, TableLayout)
protected:
    // Overriding Sort() takes the place of onCustomSort, which isn't asked here.
    void Sort(std::vector<SceneObject*>& children) override {
        std::ranges::stable_sort(children, std::greater(), [](auto* child) { return child->GetName().size(); });
    }
};
DESCRIBE_MEMBERS(ByLength)

TEST_F(ChildLayoutTest, SortsItsChildrenAndLeavesOutHiddenOnes) {
    const Vec2 places[] = {{5, 5}, {1, 9}, {3, 0}};
    const char* names[] = {"b", "10", "2"};
    for (int i = 0; i < 3; ++i) {
        SceneObject& child = AddChild();
        child.SetName(names[i]);
        child.SetLocalPosition(Vec3(places[i], 0));
    }
    auto& grid = list.Add<Grid>();
    EXPECT_THAT(GetNames(grid), ElementsAre("b", "10", "2"));
    grid.sorting = Sorting::Alphabetic;
    // Names compare as text, so "10" comes before "2".
    EXPECT_THAT(GetNames(grid), ElementsAre("10", "2", "b"));
    grid.sorting = Sorting::Horizontal;
    EXPECT_THAT(GetNames(grid), ElementsAre("10", "2", "b"));
    grid.sorting = Sorting::Vertical;
    EXPECT_THAT(GetNames(grid), ElementsAre("10", "b", "2"));
    grid.sorting = Sorting::Custom;
    // Only "2" is put before the others; "b" and "10" count as equal and stay in their own order.
    grid.onCustomSort = [](const SceneObject& a, const SceneObject&) { return a.GetName() == "2" ? -1 : 0; };
    EXPECT_THAT(GetNames(grid), ElementsAre("2", "b", "10"));

    auto& table = list.Add<ByLength>();
    table.sorting = Sorting::Custom;
    EXPECT_THAT(GetNames(table), ElementsAre("10", "b", "2"));
    list.GetChildren()[1]->SetActive(false);
    table.hideInactive = true;
    EXPECT_THAT(GetNames(table), ElementsAre("b", "2"));
}

TEST_F(ChildLayoutTest, RepositionsOnceInTheFramesLayout) {
    int calls = 0;
    Grid& grid = list.Add<Grid>();
    // Lets the grid start and do its first placement before the handler counts.
    RunFrames(1);
    grid.onReposition.Add([&] { ++calls; });
    AddChild();
    AddChild();
    list.SetActive(false);
    grid.RepositionLater();
    grid.RepositionLater();
    RunFrames(1);
    EXPECT_EQ(calls, 0);
    // The hidden grid was passed over but is still pending; showing it queues it again for one
    // placement, and the second frame adds none.
    list.SetActive(true);
    RunFrames(2);
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(GetPlaces(), ElementsAre(Vec2(0, 0), Vec2(200, 0)));
}

}  // namespace
}  // namespace engine
