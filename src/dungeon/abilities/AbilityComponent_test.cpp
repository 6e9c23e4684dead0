/*
 * Puts an ability component on a hero or a monster and checks what ends up in its four slots. The
 * fixture loads the test assets and gives the hero an inventory; AddAbilities then adds the
 * component with a class of its own. From there the tests fill slots through inventory events, the
 * class, direct calls or a packet, and read them back by index, gesture or name. The last test
 * reads and changes an ability set without a component.
 */
#include "dungeon/abilities/AbilityComponent.h"

#include "characters/abilities/AbilityCatalog.h"
#include "characters/testing/WorldTest.h"
#include "content/texts/Localizer.h"
#include "dungeon/abilities/AbilitySetModel.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/SpiritInstance.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/assets/Resources.h"
#include "engine/ui/widgets/Label.h"
#include "realtime/testing/SessionTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class AbilityComponentTest : public WorldTest {
protected:
    static void AddData() { AddAssetFolder("src/dungeon/testdata"); }
    static AbilityModel* Find(std::string_view name) { return AbilityCatalog::Instance().GetModel(name); }

    AbilityComponentTest() {
        AddData();
        hero.Add<InventoryComponent>();
    }
    static SceneObject* FindLesson() { return SceneObject::FindInScene("UI_AbilityDialogue(Clone)"); }
    /// The player's abilities, which come from the inventory's spirits.
    AbilityComponent& AddAbilities() {
        auto& abilities = hero.Add<AbilityComponent>();
        model.characterClass = &NewAsset<ClassModel>("class");
        // The Mobility slot goes back to this ability when its spirit is deactivated, which the
        // first test relies on.
        model.characterClass->defaultMobilityAbility = Find("Leap");
        abilities.Initialize(model);
        return abilities;
    }

    CharacterModel& model = NewAsset<CharacterModel>("model");
};

TEST_F(AbilityComponentTest, SpiritsBringTheAbilitiesOfTheirSlotsAndTakeThemAlong) {
    AbilityComponent& abilities = AddAbilities();
    int changes = 0;
    abilities.AbilitiesChangedEvent.Add([&] { ++changes; });
    auto& inventory = *hero.Get<InventoryComponent>();
    const auto spirit = std::make_shared<SpiritInstance>(810);
    // AOE is slot 3, so Slam lands at index 2, behind two empty slots.
    inventory.SpiritActivatedEvent(spirit, eSlotNumber::AOE);
    EXPECT_THAT(abilities.ActiveAbilities(), ElementsAre(nullptr, nullptr, Find("Slam"), nullptr));
    EXPECT_EQ(abilities.AbilityIndexForGesture(eGesture::DragFromSelf), 2);
    // The count stays at the 1 of the first activation: a spirit without an ability for the slot
    // doesn't raise the event.
    inventory.SpiritActivatedEvent(spirit, eSlotNumber::Charge);
    EXPECT_EQ(changes, 1) << "the set has nothing for that slot";

    // Slam leaves with its spirit, while Mobility falls back to the Leap of the class. The list
    // skips empty slots, so one model remains.
    inventory.SpiritDeactivatedEvent(eSlotNumber::AOE);
    inventory.SpiritDeactivatedEvent(eSlotNumber::Mobility);
    EXPECT_THAT(abilities.GetSelectedAbilityModels(), ElementsAre(Find("Leap"))) << "that of the class";
}

TEST_F(AbilityComponentTest, MonstersGetTheFirstFourOfTheirClass) {
    auto& abilities = SpawnNpc("M001-Variant", {0, 0, 3}).GetSceneObject().Add<AbilityComponent>();
    model.characterClass = &NewAsset<ClassModel>("class");
    // Five entries for four slots: the last Leap is dropped. The null keeps its place, so the
    // first Leap stays at index 2 instead of moving up.
    model.characterClass->monsterAbilities = {Find("Slam"), nullptr, Find("Leap"), Find("Slam"), Find("Leap")};
    abilities.Initialize(model);
    abilities.LoadAndCreateAbilities();
    EXPECT_THAT(abilities.ActiveAbilities(), ElementsAre(Find("Slam"), nullptr, Find("Leap"), Find("Slam")));
    EXPECT_EQ(abilities.FindAbility("Leap")->Index(), 2);
    // Names are compared with their case.
    EXPECT_EQ(abilities.FindAbility("leap"), nullptr);
}

TEST_F(AbilityComponentTest, NumbersOutsideTheSlotsAreRefused) {
    AbilityComponent& abilities = AddAbilities();
    // Valid indexes are 0 to 3, so -1 and 4 are the nearest wrong ones. The largest integer would
    // overflow if 1 were added to it to get a slot number.
    for (const int32_t index : {-1, 4, std::numeric_limits<int32_t>::max()}) {
        abilities.SwitchAbilityRPC(index, Find("Leap")->GetId());
        abilities.SwitchAbilityRPC(index, AbilityComponent::INVALID_ABILITY_ID);
        EXPECT_EQ(abilities.CastAbility(index, nullptr, {}), eCastResult::InvalidAbility);
        EXPECT_EQ(abilities.GetAbility(index), nullptr);
        EXPECT_FALSE(abilities.IsAvailable(index));
    }
    // Here the slot is valid but no model has the id, so the slot stays empty.
    abilities.SwitchAbilityRPC(0, 12345);
    EXPECT_THAT(abilities.GetSelectedAbilityModels(), testing::IsEmpty());
    EXPECT_EQ(abilities.CastAbility(0, nullptr, {}), eCastResult::InvalidAbility);
}

