/*
 * Drives inputs with simulated keys, typing and pointer, and checks the value, the caret and the
 * label. The fixture makes one single-line input and logs its changes and submits in one list, so
 * tests can compare the order and number of handler calls. Inputs that a test adds itself are not
 * logged.
 */
#include "engine/ui/controls/TextInput.h"

#include "engine/device/Settings.h"
#include "engine/testing/UITest.h"
#include "engine/ui/controls/TextMark.h"
#include "engine/ui/events/KeyNavigation.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Label.h"

namespace engine {
namespace {

using testing::ElementsAre;

class TextInputTest : public UITest {
protected:
    TextInputTest() {
        input = &Add("name", 0);
        input->onChange.Add([this] { changes.push_back(input->GetValue()); });
        input->onSubmit.Add([this] { changes.push_back("submitted"); });
    }

    TextInput& Add(const char* name, int y) {
        auto& label = AddWidget<Label>(name, {0, y}, {300, 40});
        label.SetMaxLineCount(1);
        // Becomes the placeholder when the input initialises.
        label.SetText("Your name");
        auto& made = label.GetSceneObject().Add<TextInput>();
        // Without a label, Initialise does nothing.
        made.label = &label;
        return made;
    }

    Ref<TextInput> input;
    std::vector<std::string> changes;
};

TEST_F(TextInputTest, TextArrivesThoughTheSameSlowFrameBringsAPressElsewhere) {
    user.Type("name", "Ann");
    // The text and the press that deselects the input are queued together; the text has to be
    // taken first.
    GetInput().Type("a");
    GetInput().PressMouse({1, 1});
    GetInput().Release(Input::kMouse);
    RunFrames(4);
    EXPECT_EQ(input->GetValue(), "Anna");
    EXPECT_FALSE(input->IsSelected());
}

TEST_F(TextInputTest, RulesDecideWhatMayBeTyped) {
    struct Case {
        Validation rule;
        const char* typed;
        const char* value;
    };
    // Invalid units are dropped one by one and the rest goes on: in "1.2.3" only the second point
    // falls out, which leaves "1.23".
    for (const auto& [rule, typed, value] : {
             Case{Validation::None, "a-1 \n", "a-1 "},
             Case{Validation::Integer, "1-2", "12"},
             Case{Validation::Integer, "--1", "-1"},
             Case{Validation::Float, "1.2.3", "1.23"},
             Case{Validation::Alphanumeric, "a_B 9", "aB9"},
             Case{Validation::Username, "Ab_C9", "abc9"},
             Case{Validation::Name, "john  o'ne'il", "John O'neil"},
             Case{Validation::Filename, "a:b/c*d", "abcd"},
         }) {
        SCOPED_TRACE(typed);
        input->validation = rule;
        user.Type("name", typed);
        EXPECT_EQ(input->GetValue(), value);
        // Deselects and empties the input, so that no case builds on the text of the one before.
        input->SetSelected(false);
        input->SetValue("");
    }
}

TEST_F(TextInputTest, ShowsAPlaceholderUntilThereIsText) {
    RunFrame(0.1f);
    EXPECT_EQ(input->label->GetText(), "Your name");
    user.Click("name");
    EXPECT_EQ(input->label->GetText(), "");
    user.Type("Ann");
    // Escape gives up the keys but keeps the text.
    user.Strike(Key::Escape);
    EXPECT_FALSE(input->IsSelected());
    EXPECT_EQ(input->label->GetText(), "Ann");
    user.Click("name");
    // Goes through OnDisabled, which deselects; becoming active again doesn't select it.
    input->GetSceneObject().SetActive(false);
    input->GetSceneObject().SetActive(true);
    EXPECT_FALSE(input->IsSelected()) << "a hidden input lets go of the keys";
    input->inputType = InputType::Password;
    input->SetValue("Anna");
    EXPECT_EQ(input->label->GetText(), "****");
    input->SetValue("");
    input->SetDefaultText("Nobody");
    EXPECT_EQ(input->label->GetText(), "Nobody");
    // "Ann" is one entry, not three, as text typed together is inserted at once. Changing the
    // placeholder adds none.
    EXPECT_THAT(changes, ElementsAre("Ann", "Anna", ""));
}

// Carets count UTF-16 units, and the emoji takes two: "ab😀c" has 5, so an x at the end leaves the
// caret at 6. Backspace after the emoji removes both units, from 4 to 2, and the x then moves the
// caret to 3.
TEST_F(TextInputTest, KeysEditAtTheCaret) {
    struct Case {
        std::vector<Key> keys;
        const char* value;
        int caret;
    };
    for (const auto& [keys, value, caret] : {
             Case{{}, "x", 1},  // all was selected
             Case{{Key::End}, "ab😀cx", 6},
             Case{{Key::Home}, "xab😀c", 1},
             Case{{Key::End, Key::Left, Key::Left}, "abx😀c", 3},
             Case{{Key::End, Key::Left, Key::Backspace}, "abxc", 3},
             Case{{Key::Home, Key::Right, Key::Delete}, "ax😀c", 2},
         }) {
        SCOPED_TRACE(value);
        input->SetValue("ab😀c");
        user.Click("name");
        for (const Key key : keys) user.Strike(key);
        user.Type("x");
        EXPECT_EQ(input->GetValue(), value);
        EXPECT_EQ(input->GetSelectionEnd(), caret);
        input->SetSelected(false);
    }
}

TEST_F(TextInputTest, InATextOfSeveralLinesKeysKeepToTheLines) {
    input->label->SetMaxLineCount(0);
    input->SetValue("abc\ndef\nghi");
    user.Click("name");
    // Gives Begin time to select the whole text, which could otherwise replace the selection set
    // below.
    user.Wait(0.1f);
    // The lines begin at 0, 4 and 8. From 6, in column 2, Up gives 2 and Down 6 again; Home and
    // End give 4 and 7, and Down from column 3 gives 11.
    const std::pair<Key, int> moves[] = {{Key::Up, 2}, {Key::Down, 6}, {Key::Home, 4}, {Key::End, 7}, {Key::Down, 11}};
    input->SetSelection(6, 6);
    for (const auto& [key, position] : moves) {
        user.Strike(key);
        EXPECT_EQ(input->GetSelectionEnd(), position) << ToText(key);
    }
}

TEST_F(TextInputTest, TheFingerPlacesTheCaretAndSelects) {
    input->SetValue("a long line of text");
    user.Click("name");
    user.Wait(0.1f);
    user.Press("name");
    const int middle = input->GetSelectionEnd();
    EXPECT_GT(middle, 5);
    EXPECT_LT(middle, 15);
    // Half of the label's width of 300, so the pointer goes from the middle to the left edge.
    user.MoveBy({-150, 0});
    user.Release();
    EXPECT_EQ(input->GetSelectionEnd(), 0);
    EXPECT_EQ(input->GetSelectionStart(), middle);
    auto* highlight = input->GetSceneObject().FindPath("Input Highlight")->Get<TextMark>();
    EXPECT_FALSE(highlight->IsEmpty());
}

TEST_F(TextInputTest, TakesNoMoreThanItsLimit) {
    input->characterLimit = 5;
    user.Type("name", "abcdef");
    EXPECT_EQ(input->GetValue(), "abcde");
    // The caret is now at 4, and the "e" to its right counts as reserved: 4 + 1 reaches the limit,
    // so the x is refused.
    user.Strike(Key::Left);
    user.Type("x");
    EXPECT_EQ(input->GetValue(), "abcde");
    // No character is cut in two, nor loses the signs above it.
    input->SetValue("abcd😀");
    EXPECT_EQ(input->GetValue(), "abcd");
    input->SetValue("");
    // The last character is a letter with two signs, three units in all. Only two would fit after
    // "abc", so the whole character goes.
    user.Type("name", "abcที่");
    EXPECT_EQ(input->GetValue(), "abc");
}

TEST_F(TextInputTest, ReturnSubmitsOrBeginsALine) {
    user.Type("name", "a");
    user.Strike(Key::Return);
    input->label->SetMaxLineCount(0);
    // With several lines and the default setting, Return adds a line break, which is logged as a
    // change and not as a submit.
    user.Strike(Key::Return);
    input->onReturnKey = ReturnKey::Submit;
    // The same key now submits and leaves the value as it is.
    user.Strike(Key::Return);
    EXPECT_THAT(changes, ElementsAre("a", "submitted", "a\n", "submitted"));
}

TEST_F(TextInputTest, UnfinishedTextIsShownButNoValueYet) {
    user.Type("name", "a");
    GetInput().Compose("ni");
    RunFrame(0.1f);
    EXPECT_EQ(input->label->GetText(), "ani");
    user.Type("你");
    EXPECT_EQ(input->GetValue(), "a你");
    EXPECT_EQ(input->label->GetText(), "a你");
    // There is no "ani" in the log, because a composition is drawn without passing through Take.
    EXPECT_THAT(changes, ElementsAre("a", "a你"));
}

TEST_F(TextInputTest, TabMovesOn) {
    auto& next = Add("mail", -60);
    // Tab itself only deselects in TextInput; this link names the input that comes next.
    input->GetSceneObject().Add<KeyNavigation>().down = &next.GetSceneObject();
    user.Type("name", "a");
    user.Strike(Key::Tab);
    user.Type("b");
    EXPECT_EQ(input->GetValue(), "a");
    EXPECT_EQ(next.GetValue(), "b");
    // The second input has no such link, so nothing is selected afterwards.
    user.Strike(Key::Tab);
    EXPECT_EQ(UIEvents::Selected(), nullptr);
}

TEST_F(TextInputTest, KeepsItsValueInTheSettings) {
    input->savedAs = "player name";
    RunFrame(0.1f);
    // Saved at once, as the input isn't selected.
    input->SetValue("Ann");
    auto& other = Add("other", 100);
    other.savedAs = "player name";
    // The second input starts in this frame and loads the value saved by the first.
    RunFrame(0.1f);
    EXPECT_EQ(other.GetValue(), "Ann");
    input->SetValue("");
    EXPECT_FALSE(GetSettings().Has("player name"));
}

TEST_F(TextInputTest, ALongLineScrollsWithTheCaret) {
    input->label->SetOverflow(Overflow::ClampContent);
    const std::string text = "a line that is much longer than the label in which it has to be shown";
    user.Type("name", text);
    const std::string shown = input->label->GetText();
    EXPECT_LT(shown.size(), text.size());
    // The caret is at the end after typing, so the label holds only the tail that fits.
    EXPECT_TRUE(text.ends_with(shown));
    user.Strike(Key::Home);
    // From position 0 the label gets the whole text again, though it can't show all of it.
    EXPECT_EQ(input->label->GetText(), text);
}

}  // namespace
}  // namespace engine
