/*
 * Tests two widgets in scenes built by hand. The carousel gets a scroll view, a grid and a panel
 * template, makes a panel for each model, and is then centred and dragged while the panels' scales
 * and the current panel are compared. The sliding tab is toggled twice and has to arrive exactly
 * at its end position and back. Both move over time, so the tests run frames with a fixed step
 * before they look.
 */
#include "engine/base/Describe.h"
#include "engine/testing/UITest.h"
#include "ui/framework/lists/UICarousel.h"
#include "ui/framework/lists/UISlidingTab.h"

namespace game {
namespace {

struct HeroModel : CarouselPanelModel {
    explicit HeroModel(std::string name) : name(std::move(name)) {}
    std::string name;
};

class HeroPanel : public Component, public ICarouselPanel {
    DESCRIBE(HeroPanel, Component)
public:
    std::string name;
    // The cast is unchecked, so the carousel may be given nothing but HeroModel objects here.
    void SetData(const std::shared_ptr<CarouselPanelModel>& data) override {
        name = static_cast<HeroModel&>(*data).name;
    }
};
DESCRIBE_MEMBERS(HeroPanel)

class CarouselTest : public UITest {
protected:
    CarouselTest() {
        SceneObject& view = SceneObject::Create("view", &root);
        carousel.scrollView = &view.Add<ScrollView>();
        carousel.scrollView->movement = Movement::Horizontal;
        carousel.scrollView->GetPanel().SetClipping(Clipping::SoftClip);
        carousel.scrollView->GetPanel().SetBaseClipRegion({{0, 0}, {600, 400}});
        SceneObject& list = SceneObject::Create("list", &view);
        carousel.grid = &list.Add<Grid>();
        carousel.centerOnChild = &list.Add<CenterOnChild>();
        carousel.noncurrentPanelsScale = 0.8f;
        SceneObject& panel = AddWidget("panel", {0, 0}, {200, 200}).GetSceneObject();
        panel.Add<HeroPanel>();
        // The template itself stays inactive; the test works with the panels that AddPanel
        // returns.
        panel.SetActive(false);
        carousel.panelTemplate = &panel;
    }

    // Initialised before the constructor's body runs, which can therefore fill in its members.
    UICarousel& carousel = SceneObject::Create("carousel", &root).Add<UICarousel>();
};

TEST_F(CarouselTest, ThePanelInTheMiddleIsTheLargest) {
    std::string centered;
    carousel.onCenter = [&](ICarouselPanel& panel) { centered = dynamic_cast<HeroPanel&>(panel).name; };
    EXPECT_EQ(carousel.GetCurrentPanel(), nullptr);
    std::vector<SceneObject*> panels;
    for (const char* name : {"a", "b", "c", "d"})
        panels.push_back(&carousel.AddPanel(std::make_shared<HeroModel>(name)));
    RunFrames(1);

    carousel.centerOnChild->CenterOn(*panels[2]);
    RunFrames(60, 0.05f);
    EXPECT_EQ(centered, "c");
    EXPECT_EQ(dynamic_cast<HeroPanel*>(carousel.GetCurrentPanel())->name, "c");
    EXPECT_NEAR(panels[2]->GetLocalScale().x, 1, 0.01);
    EXPECT_NEAR(panels[1]->GetLocalScale().x, 0.8, 0.01);
    // Half a step away from the centre, panel b is halfway between the two scales: 0.8 + 0.2 / 2 =
    // 0.9.
    carousel.scrollView->MoveRelative({100, 0, 0});
    RunFrames(1);
    EXPECT_NEAR(panels[1]->GetLocalScale().x, 0.9, 0.01);
    // Far beyond the end, the last panel is the current one, and that without another frame.
    carousel.scrollView->MoveRelative({-5000, 0, 0});
    EXPECT_EQ(dynamic_cast<HeroPanel*>(carousel.GetCurrentPanel())->name, "d");
}

using UISlidingTabTest = UITest;

TEST_F(UISlidingTabTest, OpensAndCloses) {
    SceneObject& object = SceneObject::Create("tab", &root);
    auto& tab = object.Add<UISlidingTab>();
    tab.endPosition = {100, 20};
    tab.arrow = &SceneObject::Create("arrow", &object);
    int ended = 0;
    tab.onSlideEnded = [&] { ++ended; };

    tab.Toggle();
    RunFrames(10, 0.05f);
    EXPECT_TRUE(tab.IsOpened());
    EXPECT_EQ(object.GetLocalPosition(), Vec3(100, 20, 0));
    EXPECT_EQ(tab.arrow->GetLocalScale().x, -1);
    tab.Toggle();
    RunFrames(4, 0.05f);
    EXPECT_EQ(object.GetLocalPosition(), Vec3(0));
    EXPECT_EQ(tab.arrow->GetLocalScale().x, 1);
    // Once for opening and once for closing.
    EXPECT_EQ(ended, 2);
}

}  // namespace
}  // namespace game
