/*
 * Plays through dialogs as a player would, with clicks, typing and the Escape key, and checks the
 * texts on screen and the answers that reach the callers. The stack's UICustomDialogue queues what
 * it is asked to show, while a new MessageDialog replaces the one before. Note logs the answers of
 * the first kind as strings; the second kind reports numbers, which the tests collect themselves.
 * Objects are found by name, so renaming a child in a template breaks these tests.
 */
#include "content/texts/Localizer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum eUIDialogueButtons;

class DialogsTest : public ScreenTest {
protected:
    // The tests compare English texts such as "Error" and "OK", so that language is loaded before
    // each of them.
    DialogsTest() { QZ::Localizer::LoadAllFromResources(QZ::Language::English, true); }

    static std::string TextBelow(std::string_view path) { return TestUser::Find(path).GetBelow<Label>()->GetText(); }
    /// The text of the shown dialog.
    static std::string GetBody() { return TextBelow("body"); }
    // Makes a handler that logs its name, the button and the input. The blank before a missing
    // input stays, hence "first Accept " with a blank at the end.
    OnUIDialogueButtonClick Note(std::string name) {
        return [this, name](eUIDialogueButtons button, const UICustomeDialogueOption& option) {
            answers.push_back(name + " " + ToText(button) + " " + option.input.value_or(""));
        };
    }
    void Click(std::string_view path) {
        // Gives a dialog time to appear before the click, and its answer time to take effect
        // afterwards.
        user.Wait(0.6f);
        user.Click(path);
        user.Wait(0.6f);
    }

    std::vector<std::string> answers;
};

TEST_F(DialogsTest, ShowsOneDialogAfterTheOther) {
    UICustomDialogue& dialog = stack.GetDialog();
    // The Ref turns false when the dialog is destroyed, which the plain reference couldn't tell.
    const Ref before = &dialog;
    EXPECT_FALSE(dialog.Visibility()) << "nobody has said anything yet";
    dialog.Error("first", Note("first"));
    dialog.Error("second", Note("second"));
    dialog.Confirm("third", Note("third"));
    // The other two wait, and come up in the order of their calls.
    EXPECT_EQ(GetBody(), "first");
    EXPECT_EQ(TextBelow("header"), "Error");
    // An error offers no Cancel, and clicking an object that isn't there throws.
    EXPECT_THROW(user.Click("Cancel"), std::runtime_error);
    Click("Accept");
    EXPECT_EQ(GetBody(), "second");
    Click("Accept");
    Click("Cancel");
    EXPECT_THAT(answers, ElementsAre("first Accept ", "second Accept ", "third Cancel "));

    EXPECT_FALSE(before) << "it goes when there is nothing more to show";
    // The dialog behind the old reference is gone, so the stack has to be asked for one again.
    stack.GetDialog().Alert("fourth");
    EXPECT_EQ(GetBody(), "fourth");
}

TEST_F(DialogsTest, AnErrorThatIsAlreadyThereIsReadOnce) {
    const Ref dialog = &stack.GetDialog();
    // Four calls leave two dialogs: the later "No" texts add nothing, even the last one, which has
    // "Not now" before it.
    for (const char* text : {"No", "No", "Not now", "No"}) dialog->Error(text);
    Click("Accept");
    EXPECT_EQ(GetBody(), "Not now");
    Click("Accept");
    EXPECT_FALSE(dialog);
}

TEST_F(DialogsTest, AnOptionDecidesWhatButtonsDo) {
    UICustomeDialogueOption option = UICustomeDialogueOption::CustomStyleAlert();
    option.body = "Please update";
    option.accept = "Go";
    // It is onClose that makes a click close the dialog. With onClick alone, two clicks give two
    // answers, and the test must call Close itself.
    option.onClose.Clear();
    option.onClick = Note("click");
    stack.GetDialog().Show(option);
    EXPECT_EQ(TextBelow("Accept"), "Go");
    Click("Accept");
    Click("Accept");
    EXPECT_THAT(answers, ElementsAre("click Accept ", "click Accept ")) << "it stays without onClose";
    stack.GetDialog().Close();
    user.Wait(0.5f);

    // No accept text is set, so the "Go" of the dialog before must not linger on the button.
    stack.GetDialog().Show({.buttons = Accept, .onClose = Note("plain")});
    EXPECT_EQ(TextBelow("Accept"), "OK") << "the template's own";
}

TEST_F(DialogsTest, ADialogCanBeClosedWhenItsCallerIsGone) {
    SceneObject& caller = SceneObject::Create("caller");
    // The handler is bound to the caller, which is destroyed before the answer; the click must
    // still take the dialog away.
    stack.GetDialog().Error("gone", {&caller, [](eUIDialogueButtons, const UICustomeDialogueOption&) {}});
    Destroy(&caller);
    Click("Accept");
    EXPECT_EQ(SceneObject::FindInScene("body"), nullptr);
}

