/*
 * Tests how attackers get, keep and lose places around the hero, and how a slot list reads a bad
 * packet. The ring tests spawn attackers, request slots and then run a frame, because an
 * assignment is published at the end of a frame and GetSlotForController is checked after that.
 * Tests that free places wait 0.3 seconds instead, which leaves time for the reassignment that
 * runs ten times a second.
 */
#include "characters/abilities/AttackSlotComponent.h"
#include "characters/stats/StatsComponent.h"
#include "characters/testing/WorldTest.h"
#include "core/bytes/BitStream.h"

namespace game {
namespace {

class AttackSlotsTest : public WorldTest {
protected:
    /// A monster with a kind of its own.
    static EnemyController& SpawnAttacker(const Vec3& position, int size = 1, int priority = 1) {
        // Each attacker gets its own model, so a size or priority set here doesn't change the
        // other attackers.
        auto& model = NewAsset<CharacterModel>("attacker");
        const CharacterModel& monster = *CharacterCatalog::Instance().GetModel("M001-Variant");
        for (const char* field : {"prefabName", "resourceDirectory", "team", "autoAttack", "rvoRadius", "speed"})
            EXPECT_TRUE(SetField(model, field, GetField(monster, field)));
        model.slotSize = size;
        model.slotPriority = priority;
        auto& enemy = *Spawn("EnemyCharacter", position).Get<EnemyController>();
        enemy.OnSpawn(&model);
        return enemy;
    }
    // Returns the zero vector for an attacker without a slot, so check for the slot before
    // comparing places.
    Vec3 PlaceOf(const Controller& attacker) const {
        const SlotData* slot = slots.GetSlotForController(attacker);
        return slot ? slot->PositionFromPlayer : Vec3(0);
    }

    // Initialized with the fixture, so the hero has the component before a test body starts.
    AttackSlotComponent& slots = hero.Add<AttackSlotComponent>();
};

TEST_F(AttackSlotsTest, AttackersGetThePlacesNearestToThem) {
    EXPECT_EQ(slots.BiggestOpeningSize(), 5);
    EnemyController& right = SpawnAttacker({3, 0, 0});
    EnemyController& behind = SpawnAttacker({0, 0, -4}, 2);
    slots.RequestSlot(right);
    // One taken slot of five leaves four in a row wherever it lies, provided that a run may
    // continue from the last index to the first.
    EXPECT_EQ(slots.BiggestOpeningSize(), 4) << "around the end of the ring";
    slots.RequestSlot(behind);
    RunFrame(kFrame);
    ASSERT_TRUE(slots.GetSlotForController(right) && slots.GetSlotForController(behind));
    const float reach = right.Model()->autoAttack->range + character.Model()->rvoRadius;
    // The attacker stands on the x axis, and its place is on the same side: cos(-0.21) is about
    // 0.98 and sin(-0.21) about -0.21, both scaled by the reach.
    EXPECT_LT(glm::distance(PlaceOf(right), Vec3(std::cos(-0.21f), 0, std::sin(-0.21f)) * reach), 0.01f);
    EXPECT_LT(PlaceOf(behind).z, 0);

    slots.ReleaseSlot(right);
    user.Wait(0.3f);
    EXPECT_EQ(slots.GetSlotForController(right), nullptr);
    // The other attacker still holds two neighbouring slots, so 5 - 2 = 3 are free in a row.
    EXPECT_EQ(slots.BiggestOpeningSize(), 3);
}

TEST_F(AttackSlotsTest, AnImportantAttackerTakesAPlaceAndTheOtherWaitsForTheNext) {
    CharacterCatalog::Instance().GetModel("M002-Variant")->slotPriority = 4;
    std::vector<EnemyController*> crowd;
    for (int i = 0; i < 6; ++i) crowd.push_back(&SpawnAttacker({-2 + i, 0, 3}));
    const auto countSeated = [&] {
        return std::ranges::count_if(crowd, [&](auto* attacker) { return slots.GetSlotForController(*attacker); });
    };
    for (auto* attacker : crowd) slots.RequestSlot(*attacker);
    RunFrame(kFrame);
    // Six attackers of size 1 compete for five slots, so one has to wait.
    EXPECT_EQ(countSeated(), 5);

    EnemyController& boss = SpawnAttacker({0, 0, 4}, 1, 4);
    slots.RequestSlot(boss);
    RunFrame(kFrame);
    EXPECT_TRUE(slots.GetSlotForController(boss));
    // The count covers the crowd without the boss: one of the five seated attackers lost its place
    // to the higher priority.
    EXPECT_EQ(countSeated(), 4);

    // The event alone has to free the boss's place. A waiting attacker then moves up without a new
    // request.
    EventManager::Raise(OnDeathEvent(&hero, &boss.GetSceneObject()));
    user.Wait(0.3f);
    EXPECT_FALSE(slots.GetSlotForController(boss));
    EXPECT_EQ(countSeated(), 5);
}

TEST_F(AttackSlotsTest, TheDeathOfTheAttackedFreesAllPlaces) {
    EnemyController& attacker = SpawnAttacker({2, 0, 0});
    slots.RequestSlot(attacker);
    RunFrame(kFrame);
    EXPECT_TRUE(slots.GetSlotForController(attacker));
    // The attacker never releases its slot here; the hero's death has to empty the ring.
    hero.Get<StatsComponent>()->ForceKill();
    user.Wait(0.3f);
    EXPECT_FALSE(slots.GetSlotForController(attacker));
    EXPECT_EQ(slots.BiggestOpeningSize(), 5);
}

TEST(SlotAttributionListTest, ALongerCountThanThePacketIsRefused) {
    QZ::BitStream empty(16);
    SlotAttributionList().Serialize(empty);
    // These four bytes are the whole stream. The failed read has to leave the list without
    // entries.
    QZ::BitStream bytes(std::string("\xff\xff\xff\x7f", 4));
    SlotAttributionList list;
    EXPECT_THROW(list.Serialize(bytes), std::out_of_range);
    EXPECT_TRUE(list.SlotAttributions.empty());
}

}  // namespace
}  // namespace game
