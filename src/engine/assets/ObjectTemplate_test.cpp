/*
 * Checks how descriptions of objects turn into scene objects, and which errors unfitting ones
 * give. Small component classes play the part of views and widgets; their described members decide
 * what gets scaffolded and what a description may set. A test either loads a packaged template by
 * its path or passes text to Show, which parses, scaffolds, builds and clones it. The fixture
 * replaces the shared scaffold parts and puts the former ones back at the end. Trees are compared
 * as the indented text that Lines writes.
 */
#include "engine/assets/ObjectTemplate.h"

#include "engine/assets/DataFile.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Scaffold.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Describe.h"
#include "engine/base/Json.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Stand-ins for the widgets that the UI toolkit has.
class PaperText : public Component {
    DESCRIBE(PaperText, Component)
public:
    std::string text;
    int size = 20;
    Colour colour;
};
DESCRIBE_MEMBERS(PaperText, text, size, colour)
const ScaffoldRule texts([](PaperText& text, std::string_view label) { text.text = label; });

class PaperButton : public Component {
    DESCRIBE(PaperButton, Component)
public:
    Delegate<void()> onClick;
    Ref<PaperText> caption;
};
DESCRIBE_MEMBERS(PaperButton, onClick, caption)
const ScaffoldRule buttons([](PaperButton& button, std::string_view label) {
    // The caption is a child object of its own, which is why the expected trees show a "Caption
    // PaperText" line below a button that has a label.
    button.caption = &SceneObject::Create("Caption", &button.GetSceneObject()).Add<PaperText>();
    button.caption->text = label;
});

ENUM(eLetterKind, Normal, Gift, System)

class LetterList;

// A record is no object itself. In a scaffolded list, an entry gets a plain object named after its
// index, and that holds the parts for amount and icon; order is plain data and gets none.
struct Reward {
    DESCRIBE_RECORD(Reward)
    Ref<PaperText> amount;
    Ref<SceneObject> icon;
    int order = 0;
};
DESCRIBE_MEMBERS(Reward, amount, icon, order)

class LetterRow : public Component {
    DESCRIBE(LetterRow, Component)
public:
    // Points upwards: below a LetterList this is linked to that list instead of getting a new one,
    // or the two classes would nest without end.
    Ref<LetterList> list;
    Ref<PaperText> title;
    std::vector<Reward> rewards;
    eLetterKind kind = eLetterKind::Normal;

    void OnOpenClick() { ++opened; }
    int opened = 0;
};

class LetterList : public Component {
    DESCRIBE(LetterList, Component)
public:
    Ref<LetterRow> row;
    float spacing = 0;
    // Entries that are plain numbers need no objects, so scaffolding leaves this list out.
    std::vector<int> widths;
};
DESCRIBE_MEMBERS(LetterRow, list, title, rewards, kind, OnOpenClick)
DESCRIBE_MEMBERS(LetterList, row, spacing, widths)

class MailBox : public Component {
    DESCRIBE(MailBox, Component)
public:
    Ref<PaperText> title;
    Ref<LetterList> letters;
    std::vector<Ref<PaperButton>> tabs;
    Ref<SceneObject> emptyHint;

    // Adds its argument instead of counting calls, so a test sees which value an event has passed.
    void OnClaimAllClick(int mode) { claimed += mode; }
    // Does nothing, but as a described method it gets a scaffolded button, and the error cases use
    // both its name and that button.
    void Close() {}
    int claimed = 0;
};
DESCRIBE_MEMBERS(MailBox, title, letters, tabs, emptyHint, OnClaimAllClick, Close)

class ObjectTemplateTest : public SceneTest {
protected:
    ObjectTemplateTest() : before(GetScaffoldParts()) {
        // "onClick" must be the name of a described event of PaperButton: the builder looks it up
        // there to bind a button to its method.
        SetScaffoldParts({.button = PaperButton::StaticClass, .clicked = "onClick"});
        AddAssetFolder(TESTDATA "packaged");
    }
    ~ObjectTemplateTest() override { SetScaffoldParts(before); }

