/*
 * Plays item moves in a bag with simulated clicks, drags and waiting, and follows the flying
 * pictures until they land. A move empties the source slot at once but writes the worn item only
 * on arrival, so most cases look at the data both in flight and afterwards. Pictures are counted
 * below the object "dragged", and the input hooks are replaced to record how long input is
 * blocked. The waiting times depend on the durations used in FlyItem() and Land().
 */
#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/testing/BagTest.h"
#include "playerdata/widgets/slots/ItemFlight.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookupWithGAMVFX.h"

namespace game {
namespace {

class FlightTest : public BagTest {
protected:
    using Slot = UIBindableItemDataLookupWithGAMVFX;

    // The hooks record instead of blocking: the seconds of the latest block, or 0 once it is
    // lifted.
    FlightTest() {
        auto& hooks = GetWidgetHooks();
        hooks.blockInput = [this](InputBlockReason, float seconds) { blocked = seconds; };
        hooks.unblockInput = [this](InputBlockReason) { blocked = 0; };
    }

    /// What flies or has just arrived.
    size_t CountPictures() const { return TestUser::Find("dragged").GetChildren().size(); }

    float blocked = 0;
};

TEST_F(FlightTest, AnItemIsMovedWhenItHasArrived) {
    auto& list = OpenBag<Slot>();
    user.DoubleClick("bag/slots/0");
    // The axe has left its slot although it isn't worn yet.
    EXPECT_EQ(Shown(list), "- sword hat gem - -");
    EXPECT_EQ(Read("worn"), "missing");
    EXPECT_EQ(CountPictures(), 1u);
    EXPECT_EQ(blocked, 0.6f);
    user.DoubleClick("bag/slots/2");
    EXPECT_EQ(CountPictures(), 1u) << "one move at a time";

    // The flight is over by now. Input was blocked for up to 0.6 seconds, but the arrival lifts
    // the block early.
    user.Wait(0.4f);
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.axe"})");
    EXPECT_EQ(blocked, 0);
    // A landed picture remains for 0.5 seconds so that its effects can end.
    user.Wait(0.6f);
    EXPECT_EQ(CountPictures(), 0u);

    // The two change places.
    user.DoubleClick("bag/slots/1");
    user.Wait(0.4f);
    // The sword took the hand, and the axe went to the slot that the sword had left.
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.sword"})");
    EXPECT_EQ(Shown(list), "- axe hat gem - -");
}

TEST_F(FlightTest, ALongWayBendsToTheRight) {
    OpenBag<Slot>();
    user.DoubleClick("bag/slots/0");
    // The picture is in mid-flight now, where the bend shows.
    user.Wait(0.15f);
    const Vec3 place = TestUser::Find("dragged").GetChildren()[0]->GetPosition();
    EXPECT_LT(place.x, TestUser::Find("hand").GetPosition().x - 0.1f);

    // The first picture has to be gone, or it would still be the child at index 0.
    user.Wait(1);
    user.DoubleClick("hand");
    user.Wait(0.15f);
    // Right is meant along the flight, so the way back bends to the opposite side of the screen.
    EXPECT_GT(TestUser::Find("dragged").GetChildren()[0]->GetPosition().x, place.x + 0.2f);
}

/// A slot of a screen whose items fly below the screen itself, and which opens the tooltip in a way of its own.
class SocketSlot : public UIBindableItemDataLookupWithGAMVFX {
    DESCRIBE(SocketSlot, UIBindableItemDataLookupWithGAMVFX)
public:
    // Replaces the usual tooltip step: the slot only starts to listen for the answer.
    void GotoGemCombine() override { AddLoadListener(); }

protected:
    SceneObject* GetFlightParent() const override { return &TestUser::Find("hand"); }
};
DESCRIBE_MEMBERS(SocketSlot)

TEST_F(FlightTest, SpecialSlotsDecideWhereAndWhyTheirItemsFly) {
    auto& list = OpenBag<SocketSlot>();
    list.Slots()[0]->GemCombineEnabled = true;
    user.Click("bag/slots/0");
    user.Wait(0.4f);
    // The click alone moves nothing. The flight begins with the answer Load, and below "hand"
    // instead of "dragged".
    EXPECT_EQ(TestUser::Find("hand").GetChildren().size(), 0u);
    AnswerTooltip(eLoadType::Load);
    EXPECT_EQ(TestUser::Find("hand").GetChildren().size(), 1u);
    user.Wait(0.4f);
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.axe"})");
}

TEST_F(FlightTest, AScreenThatClosesFinishesItsMoves) {
    auto& list = OpenBag<Slot>();
    user.DoubleClick("bag/slots/0");
    // Closing the screen in flight completes the move at once, without any waiting.
    list.GetSceneObject().SetActive(false);
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.axe"})");
    EXPECT_FALSE(GetItemSlotState().isInTransition);
    // The reopened screen must accept moves again, so neither the transition flag nor the input
    // block may be left behind.
    list.GetSceneObject().SetActive(true);
    user.Wait(1);
    user.DoubleClick("bag/slots/1");
    user.Wait(1);
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.sword"})");
    EXPECT_EQ(blocked, 0);
}

