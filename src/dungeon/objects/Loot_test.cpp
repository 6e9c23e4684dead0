/*
 * Checks how loot is dropped, shown, collected and returned to its pool, and how enemies, chests
 * and jars give rise to it. The Loot fixture sets up a hero with a small bag, and Wait drives the
 * tasks in short frames. Without a camera and a HUD the loot is handed over with no flight, so
 * tests about the flight call AddInventoryButton first. Rewards adds an enemy and its server data
 * to the same scene.
 */
#include "characters/control/PlayerManager.h"
#include "characters/interaction/DestructibleComponent.h"
#include "characters/stats/StatsComponent.h"
#include "characters/stats/XPComponent.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "core/json/JSON.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/objects/LootDrops.h"
#include "dungeon/objects/ResourceOrbComponent.h"
#include "dungeon/objects/RewardsComponent.h"
#include "dungeon/objects/TreasureDropComponent.h"
#include "dungeon/records/CharacterRecord.h"
#include "engine/assets/Resources.h"
#include "engine/scene/World.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/testing/SceneTest.h"
#include "practice/GameServer.h"
#include "service/login/LoginManager.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;
using DropData = QZ::Lumox::SocketData::DropData;

/// A hero at the origin with room for two items.
class Loot : public SceneTest {
protected:
    // The test catalogue has it as a barbarian's weapon, which is what makes GetLook choose the
    // Axe mesh.
    static constexpr int32_t kAxe = 401;

    Loot() {
        AddAssetFolder("src/dungeon/testdata");
        stats.LocalOnly = true;
        inventory.Initialize(true, &record, {});
    }

    /// All flippies, in the order in which they were dropped.
    static std::vector<FlippyComponent*> Flippies() { return World::Get().GetAll<FlippyComponent>(); }
    // Advances in steps of 0.05 seconds, so tasks that look every 0.2 seconds and flights of half
    // a second get several frames instead of one long one.
    static void Wait(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f) RunFrame(0.05f);
    }
    SceneObject& Place(const char* name, const Vec3& position) {
        SceneObject& object = SceneObject::Create(name);
        object.SetPosition(position);
        return object;
    }
    /// Loot flies to it.
    void AddInventoryButton() {
        SceneObject& eye = Place("Main Camera", {0, 5, -10});
        eye.SetTag("MainCamera");
        eye.Add<Camera>();
        auto& ui = SceneObject::Create("ui").Add<UIHierarchyHelper>();
        // One more than the enum value makes the button's entry the last. No loot counters are
        // created, so FindFlightTarget falls back to this button.
        ui.uiHudElementModels.resize(static_cast<size_t>(eHUDElement::InventoryButton) + 1);
        ui.uiHudElementModels.back() = {.prefabs = {"StandIns/Props/Chest"}, .uiType = eUIType::HUD_Static};
        ui.CreateHUDElement(eHUDElement::InventoryButton);
    }

    // With room for two, adding a filler twice fills the bag. The 10 gold of the record don't
    // count towards TemporaryGold, which starts at 0.
    CharacterRecord record{std::make_shared<QZ::Lumox::CharacterData>(
        QZ::JSON::Parse(R"({"characterId": 7, "stats": {"gold": 10, "equipment": {"maxItems": 2}}})"))};
    // Members are initialised in the order of their declaration, so the hero has to precede the
    // components that are added to it.
    SceneObject& hero = SceneObject::Create("hero");
    StatsComponent& stats = hero.Add<StatsComponent>();
    InventoryComponent& inventory = hero.Add<InventoryComponent>();
    PlayerController& player = MakeLocalPlayer(hero);
};