    /// Builds what the text describes and shows a copy.
    template <class T>
    T& Show(std::string_view text) {
        // The text must be valid, since the result is dereferenced at once. Texts with syntax
        // errors go to ParseDataFile directly.
        const Table description = *ParseDataFile("test", text);
        // Completes the description in place, so it has to run before BuildTree reads it.
        Scaffold(description, "test");
        TemplateBuilder builder("test", nullptr);
        SceneObject& root = builder.BuildTree(description, "test");
        // References given as paths are still open until this call, so it must come before the
        // tree becomes a template and is cloned.
        builder.Finish();
        // The test gets a clone, which also shows whether references inside the tree lead to the
        // clone's own objects.
        SceneObject& copy = Clone(NewAsset<ObjectTemplate>("test", root).GetRoot());
        return *copy.Get<T>();
    }

private:
    ScaffoldParts before;
};

// Leaves out the given object itself. A child gives one line with its name and the class names of
// its components, followed by its own children two spaces further in.
std::string Lines(const SceneObject& object, const std::string& indent = "") {
    std::string lines;
    for (const SceneObject* child : object.GetChildren()) {
        lines += indent + child->GetName();
        for (auto& component : child->GetComponents()) lines += " " + std::string(component->GetClass().name);
        lines += "\n" + Lines(*child, indent + "  ");
    }
    return lines;
}

TEST_F(ObjectTemplateTest, ScaffoldsAViewWithoutATemplate) {
    auto* list = LoadAsset<LetterList>("Screens/LetterList");
    ASSERT_TRUE(list);
    // The three rewards are the default count for a list without a description. spacing, widths,
    // kind and order are plain data and don't appear.
    EXPECT_EQ(Lines(list->GetSceneObject()), R"(row LetterRow
  title PaperText
  rewards
    0
      amount PaperText
      icon
    1
      amount PaperText
      icon
    2
      amount PaperText
      icon
  OnOpenClick PaperButton
    Caption PaperText
)");
    // The label of a scaffolded part is the name of its member, which the rule for PaperText
    // writes into text.
    EXPECT_EQ(list->row->title->text, "title");
    EXPECT_EQ(list->row->list, list) << "a class that stands above isn't made again";
    // The icon lies below the object of its entry, "2", and not directly below "rewards".
    EXPECT_EQ(list->row->rewards[2].icon->GetParent()->GetName(), "2");
    EXPECT_EQ(LoadAsset<LetterList>("LetterList"), list);
    EXPECT_FALSE(LoadAsset<ObjectTemplate>("Screens/Nothing"));
}

class Anvil : public Component {
    DESCRIBE(Anvil, Component)
public:
    Delegate<void()> onStrike;
    Ref<PaperText> price;

    void Forge(PaperText* text) { forged = text; }
    // Left out of the described members, so neither scaffolding nor a description can fill it; a
    // value here comes from Forge.
    Ref<PaperText> forged;
};
DESCRIBE_MEMBERS(Anvil, onStrike, price, Forge)

TEST_F(ObjectTemplateTest, HandsTheCopysOwnObjectsToEventMethods) {
    auto& anvil =
        Show<Anvil>(R"({"@class": "Anvil", "onStrike": {"method": "Forge", "arguments": [{"@object": "price"}]}})");
    anvil.onStrike();
    ASSERT_TRUE(anvil.forged);
    // The argument was found in the template's tree. Had the clone kept that pointer, forged would
    // be the template's price and not its own.
    EXPECT_EQ(anvil.forged, anvil.price);
}

