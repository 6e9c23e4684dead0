/*
 * Tests how inventory lists order their items, fill and empty gem sockets in one go and lock
 * slots. Each test merges JSON into the player's data, lets a list draw itself and checks the
 * shown items or what SpecialSlot has recorded. The records are static and shared by the tests, so
 * the fixture clears them before each one.
 */
#include "engine/base/Describe.h"
#include "gamedata/Messages.h"
#include "playerdata/testing/BagTest.h"
#include "playerdata/widgets/lists/InventoryLockableSlotsUIListDataLookup.h"

namespace game {
namespace {

using testing::ElementsAre;

/// Stands for the gems and sockets of the socketing screen, and for the slots of the equipment view.
class SpecialSlot : public UIBindableItemDataLookup {
    DESCRIBE(SpecialSlot, UIBindableItemDataLookup)
public:
    // The path is recorded even for a refused gem, so set lists the attempts, not the successes.
    bool OnGemInset() override {
        set.push_back(DefaultDataID());
        return DefaultDataID() != refused;
    }
    bool UnSocketGemNoFly() override {
        taken.push_back(DefaultDataID());
        return true;
    }
    void ShowUnlockNotice() override { notices.push_back(GetName()); }

    static inline std::vector<std::string> set, taken, notices;
    static inline std::string refused;
};
DESCRIBE_MEMBERS(SpecialSlot)

class BagListTest : public BagTest {
protected:
    BagListTest() {
        SpecialSlot::set.clear();
        SpecialSlot::taken.clear();
        SpecialSlot::notices.clear();
        SpecialSlot::refused.clear();
        auto& hooks = GetWidgetHooks();
        // blocked holds the seconds of the last block, and 0 once it is lifted.
        hooks.blockInput = [this](InputBlockReason, float seconds) { blocked = seconds; };
        hooks.unblockInput = [this](InputBlockReason) { blocked = 0; };
    }

    float blocked = 0;
};

TEST_F(BagListTest, SortsByKindAndThenTheBestFirst) {
    // Levels come both as JSON numbers and as texts, and the extreme ones would break an order
    // worked out by 32-bit subtraction.
    Merge(R"({"bag": null, "inventory": {
        "unknown": {"system": "Pets"}, "kyanite": {"system": "Kyanite"},
        "gem2": {"system": "Gem", "level": "2"}, "gem10": {"system": "Gem", "level": 10},
        "blue": {"system": "Equipment", "equipLevel": 5, "qualityLevel": 3, "equipment_type": 1},
        "gold2": {"system": "Equipment", "equipLevel": 5, "qualityLevel": "5", "equipment_type": 2},
        "gold1": {"system": "Equipment", "equipLevel": 5, "qualityLevel": "5", "equipment_type": 1},
        "high": {"system": "Equipment", "equipLevel": 2147483647, "qualityLevel": 1},
        "low": {"system": "Equipment", "equipLevel": -5, "qualityLevel": 1}
    }})");
    auto& list = MakeBag<UIBindableItemDataLookup, InventoryUIListDataLookup>();
    list.PageSettings[0] = {.DataID = "inventory", .Size = {10, 1}};
    RunFrames(2);
    // gem10 before gem2 shows that levels are compared as numbers; as texts, "2" would rank above
    // "10". gold1 and gold2 differ only in equipment_type, where the lower comes first. The tenth
    // slot is empty.
    EXPECT_EQ(Shown(list), "high gold1 gold2 blue low gem10 gem2 kyanite unknown -");
    // Unknown kinds keep the order in which they first appeared.
    Merge(R"({"inventory": {"unknown": null, "later": {"system": "Maps"}, "unknown2": {"system": "Pets"}}})");
    list.ReDrawList();
    // Maps is a new kind, so it goes behind Pets although "later" stands before "unknown2" in the
    // message.
    EXPECT_EQ(Shown(list), "high gold1 gold2 blue low gem10 gem2 kyanite unknown2 later");
}

TEST_F(BagListTest, FillsAndEmptiesAllSocketsAtOnce) {
    Merge(R"({"inventory": {
        "1": {"system": "Gem", "level": 3, "num": 4, "inventory_id": "1"},
        "2": {"system": "Gem", "level": 5, "num": "2", "inventory_id": "2"}
    }})");
    auto& list = MakeBag<SpecialSlot, InventoryUIListDataLookup>();
    list.PageSettings[0].DataID = "inventory";
    list.SelectionSlots.push_back(&AddSlot<SpecialSlot>("third", root, {0, -400}, "worn.third"));
    RunFrames(2);

    list.OnAutoInsetClick();
    // Three sockets are free. The level 5 gem goes first, twice because its num is 2, and the
    // third socket gets the level 3 gem.
    EXPECT_THAT(SpecialSlot::set, ElementsAre("inventory.2", "inventory.2", "inventory.1"));
    EXPECT_EQ(blocked, 8);
    // One reply for each of the three gems lifts the block.
    for (int i = 0; i < 3; ++i) list.OnSocketResponse();
    EXPECT_EQ(blocked, 0);

    Merge(R"({"worn": {"third": "inventory.2"}})");
    list.OnAutoUninstallClick();
    EXPECT_THAT(SpecialSlot::taken, ElementsAre("worn.third"));

    // A gem that can't be set brings no reply to wait for.
    SpecialSlot::refused = "inventory.2";
    list.OnAutoInsetClick();
    EXPECT_EQ(blocked, 0);
    EXPECT_THAT(TakeErrors(), testing::Each("gem atuoInset gemItem == null"));
}

TEST_F(BagListTest, LocksWhatThePlayerHasNotUnlocked) {
    auto& list = MakeBag<SpecialSlot, InventoryLockableSlotsUIListDataLookup>();
    GAMPageSettingsValue page;
    page.DataID = "bag";
    page.Size = {5, 0};
    page.SlotsSettingsDataID = "slots.bag";
    list.GAMPageSettingsEditor = {page};
    RunFrames(2);
    EXPECT_THAT(list.Slots(), testing::IsEmpty());

    const auto countUnlocked = [&] {
        return std::ranges::count_if(list.Slots(), [](const auto& slot) { return !slot->Locked(); });
    };
    Merge(R"({"slots": {"bag": {"total": 40, "max_size": "23"}}})");
    EXPECT_EQ(list.Slots().size(), 40u);
    // 23 is rounded up to whole rows of five, so 25 slots are open.
    EXPECT_EQ(countUnlocked(), 25);
    // Names count from 0, so "25" is the first locked slot.
    EXPECT_EQ(SpecialSlot::notices.back(), "25");
    Merge(R"({"slots": {"bag": {"max_size": 40}}})");
    EXPECT_EQ(countUnlocked(), 40);
    Merge(R"({"slots": {"bag": {"total": 2147483647, "max_size": -5}}})");
    // A huge total is capped, and a negative max_size opens no slot.
    EXPECT_EQ(list.Slots().size(), 1000u) << "a damaged number";
    EXPECT_EQ(countUnlocked(), 0);
}

}  // namespace
}  // namespace game
