/*
 * Checks the label, copy and parsing helpers on a small scene, with exact positions and colours as
 * the expected results.
 */
#include "ui/common/util/ZVUIUtil.h"

#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/Label.h"

namespace game {
namespace {

using testing::ElementsAre;

class ZVUIUtilTest : public engine::SceneTest {
protected:
    SceneObject& parent = SceneObject::Create("parent");
    // The label has a parent because copies made beside it are placed under that same parent.
    Label& label = SceneObject::Create("label", &parent).Add<Label>();
};

TEST_F(ZVUIUtilTest, WritesTextsOnAllLabelsOfAGroup) {
    Label& below = SceneObject::Create("below", &label.GetSceneObject()).Add<Label>();
    Label& deeper = SceneObject::Create("deeper", &below.GetSceneObject()).Add<Label>();
    label.SetAlignment(Alignment::Right);
    ZVUIUtil::SetText(&label, "all", true);
    EXPECT_EQ(label.GetText() + below.GetText() + deeper.GetText(), "allallall");
    EXPECT_EQ(deeper.GetAlignment(), Alignment::Right);
    ZVUIUtil::SetSelfAndChildText(&label, "two");
    // Only the label and its direct child are rewritten; the deeper label keeps the text from the
    // call before.
    EXPECT_EQ(label.GetText() + below.GetText() + deeper.GetText(), "twotwoall");
    // A null label must be ignored without a crash.
    ZVUIUtil::SetText(nullptr, "none");
}

TEST_F(ZVUIUtilTest, GivesALabelOneShadow) {
    label.SetFontSize(20);
    label.SetDepth(5);
    ZVUIUtil::AddBlackOutLineToLabel(label, "first");
    ZVUIUtil::AddBlackOutLineToLabel(label, "second");
    // The second call must find the first shadow and rewrite it, not add another.
    ASSERT_EQ(label.GetSceneObject().GetChildren().size(), 1);
    const SceneObject& below = *label.GetSceneObject().GetChildren()[0];
    const Label& shadow = *below.Get<Label>();
    EXPECT_EQ(shadow.GetText(), "second");
    EXPECT_EQ(shadow.GetDepth(), 4);
    EXPECT_EQ(shadow.GetColour(), Colour::black);
    // A tenth of the font size, downwards: 20 * -0.1 = -2.
    EXPECT_EQ(below.GetLocalPosition(), Vec3(0, -2, 0));
}

TEST_F(ZVUIUtilTest, ShowsAsManyCopiesAsWanted) {
    label.GetSceneObject().SetLocalPosition({50, 0, 0});
    std::vector<Ref<Label>> list{&label, &SceneObject::Create("second", &parent).Add<Label>()};
    // Two items exist, so copies are made for indices 2 to 4. Each is placed from the template's x
    // of 50, which puts the last at 50 + 4 * 100 = 450.
    ZVUIUtil::SetNumTemplate(label, list, 5, 100);
    ASSERT_EQ(list.size(), 5);
    EXPECT_EQ(list[4]->GetSceneObject().GetLocalPosition(), Vec3(450, 0, 0));
    // A smaller number hides the surplus items but keeps them in the list for later use.
    ZVUIUtil::SetNumTemplate(label, list, 1, 100);
    std::vector<bool> shown;
    for (auto& item : list) shown.push_back(item->GetSceneObject().IsActive());
    EXPECT_THAT(shown, ElementsAre(true, false, false, false, false));
}

TEST_F(ZVUIUtilTest, ReadsColoursAndNumbers) {
    EXPECT_EQ(ZVUIUtil::GetColorByHexadecimal("FF000080"), (Colour{1, 0, 0, 128 / 255.f}));
    // Two digits fill only the alpha, so the colour is black and opaque.
    EXPECT_EQ(ZVUIUtil::GetColorByHexadecimal("FF"), Colour::black);
    EXPECT_EQ(ZVUIUtil::HexToColor("2F8FF2"), (Colour{47 / 255.f, 143 / 255.f, 242 / 255.f, 1}));
    const std::vector<std::string> texts{"1", "2.5", "-3"};
    // Three texts fill the first three places, and the other five stay 0.
    EXPECT_THAT(ZVUIUtil::ToFloat(texts), ElementsAre(1, 2.5f, -3, 0, 0, 0, 0, 0));
    EXPECT_THAT(ZVUIUtil::ToInt(std::vector<std::string>{"7", "-8"}), ElementsAre(7, -8));
}

}  // namespace
}  // namespace game