/// Can refer to each other without end.
class Knot;
class Rope : public Component {
    DESCRIBE(Rope, Component)
public:
    // Stays null when the only Rope above is the one that holds it, since a component isn't meant
    // to refer to itself.
    Ref<Rope> next;
    Ref<Knot> knot;
    std::vector<Ref<Rope>> strands;
};
class Knot : public Component {
    DESCRIBE(Knot, Component)
public:
    Ref<Rope> rope;
    std::vector<Ref<Knot>> others;
    std::vector<Ref<PaperText>> names;
};
/// A widget that a game class adds to.
class PriceButton : public PaperButton {
    DESCRIBE(PriceButton, PaperButton)
public:
    // The rule for PaperButton covers onClick and caption, so this is the one member that is
    // scaffolded in the usual way.
    Ref<Knot> knot;
};
DESCRIBE_MEMBERS(Rope, next, knot, strands)
DESCRIBE_MEMBERS(Knot, rope, others, names)
DESCRIBE_MEMBERS(PriceButton, knot)

TEST_F(ObjectTemplateTest, AMemberOfATypeAboveItRefersToThatObject) {
    auto* button = LoadAsset<PriceButton>("PriceButton");
    EXPECT_EQ(Lines(button->GetSceneObject()), R"(Caption PaperText
knot Knot
  rope Rope
  names
    0 PaperText
    1 PaperText
    2 PaperText
)");
    // When this Rope is completed, the classes above are PriceButton, Knot and Rope. Its knot
    // finds the Knot among the outer ones and refers to it; next finds no Rope but its own and
    // stays null.
    const Rope& rope = *button->knot->rope;
    EXPECT_EQ(rope.knot, button->knot);
    EXPECT_FALSE(rope.next);
}

TEST_F(ObjectTemplateTest, ATemplateSaysWhatDiffers) {
    auto* original = LoadAsset<MailBox>("Screens/MailBox");
    ASSERT_TRUE(original);
    EXPECT_EQ(Lines(original->GetSceneObject()), R"(title PaperText
letters LetterList
tabs
  0 PaperButton
    Caption PaperText
  1 PaperButton
    Caption PaperText
emptyHint
OnClaimAllClick PaperButton
  Caption PaperText
)");

    auto& view = *Clone(original->GetSceneObject()).Get<MailBox>();
    EXPECT_EQ(view.title->text, "Mail");
    EXPECT_EQ(view.title->size, 32);
    EXPECT_FALSE(view.emptyHint->IsActive());
    EXPECT_EQ(view.tabs[1]->caption->text, "Gifts");
    view.tabs[1]->onClick();
    EXPECT_EQ(view.claimed, 2);

    const LetterRow& row = *view.letters->row;
    EXPECT_EQ(&row, LoadAsset<LetterRow>("Rows/LetterRow")) << "templates stay outside the copies";
    EXPECT_EQ(row.rewards.size(), 1);
    EXPECT_FALSE(row.list);
    auto* open = row.GetSceneObject().FindPath("Open")->Get<PaperButton>();
    EXPECT_EQ(open->caption->size, 12);
    // The object is called "Open" while its caption shows the method's name: an object's name and
    // its label are separate settings.
    EXPECT_EQ(open->caption->text, "OnOpenClick");
    // row is the loaded template itself and no clone, so this click changes the template's own
    // counter.
    open->onClick();
    EXPECT_EQ(row.opened, 1);
}

class PaperTitle : public PaperText {
    DESCRIBE(PaperTitle, PaperText)
};
DESCRIBE_MEMBERS(PaperTitle)

TEST_F(ObjectTemplateTest, ChoosesAnotherClassThanARule) {
    // The button's rule has made a PaperText caption by the time the description asks for a
    // PaperTitle. The builder then replaces that object under the same name; if it added one
    // instead, the tree would show two captions.
    auto& button = Show<PaperButton>(R"({"@class": "PaperButton", "caption": {"@class": "PaperTitle", "size": 9}})");
    EXPECT_EQ(Lines(button.GetSceneObject()), "Caption PaperTitle\n");
    EXPECT_EQ(button.caption->size, 9);
}

