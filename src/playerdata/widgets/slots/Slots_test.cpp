/*
 * Plays clicks, double clicks and drags on a small bag and the slots for worn items, then compares
 * the cached data with what the bag shows. The tests start from "axe sword hat gem - -", where a
 * dash is an empty slot. Waits of 0.4 s let a single click outlast its 0.35 s of doubt, which also
 * matters for drags, since none starts while a click is pending. The last fixture repeats the
 * moves with slots that search for a destination themselves.
 */
#include "playerdata/testing/BagTest.h"
#include "playerdata/widgets/slots/UIBindableItemWithLazyDragDataLookup.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SlotTest : public BagTest {
protected:
    /// Opens the bag and records the interactions with its slots, as "CLICK axe".
    UIListDataLookup& OpenBagAndListen() {
        auto& list = OpenBag<UIBindableItemDataLookup>();
        list.OnItemUserInteraction = [this, &list](auto& slot, const auto& interaction) {
            const auto type = interaction.InteractionType;
            // Each click and drag also brings presses and releases, which would only clutter the
            // expected lists.
            if (type == InteractionTypeValue::PRESS || type == InteractionTypeValue::RELEASE) return;
            done.push_back(ToText(type) + " " + list.GetItemKeyFromDataID(slot.FinalDataID()));
        };
        return list;
    }

    std::vector<std::string> done;
};

TEST_F(SlotTest, TellsClicksFromDoubleClicks) {
    auto& list = OpenBagAndListen();
    user.Click("bag/slots/0");
    // A second click could still follow, so nothing may be reported yet.
    EXPECT_THAT(done, IsEmpty());
    user.Wait(0.4f);
    EXPECT_THAT(done, ElementsAre("CLICK axe"));
    EXPECT_THAT(sounds, ElementsAre("UI/General/ButtonClick"));
    EXPECT_THAT(tooltips, ElementsAre("bag.axe"));

    user.DoubleClick("bag/slots/3");
    user.Wait(0.4f);
    EXPECT_THAT(done, ElementsAre("CLICK axe", "DOUBLE_CLICK gem"));
    // Only a single click plays the sound, so the count stays at one after the double click.
    EXPECT_EQ(sounds.size(), 1u);

    // Without double clicks there is nothing to wait for, and the click is reported in the same
    // step.
    list.Slots()[1]->DoubleClickEnabled = false;
    user.Click("bag/slots/1");
    EXPECT_EQ(done.back(), "CLICK sword");
}

TEST_F(SlotTest, AClickElsewhereTakesThePlaceOfAWaitingOne) {
    OpenBagAndListen();
    user.Click("bag/slots/0");
    user.Click("bag/slots/1");
    user.Wait(0.4f);
    EXPECT_THAT(done, ElementsAre("CLICK sword"));
    // The dropped click on the axe must not be counted any more. If it were, this one would be the
    // second and come out as DOUBLE_CLICK.
    user.Click("bag/slots/0");
    user.Wait(0.4f);
    EXPECT_THAT(done, ElementsAre("CLICK sword", "CLICK axe"));
}

TEST_F(SlotTest, ADoubleClickMovesAnItemThereAndBack) {
    auto& list = OpenBag<UIBindableItemDataLookup>();
    EXPECT_EQ(Shown(list), "axe sword hat gem - -");
    user.DoubleClick("bag/slots/1");
    EXPECT_EQ(Read("worn.hand"), R"("bag.sword")");
    EXPECT_EQ(Shown(list), "axe - hat gem - -");

    // The former weapon takes the place of the new one.
    user.DoubleClick("bag/slots/0");
    EXPECT_EQ(Read("worn.hand"), R"("bag.axe")");
    EXPECT_EQ(Shown(list), "sword - hat gem - -");

    user.DoubleClick("hand");
    EXPECT_EQ(Read("worn.hand"), "missing");
    EXPECT_EQ(Shown(list), "sword axe hat gem - -");

    // No selection slot takes the gem, so a double click leaves it where it is.
    user.DoubleClick("bag/slots/3");
    EXPECT_EQ(Shown(list), "sword axe hat gem - -");
}

TEST_F(SlotTest, ItemsStayWhileClicksMeanSomethingElse) {
    auto& list = OpenBag<UIBindableItemDataLookup>();
    auto& state = GetItemSlotState();
    const std::pair<std::string_view, std::function<void(bool)>> reasons[] = {
        {"switched off for all", [&](bool holds) { state.isDoubleClickEnabled = !holds; }},
        {"a move is under way", [&](bool holds) { state.isInTransition = holds; }},
        {"the input is blocked", [&](bool holds) { GetWidgetHooks().isInputBlocked = [holds] { return holds; }; }},
    };
    // Each reason is lifted before the next one is set, so every refusal has a single cause.
    for (const auto& [reason, set] : reasons) {
        set(true);
        user.DoubleClick("bag/slots/0");
        EXPECT_EQ(Read("worn.hand"), "missing") << reason;
        set(false);
    }
    // With all reasons lifted the same double click works, which shows that nothing else held the
    // item back.
    user.DoubleClick("bag/slots/0");
    EXPECT_EQ(Shown(list), "- sword hat gem - -");
}