TEST_F(Loot, ADropIsGoldOrASpiritOrAnItem) {
    const DropData drops[] = {
        {.ItemId = kAxe, .SpiritId = 801, .Gold = 5},
        {.ItemId = kAxe, .SpiritId = 801},
        {.ItemId = 9999},  // the catalogue has no such item
        {.ItemId = kAxe, .Rarity = 2, .ItemLevel = 3},
    };
    DropLoot({std::begin(drops), std::end(drops)}, Place("chest", {20, 0, 0}), nullptr,
             eFlippyDistributionArc::FullCircle);
    // Four drops give three flippies, since the unknown item yields none.
    const auto flippies = Flippies();
    ASSERT_THAT(flippies, SizeIs(3));
    const eFlippyType types[] = {eFlippyType::Gold, eFlippyType::Relic, eFlippyType::Item};
    const char* meshes[] = {"FlippyObject/Gold_01_Mesh", "FlippyObject/Relic2", "FlippyObject/Axe"};
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(flippies[i]->Type(), types[i]);
        EXPECT_TRUE(flippies[i]->GetSceneObject().FindPath(meshes[i])->IsActive()) << meshes[i];
    }
    // Gold and relics come to the player by themselves, an item waits for a tap.
    Wait(6);
    // The chest stands too far away for walking over its loot, and the wait outlasts the 4 to 5
    // seconds after which loot collects itself.
    EXPECT_EQ(inventory.TemporaryGold(), 5);
    EXPECT_EQ(inventory.TempSpiritInventoryCount(), 1);
    EXPECT_EQ(inventory.NewItemsCount(), 0);
    flippies[2]->AutoPickup(player);
    Wait(1);
    EXPECT_EQ(inventory.NewItemsCount(), 1);
    EXPECT_THAT(Flippies(), IsEmpty());
}

TEST_F(Loot, LootLandsInItsArc) {
    SceneObject& chest = Place("chest", {5, 0, 5});
    chest.SetLocalAngles({0, 90, 0});  // it looks to the right
    // Goes twice round the six angles, so the wrap of the index is covered too.
    for (int index = 0; index < 12; ++index) {
        const Vec3 place = FlippyComponent::GetDistributedFlippyPosition(chest, index, nullptr,
                                                                         eFlippyDistributionArc::QuarterCircleForward);
        const Vec3 offset = place - chest.GetPosition();
        EXPECT_GE(glm::length(offset), 1.49f);
        EXPECT_LE(glm::length(offset), 3.01f);
        // The arc reaches 45 degrees to either side of the x axis, and the cosine of 45 degrees is
        // the root of a half.
        EXPECT_GE(Normalize(offset).x, std::sqrt(0.5f) - 0.001f) << index;
    }
}

TEST_F(Loot, APileOfGoldShowsItsWorth) {
    const std::pair<int32_t, const char*> piles[] = {
        {49, "Gold_01_Mesh"}, {50, "Gold_02_Mesh"}, {499, "Gold_02_Mesh"}, {500, "Gold_03_Mesh"}};
    SceneObject& pile = *ObjectManager::GetNext("Bundles/VFX/FX_Gold_Drop", {9, 0, 9});
    for (const auto& [gold, mesh] : piles) {
        // Refilling the same object also shows that the mesh of the previous amount is hidden
        // again.
        pile.Get<FlippyComponent>()->SetGold(gold);
        for (SceneObject* child : pile.FindPath("FlippyObject")->GetChildren())
            EXPECT_EQ(child->IsActive(), child->GetName() == mesh) << gold << child->GetName();
    }
}

TEST_F(Loot, WalkingOverGoldTakesItOnce) {
    SceneObject& pile = *ObjectManager::GetNext("Bundles/VFX/FX_Gold_Drop", {2, 0, 0});
    pile.Get<FlippyComponent>()->SetGold(30);
    Wait(1);
    EXPECT_EQ(inventory.TemporaryGold(), 0);  // at exactly 2 units
    // Now the pile is 1.9 units away, and 0.3 seconds are enough for one more look.
    hero.SetPosition({0.1f, 0, 0});
    Wait(0.3f);
    // The pile is still on the waiting list, though already taken; neither this call nor the
    // pile's own timer may pay again.
    FlippyComponent::PickUpAllOutstandingFlippies(hero);
    Wait(6);
    EXPECT_EQ(inventory.TemporaryGold(), 30);
    EXPECT_FALSE(pile.IsActiveInTree());
}