TEST_F(ObjectTemplateTest, SaysPreciselyWhatDoesNotFit) {
    // Pairs of one described member and the error it must give. The error starts with the path to
    // the spot, such as letters/row/kind, with list entries named by their index.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"("titel": {})",
         "titel: MailBox has no such member; it has title, letters, tabs, emptyHint, OnClaimAllClick, Close"},
        {R"("title": 5)", "title: expected a path, {…} or null, not 5"},
        {R"("title": {"text": ["Mail"]})", R"(title/text: expected a text, not ["Mail"])"},
        {R"("title": {"colour": "reddish"})", R"(title/colour: expected a colour like "FFCC00", not "reddish")"},
        {R"("title": {"@class": "LetterList", "@scaffold": false})", "title: title (LetterList) is no PaperText"},
        {R"("title": {"@class": "Txt"})", R"(title: there is no component class "Txt")"},
        {R"("title": {"@visible": false})", "title/@visible: an object has no such setting"},
        {R"("title": {"@position": [1, 2]})", "title/@position: expected a list of three numbers, not [1,2]"},
        {R"("title": {"@layer": "Stne"})", R"(title/@layer: expected a layer's name or number, not "Stne")"},
        {R"("emptyHint": {"text": "Nothing"})", R"(emptyHint/text: an object without "@class" has no members)"},
        {R"("letters": {"spacing": "wide"})", R"(letters/spacing: expected a number, not "wide")"},
        {R"("letters": {"widths": 3})", "letters/widths: expected a list, not 3"},
        {R"("letters": {"row": {"kind": 3}})", R"(letters/row/kind: expected one of Normal, Gift, System, not 3)"},
        {R"("letters": {"row": "../Row"})", R"(letters/row: nothing is at "../Row")"},
        {R"("letters": {"row": "../title"})", "letters/row: title (SceneObject) is no LetterRow"},
        {R"("letters": {"row": {"kind": "Gft"}})",
         R"(letters/row/kind: expected one of Normal, Gift, System, not "Gft")"},
        {R"("letters": {"row": {"rewards": [{"count": 3}]}})",
         "letters/row/rewards/0/count: there is no such field; there are amount, icon, order"},
        {R"("emptyHint": {"@children": {"Icon": "Icons/Letter"}})",
         R"(emptyHint/@children/Icon: there is no template "Icons/Letter")"},
        {R"("tabs": [{"onClick": "Opn"}])", R"(tabs/0/onClick: there is no method "Opn" here or above)"},
        {R"("tabs": [{"onClick": {"target": "..", "method": "Close"}}])",
         R"(tabs/0/onClick: there is no method "Close" on it)"},
        {R"("tabs": [{"onClick": {"target": "../1", "method": "Close"}}])",
         R"(tabs/0/onClick: there is no object "../1")"},
    };
    for (auto& [description, error] : cases) {
        auto& view = Show<MailBox>(R"({"@class": "MailBox", )" + std::string(description) + "}");
        EXPECT_THAT(TakeErrors(), ElementsAre("test: " + std::string(error)));
        // No case describes the member Close, so its scaffolded button shows that building went on
        // after the error.
        EXPECT_TRUE(view.GetSceneObject().FindPath("Close")) << "the rest is there";
    }
}