TEST_F(FlightTest, AnItemFindsAnotherPlaceWhenItsOwnIsTaken) {
    auto& list = OpenBag<Slot>();
    user.DoubleClick("bag/slots/0");
    user.Wait(0.4f);
    user.DoubleClick("hand");
    // While the axe flies back to slot 0, the bow takes that slot and the cap the fifth. Only the
    // sixth is free when the axe arrives.
    Merge(R"({"bag": {"bow": {"type": "weapon"}, "cap": {"type": "hat"}}})");
    EXPECT_EQ(Shown(list), "bow sword hat gem cap -");
    user.Wait(0.4f);
    EXPECT_EQ(Shown(list), "bow sword hat gem cap axe");
}

TEST_F(FlightTest, NothingGetsLostThatCameIntoTheSlotMeanwhile) {
    auto& list = OpenBag<Slot>();
    user.DoubleClick("bag/slots/0");
    // The bow enters both the bag and the hand while the axe is on its way there. The axe still
    // takes the hand on arrival, and the bow appears in the list instead of vanishing.
    Merge(R"({"worn": {"hand": "bag.bow"}, "bag": {"bow": {"type": "weapon"}}})");
    user.Wait(0.4f);
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.axe"})");
    EXPECT_EQ(Shown(list), "bow sword hat gem - -");
}

TEST_F(FlightTest, AMoveThatOutlivesTheSessionChangesNothing) {
    Merge(R"({"hero": "mira"})");
    auto& list = MakeBag<Slot>();
    // The target path depends on "hero", which ClearCache() removes in mid-flight. The landing
    // must then write nothing, but still end the transition.
    list.SelectionSlots[0]->dataIDList = {"{hero}.hand"};
    list.InspectableSelectionMap[0].SelectionDataID = "{hero}.hand";
    RunFrames(2);
    user.DoubleClick("bag/slots/0");
    ASSERT_EQ(CountPictures(), 1u);
    data.ClearCache();
    user.Wait(1);
    EXPECT_EQ(Read(""), "{}");
    EXPECT_FALSE(GetItemSlotState().isInTransition);
}

TEST_F(FlightTest, HighlightsWhereADragWouldEnd) {
    auto& list = OpenBag<Slot>();
    // The highlights start hidden, so one that is active was switched on by the drag.
    for (const auto& slot : list.SelectionSlots) {
        auto& highlight = SceneObject::Create("highlight", &slot->GetSceneObject());
        highlight.SetActive(false);
        dynamic_cast<Slot&>(*slot).highlight = &highlight.Add<Sprite>();
    }
    const auto isLit = [](const char* slot) { return TestUser::Find(slot).FindPath("highlight")->IsActive(); };
    user.Press("bag/slots/0");
    user.MoveBy({0, -300});
    // The axe fits the hand only, so the head stays dark.
    EXPECT_TRUE(isLit("hand"));
    EXPECT_FALSE(isLit("head"));
    // The pointer is now 20 from where it began and has left the hand.
    user.MoveBy({0, 280});
    EXPECT_FALSE(isLit("hand"));
    user.Release();
    // 0.2 seconds is the block that FlyItem() sets for a short way.
    EXPECT_EQ(blocked, 0.2f) << "it hops home";
    user.Wait(0.2f);
    EXPECT_EQ(Shown(list), "axe sword hat gem - -");
}

TEST_F(FlightTest, ADraggedItemFloatsOverItsEffect) {
    auto& effect = SceneObject::CreateTemplate("glow");
    effect.Add<ParticleSystem>();
    auto& list = MakeBag<Slot>();
    // The template is changed before the frames run, so the slots made from it have the effect and
    // both children.
    auto& slot = dynamic_cast<Slot&>(*list.ItemTemplates.AA);
    slot.backgroundVFXPrefab = &effect;
    SceneObject::Create("icon", &slot.GetSceneObject()).Add<Sprite>();
    SceneObject::Create("hidden", &slot.GetSceneObject()).SetActive(false);
    std::vector<std::string> floating;
    GetWidgetHooks().startFloating = [&](SceneObject& object) { floating.push_back(object.GetName()); };
    RunFrames(2);
    // An effect takes its order from the panel of the drag container when it is spawned, so this
    // must be set before the drag.
    TestUser::Find("dragged").Get<Panel>()->sortingOrder = 7;

    user.Press("bag/slots/0");
    user.MoveBy({0, -300});
    const SceneObject& copy = TestUser::Find("dragged/0(Clone)");
    EXPECT_THAT(floating, testing::ElementsAre("FloatingContainer"));
    // The icon moves into the floating container together with the effect, while the inactive
    // child stays directly below the copy.
    EXPECT_TRUE(copy.FindPath("FloatingContainer/icon"));
    EXPECT_TRUE(copy.FindPath("hidden"));
    EXPECT_EQ(copy.FindPath("FloatingContainer/glow(Clone)")->Get<ParticleRenderer>()->sortingOrder, 7);
    user.Release();
    EXPECT_EQ(CountPictures(), 1u);
    user.Wait(1);
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.axe"})");
}

TEST_F(FlightTest, WhatHasArrivedStaysUntilTheServerAnswers) {
    OpenBag<Slot>();
    SetNeedPendingDestroy(true);
    user.DoubleClick("bag/slots/0");
    // This is well beyond the 0.5 seconds after which a landed picture usually goes.
    user.Wait(2);
    EXPECT_EQ(CountPictures(), 1u);
    SetNeedPendingDestroy(false);
    // Ending the wait removes the picture after another 0.2 seconds.
    user.Wait(0.3f);
    EXPECT_EQ(CountPictures(), 0u);
}

}  // namespace
}  // namespace game