TEST_F(Loot, TheRestIsTakenWhenTheLevelIsWon) {
    DropLoot({{.Gold = 5}, {.SpiritId = 801}, {.Gold = 7}}, Place("chest", {20, 0, 0}), nullptr,
             eFlippyDistributionArc::HalfCircleBackward);
    // No frame has run yet: the pieces join the waiting list as soon as they are filled.
    FlippyComponent::PickUpAllOutstandingFlippies(hero);
    EXPECT_EQ(inventory.TemporaryGold(), 12);
    EXPECT_EQ(inventory.TempSpiritInventoryCount(), 1);
    // Outlasts the timers of the pieces, which must find them taken.
    Wait(6);
    EXPECT_EQ(inventory.TemporaryGold(), 12);
}

TEST_F(Loot, AnItemThatDoesNotFitStaysOnTheGround) {
    SceneObject& chest = Place("chest", {20, 0, 0});
    FlippyComponent::DropSpecificItem(std::make_shared<ItemInstance>(kAxe, 1, eItemRarity::Common), chest, nullptr);
    FlippyComponent& flippy = *Flippies().front();
    const auto filler = std::make_shared<ItemInstance>(402, 1, eItemRarity::Common);
    inventory.AddLootedItem(filler);
    inventory.AddLootedItem(filler);
    flippy.Interact(&hero);
    Wait(1);
    EXPECT_TRUE(flippy.GetSceneObject().IsActiveInTree());
    EXPECT_TRUE(hero.Get<ShowChatBubble>()) << "the hero has nobody else to say so";

    inventory.RemoveItemFromInventory(filler);
    flippy.Interact(&hero);
    // No wait is needed: without a HUD the handover happens within Interact.
    EXPECT_EQ(inventory.GetItemInventory().back()->ItemId(), kAxe);
}

TEST_F(Loot, AnItemComesBackIfTheBagFillsUpDuringItsFlight) {
    AddInventoryButton();
    FlippyComponent::DropSpecificItem(std::make_shared<ItemInstance>(kAxe, 1, eItemRarity::Common), hero, nullptr);
    FlippyComponent& flippy = *Flippies().front();
    SceneObject& object = flippy.GetSceneObject();
    const Vec3 place = object.GetPosition();
    flippy.Interact(&hero);
    // The item has passed the check for a full bag but not finished its half second of flight, so
    // the refusal has to come from PickUp.
    Wait(0.3f);
    EXPECT_NE(object.GetPosition(), place);
    const auto filler = std::make_shared<ItemInstance>(402, 1, eItemRarity::Common);
    inventory.AddLootedItem(filler);
    inventory.AddLootedItem(filler);
    Wait(1);
    EXPECT_EQ(object.GetPosition(), place);
    EXPECT_EQ(object.GetLocalScale(), Vec3(1));

    inventory.RemoveItemFromInventory(filler);
    flippy.Interact(&hero);
    Wait(1);
    EXPECT_EQ(inventory.GetItemInventory().back()->ItemId(), kAxe);
}

TEST_F(Loot, APileThatWasTakenInFlightLiesStillWhenItIsUsedAgain) {
    AddInventoryButton();
    SceneObject& pile = *ObjectManager::GetNext("Bundles/VFX/FX_Gold_Drop", {1, 0, 0});
    pile.Get<FlippyComponent>()->SetGold(30);
    pile.Get<FlippyComponent>()->Interact(&hero);
    // Too short for the flight to end or for CollectWhenNear to take its first look.
    Wait(0.1f);
    FlippyComponent::PickUpAllOutstandingFlippies(hero);  // the level is won
    // The pile returns to its pool 0.25 seconds after the handover, about 0.35 seconds into a
    // flight of 0.5, so its tweens are cut short.
    Wait(1);
    EXPECT_EQ(inventory.TemporaryGold(), 30);

    const Vec3 place(20, 0, 0);
    // The test depends on getting the same object back, with whatever the interrupted flight left
    // on it.
    ASSERT_EQ(ObjectManager::GetNext("Bundles/VFX/FX_Gold_Drop", place), &pile);
    pile.Get<FlippyComponent>()->SetGold(30);
    // Longer than a flight, so a tween that EndFlight had left running would show in the position
    // and scale.
    Wait(1);
    EXPECT_EQ(pile.GetPosition(), place);
    EXPECT_EQ(pile.GetLocalScale(), Vec3(1));
}

