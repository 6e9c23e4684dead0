/*
 * Checks what the inventory sends to other players and how it handles such calls when they arrive.
 * One hero plays both sides: a test changes it, takes the packets that this sends, and feeds them
 * back as if the hero were its own copy on another machine.
 */
#include "dungeon/inventory/testing/Rig.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/assets/Resources.h"
#include "realtime/testing/SessionTest.h"

namespace game {

using testing::IsEmpty, testing::SizeIs;

/// A hero whose calls to the others come back, as they would reach the copies of this hero.
class InventoryPeers : public SessionTest {
protected:
    SceneObject& Spawn() {
        AddAssetFolder("src/dungeon/testdata");
        SceneObject& spawned = SpawnHeroWith<InventoryComponent>();
        AddRig(spawned);
        // Drops what spawning has sent, so that the tests see the inventory's packets alone.
        TakePackets();
        return spawned;
    }

    SceneObject& hero = Spawn();
    InventoryComponent& inventory = *hero.Get<InventoryComponent>();
};

TEST_F(InventoryPeers, SeeWhatAnotherPlayerWears) {
    const auto axe = std::make_shared<ItemInstance>(401, 3, eItemRarity::Rare, std::vector{701});
    inventory.Initialize(false, nullptr, {{"Class", 2}, {"Weapon", axe->ToHashtable()}});
    ASSERT_TRUE(inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon));
    EXPECT_THAT(TakePackets(), IsEmpty());  // the others have the same attributes

    // Both packets are recorded first, which leaves the slot empty, so a weapon seen later can
    // only come from a received packet.
    inventory.SetEquipment(axe, eEquipmentSlot::Weapon, false, false);
    const auto wear = TakePackets();
    inventory.SetEquipment(nullptr, eEquipmentSlot::Weapon, false, false);
    const auto takeOff = TakePackets();
    ASSERT_THAT(wear, SizeIs(1));
    ASSERT_THAT(takeOff, SizeIs(1));

    Receive(7, wear[0]);
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon), nullptr);  // not player 7's hero
    Receive(kLocalId, wear[0]);
    const Equipment* weapon = inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon);
    ASSERT_TRUE(weapon);
    // The item was rebuilt from the packet: equal in content, but another object.
    EXPECT_NE(weapon->Item, axe);
    EXPECT_TRUE(weapon->Item->IsEqual(axe.get()));
    Receive(kLocalId, takeOff[0]);
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon), nullptr);
}

TEST_F(InventoryPeers, MatchSpiritsByTheirIds) {
    CharacterRecord record;
    const auto wisp = std::make_shared<SpiritInstance>(801);
    record.SpiritsRecord.spirits = {wisp};
    SpiritSet set(5);
    set.SetSpirit(1, wisp);
    record.SpiritsRecord.UpdateSpiritSet(0, set);
    inventory.Initialize(true, &record, {});
    const auto activate = TakePackets();
    // The removal is recorded before anything is replayed. A received spirit is another instance
    // than the wisp, so deactivation has to compare ids and not pointers.
    inventory.RemoveSpirit(wisp);
    const auto deactivate = TakePackets();
    for (const std::string& packet : activate) Receive(kLocalId, packet);
    EXPECT_EQ(inventory.GetActiveSpirits()[1]->UID(), wisp->UID());
    for (const std::string& packet : deactivate) Receive(kLocalId, packet);
    EXPECT_THAT(inventory.GetActiveSpirits(), testing::Each(nullptr));
}

}  // namespace game
