/*
 * Tests the inventory's dealings with the game server: selling, powering up and evolving spirits,
 * buying slots and receiving gifts. A practice server answers the requests, so a test calls the
 * component, lets frames run until the server is idle, and then checks the request that was sent
 * and the state that came of it. The record belongs to the character manager and lives on without
 * the hero. Loot found during a run is not known to the server until it is committed, which
 * matters when a gift brings a new list of items.
 */
#include "dungeon/inventory/testing/Rig.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/ProfileManager.h"
#include "dungeon/services/CharacterNotificationManager.h"
#include "engine/audio/Sounds.h"
#include "ui/testing/GameTest.h"

namespace game {

using QZ::Lumox::eResponseCode;
using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::SizeIs;

/// The practice server's barbarian, with 300 gold, two items, of which one is worn, and two spirits.
class InventoryOperations : public GameTest {
protected:
    InventoryOperations() : GameTest(AllManagers()) {
        hero.Add<StatsComponent>().LocalOnly = true;
        AddRig(hero);
        MakeLocalPlayer(hero);
        inventory.Initialize(true, &record, {});
        inventory.ResponseFailureEvent.Add({&hero, [this] { ++failures; }});
        // Opening the character has sent requests already; they and the sounds so far are dropped,
        // so that TakeRequest can insist on exactly one.
        game.TakeRequests();
        TakePostedSounds();
    }

    static CharacterRecord& OpenHero() {
        AddAssetFolder("src/dungeon/testdata");
        CharacterManager& characters = CharacterManager::Instance();
        characters.OpenCharacter(7, true, {});
        // The character arrives in a later frame, so there is nothing to return before that.
        RunFramesUntil([&] { return characters.CurrentCharacter() != nullptr; });
        return *characters.CurrentCharacter();
    }
    /// The fields of the one request that was sent, once it is answered.
    Table TakeRequest(const std::string& path) {
        RunFramesUntil(practice::GameServer::IsIdle);
        auto requests = game.TakeRequests();
        // The new scores are reported, too.
        std::erase_if(requests, [](const auto& request) { return request.path.starts_with("/leaderboards/"); });
        EXPECT_THAT(requests, SizeIs(1));
        // EXPECT_THAT doesn't end the function, so without this an unsent request would lead to an
        // access past the end below.
        if (requests.empty()) return {};
        EXPECT_EQ(requests[0].path, path);
        return requests[0].data;
    }

    CharacterRecord& record = OpenHero();
    SceneObject& hero = SceneObject::Create("hero");
    InventoryComponent& inventory = hero.Add<InventoryComponent>();
    int failures = 0;
};

TEST_F(InventoryOperations, ASoldItemComesOffAndBringsGold) {
    const auto worn = record.EquipmentRecord.GetEquippedItemBySlot(5);
    // The weapon is sold while it is worn, so it must leave the slot as well as the bag. It brings
    // 25: 300 becomes 325.
    inventory.SellItems({worn});
    const Table request = TakeRequest("/equipment/sell");
    EXPECT_EQ(QZ::Dot::Integer("characterId", request, 0), 7);
    EXPECT_EQ(QZ::Dot::Integer("items.0.uid", request, 0), worn->UID());
    EXPECT_EQ(inventory.GetItemInventoryCount(), 1);
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon), nullptr);
    EXPECT_EQ(inventory.Gold(), 325);
    EXPECT_THAT(TakePostedSounds(), Contains(testing::HasSubstr("SellItem")));
    EXPECT_EQ(failures, 0);
}

TEST_F(InventoryOperations, ASaleCountsAlsoWhenItsHeroIsGone) {
    inventory.SellItems({record.EquipmentRecord.GetEquippedItemBySlot(5)});
    // The hero goes before the answer is handled. The sale must still reach the record, without
    // touching the destroyed component.
    DestroyNow(&hero);
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_EQ(record.EquipmentRecord.items.size(), 1u);
    EXPECT_EQ(record.LumoxCharacterData->Gold(), 325);
}