TEST_F(DialogsTest, HandsOverWhatThePlayerHasTyped) {
    stack.GetDialog().Prompt("Your name?", Note("name"));
    user.Wait(0.6f);
    // The typed text reaches the handler as option.input, which Note puts last.
    user.Type("input", "Ann");
    Click("Accept");
    EXPECT_THAT(answers, ElementsAre("name Accept Ann"));
}

TEST_F(DialogsTest, TapsBesideADialogAndTheBackKeyAreNoAnswer) {
    stack.GetDialog().Tips("Please wait");
    stack.GetDialog().Error("later", Note("later"));
    user.Wait(0.6f);
    // Presses near a corner of the screen, beside the dialog, which must stay as it is.
    GetInput().PressFinger(0, {5, 5});
    user.Release();
    EXPECT_EQ(GetBody(), "Please wait");

    // ExitStack(true) also drops the dialogs that wait.
    stack.ExitStack(true);
    user.Wait(0.6f);
    EXPECT_EQ(SceneObject::FindInScene("body"), nullptr);
    // "later" was dropped while waiting, and that must not reach its handler as an answer.
    EXPECT_THAT(answers, IsEmpty());
}

TEST_F(DialogsTest, TheMessageBoxShowsTheNewestMessage) {
    std::vector<int> results;
    const auto note = [&](int result) { results.push_back(result); };
    // Fails if it is ever called: a message that is replaced goes without an answer.
    MessageDialog::Show({.title = "Old", .content = "old", .ok = "OK", .onClose = [](int) { FAIL(); }});
    MessageDialog::Show({.title = "New", .content = "new", .ok = "Yes", .cancel = "No", .onClose = [&](int result) {
                             note(result);
                             // Opens the next message from within the handler of the closing one,
                             // whose end must not take the new one along.
                             MessageDialog::Show({.content = "next", .hideCancelButton = true, .onClose = note});
                         }});
    user.Wait(0.6f);
    EXPECT_EQ(TextBelow("m_Control/Title"), "New");
    EXPECT_EQ(TextBelow("m_Control/Buttons/OK"), "Yes");
    Click("m_Control/Buttons/Cancel");
    EXPECT_EQ(TextBelow("m_Control/Content"), "next");
    EXPECT_THROW(TestUser::Find("m_Control/Title"), std::runtime_error) << "without a text";
    user.Strike(Key::Escape);
    // 1 comes from the click on Cancel, 2 from Escape, although the second message hides its
    // Cancel button.
    EXPECT_THAT(results, ElementsAre(1, 2)) << "the back key is the cross";
    EXPECT_FALSE(ui.IsBlockPanelOn());
    EXPECT_EQ(SceneObject::FindInScene("m_Control"), nullptr);

    MessageDialog::Show({.content = "last"});
    // Takes the message away without any of its buttons; the block panel must go on this path too.
    stack.BackStack();
    EXPECT_FALSE(ui.IsBlockPanelOn()) << "also when others close it";
}

TEST_F(DialogsTest, TheBackKeyOnlyAcceptsWhereThereIsNoOtherWayOut) {
    UICustomDialogue& dialog = stack.GetDialog();
    // The three kinds differ in their way out: Confirm has Cancel, Response has Decline, and Error
    // has nothing but Accept.
    dialog.Confirm("Buy it?", Note("confirm"));
    dialog.Response("Ann invites you", Note("response"));
    dialog.Error("No network", Note("error"));
    for (int i = 0; i < 3; ++i) {
        // The next dialog in the queue needs time to appear before the key can answer it.
        user.Wait(1);
        user.Strike(Key::Escape);
    }
    user.Wait(1);
    EXPECT_THAT(answers, ElementsAre("confirm Cancel ", "response Decline ", "error Accept "));

    std::vector<int> results;
    MessageDialog::Show({.content = "Enter a text first.",
                         .hideCancelButton = true,
                         .hideCloseButton = true,
                         .onClose = [&](int result) { results.push_back(result); }});
    user.Wait(1);
    user.Strike(Key::Escape);
    // With both Cancel and the cross hidden, Escape counts as OK, whose result is 0.
    EXPECT_THAT(results, ElementsAre(0));
}

TEST_F(DialogsTest, AMessageLeavesAnErrorWhereItIs) {
    MessageDialog::Show({.content = "first"});
    stack.GetDialog().Error("no network", Note("error"));
    user.Wait(0.6f);
    // Replaces the first message while the error is open; its OK must close this message and leave
    // the error unanswered.
    MessageDialog::Show({.content = "second", .ok = "OK"});
    Click("m_Control/Buttons/OK");
    EXPECT_EQ(GetBody(), "no network");
    Click("Accept");
    EXPECT_THAT(answers, ElementsAre("error Accept "));
    // Once both kinds are closed, neither the stack nor the block panel may still hold back input.
    EXPECT_FALSE(stack.IsUIBlockingScreen() || ui.IsBlockPanelOn());
}

}  // namespace
}  // namespace game
