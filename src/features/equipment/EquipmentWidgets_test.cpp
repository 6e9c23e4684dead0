/*
 * Checks the widgets for enchanting, gems and refining against small pieces of player data. The
 * tests feed a widget through merged JSON, cached values or direct calls, then compare what it
 * wrote back to the data, what it shows or which messages it asked for. Behaviour that depends on
 * time is driven by RunFrames, with frame counts and steps chosen to land just before or after the
 * moment in question.
 */
#include "features/equipment/enchant/LuckstoneWidgets.h"
#include "features/equipment/gems/SocketWidgets.h"
#include "features/equipment/gems/UICombineController.h"
#include "features/equipment/refine/RefinementViewHandlers.h"
#include "features/equipment/refine/UIForgeController.h"
#include "features/equipment/tooltips/EquipmentTooltipLines.h"
#include "gamedata/Messages.h"
#include "playerdata/testing/DataTest.h"
#include "playerdata/widgets/UIServerRequest.h"

namespace game {
namespace {

/// Tests for widgets of the equipment screens, most of which no layout uses yet.
class EquipmentWidgetTest : public DataTest {
protected:
    /// Creates a component, with an object for each of its references.
    template <class T>
    static T& Build() {
        // The asset is looked up by the class name, so T needs one of that name with the component
        // on its root. The test works on a clone and leaves the loaded asset as it is.
        T& widget = *Clone(*LoadAsset<SceneObject>(std::string(T::StaticClass().name))).template Get<T>();
        RunFrames(1);
        return widget;
    }
};

TEST_F(EquipmentWidgetTest, LocksAreListedAndPaidEach) {
    Merge(R"({"price": 20})");
    Add<RefinementViewLocksDataHandler>({"flags", "locked"});
    Add<RefinementViewLocksCostDataLookup>(
        {"total", "price", "flags[0]", "flags[1]", "flags[2]", "flags[3]", "flags[4]"});
    // The flags arrive after the widgets were added, so the results must come from an update.
    // Flags 1, 3 and 4 are true, and three locks at 20 each cost 60.
    Merge(R"({"flags": [false, true, false, true, true]})");
    RunFrames(1);
    EXPECT_EQ(Read("locked"), "[1,3,4]");
    EXPECT_EQ(Read("total"), "60");
}

TEST_F(EquipmentWidgetTest, OnlyTheChosenCrystalsCount) {
    Merge(
        R"({"crystal": "7", "inventory": {"1": {"economy_id": "7", "num": "3"}, "2": {"economy_id": "8", "num": "9"}, "3": {"economy_id": "7", "num": "4"}}})");
    Add<RefinementViewSelectedCrystalsBalanceHandler>({"piece", "crystal", "inventory", "count"});
    // The crystal and the inventory are known, but no piece is chosen yet, so the sum must not
    // appear.
    EXPECT_NE(Read("count"), "7");
    Merge(R"({"piece": "inventory.63"})");
    // Entries "1" and "3" have the chosen economy_id and add up to 3 + 4 = 7. The 9 of entry "2"
    // belong to another crystal.
    EXPECT_EQ(Read("count"), "7");
}

TEST_F(EquipmentWidgetTest, AStatIsAShareOfAnother) {
    Merge(R"({"percent": 30, "stat": 250, "small": 3})");
    const auto show = [&](const char* stat, const char* text) {
        return std::string(
            Add<EquipmentRefineAForgeStatsShow>({"percent", stat}, {{"TextTemplate", text}}).LabelText());
    };
    // 30 percent of 250 is 75, which fills both places of the template. An empty template shows
    // the bare number.
    EXPECT_EQ(show("stat", "+{0} ({1})"), "+75 (75)");
    EXPECT_EQ(show("stat", ""), "75");
    // 30 percent of 3 is 0.9, so this shows that the fraction is cut off and not rounded. A
    // missing stat counts as 0.
    EXPECT_EQ(show("small", ""), "0");
    EXPECT_EQ(show("nothing", ""), "0");
}

TEST_F(EquipmentWidgetTest, GroupsShowWhileAnyOrAllPathsHaveAValue) {
    auto& any = Build<CombineButtonController>();
    auto& all = Build<UICombineBGStateDataLookup>();
    // Both widgets get the same two paths, so a difference in the results can only come from their
    // rules: one value is enough for the first, the second needs both.
    for (DataLookup* widget : {static_cast<DataLookup*>(&any), static_cast<DataLookup*>(&all)}) {
        widget->RegisterDataID("a");
        widget->RegisterDataID("b");
    }
    const auto areShown = [&] {
        RunFrames(1);
        EXPECT_NE(any.m_EnableList[0]->IsActive(), any.m_DisableList[0]->IsActive());
        return std::pair(any.m_EnableList[0]->IsActive(), all.m_EnableList[0]->IsActive());
    };
    Merge(R"({"a": "x"})");
    EXPECT_EQ(areShown(), std::pair(true, false));
    Merge(R"({"b": "x"})");
    EXPECT_EQ(areShown(), std::pair(true, true));
    // A path that is set to null counts as having no value, so both groups are hidden again.
    Merge(R"({"a": null, "b": null})");
    EXPECT_EQ(areShown(), std::pair(false, false));
}

TEST_F(EquipmentWidgetTest, AMessageGivesWayToTheInformation) {
    auto& area = Build<SocketInfoArea>();
    area.ShowMessage("Done", 1);
    EXPECT_TRUE(area.Message->GetSceneObject().IsActive());
    EXPECT_FALSE(area.InfoGroup->IsActive());
    // After 0.8 seconds the first message still has 0.2 to go, and the second one starts the time
    // anew. Another 0.8 seconds later the first would be long over, yet the information must still
    // be hidden. The last four frames bring the second message to 1.2 seconds, past its end.
    RunFrames(8, 0.1f);
    area.ShowMessage("Done", 1);
    RunFrames(8, 0.1f);
    EXPECT_FALSE(area.InfoGroup->IsActive());
    RunFrames(4, 0.1f);
    EXPECT_TRUE(area.InfoGroup->IsActive());
}

TEST_F(EquipmentWidgetTest, AHeldButtonRepeatsAtMostOnceAFrame) {
    auto& button = Add<UIEnchantButton>({});
    int calls = 0;
    button.m_CallBack.Add(&button, [&] { ++calls; });
    button.OnPress(true);
    RunFrames(60, 1.0f / 60);
    // The tolerance allows for a repeat that falls on either side of the end of the second.
    EXPECT_NEAR(calls, 4, 1);
    calls = 0;
    // One frame as long as the whole second before has time for several repeats, but only one call
    // may come of it.
    RunFrames(1, 1);
    EXPECT_EQ(calls, 1);
    button.OnPress(false);
    RunFrames(1, 1);
    EXPECT_EQ(calls, 1);
}

TEST_F(EquipmentWidgetTest, RecommendsGemsByClass) {
    auto& label = Add<SocketingViewRecommendedGemsHandler>({}, {{"HeroClassDataID", "class"}});
    // The same label is used for both classes, so the unknown "Cook" must also clear the text left
    // by "Mage".
    for (const auto& [name, gems] : {std::pair("Mage", "MATK, PDEF, MDEF, MaxHP"), std::pair("Cook", "")}) {
        data.CacheData("class", name);
        EXPECT_EQ(label.LabelText(), gems);
    }
}

TEST_F(EquipmentWidgetTest, AForgeButtonChecksItsPriceAndTheLocks) {
    // The two targets lead to "hero.head", which holds the path "inventory.63". The piece has a 2
    // in its fifth entry, the other four are locked, and the player owns 5 hc.
    Merge(
        R"({"res": {"hc": {"v": 5}}, "hero": {"head": "inventory.63"}, "NewBB": {"buddyinventory": {"target": "hero"}, "equippos": {"target": "head"}},
              "inventory": {"63": {"refine": {"currentLevel": [0, 0, 0, 0, {"value": 2}]}}},
              "blacksmith": {"forge": {"lockStats": {"lockedIndexes": [0, 1, 2, 3]}}}})");
    std::vector<int32_t> messages;
    // Messages are collected by id instead of being shown, so that their order can be compared at
    // the end.
    GetMessageScreen() = [&](int32_t id, const Table&, const OnMessageClosed&) { messages.push_back(id); };
    auto& button = Build<ForgeViewForgeButtonHandler>();
    button.GetSceneObject().Add<UIServerRequest>();
    // A price of 6 is more than the 5 owned and gives the first message. A price of 5 can be paid,
    // so the second click gets as far as the next check.
    for (const int32_t price : {6, 5}) {
        button.CostNum->costHcNum = price;
        button.OnButtonClick();
    }
    // With the fifth value at 1 instead of 2, the same click must give a different message.
    data.CacheData("inventory.63.refine.currentLevel[4].value", 1);
    button.OnButtonClick();
    EXPECT_THAT(messages, testing::ElementsAre(901030, 901078, 901081));
}

TEST_F(EquipmentWidgetTest, ForgingCostsMoreWithEachEntry) {
    SceneObject& page = SceneObject::Create("page");
    page.SetActive(false);
    auto& forge = page.Add<UIForgeController>();
    // The instance is set by hand, as the page stays inactive. The price is expected in this
    // controller as well as on the label.
    UIForgeController::instance() = &forge;
    auto& price = SceneObject::Create("price");
    auto& label = price.Add<Label>();
    AddTo<UICostDataLookup>(price, {"boxes"});
    Merge(R"({"boxes": [1, 2, 3]})");
    // With null at the path the price is expected to be 55, while an empty list gives 10, so a
    // missing list isn't treated as an empty one.
    data.CacheData("boxes", nullptr);
    EXPECT_EQ(label.GetText(), "55");
    EXPECT_EQ(forge.m_CurForgeCost, 55);
    Merge(R"({"boxes": []})");
    EXPECT_EQ(label.GetText(), "10");
}

/// The effects of the piece and its gems are shown while the piece is selected.
TEST_F(EquipmentWidgetTest, TheSocketingScreenLightsWhatIsFilled) {
    Merge(R"({"inventory": {"63": {"num": 1}}})");
    auto& screen = Build<UISocketController>();
    // Half a second passes without a piece in the slot, and the effect must not have started by
    // then.
    RunFrames(5, 0.1f);
    EXPECT_FALSE(screen.EquipmentOnVFX->IsPlaying());
    screen.EquipmentSlot->SetDefaultDataID("inventory.63");
    RunFrames(2);
    EXPECT_TRUE(screen.EquipmentOnVFX->IsPlaying());
    // The piece's data names no gems, so the connection lines stay hidden even while the effect of
    // the piece itself is playing.
    for (const auto& line : screen.ConnectionLine) EXPECT_FALSE(line->GetSceneObject().IsActive());
}

}  // namespace
}  // namespace game