TEST_F(InventoryOperations, ASpiritGrowsByASacrifice) {
    const SpiritList spirits = inventory.GetSpiritInventory();
    std::shared_ptr<SpiritInstance> grown;
    inventory.SpiritPowerUpEvent.Add({&hero, [&](const auto& spirit) { grown = spirit; }});
    // The first spirit grows and the second is used up, for 10 gold.
    inventory.PowerUpSpirit(spirits[0], {spirits[1]});
    EXPECT_EQ(QZ::Dot::Integer("sacrifices.0.uid", TakeRequest("/spirits/powerUp"), 0), spirits[1]->UID());
    ASSERT_TRUE(grown);
    // The former instance keeps its level, so the grown spirit is a new object, and it has to take
    // over the place in the current set.
    EXPECT_EQ(grown->Level, spirits[0]->Level + 1);
    EXPECT_EQ(inventory.Gold(), 290);
    EXPECT_THAT(inventory.GetSpiritInventory(), SizeIs(spirits.size() - 1));
    EXPECT_TRUE(inventory.GetSpiritInventory().front()->IsInCurrentSet);

    // This includes the spirit in use, so selling must also empty its active slot.
    inventory.SellSpirits(inventory.GetSpiritInventory());
    TakeRequest("/spirits/sell");
    EXPECT_THAT(inventory.GetSpiritInventory(), IsEmpty());
    EXPECT_THAT(inventory.GetActiveSpirits(), testing::Each(nullptr));
}

TEST_F(InventoryOperations, ARefusalChangesNothing) {
    // Both requests are answered with a failure. Each must raise ResponseFailureEvent once, and
    // neither gold nor bags may change before a success is known.
    game.Fail("/spirits/evolve", "5");
    game.Fail("/equipment/sell", "5");
    inventory.SpiritEvolveEvent.Add({&hero, [](const auto&) { FAIL(); }});
    const SpiritList spirits = inventory.GetSpiritInventory();
    inventory.EvolveSpirit(spirits[0], {spirits[1]});
    TakeRequest("/spirits/evolve");
    inventory.SellItems(inventory.GetItemInventory());
    TakeRequest("/equipment/sell");
    EXPECT_EQ(failures, 2);
    EXPECT_EQ(inventory.Gold(), 300);
    EXPECT_EQ(inventory.GetSpiritInventory(), spirits);
    EXPECT_EQ(inventory.GetItemInventoryCount(), 2);
}

TEST_F(InventoryOperations, AGiftDuringARunLeavesTheLoot) {
    const auto loot = std::make_shared<ItemInstance>(401, 1, eItemRarity::Common);
    ASSERT_TRUE(inventory.AddLootedItem(loot));
    // The server's list replaces the two stored items with one, but it can't contain the loot of
    // the run, which is kept: 1 + 1 = 2.
    const Table gift{{"c", 7}, {"r", Table{{"items", List{Table{{"itemId", 402}, {"uid", 9}}}}}}};
    auto& notifications = QZ::Lumox::CharacterNotificationManager::Instance();
    notifications.Async("3", gift);
    EXPECT_THAT(inventory.GetItemInventory(), SizeIs(2));
    EXPECT_THAT(inventory.GetNewItems(), ElementsAre(loot));

    inventory.CommitItemsFromDungeon();
    // After the commit the same list counts as complete, so the loot that is missing from it goes
    // and one item is left.
    notifications.Async("3", gift);
    EXPECT_THAT(inventory.GetItemInventory(), SizeIs(1)) << "the server knows them all now";
}

TEST_F(InventoryOperations, AGiftDuringARunLeavesTheHeroDressed) {
    const auto former = record.EquipmentRecord.GetEquippedItemBySlot(5);
    // The list is taken before the loot is added, as the server would know it, and the gift names
    // the former weapon as the worn one.
    List items;
    for (const auto& item : record.EquipmentRecord.items) items.Add(item->ToHashtable());
    const auto loot = std::make_shared<ItemInstance>(former->ItemId(), 1, eItemRarity::Rare);
    ASSERT_TRUE(inventory.AddLootedItem(loot));
    ASSERT_TRUE(inventory.EquipItem(loot));
    const Table gift{{"r", Table{{"items", items}, {"weapon", former->UID()}}}};
    QZ::Lumox::CharacterNotificationManager::Instance().Async("3", gift);
    ASSERT_TRUE(inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon));
    // Following the gift to the letter would put the former weapon back into the hero's hand in
    // the middle of the run.
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon)->Item, loot);
    EXPECT_EQ(record.EquipmentRecord.GetEquippedItemBySlot(5), loot);
}

TEST_F(InventoryOperations, MoreSlotsCostHardCurrency) {
    std::vector<int32_t> bought;
    const auto remember = [&](eResponseCode, int32_t max, int32_t) { bought.push_back(max); };
    inventory.BuyItemSlots(remember);
    // Waiting for the first answer keeps the purchases apart, as TakeRequest accepts a single
    // request at a time.
    TakeRequest("/equipment/buySlots");
    inventory.BuySpiritSlots(remember);
    TakeRequest("/spirits/buySlots");
    EXPECT_THAT(bought, ElementsAre(15, 25));
    EXPECT_EQ(inventory.MaxItems(), 15);
    EXPECT_EQ(inventory.MaxSpirits(), 25);
    EXPECT_EQ(ProfileManager::Instance().HardCurrency(), 440);
}

}  // namespace game
