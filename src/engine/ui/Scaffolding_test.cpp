/*
 * Checks that pages scaffolded from described components can be read and used before anyone has
 * designed them. Each component lists members in DESCRIBE_MEMBERS; the tests then find a part
 * under its member's name, and a method as a button to click. The first tests measure the layout:
 * centred, without overlaps, within the screen. The later ones put a page below the root of UITest
 * and let the simulated user type, click and scroll, then read the component's fields to see what
 * arrived.
 */
#include "engine/assets/Resources.h"
#include "engine/assets/Scaffold.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Describe.h"
#include "engine/testing/UITest.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace engine {
namespace {

struct Prize {
    DESCRIBE_RECORD(Prize)
    Ref<Sprite> icon;
    Ref<Label> amount;
};
DESCRIBE_MEMBERS(Prize, icon, amount)

class PrizePage : public Component {
    DESCRIBE(PrizePage, Component)
public:
    Ref<Label> title;
    Ref<SceneObject> hint;
    std::vector<Prize> prizes;
    std::vector<Ref<Sprite>> stars;
    std::vector<Ref<Sprite>> moons;
};
DESCRIBE_MEMBERS(PrizePage, title, hint, prizes, stars, moons)

TEST_F(SceneTest, ScaffoldsOfScreensCanBeRead) {
    auto& page = *Clone(*LoadAsset<SceneObject>("PrizePage")).Get<PrizePage>();
    EXPECT_EQ(page.title->GetText(), "title");
    // A plain object has no text of its own, so its name stands in a label below it.
    EXPECT_EQ(page.hint->GetBelow<Label>()->GetText(), "hint");

    const Bounds all = GetWidgetBounds(page.GetSceneObject());
    EXPECT_TRUE(Approximately(all.centre, Vec3(0)));
    EXPECT_LE(all.Size().x, 720) << "the width of the design";

    const auto widgets = page.GetSceneObject().GetAllBelow<Widget>();
    for (size_t i = 0; i < widgets.size(); ++i) {
        // Compares each pair once. An overlap is the smaller maximum less the larger minimum: 0 to
        // 40 and 50 to 90 give -10, so they are apart. Only widgets that overlap on both axes
        // fail, which suits this page of texts and pictures; a button would overlap its own label.
        for (size_t j = 0; j < i; ++j) {
            const Bounds a = GetRectangleBounds(*widgets[i], page.GetSceneObject());
            const Bounds b = GetRectangleBounds(*widgets[j], page.GetSceneObject());
            const Vec3 overlap = glm::min(a.Max(), b.Max()) - glm::max(a.Min(), b.Min());
            EXPECT_FALSE(overlap.x > 0.01f && overlap.y > 0.01f)
                << widgets[i]->GetLogName() << widgets[j]->GetLogName();
        }
    }
}

class LongPage : public Component {
    DESCRIBE(LongPage, Component)
public:
    std::vector<Ref<TextInput>> inputs;
    std::vector<Ref<Slider>> sliders;
};
DESCRIBE_MEMBERS(LongPage, inputs, sliders)

TEST_F(SceneTest, LongScaffoldsFitOnTheScreen) {
    const Table description{{"@class", "LongPage"}, {"inputs", 80}};
    Scaffold(description, "long");
    TemplateBuilder builder("long", nullptr);
    SceneObject& page = builder.BuildTree(description, "long");
    builder.Finish();
    // A page without a parent is shrunk to a height of 1240 at most, so one of 2480 gets half its
    // size.
    EXPECT_LE(GetWidgetBounds(page, Search::All).Size().y, 1280);
    delete &page;
}

class SearchPage : public Component {
    DESCRIBE(SearchPage, Component)
public:
    Ref<TextInput> name;
    Ref<Toggle> onlyFriends;
    Ref<Slider> level;
    std::string found;