TEST_F(SlotTest, TheLoadButtonMovesTheItemOfTheLastTooltip) {
    OpenBag<UIBindableItemDataLookup>();
    for (const char* slot : {"bag/slots/0", "bag/slots/2"}) {
        user.Click(slot);
        user.Wait(0.4f);
    }
    // Both slots have shown a tooltip, but only the hat moves, because the later tooltip took over
    // the button.
    AnswerTooltip(eLoadType::Load);
    EXPECT_EQ(Read("worn"), R"({"head":"bag.hat"})");
    // Slot 2 was cleared by the first answer and has no item left to move.
    AnswerTooltip(eLoadType::Load);
    EXPECT_EQ(Read("worn"), R"({"head":"bag.hat"})");
}

TEST_F(SlotTest, ADragEndsInASlotThatTakesTheItem) {
    auto& list = OpenBagAndListen();
    // The axe isn't valid for the head, so the drag is cancelled and the data stays untouched.
    user.DragOnto("bag/slots/0", "head");
    EXPECT_EQ(Read("worn"), "missing");
    EXPECT_EQ(Shown(list), "axe sword hat gem - -");

    // A locked slot refuses even an item that is valid for it. The same drag succeeds once the
    // lock is off.
    list.SelectionSlots[0]->SetLocked(true);
    user.DragOnto("bag/slots/0", "hand");
    EXPECT_EQ(Read("worn"), "missing");
    list.SelectionSlots[0]->SetLocked(false);
    user.DragOnto("bag/slots/0", "hand");
    EXPECT_EQ(Read("worn.hand"), R"("bag.axe")");
    EXPECT_EQ(Shown(list), "- sword hat gem - -");

    // After 30 the finger is still over the slot, which keeps its item. After 100 it has left the
    // slot, and the axe returns to the bag.
    user.Drag("hand", {0, -30});
    EXPECT_EQ(Read("worn.hand"), R"("bag.axe")");
    user.Drag("hand", {0, -100});
    EXPECT_EQ(Read("worn.hand"), "missing");
    EXPECT_EQ(Shown(list), "axe sword hat gem - -");
    // The end of a drag has to leave neither a current slot nor a copy behind, or the next drag
    // would be refused.
    EXPECT_EQ(GetItemSlotState().CurrentDragging, nullptr);
    EXPECT_THAT(SceneObject::FindInScene("dragged")->GetChildren(), IsEmpty());
}

TEST_F(SlotTest, NewItemsDontTakeThePlaceOfADraggedOne) {
    auto& list = OpenBag<UIBindableItemDataLookup>();
    user.Press("bag/slots/0");
    user.MoveBy({0, -50});
    // Slot 0 only looks empty while the axe is dragged. The bow has to go to slot 4, since the axe
    // may still come back.
    Merge(R"({"bag": {"bow": {"type": "weapon"}}})");
    EXPECT_EQ(Shown(list), "- sword hat gem bow -");
    user.MoveTo("hand");
    user.Release();
    EXPECT_EQ(Read("worn.hand"), R"("bag.axe")");
    EXPECT_EQ(Shown(list), "- sword hat gem bow -");
}

TEST_F(SlotTest, AnItemGoesBackWhenAnotherSelectedOneTakesItsPlace) {
    auto& list = MakeBag<UIBindableItemDataLookup>();
    list.SelectionSlots.push_back(
        &AddSlot<UIBindableItemDataLookup>("otherHand", root, {-100, -400}, "worn.otherHand"));
    list.InspectableSelectionMap.push_back({TypeIs("weapon"), "worn.otherHand"});
    RunFrames(2);
    user.DragOnto("bag/slots/0", "hand");
    user.DragOnto("bag/slots/1", "otherHand");
    // The sword moves from one selection slot to the other, so its old path is cleared and the axe
    // it displaces returns to the bag.
    user.DragOnto("otherHand", "hand");
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.sword"})");
    EXPECT_EQ(Shown(list), "- axe hat gem - -");
}

TEST_F(SlotTest, SomeDragsDontStart) {
    OpenBagAndListen();
    const auto tryDrag = [&](const char* slot) {
        // Starting from an empty record, any entry means that a drag has begun, even if the item
        // was not accepted in the end.
        done.clear();
        user.DragOnto(slot, "hand");
        return !done.empty();
    };
    auto& state = GetItemSlotState();
    EXPECT_FALSE(tryDrag("bag/slots/5")) << "an empty slot";
    state.isDragDropEnabled = false;
    EXPECT_FALSE(tryDrag("bag/slots/3")) << "switched off for all";
    state.isDragDropEnabled = true;
    user.Click("bag/slots/0");
    EXPECT_FALSE(tryDrag("bag/slots/3")) << "a click is waiting";
    user.Wait(0.4f);
    // The gem can't be worn, but its drag may start now that the click on slot 0 is settled.
    EXPECT_TRUE(tryDrag("bag/slots/3"));
}