TEST_F(AbilityComponentTest, AnAbilityMayReplaceItselfWhileItIsCast) {
    AbilityComponent& abilities = AddAbilities();
    abilities.CreateAbility(Find("Slam"), 0);
    // The effect empties the slot while CastAbility of the same ability is still running. The
    // component must keep the replaced ability alive until the next frame, or the cast would go on
    // in a destroyed object.
    abilities.GetAbility(0)->onEffectEvent.Add([&](eEffectEvent) { abilities.SwitchAbility(0, nullptr); });
    EXPECT_EQ(abilities.CastAbility(0, &hero, {}), eCastResult::ReadyToCast);
    EXPECT_EQ(abilities.GetAbility(0), nullptr);
    // Lets the frame pass in which the replaced ability is released.
    RunFrames(2, kFrame);
}

TEST_F(AbilityComponentTest, NewGesturesAreTaughtOneAfterTheOther) {
    AbilityComponent& abilities = AddAbilities();
    // Index 2, the AOE slot, stays empty. Of the three filled slots, two are expected to bring a
    // lesson.
    for (int index : {0, 1, 3}) abilities.CreateAbility(Find("Slam"), index);
    abilities.DisplayNewAbilityModals();
    EXPECT_EQ(FindLesson(), nullptr) << "nobody plays a dungeon hero";

    QZ::Localizer::LoadAllFromResources(QZ::Language::English, false);
    // Lessons need a current character, whose record is new here and has no gestures in use yet.
    CharacterManager::Instance().SetCurrentCharacter(std::make_shared<CharacterRecord>());
    abilities.DisplayNewAbilityModals();
    for (const char* title : {"Charge Gesture Unlocked!", "Ultimate Gesture Unlocked!"}) {
        user.WaitUntil([&] { return FindLesson() != nullptr; });
        auto* window = FindLesson()->Get<UIModalWindow>();
        EXPECT_EQ(window->title->GetText(), title);
        EXPECT_FALSE(window->CanAutoBackstack()) << "the next lesson waits for the answer";
        window->OnConfirm();
        // Leaves time for the next lesson to open, or after the last one for a surplus lesson to
        // show up.
        user.Wait(1);
    }
    EXPECT_EQ(FindLesson(), nullptr);
    // The manager is shared, so the record must not stay behind for other tests.
    CharacterManager::Instance().ResetCurrentCharacter();
}

using AbilityPeersTest = SessionTest;

TEST_F(AbilityPeersTest, OnlyTheOwnerChangesTheAbilitiesOfACopy) {
    AddAssetFolder("src/dungeon/testdata");
    auto& abilities = *SpawnHeroWith<AbilityComponent>().Get<AbilityComponent>();
    // Drops what spawning has sent, so that the next packets come from SwitchAbility alone.
    TakePackets();
    abilities.SwitchAbility(0, AbilityCatalog::Instance().GetModel("Leap"));
    const auto change = TakePackets();
    ASSERT_EQ(change.size(), 1);
    // Empties the slot again, so that the saved packet has a visible effect if it is accepted.
    abilities.SwitchAbility(0, nullptr);
    TakePackets();

    // The same packet arrives twice and differs just in its sender: from peer 7 it is ignored,
    // from the owner it fills the slot.
    Receive(7, change[0]);
    EXPECT_EQ(abilities.GetAbility(0), nullptr);
    Receive(kLocalId, change[0]);
    EXPECT_TRUE(abilities.GetAbility(0));
}

TEST_F(AbilityComponentTest, ASetAnswersForEveryClass) {
    AbilitySetModel& ember = *AbilitySetCatalog::Instance().GetModel("Ember");
    EXPECT_EQ(ember.GetAbilityForClassAndSlot(eClass::Barbarian, 3), Find("Slam"));
    // A class without an entry gives null and logs nothing, as the single error at the end shows.
    EXPECT_EQ(ember.GetAbilityForClassAndSlot(eClass::Sorcerer, 3), nullptr);
    // Setting an ability adds the missing entry for the class, which makes two.
    ember.SetAbilityForClassAndSlot(Find("Leap"), eClass::Sorcerer, 1);
    EXPECT_EQ(ember.GetAbilityForClassAndSlot(eClass::Sorcerer, 1), Find("Leap"));
    EXPECT_EQ(ember.classAbilitySets.size(), 2);
    // Slots run from 1 to 4 here, so 5 gives null and the one expected error.
    EXPECT_EQ(ember.GetAbilityForClassAndSlot(eClass::Sorcerer, 5), nullptr);
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("Bad slot number in ClassAbilitySet")));
}

}  // namespace
}  // namespace game