    void OnSearch() { found = name->GetValue() + (onlyFriends->GetValue() ? " among friends" : ""); }
};
// `found` is left out, as it is a result for the test to read and not a part of the page.
DESCRIBE_MEMBERS(SearchPage, name, onlyFriends, level, OnSearch)

TEST_F(UITest, ScaffoldsOfScreensCanBeUsed) {
    auto& page = *Clone(*LoadAsset<SceneObject>("SearchPage"), &root).Get<SearchPage>();
    user.Type("name", "Ann");
    user.Click("onlyFriends");
    // A click aims at the centre of the collider, hence a level of about 0.5 below.
    user.Click("level");
    user.Click("OnSearch");
    EXPECT_EQ(page.found, "Ann among friends");
    EXPECT_NEAR(page.level->GetValue(), 0.5f, 0.01f);
}

class LetterLine : public Component {
    DESCRIBE(LetterLine, Component)
public:
    Ref<Label> title;
    int opened = 0;
    void OnOpen() { ++opened; }
};
DESCRIBE_MEMBERS(LetterLine, title, OnOpen)

/// Shows what it is given as copies of a line, one below the other.
class ShortList : public Component {
    DESCRIBE(ShortList, Component)
public:
    Ref<LetterLine> line;
    Ref<TableLayout> table;
    Ref<Label> footer;
};
DESCRIBE_MEMBERS(ShortList, line, table, footer)

TEST_F(UITest, WhatComesIntoAScaffoldedListHasRoom) {
    const auto& page = *Clone(*LoadAsset<SceneObject>("ShortList"), &root).Get<ShortList>();
    // The new name tells the copy from the line it was made from, which has an OnOpen too.
    Clone(page.line->GetSceneObject(), &page.table->GetSceneObject()).SetName("first");
    page.table->Reposition();
    user.Click("first/OnOpen");
    EXPECT_EQ(TestUser::Find("first").Get<LetterLine>()->opened, 1);
    const Bounds list = GetWidgetBounds(page.table->GetSceneObject(), root, Search::All);
    // The scaffold keeps a height of 160 for a list that is still empty, so the footer stays below
    // the line added later.
    EXPECT_LT(GetWidgetBounds(page.footer->GetSceneObject(), root, Search::All).Max().y, list.Min().y);
}

class LetterPage : public Component {
    DESCRIBE(LetterPage, Component)
public:
    Ref<Label> heading;
    Ref<TextInput> search;
    Ref<ScrollView> view;
    Ref<Grid> list;
    Ref<LetterLine> row;

    void OnStarted() override {
        for (int i = 0; i < 200; ++i) {
            SceneObject& letter = Clone(row->GetSceneObject(), &list->GetSceneObject());
            letter.SetName("letter" + std::to_string(i));
            letter.Get<LetterLine>()->title->SetText("Letter " + std::to_string(i));
        }
        row->GetSceneObject().SetActive(false);
        // The grid has to place its rows before the view goes back to its start.
        list->Reposition();
        view->ResetPosition();
    }
    void OnClose() { TweenAlpha::Begin(GetSceneObject(), 0.3f, 0); }
};
DESCRIBE_MEMBERS(LetterPage, heading, search, view, list, row, OnClose)

TEST_F(UITest, APersonReadsTypesScrollsAndPressesOnAScaffold) {
    auto& page = *Clone(*LoadAsset<SceneObject>("LetterPage"), &root).Get<LetterPage>();
    // Gives OnStarted the frames in which it fills the list.
    user.Wait(0.1f);
    EXPECT_EQ(page.heading->GetText(), "heading");
    EXPECT_EQ(TestUser::Find("list/letter7").Get<LetterLine>()->title->GetText(), "Letter 7");

    user.Type("search", "gold");
    EXPECT_EQ(page.search->GetValue(), "gold");

    EXPECT_THROW(user.Click("letter150/OnOpen"), std::runtime_error) << "it lies far below the part that is seen";
    // Rows are 60 high and the view 320, so this one lies some 9000 below the first. With at most
    // 144 a drag, that takes about 60 drags, within the 100 that ScrollTo allows.
    user.ScrollTo("letter150/OnOpen");
    user.Click("letter150/OnOpen");
    EXPECT_EQ(TestUser::Find("letter150").Get<LetterLine>()->opened, 1);

    user.Click("OnClose");
    // The tween switches itself off at its end, so this waits out the fade of 0.3 seconds.
    user.WaitUntil([&] { return !page.GetSceneObject().Get<TweenAlpha>()->IsEnabled(); });
    EXPECT_EQ(page.GetSceneObject().Get<TweenAlpha>()->GetValue(), 0);
}

}  // namespace
}  // namespace engine
