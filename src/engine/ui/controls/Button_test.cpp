/*
 * Checks the look and the clicks of a Button and the rules of a Toggle group with a simulated
 * user. Add puts the control on a Sprite of its own, so the tests read the state from that sprite
 * and the reports from the handlers.
 */
#include "engine/ui/controls/Button.h"

#include "engine/testing/UITest.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/Sprite.h"

namespace engine {
namespace {

using testing::ElementsAre;

class ButtonTest : public UITest {
protected:
    template <class Control>
    Control& Add(const char* name, int x = 0) {
        auto& sprite = AddWidget<Sprite>(name, {x, 0});
        // Named before the control is added, so that a Button finds it as its look at rest.
        sprite.SetSpriteName("Up");
        return sprite.GetSceneObject().Add<Control>();
    }
};

TEST_F(ButtonTest, ShowsItsStateAndSwallowsClicksThatItDoesNotTake) {
    int clicks = 0;
    auto& button = Add<Button>("buy");
    button.pressedSprite = "Down";
    // Counts a click only if Current gives this very button while the handler runs.
    button.onClick.Add([&] { clicks += Button::Current() == &button; });
    auto& sprite = *button.GetSceneObject().Get<Sprite>();

    user.Press("buy");
    EXPECT_EQ(sprite.GetSpriteName(), "Down");
    EXPECT_NE(sprite.GetColour(), Colour::white);
    user.Release();
    EXPECT_EQ(sprite.GetSpriteName(), "Up");
    EXPECT_EQ(sprite.GetColour(), Colour::white);
    EXPECT_EQ(clicks, 1);

    // The alpha set here must survive the change of state, as ShowColour replaces only red, green
    // and blue.
    sprite.SetAlpha(0.5f);
    button.SetClickable(false);
    EXPECT_TRUE(sprite.IsGrey());
    EXPECT_EQ(sprite.GetAlpha(), 0.5f);
    user.Click("buy");
    EXPECT_EQ(clicks, 1);

    // A copy of the grey button knows how it looks at rest.
    auto& copy = *Clone(button.GetSceneObject(), &root).Get<Button>();
    copy.SetClickable(true);
    // White again, although the copy was made from a grey sprite; the alpha of 0.5 came along.
    EXPECT_EQ(copy.target->GetColour(), (Colour{1, 1, 1, 0.5f}));

    // Without a target Show does nothing, so the sprite stays grey though the button is clickable
    // again.
    button.target = nullptr;
    button.SetClickable(true);
    EXPECT_TRUE(sprite.IsGrey());
}

TEST_F(ButtonTest, OneToggleOfAGroupIsOn) {
    std::vector<std::string> changes;
    for (const char* name : {"all", "fire", "water"}) {
        // The number of changes so far is 0, 1 and 3, which puts the toggles at -110, 0 and 220,
        // clear of each other.
        auto& toggle = Add<Toggle>(name, 110 * int(changes.size()) - 110);
        toggle.group = 4;
        toggle.onChange.Add(
            [&] { changes.push_back(Toggle::Current()->GetName() + (Toggle::Current()->GetValue() ? "+" : "-")); });
        user.Click(name);
        EXPECT_EQ(Toggle::GetActive(4), &toggle);
    }
    EXPECT_THAT(changes, ElementsAre("all+", "all-", "fire+", "fire-", "water+"));

    changes.clear();
    auto& water = *Toggle::GetActive(4);
    // A click on the active toggle leaves it on until canBeNone allows an empty group.
    user.Click("water");
    EXPECT_TRUE(water.GetValue());
    water.canBeNone = true;
    user.Click("water");
    EXPECT_EQ(Toggle::GetActive(4), nullptr);
    // With false as second argument the change isn't reported, so the list below still ends with
    // the click.
    water.SetValue(true, false);
    EXPECT_THAT(changes, ElementsAre("water-"));
}

}  // namespace
}  // namespace engine
