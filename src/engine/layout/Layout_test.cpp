/*
 * Tests layouts from their text to the objects on screen. The fixture parses, expands and builds a
 * short text, shows a clone of the result and runs a frame; the tests then find objects by their
 * path and check members, rectangles, clicks or logged errors. The described classes here take the
 * place of a game's view, with members of several types for the layout to fill.
 */
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/device/Folders.h"
#include "engine/layout/LayoutBuilder.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/UITest.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/NamedSprites.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// One element of a list member: each object directly below the line named "wares" fills one of
// these.
struct Ware {
    DESCRIBE_RECORD(Ware)
    Ref<Sprite> icon;
    Ref<Label> price;
};
DESCRIBE_MEMBERS(Ware, icon, price)

class Stall : public Component {
    DESCRIBE(Stall, Component)
public:
    Ref<Label> heading;
    Ref<Button> buy;
    Ref<Label> buyLabel;
    // The same "icon" part fills this and the Sprite in Ware; the type of the member decides which
    // component it gets.
    Ref<TextureWidget> photo;
    Ref<Grid> shelf;
    std::vector<Ref<Toggle>> tabs;
    std::vector<Ware> wares;
    // Starts at -1, so that a click which passes 0 would show as well.
    int chosen = -1;

    void Choose(int index) { chosen = index; }
};
DESCRIBE_MEMBERS(Stall, heading, buy, buyLabel, photo, shelf, tabs, wares, Choose)

/// Buttons of the kit name this class, which the game brings.
class CorvaneUIPlaySound : public Component {
    DESCRIBE(CorvaneUIPlaySound, Component)
};
DESCRIBE_MEMBERS(CorvaneUIPlaySound)

class LayoutTest : public UITest {
protected:
    LayoutTest() { AddAssetFolder(GetFolders().packaged); }

    SceneObject& Show(std::string_view layout) {
        const auto lines = ParseLayoutFile("Test.layout", layout);
        // The original is destroyed when this method returns, so the tests see only what the clone
        // has kept, including its members and click methods.
        const std::unique_ptr<SceneObject> original(
            &BuildLayout(ExpandLayout(lines.at(0), "Test"), "Test", "Test.layout", nullptr));
        view = &Clone(*original, &root);
        RunFrames(1);
        return *view;
    }

    SceneObject& At(std::string_view path) const { return *view->FindPath(path); }
    /// Left, top, width and height, from the view's top left corner.
    Vec4 RectOf(std::string_view path) const {
        const Bounds bounds = GetRectangleBounds(*At(path).Get<Widget>(), *view);
        const Vec2 half = view->Get<Widget>()->GetSize() / 2.0f;
        // Bounds are measured from the view's centre with y upwards. In a view of 400 by 100, a
        // left edge at -190 and a top at 20 become 200 - 190 = 10 and 50 - 20 = 30.
        return {bounds.Min().x + half.x, half.y - bounds.Max().y, bounds.Size().x, bounds.Size().y};
    }

    Ref<SceneObject> view;
};

TEST_F(LayoutTest, MembersGetPartsOfTheirTypesAndMethodsTheirClicks) {
    const auto& stall = *Show(R"(
Stall screen column
    tabs: tabs
        Choose(%): tab "Tab" *3
    wares: row
        column *2
            icon: icon "Goods_1"
    row
        photo: icon "Icon_Mira"
        buy buyLabel: button "Buy"
)")
                             .Get<Stall>();
    // One line with two names fills both members from one part: the button and the label inside
    // it.
    EXPECT_EQ(stall.buyLabel->GetText(), "Buy");
    EXPECT_EQ(stall.buy.Get(), At("buy").Get<Button>());
    EXPECT_EQ(stall.photo->GetTexture(), FindSpriteTexture("Icon_Mira"));
    ASSERT_EQ(stall.wares.size(), 2);
    EXPECT_EQ(stall.wares[1].icon.Get(), At("wares/1/icon").Get<Sprite>());

    user.Click("tabs/0");
    user.Click("tabs/2");
    // The "%" has become 0, 1 and 2 for the three tabs. They share a group, so choosing the last
    // releases the first.
    EXPECT_EQ(stall.chosen, 2);
    EXPECT_FALSE(stall.tabs[0]->GetValue());

    // No line mentions these two members, yet they point to real labels. Their hidden parent keeps
    // them invisible even when they are made active.
    for (const Ref<Label>& leftOut : {stall.heading, stall.wares[0].price}) {
        leftOut->GetSceneObject().SetActive(true);
        EXPECT_FALSE(leftOut->IsVisible());
    }
}