TEST_F(Loot, AnOrbHealsAPlayerWhoComesNear) {
    stats.MaxHitPoints.SetBaseValue(100);
    stats.ResetHealth();
    RunFrame(0.1f);
    stats.Heal(-50, nullptr);
    RunFrame(0.1f);
    const float hurt = stats.GetHealthResource()->Value();
    SceneObject& orb = Place("orb", {1.6f, 0, 0});
    orb.Add<ResourceOrbComponent>();
    Wait(0.2f);
    EXPECT_EQ(stats.GetHealthResource()->Value(), hurt);
    hero.SetPosition({0.1f, 0, 0});
    // Turns null when the orb is destroyed, which a plain reference couldn't show.
    const Ref<SceneObject> held = &orb;
    Wait(0.2f);
    EXPECT_FALSE(held);
    EXPECT_FLOAT_EQ(stats.GetHealthResource()->Value(), hurt + 20);
}

/// An imp half a unit from the hero.
class Rewards : public Loot {
protected:
    static QZ::Lumox::SocketData::CharacterData Data() {
        QZ::Lumox::SocketData::CharacterData data{.XP = 25};
        // Drops are keyed by user, so the local user's id is needed for the hero to get the gold.
        data.DropGroup.Drops[QZ::Lumox::LoginManager::Instance().LocalUserId().ToString()] = {{.Gold = 3}};
        return data;
    }
    void Die(bool isForced = false) { impStats.onDeath(&imp, &hero, isForced); }

    practice::GameServer game;
    SceneObject& imp = Place("imp", {0.5f, 9, 0});
    StatsComponent& impStats = imp.Add<StatsComponent>();
    RewardsComponent& rewards = imp.Add<RewardsComponent>();
    XPComponent& xp = hero.Add<XPComponent>();
};

TEST_F(Rewards, AnEnemyRewardsOnceInEachLife) {
    RunFrame(0.1f);
    const auto data = Data();
    rewards.SetServerData(&data);
    // A forced death gives nothing and doesn't use up the reward, as the next one shows.
    Die(true);
    EXPECT_THAT(Flippies(), IsEmpty());
    Die();
    EXPECT_EQ(xp.TemporaryXP, 25);
    EXPECT_THAT(Flippies(), SizeIs(1));
    Die();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Enemy cannot drop rewards twice!")));

    // The same object comes back without data of its own.
    imp.SetActive(false);
    imp.SetActive(true);
    // With no data the new life has nothing to give, so the counts expected below are still those
    // of the first death.
    rewards.SetServerData(nullptr);
    hero.SetPosition({1.5f, 0, 0});  // a unit away
    Die();
    EXPECT_EQ(xp.TemporaryXP, 25);
    EXPECT_THAT(Flippies(), SizeIs(1));
}

TEST_F(Loot, AChestGivesItsLootOnce) {
    SceneObject& chest = Place("chest", {20, 0, 0});
    chest.Add<BoxCollider>();
    auto& treasure = chest.Add<TreasureDropComponent>();
    treasure.PredeterminedDrops = {{.Gold = 3}, {.Gold = 4}};
    auto& interactable = *chest.Get<InteractableComponent>();
    interactable.Interact(&hero);
    interactable.Interact(&hero);
    EXPECT_THAT(Flippies(), SizeIs(2));
    EXPECT_FALSE(interactable.IsAlive());

    SceneObject& jar = Place("jar", {30, 0, 0});
    jar.Add<BoxCollider>();
    // The jar ends up without an interactable, unlike the chest: its loot comes from breaking it.
    auto& destructible = jar.Add<DestructibleComponent>();
    jar.Add<TreasureDropComponent>().PredeterminedDrops = {{.Gold = 5}};
    destructible.onDestroy(&hero);
    // Two piles from the chest and one from the jar; no frame has run in which they could be
    // collected.
    EXPECT_THAT(Flippies(), SizeIs(3));
    EXPECT_EQ(jar.Get<InteractableComponent>(), nullptr);
}

}  // namespace game
