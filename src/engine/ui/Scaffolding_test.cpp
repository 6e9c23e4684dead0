#include "engine/assets/Assets.h"
#include "engine/base/Describe.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/User.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/WidgetBounds.h"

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
    EXPECT_EQ(page.hint->GetBelow<Label>()->GetText(), "hint");

    const Bounds all = GetWidgetBounds(page.GetSceneObject());
    EXPECT_TRUE(Approximately(all.centre, Vec3(0)));
    EXPECT_LE(all.Size().x, 720) << "the width of the design";

    const auto widgets = page.GetSceneObject().GetAllBelow<Widget>();
    for (size_t i = 0; i < widgets.size(); ++i) {
        for (size_t j = 0; j < i; ++j) {
            const Bounds a = GetRectangleBounds(*widgets[i], page.GetSceneObject());
            const Bounds b = GetRectangleBounds(*widgets[j], page.GetSceneObject());
            const Vec3 overlap = glm::min(a.Max(), b.Max()) - glm::max(a.Min(), b.Min());
            EXPECT_FALSE(overlap.x > 0.01f && overlap.y > 0.01f) << widgets[i]->ToText() << widgets[j]->ToText();
        }
    }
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
DESCRIBE_MEMBERS(SearchPage, name, onlyFriends, level, OnSearch)

TEST_F(SceneTest, ScaffoldsOfScreensCanBeUsed) {
    auto& root = SceneObject::Create("root");
    root.Add<UIRoot>();
    auto& page = *Clone(*LoadAsset<SceneObject>("SearchPage"), &root).Get<SearchPage>();
    User user;
    user.Type("name", "Ann");
    user.Click("onlyFriends");
    user.Click("level");
    user.Click("OnSearch");
    EXPECT_EQ(page.found, "Ann among friends");
    EXPECT_NEAR(page.level->GetValue(), 0.5f, 0.01f);
}

}  // namespace
}  // namespace engine