TEST_F(ObjectTemplateTest, BuildsATreeByHand) {
    // With "@scaffold" set to false, the tree has just what is written here: the two buttons get
    // no captions and the LetterList no parts of its own.
    auto& text = Show<PaperText>(R"({
        "@class": "PaperText", "@scaffold": false, "@tag": "Shop", "@layer": 5, "@angles": [0, 90, 0],
        "@components": {"LetterList": {"row": "Rows/First", "spacing": 2}, "PaperButton": [{"caption": "."}, {}]},
        "@children": {
            "Rows": {"@children": {"First": {"@class": "LetterRow", "list": "@above", "title": "/"}}},
            "Look": "Data/MillLook",
            "Camera": {"@position": [0, 1.5, -10], "@scale": [2, 2, 2], "@layer": "Default"}
        }
    })");
    SceneObject& object = text.GetSceneObject();
    // Look is a copy of another template that is put in after the rest is built, yet it keeps its
    // place between Rows and Camera.
    EXPECT_EQ(Lines(object), "Rows\n  First LetterRow\nLook\n  Wheel\nCamera\n");
    EXPECT_EQ(object.GetTag(), "Shop");
    EXPECT_EQ(object.GetLayer(), 5);
    // First names no layer and has taken over the root's 5, while Camera sets its own.
    EXPECT_EQ(object.FindPath("Rows/First")->GetLayer(), 5);
    EXPECT_EQ(object.FindPath("Camera")->GetLayer(), 0);
    EXPECT_EQ(object.GetAll<PaperButton>().size(), 2);
    // The path "." means the object itself, so the reference finds the PaperText on it.
    EXPECT_EQ(object.Get<PaperButton>()->caption, &text);
    EXPECT_EQ(object.Get<LetterList>()->row->list, object.Get<LetterList>());
    EXPECT_EQ(object.Get<LetterList>()->row->title, &text);
    // This is the position in the scene: the root's turn of 90 degrees about the vertical axis
    // takes the local (0, 1.5, -10) to (-10, 1.5, 0).
    EXPECT_TRUE(Approximately(object.FindPath("Camera")->GetPosition(), {-10, 1.5f, 0}));
}

class Shelf : public Component {
    DESCRIBE(Shelf, Component)
public:
    std::vector<Ref<SceneObject>> things;
    // std::vector<bool> packs its entries, so there is no bool to point at; it has to be settable
    // from a list all the same.
    std::vector<bool> doors;
};
class Room : public Component {
    DESCRIBE(Room, Component)
public:
    Ref<Shelf> shelf;
};
DESCRIBE_MEMBERS(Shelf, things, doors)
DESCRIBE_MEMBERS(Room, shelf)

TEST_F(ObjectTemplateTest, TheLastDescriptionOfAMemberCounts) {
    // shelf is described twice, as a member and as a child. The second description shrinks things
    // from three entries to one, so the three open links of the first must be dropped; doors isn't
    // mentioned again and keeps its values.
    auto& room = Show<Room>(R"({
        "@class": "Room",
        "shelf": {"things": ["/Cup", "/Jug", "/Cup"], "doors": [true, false]},
        "@children": {"Cup": {}, "Jug": {}, "shelf": {"things": ["/Jug"]}}
    })");
    EXPECT_THAT(room.shelf->things, ElementsAre(room.GetSceneObject().FindPath("Jug")));
    EXPECT_THAT(room.shelf->doors, ElementsAre(true, false));
}

TEST_F(ObjectTemplateTest, LimitsTheCountOfAList) {
    // A number in place of a list asks for that many entries. A negative one gives an empty list,
    // and a huge one stops at the scaffold's limit of 3000.
    const std::pair<std::string_view, size_t> cases[] = {{"2", 2}, {"-1", 0}, {"1e30", 3000}};
    for (auto& [count, things] : cases) {
        auto& shelf = Show<Shelf>(R"({"@class": "Shelf", "things": )" + std::string(count) + "}");
        EXPECT_EQ(shelf.things.size(), things) << count;
    }
}

TEST_F(ObjectTemplateTest, NamesTheLineOfASyntaxError) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"{\"a\": 1,\n \"b\" 2}", "test, line 2: syntax error before \"2}\""},
        {"{\"a\": 1\n", "test, line 2: incomplete JSON"},
        {"{\"a\": 1}\n}", "test, line 2: the data has ended before \"}\""},
        {"[1]", "test, line 1: expected { before \"[1]\""},
        {"/{", "test, line 1: syntax error"},
    };
    for (auto& [text, error] : cases) {
        EXPECT_FALSE(ParseDataFile("test", text));
        EXPECT_THAT(TakeErrors(), ElementsAre(std::string(error)));
    }
}

}  // namespace
}  // namespace engine
