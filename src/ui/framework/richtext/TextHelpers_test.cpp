/*
 * Checks two components on live scene objects: an input that cuts its text by width, and a name
 * that follows a hero across the screen. For the name, frames run between a move and its check,
 * because the label is placed in them.
 */
#include "engine/testing/UITest.h"
#include "engine/ui/widgets/Label.h"
#include "ui/framework/richtext/InputWidthLimit.h"
#include "ui/framework/richtext/UIObjectText.h"
#include "ui/framework/widgets/UnitHUD.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using InputWidthLimitTest = UITest;

TEST_F(InputWidthLimitTest, ChineseCharactersCountTwice) {
    auto& label = AddWidget<Label>("name", {0, 0}, {300, 40});
    auto& input = label.GetSceneObject().Add<TextInput>();
    input.label = &label;
    auto& limit = label.GetSceneObject().Add<InputWidthLimit>();
    RunFrames(1);
    const struct {
        int limit;
        std::string typed, kept;
    } cases[] = {{4, "中国a", "中国"}, {4, "ab中国", "ab中"}, {0, "中国中国", "中国中国"}, {5, "a😀b", "a😀"}};
    // Chinese characters count 2 and Latin letters 1, so "ab中" fills a limit of 4. The smiley
    // takes 4: with the a before it that makes 5, and b would be one too many. A limit of 0 cuts
    // nothing.
    for (const auto& example : cases) {
        limit.inputWidthLimit = example.limit;
        input.SetValue(example.typed);
        EXPECT_EQ(input.GetValue(), example.kept);
    }
}

class UIObjectTextTest : public ScreenTest {
protected:
    SceneObject& hero = SceneObject::Create("hero");
};

TEST_F(UIObjectTextTest, ANameFollowsItsHeroOnTheScreen) {
    SceneObject& eye = SceneObject::Create("eye");
    eye.SetTag("MainCamera");
    eye.SetPosition({0, 0, -10});
    eye.Add<Camera>();
    SceneObject& name = SceneObject::Create("name", &hero);
    name.Add<Label>();
    auto& hud = name.Add<UnitHUD>();
    name.Add<UIObjectText>().Init("Ann", Colour::red);
    EXPECT_EQ(name.Get<Label>()->GetText(), "Ann");
    EXPECT_EQ(name.GetParent(), ui.dynamicContainer.Get());
    EXPECT_EQ(hud.target, hero.FindPath("HUDAnchor"));
    RunFrames(1);
    EXPECT_NEAR(name.GetPosition().x, 0, 0.001);
    hero.SetPosition({1, 0, 0});
    RunFrames(1);
    EXPECT_GT(name.GetPosition().x, 0.1);

    // The camera stands at z -10 and sees the origin, so z -20 lies behind it.
    hero.SetPosition({0, 0, -20});
    RunFrames(1);
    EXPECT_FALSE(name.Get<Label>()->IsEnabled()) << "it is behind the camera";
    Ref<SceneObject> text = &name;
    Destroy(&hero);
    // Init took the name out of the hero's children, so it has to go by itself once its target is
    // gone.
    RunFrames(2);
    EXPECT_FALSE(text);
}

}  // namespace
}  // namespace game