TEST_F(LayoutTest, RowsShareTheirRoomAndCloseTheGapsOfHiddenParts) {
    Show(R"(
row width=400 height=100 gap=10 pad=10
    #A: icon size=40
    #B: stack grow height=20
    #C: stack grow=2 height=80
    #D: icon size=20 at=TopRight
)");
    // Padding leaves 380 of the width. Without A's 40 and two gaps of 10, 320 remain for shares of
    // 1 and 2, so B gets 106 and starts at 10 + 40 + 10 = 60. D has a place of its own and takes
    // no room in the row.
    EXPECT_EQ(RectOf("A"), Vec4(10, 30, 40, 40));
    EXPECT_EQ(RectOf("B"), Vec4(60, 40, 106, 20));
    EXPECT_EQ(RectOf("D"), Vec4(380, 0, 20, 20));

    At("B").SetActive(false);
    At("D").SetLocalPosition({5, 5, 0});
    RunFrames(1);
    // Without B there is one gap less and C takes all that remains: 380 - 40 - 10 = 330.
    EXPECT_EQ(RectOf("C"), Vec4(60, 10, 330, 80));
    EXPECT_EQ(At("D").GetLocalPosition(), Vec3(5, 5, 0)) << "code has moved it";
}

TEST_F(LayoutTest, AParagraphPushesDownWhatFollowsAndATextStaysInItsRow) {
    Show(R"(
column width=300 height=900
    #Story: paragraph "Short"
    row
        #Name: text "Short"
        #Icon: icon
)");
    const float before = RectOf("Icon").y;
    for (const char* path : {"Story", "Name"}) At(path).Get<Label>()->SetText("Many more words than one line holds");
    RunFrames(1);
    EXPECT_GT(RectOf("Icon").y, before + 28);
    // The icon still ends at the column's full width, so the longer name hasn't pushed it out.
    EXPECT_EQ(RectOf("Icon").x + RectOf("Icon").z, 300);
}

TEST_F(LayoutTest, CopiesThatCodeAddsToAGridTakeTheNextCellsAndCanBeScrolledTo) {
    const auto& stall = *Show(R"(
Stall screen
    scroll width=420 height=300
        shelf: grid columns=2 gap=20
            Choose(7) #Ware: button "Ware" hidden
)")
                             .Get<Stall>();
    for (int i = 0; i < 30; ++i) {
        SceneObject& copy = Clone(At("shelf/Ware"), &At("shelf"));
        copy.SetName(ToText(i));
        copy.SetActive(true);
    }
    // Places the copies at once, as the next check reads their rectangles without running a frame.
    stall.shelf->Reposition();
    // With two columns, the fourth copy stands one column and one row after the first. If the
    // hidden original took a cell, the fourth would be in the left column and the difference in x
    // would be -220.
    EXPECT_EQ(RectOf("shelf/3") - RectOf("shelf/0"), Vec4(220, 96, 0, 0));

    user.ScrollTo("shelf/29");
    At("shelf/29/Label").Get<Label>()->SetText("Sold");
    user.Click("shelf/29");
    // The clones have kept the argument 7 from the line of their original.
    EXPECT_EQ(stall.chosen, 7);
}

TEST_F(LayoutTest, FaultsAreLoggedWithTheirLinesAndTheRestOpens) {
    Show(R"(Stall column
    headnig: text
    heading: txet
    icon fontSize=3
    NoSuchClass
    text colour=$none
    #Fine: text "Fine"
)");
    // Further errors are allowed here; only these five have to be among them.
    EXPECT_THAT(TakeErrors(), testing::IsSupersetOf({HasSubstr("line 2: headnig is no described"),
                                                     HasSubstr("line 3: the kit has no part"),
                                                     HasSubstr("line 4: no component here has a field fontSize"),
                                                     HasSubstr("line 5: there is no layout or component class"),
                                                     HasSubstr("line 6: there is no constant")}));
    EXPECT_TRUE(At("Fine").Get<Label>()->IsVisible());
}

TEST_F(LayoutTest, ACaptionLeavesWhatCodeHasWritten) {
    // The label is hidden at first, so it becomes active only after code has set its text.
    Show("column\n    #Late: text ID_LATE hidden");
    At("Late").Get<Label>()->SetText("From code");
    At("Late").SetActive(true);
    RunFrames(2);
    EXPECT_EQ(At("Late").Get<Label>()->GetText(), "From code");
}

TEST_F(LayoutTest, StandInsFollowTheWordsOfTheirNames) {
    const auto edgeOf = [](const std::string& name) {
        const Texture& picture = *FindSpriteTexture(name);
        // Reads a pixel near the left edge at half the height, where the frame's colour shows.
        return picture.GetPixel(1, picture.GetHeight() / 2);
    };
    EXPECT_EQ(edgeOf("Ty_Quality_Blue"), edgeOf("Frame_ItemBlue"));
    EXPECT_NE(edgeOf("Ty_Quality_Red"), edgeOf("Ty_Quality_Blue"));
    // "Hundred" ends in "red" but must not look like "Red": whole words count, not parts of them.
    EXPECT_NE(edgeOf("Ty_Quality_Hundred"), edgeOf("Ty_Quality_Red"));
    EXPECT_EQ(FindNamedSprite("Goods_1")->data.border, Edges());
    EXPECT_NE(FindNamedSprite("Goods_1", true)->data.border, Edges()) << "a stretched symbol would be ugly";

    FindSpriteTexture("glyph:no-such-thing");
    // ElementsAre allows no other error, so the lookups above must have logged none.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no glyph")));
}

}  // namespace
}  // namespace engine
