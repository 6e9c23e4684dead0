/*
 * Checks that translated texts reach the right place in labels, inputs and buttons, and that a
 * button's text moves while it is pressed. In these tests a translation is the id with "MS_"
 * before it.
 */
#include "engine/testing/UITest.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "ui/framework/richtext/LumoxUILocalize.h"
#include "ui/framework/richtext/UIButtonText.h"

namespace game {
namespace {

using LocalisedWidgetsTest = UITest;

TEST_F(LocalisedWidgetsTest, ALabelKeepsTheIdThatItShowedAtFirst) {
    auto& label = AddWidget<Label>("label");
    label.SetText("ID_SOME");
    label.GetSceneObject().Add<LumoxUILocalize>();
    RunFrames(1);
    EXPECT_EQ(label.GetText(), "MS_ID_SOME");
    label.GetSceneObject().SetActive(false);
    label.GetSceneObject().SetActive(true);
    // The id was kept as the key at the first start. Reading the label again would translate
    // "MS_ID_SOME" instead.
    EXPECT_EQ(label.GetText(), "MS_ID_SOME");
}

TEST_F(LocalisedWidgetsTest, InputsAndButtonsTakeTheTextAsTheirOwn) {
    auto& label = AddWidget<Label>("input");
    auto& input = label.GetSceneObject().Add<TextInput>();
    // This makes the label the input's placeholder, so the translation becomes the default text
    // and the value stays empty.
    input.label = &label;
    label.GetSceneObject().Add<LumoxUILocalize>().key = "ID_NAME";
    auto& sprite = AddWidget<Sprite>("button");
    auto& button = sprite.GetSceneObject().Add<Button>();
    sprite.GetSceneObject().Add<LumoxUILocalize>().key = "ID_PICTURE";
    RunFrames(1);
    EXPECT_EQ(input.GetDefaultText(), "MS_ID_NAME");
    EXPECT_EQ(input.GetValue(), "");
    EXPECT_EQ(button.GetNormalSprite(), "MS_ID_PICTURE");
    EXPECT_EQ(sprite.GetSpriteName(), "MS_ID_PICTURE");
}

TEST_F(LocalisedWidgetsTest, TheTextOfAButtonMovesWithIt) {
    SceneObject& object = AddWidget<Sprite>("button").GetSceneObject();
    object.SetActive(false);
    SceneObject& text = SceneObject::Create("text", &object);
    text.SetLocalPosition({10, 20, 5});
    auto& button = object.Add<UIButtonText>();
    button.buttonLabel = &text.Add<Label>();
    object.SetActive(true);
    user.Press("button");
    // Pressing moves the text by -2 and -5 and sets its depth to 0; releasing restores all three
    // coordinates.
    EXPECT_EQ(text.GetLocalPosition(), Vec3(8, 15, 0));
    user.Release();
    EXPECT_EQ(text.GetLocalPosition(), Vec3(10, 20, 5));
    button.SetClickable(false);
    user.Press("button");
    EXPECT_EQ(text.GetLocalPosition(), Vec3(10, 20, 5));
}

}  // namespace
}  // namespace game
