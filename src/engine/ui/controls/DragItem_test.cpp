/*
 * Checks with a simulated finger where a dropped item ends up, what becomes of copies and closed
 * screens, and which movements pick an item up. The fixture provides a DragRoot named hand, a
 * DropContainer named bag and a Gem, whose overrides log start and release in drags before they
 * pass the call on to DragItem.
 */
#include "engine/ui/controls/DragItem.h"

#include "engine/base/Describe.h"
#include "engine/testing/UITest.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Shared by the gem and its copies. It outlives a single test, so the fixture clears it.
std::vector<std::string> drags;

class Gem : public DragItem {
    DESCRIBE(Gem, DragItem)
protected:
    void OnDragDropStart() override {
        drags.push_back(GetName() + " starts");
        Super::OnDragDropStart();
    }
    void OnDragDropRelease(SceneObject* surface) override {
        // Logged first, because the base class may destroy the object.
        drags.push_back(GetName() + " on " + (surface ? surface->GetName() : "nothing"));
        Super::OnDragDropRelease(surface);
    }
};
DESCRIBE_MEMBERS(Gem)

class DragItemTest : public UITest {
protected:
    DragItemTest() {
        drags.clear();
        SceneObject::Create("hand", &root).Add<DragRoot>();
        AddWidget("bag", {0, -300}).GetSceneObject().Add<DropContainer>();
        gem = &AddWidget("gem").GetSceneObject().Add<Gem>();
    }

    // A Ref, so that a test can see it turn null once the gem is destroyed.
    Ref<Gem> gem;
};

TEST_F(DragItemTest, GoesIntoWhatItIsDroppedOnOrBack) {
    user.Press("gem");
    user.MoveBy({50, 60});
    // The gem is pressed at pixel 360, 640, so 50, 60 further on is 410, 700.
    EXPECT_LT(glm::distance(Vec2(gem->GetSceneObject().GetPosition()), Vec2(UIRoot::ToWorld({410, 700}))), 0.001f);
    EXPECT_EQ(gem->GetSceneObject().GetParent()->GetName(), "hand");
    user.Release();
    EXPECT_EQ(gem->GetSceneObject().GetParent(), &root);
    // Dropped on nothing, it returns to its former parent and its exact place.
    EXPECT_EQ(gem->GetSceneObject().GetLocalPosition(), Vec3(0));

    user.DragOnto("gem", "bag");
    EXPECT_EQ(gem->GetSceneObject().GetParent()->GetName(), "bag");
    EXPECT_THAT(drags, ElementsAre("gem starts", "gem on nothing", "gem starts", "gem on bag"));
}

TEST_F(DragItemTest, TheFingerMayTakeACopyAlong) {
    gem->cloneOnDrag = true;
    user.DragOnto("gem", "bag");
    EXPECT_THAT(drags, ElementsAre("gem(Clone) starts", "gem(Clone) on bag"));
    // The bag doesn't keep the copy, as a release with cloneOnDrag ends before containers are
    // looked for.
    EXPECT_EQ(SceneObject::FindInScene("gem(Clone)"), nullptr);
    EXPECT_EQ(gem->GetSceneObject().GetParent(), &root);
    user.Drag("gem", {0, 50});
    // The second copy adds its own start and release to the two entries from before.
    EXPECT_EQ(drags.size(), 4u);
}

TEST_F(DragItemTest, EndsWithTheScreenThatItWasTakenFrom) {
    SceneObject& screen = SceneObject::Create("screen", &root);
    gem->GetSceneObject().SetParent(&screen);
    user.Press("screen/gem");
    user.MoveBy({50, 60});
    // The gem hangs below hand during the drag, so it outlives the screen.
    DestroyNow(&screen);
    EXPECT_TRUE(gem);
    user.Release();
    // With its former parent gone and no container below the finger, the release destroys it.
    EXPECT_FALSE(gem);
}

TEST_F(DragItemTest, OnlyTheRightMovementPicksItUp) {
    struct Case {
        DragRestriction restriction;
        float hold;
        Vec2 way;
        bool isPickedUp;
    };
    for (const auto& [restriction, hold, way, isPickedUp] : {
             // The delay is 1 second by default: PressAndHold refuses a movement of 60 made at
             // once, but after 1.1 seconds it needs no movement.
             Case{DragRestriction::Horizontal, 0, {60, 20}, true},
             Case{DragRestriction::Horizontal, 0, {20, 60}, false},
             Case{DragRestriction::Vertical, 0, {20, 60}, true},
             Case{DragRestriction::PressAndHold, 0, {60, 0}, false},
             Case{DragRestriction::PressAndHold, 1.1f, {0, 0}, true},
         }) {
        SCOPED_TRACE(ToText(restriction));
        gem->restriction = restriction;
        // Drops the entries of the case before, whose release was logged after its check.
        drags.clear();
        user.Press("gem");
        user.Wait(hold);
        if (way != Vec2(0)) user.MoveBy(way);
        EXPECT_EQ(!drags.empty(), isPickedUp);
        user.Release();
    }
}

}  // namespace
}  // namespace engine
