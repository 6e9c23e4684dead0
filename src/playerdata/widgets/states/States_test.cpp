/*
 * Checks how widgets turn the player's data into colours, visibility, toggles, buttons, tweens and
 * counts. A test binds a widget to one or more paths, writes values with CacheData or Merge and
 * reads the result right afterwards, so updates must arrive before those calls return. Data and
 * widget state carry over from step to step within a test, so a changed order can change what a
 * step proves.
 */
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/testing/DeliverTables.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/states/GameObjectActiveDataLookup.h"
#include "playerdata/widgets/states/TaskButtonDataLookup.h"
#include "playerdata/widgets/states/UIBoxDataLookup.h"
#include "playerdata/widgets/states/UIButtonDataLookup.h"
#include "playerdata/widgets/states/UIColorSetDataLookup.h"
#include "playerdata/widgets/states/UIGameObjectDataLookup.h"
#include "playerdata/widgets/states/UIToggleLockDataLookup.h"
#include "playerdata/widgets/states/UITweenDataLookup.h"
#include "playerdata/widgets/states/UIWidgetColorCompareDataLookup.h"

namespace game {
namespace {

using testing::ElementsAre;

// Each test gets its own object. Tests use AddTo when the widget must sit on the same object as
// the component that it controls.
class StateWidgetTest : public DataTest {
protected:
    SceneObject& object = SceneObject::Create("object");
};

TEST_F(StateWidgetTest, ColoursByComparingTwoValues) {
    auto& label = object.Add<Label>();
    const Table colours{{"IfSmallerColor", "ff0000"}, {"IfEqualColor", "00ff00"}, {"IfBiggerColor", "0000ff"}};
    auto& widget = AddTo<UIWidgetColorCompareDataLookup>(object, {"a", "b"}, colours);
    EXPECT_EQ(label.GetColour(), Colour::white);
    // The colour tells how a compares with b: 2 against 5 is smaller, so red. The last row mixes a
    // number with a text and needs a numeric comparison, because as texts "10" would sort before
    // "9" and give red.
    const std::pair<std::string_view, Colour> plain[] = {
        {R"({"a": "3", "b": "3"})", Colour::green},
        {R"({"a": "2", "b": "5"})", Colour::red},
        {R"({"a": 10, "b": "9"})", Colour::blue},
    };
    for (const auto& [merged, colour] : plain) {
        Merge(merged);
        EXPECT_EQ(label.GetColour(), colour) << merged;
    }

    widget.IsRandomOrder = true;
    widget.CompareNamePath = "name";
    widget.CompareValuePath = "value";
    // The entry of b is now looked up by name. The first row has no x in b and gives the colour
    // for equality. In the second, x is found behind y, and 3 against 1 is bigger; taking y's 9
    // would give red. In the third, b is a single object instead of a list, and the colour is
    // green although 3 is bigger than 1. The last two rows rely on the a merged by the first.
    const std::pair<std::string_view, Colour> byName[] = {
        {R"({"a": {"name": "x", "value": 3}, "b": [{"name": "y", "value": 1}, 5]})", Colour::green},
        {R"({"b": [{"name": "y", "value": 9}, {"name": "x", "value": 1}]})", Colour::blue},
        {R"({"b": {"name": "x", "value": 1}})", Colour::green},
    };
    for (const auto& [merged, colour] : byName) {
        Merge(merged);
        EXPECT_EQ(label.GetColour(), colour) << merged;
    }
}

TEST_F(StateWidgetTest, ColoursByComparingWithAConstant) {
    auto& label = object.Add<Label>();
    auto& widget = AddTo<UIColorSetDataLookup>(object, {"price"},
                                               {{"ColorLeft", "00ff00"},
                                                {"ColorRight", "ff0000"},
                                                {"isConstLeft", true},
                                                {"ConstLeft", 5},
                                                {"isRemoteRight", true}});
    // The constant 5 is on the left and the price on the right. Only a price of 4 makes the left
    // side bigger and gives green; equality counts as red. Green stands between the two reds so
    // that each row has to change the colour.
    for (const auto& [price, colour] : {std::pair("5", Colour::red), {"4", Colour::green}, {"6", Colour::red}}) {
        data.CacheData("price", price);
        EXPECT_EQ(label.GetColour(), colour) << price;
    }
    // The last price, 6, has left the label red, so green can only come from this call.
    widget.ExternalSetColorValue(7);
    EXPECT_EQ(label.GetColour(), Colour::green);
}

TEST_F(StateWidgetTest, ShowsAndHidesObjects) {
    auto& hint = SceneObject::Create("hint");
    int calls = 0;
    auto& widget = Add<UIGameObjectDataLookup>({"state"}, {{"GameObjectToDisable", &object},
                                                           {"DisableWhenNull", true},
                                                           {"GameObjectToEnableList", List{&hint}},
                                                           {"EnableByValue", true},
                                                           {"EnabledValue", "2"}});
    widget.onCallBack.Add([&] { ++calls; });
    auto& self = Add<GameObjectActiveDataLookup>({"state"}, {{"CompareValue", "2"}}).GetSceneObject();
    // Each row holds the state and then whether object, hint and self are shown. The null row
    // comes after a 2, when all three are visible: it hides the first two, while self keeps its
    // last state.
    const std::tuple<Value, bool, bool, bool> cases[] = {
        {2, true, true, true}, {3, true, false, false}, {2, true, true, true}, {nullptr, false, false, true}};
    for (const auto& [state, isObjectShown, isHintShown, isSelfShown] : cases) {
        data.CacheData("state", state);
        EXPECT_EQ(object.IsActive(), isObjectShown) << state.ToText();
        EXPECT_EQ(hint.IsActive(), isHintShown) << state.ToText();
        EXPECT_EQ(self.IsActive(), isSelfShown) << state.ToText();
    }
    // The callback was added after the widget, so this is one call for each row, the null
    // included.
    EXPECT_EQ(calls, 4);

    // It is also updated while its screen is inactive.
    auto& screen = SceneObject::Create("screen");
    self.SetParent(&screen);
    // This hides the object itself while the screen is still open. The 2 below then has to switch
    // it on while the screen is closed, or it would stay hidden when the screen opens again.
    data.CacheData("state", 3);
    screen.SetActive(false);
    data.CacheData("state", 2);
    screen.SetActive(true);
    EXPECT_TRUE(self.IsActiveInTree());
    widget.EnableByValue = false;
    // The hint is shown by hand so that the check can only pass if the update hides it. The state
    // is already 2, so writing an equal value must update the widget too.
    hint.SetActive(true);
    data.CacheData("state", 2);
    EXPECT_FALSE(hint.IsActive());
}

TEST_F(StateWidgetTest, BindsTogglesInBothDirections) {
    auto& lock = SceneObject::Create("lock");
    auto& text = SceneObject::Create("text").Add<Label>();
    AddTo<UIToggleLockDataLookup>(object, {"hero.locked"}, {{"m_LockT", &lock}, {"m_ButtonText", &text}});
    // The test adds no Toggle, so the widget has to bring its own.
    auto& toggle = *object.Get<Toggle>();
    EXPECT_FALSE(lock.IsActive());
    // The text names what a click would do, not the current state: it offers to lock while
    // unlocked, and to unlock once the value is true.
    EXPECT_EQ(text.GetText(), "锁 定");
    data.CacheData("hero.locked", true);
    EXPECT_TRUE(toggle.GetValue());
    EXPECT_TRUE(lock.IsActive());
    EXPECT_EQ(text.GetText(), "解 锁");
    // Now the other direction: changing the toggle must write the value into the data, and the
    // lock image must follow.
    toggle.SetValue(false);
    EXPECT_EQ(Read("hero.locked"), "false");
    EXPECT_FALSE(lock.IsActive());
}

TEST_F(StateWidgetTest, SwitchesButtons) {
    auto& button = object.Add<Button>();
    auto& widget = AddTo<UIButtonDataLookup>(object, {"a", "b"}, {{"DisableIfAnyDataIsNullOrEmpty", true}});
    EXPECT_FALSE(button.IsClickable());
    // An empty list counts as empty, so a alone isn't enough to enable the button.
    Merge(R"({"a": 1, "b": []})");
    EXPECT_FALSE(button.IsClickable());
    Merge(R"({"b": [1]})");
    EXPECT_TRUE(button.IsClickable());
    widget.IsVipOpenJust = true;
    // The row for level 0 lacks the permission and the row for level 1 has it, so the button must
    // follow the player's level even though a and b are both filled.
    DeliverTables("Vip", R"({"vip": [{"level": 0}, {"level": 1, "is_can_quick_refining": true}]})");
    // The widget isn't bound to vip. Merging b again along with it gives the widget an update in
    // which it can read the new level.
    Merge(R"({"vip": 0, "b": [1]})");
    EXPECT_FALSE(button.IsClickable());
    Merge(R"({"vip": 1, "b": [1]})");
    EXPECT_TRUE(button.IsClickable());
}

TEST_F(StateWidgetTest, NamesTheButtonOfATask) {
    auto& button = object.Add<Button>();
    auto& label = SceneObject::Create("label").Add<Label>();
    // The object is hidden before the widget is added. It must stay hidden while there is no task,
    // and the check at the end shows that the states have made it appear.
    object.SetActive(false);
    Add<TaskButtonDataLookup>({"task"}, {{"TaskBtnTxt", &label}, {"TaskBtn", &button}});
    EXPECT_FALSE(object.IsActive());
    // Each row holds the task's state, the expected text and whether the button can be clicked.
    // The unacceptable task shares its text with the acceptable one and differs only in being
    // disabled.
    const std::tuple<std::string_view, std::string_view, bool> cases[] = {
        {"acceptable", "ID_DIALOG_BUTTON_ACCEPT", true},
        {"finished", "Hand in", true},
        {"unacceptable", "ID_DIALOG_BUTTON_ACCEPT", false},
        {"pending", "ID_TASK_RUNNING", true},
    };
    for (const auto& [state, text, isClickable] : cases) {
        data.CacheData("task", state);
        EXPECT_EQ(label.GetText(), text) << state;
        EXPECT_EQ(button.IsClickable(), isClickable) << state;
    }
    EXPECT_TRUE(object.IsActive());
}

TEST_F(StateWidgetTest, PlaysTweensForAValue) {
    auto& tween = object.Add<TweenAlpha>();
    tween.SetEnabled(false);
    auto& widget = AddTo<UITweenDataLookup>(object, {"result"}, {{"DataComparer", "won"}});
    const auto isPlayedFor = [&](std::string_view result) {
        // Switching the tween off first makes its state afterwards tell whether this very value
        // has started it.
        tween.SetEnabled(false);
        data.CacheData("result", result);
        return tween.IsEnabled();
    };
    EXPECT_FALSE(isPlayedFor("lost"));
    EXPECT_TRUE(isPlayedFor("won"));
    // The same value again doesn't replay the tween, unless AlwayTrigger is set as below.
    EXPECT_FALSE(isPlayedFor("won"));
    widget.AlwayTrigger = true;
    EXPECT_TRUE(isPlayedFor("won"));
}

TEST_F(StateWidgetTest, CountsLists) {
    auto& count = SceneObject::Create("count").Add<Label>();
    auto& boxes = Add<UIBoxDataLookup>({"boxes"}, {{"m_BoxNum", &count}}).GetSceneObject();
    EXPECT_EQ(count.GetText(), "0");
    Merge(R"({"boxes": [1, 2, 3]})");
    // The count isn't refreshed while the object stays active. Only switching it off and on again
    // makes the label show the three boxes.
    EXPECT_EQ(count.GetText(), "0");
    boxes.SetActive(false);
    boxes.SetActive(true);
    EXPECT_EQ(count.GetText(), "3");
}

}  // namespace
}  // namespace game