TEST_F(SlotTest, ASecondFingerLeavesTheDraggedItemAlone) {
    auto& list = OpenBag<UIBindableItemDataLookup>();
    // This press only serves to learn where the sword is on the screen. The wait after it lets the
    // click expire, which would otherwise block the drag below.
    user.Press("bag/slots/1");
    const Vec2 sword = GetInput().GetTouches()[0].position;
    user.Release();
    user.Wait(0.4f);

    user.Press("bag/slots/0");
    user.MoveBy({0, -50});
    GetInput().PressFinger(1, sword);
    // The second finger moves far enough for a drag of its own, in two steps with a frame each. It
    // has to be refused while the axe has a copy under the first finger.
    for (float y : {20.0f, 40.0f}) {
        GetInput().Move(1, sword - Vec2(0, y));
        RunFrames(1);
    }
    user.MoveTo("hand");
    user.Release();
    GetInput().Release(1);
    user.Wait(0.4f);
    EXPECT_EQ(Read("worn.hand"), R"("bag.axe")");
    EXPECT_EQ(Shown(list), "- sword hat gem - -");
}

TEST_F(SlotTest, AScreenThatClosesGivesTheDraggedItemBack) {
    auto& list = OpenBag<UIBindableItemDataLookup>();
    user.Press("bag/slots/0");
    user.MoveBy({0, -50});
    EXPECT_EQ(Shown(list), "- sword hat gem - -");
    // Switching the list off ends the drag, so the release after it finds no dragged slot and must
    // not move anything.
    list.GetSceneObject().SetActive(false);
    user.Release();
    list.GetSceneObject().SetActive(true);
    EXPECT_EQ(Shown(list), "axe sword hat gem - -");
    // A second drag shows that the interrupted one left no state behind that blocks others.
    user.DragOnto("bag/slots/0", "hand");
    EXPECT_EQ(Read("worn.hand"), R"("bag.axe")");
}

class LazySlotTest : public BagTest {
protected:
    using Slot = UIBindableItemWithLazyDragDataLookup;
};

TEST_F(LazySlotTest, AnItemGoesIntoTheNearestSlotThatTakesIt) {
    auto& list = MakeBag<Slot>();
    list.SelectionSlots.push_back(&AddSlot<Slot>("otherHand", root, {-100, -400}, "worn.otherHand"));
    list.InspectableSelectionMap.push_back({TypeIs("weapon"), "worn.otherHand"});
    RunFrames(2);

    // Letting go over the list isn't a choice of a slot, even if one that takes the axe exists.
    user.Drag("bag/slots/0", {110, 0});
    EXPECT_EQ(Read("worn"), "missing") << "still over the list";
    user.Drag("bag/slots/0", {200, -560});
    EXPECT_EQ(Read("worn"), R"({"otherHand":"bag.axe"})");

    auto& sword = dynamic_cast<Slot&>(*list.Slots()[1]);
    // The other hand holds the axe by now. With this flag the sword must pass it over and go to
    // the free hand instead of replacing the axe.
    sword.useEmptySlotOnlyForDragSelection = true;
    user.Drag("bag/slots/1", {0, -660});
    EXPECT_EQ(Read("worn"), R"({"otherHand":"bag.axe","hand":"bag.sword"})");
    EXPECT_TRUE(sword.HasAvailableDragSlot());

    // The slot under the finger doesn't decide where an item lands in the bag: the axe is dropped
    // on slot 4 but appears in slot 1.
    user.DragOnto("otherHand", "bag/slots/4");
    EXPECT_EQ(Read("worn"), R"({"hand":"bag.sword"})");
    EXPECT_EQ(Shown(list), "- axe hat gem - -");
    user.Drag("hand", {0, -150});
    EXPECT_EQ(Read("worn"), R"({"otherHand":"bag.sword"})");

    user.Press("bag/slots/1");
    user.MoveBy({0, -400});
    // The axe is removed from the data during its drag. The release must not write its path into a
    // selection slot.
    Merge(R"({"bag": {"axe": null}})");
    user.Release();
    EXPECT_EQ(Read("worn"), R"({"otherHand":"bag.sword"})") << "it is gone";
    EXPECT_EQ(Shown(list), "- - hat gem - -");

    // The gem has no slot to go to, so it stays in the bag wherever it is dropped.
    user.Drag("bag/slots/3", {0, -400});
    EXPECT_FALSE(dynamic_cast<Slot&>(*list.Slots()[3]).HasAvailableDragSlot());
    EXPECT_EQ(Shown(list), "- - hat gem - -");
}

}  // namespace
}  // namespace game
