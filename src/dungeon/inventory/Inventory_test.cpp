/*
 * Checks that a character's inventory keeps three things in step: the stored record, the parts
 * shown on the body and the stat bonuses. The fixture builds a record from JSON, gives a hero a
 * rig and initializes the component from both, while listeners write changes of equipment and
 * spirits into one list of texts. The tests call the component and then compare record, scene
 * objects, damage or that list. Item and spirit data come from the test folder, but meshes and dye
 * textures are made by the rules at the top.
 */
#include "characters/standins/StandInCharacter.h"
#include "core/json/JSON.h"
#include "dungeon/inventory/PlayerUIController.h"
#include "dungeon/inventory/testing/Rig.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/RecordCodec.h"
#include "engine/assets/Resources.h"
#include "engine/base/maths/Random.h"
#include "engine/stage/animation/Animator.h"
#include "engine/testing/SceneTest.h"

namespace game {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

namespace {

/// The art of the equipment in the test data. Mail is skinned; "MailF" is made for other bones.
const AssetRule art("Equipment/*", [](const std::string& path) {
    // Tests look parts up by this name: a path that ends in "Axe" gives a part called "Axe mesh".
    const std::string name = engine::NameInPath(path);
    SceneObject& root = SceneObject::CreateTemplate(name);
    SceneObject& part = AddBodyPart(root, name + " mesh", name.starts_with("Mail"));
    // A skinned part brings bones of its own, so wearing it means finding bones with the same
    // names in the hero's rig. The rig has a "spine" but no "tail", which is what makes "MailF"
    // fail.
    if (auto* skinned = part.Get<SkinnedMeshRenderer>()) {
        skinned->rootBone = &SceneObject::Create("h_male_rr", &root);
        skinned->bones = {&SceneObject::Create(name == "MailF" ? "tail" : "spine", skinned->rootBone.Get())};
    }
    return std::make_unique<engine::ObjectTemplate>(root);
});

/// Stand-in characters can be dressed, too.
const StandInComponent dressable([](SceneObject& body) { AddRig(body); });

// One pixel is enough, as the tests compare texture pointers and not colours.
const AssetRule gradients("Dyes/*", [](const std::string&) { return std::make_unique<Texture>(1, 1); });

}  // namespace

/// A barbarian of level 10 who wears a chain mail and carries an axe and two spirits, of which the wisp is active.
class Inventory : public SceneTest {
protected:
    // These ids name catalogue entries, which several instances can share, while the uids below
    // name one instance. The record's equipment slots hold uids, with 0 for an empty slot.
    static constexpr int32_t kAxe = 401, kMail = 402, kHelm = 405;
    static constexpr int32_t kAxeUid = 41, kMailUid = 42, kWispUid = 81, kEmberUid = 82;

    Inventory() {
        AddAssetFolder("src/dungeon/testdata");
        stats.LocalOnly = true;
        // The level must be set before Initialize, which takes off stored items above it; the mail
        // needs level 3.
        stats.Level = 10;
        AddRig(hero);
        // The three listeners share one list, so a test can also check the order in which a slot
        // is emptied and filled.
        inventory.onEquipmentChange.Add({&hero, [this](Equipment* piece, eEquipmentSlot slot) {
                                             changes.push_back(ToText(slot) + ": " +
                                                               (piece ? piece->ToString() : "nothing"));
                                         }});
        inventory.SpiritActivatedEvent.Add({&hero, [this](const auto& spirit, eSlotNumber slot) {
                                                changes.push_back(spirit->Model()->internalName + " in " +
                                                                  ToText(slot));
                                            }});
        inventory.SpiritDeactivatedEvent.Add(
            {&hero, [this](eSlotNumber slot) { changes.push_back("none in " + ToText(slot)); }});
        inventory.Initialize(true, &record, {});
        // Initialize has just dressed the hero from the record; without this, its changes would
        // show up in the first TakeChanges of a test.
        changes.clear();
    }

    // Runs while the first member is initialized, before the constructor's body, and so adds the
    // asset folder itself.
    static std::shared_ptr<CharacterRecord> MakeRecord() {
        AddAssetFolder("src/dungeon/testdata");
        // "chest" holds the uid of the mail, and two items of at most three leave one free place
        // in the bag. A spirit set lists uids by slot, with 0 for none: [0, 0, 81] puts the wisp
        // into slot 2 of set 0, and [82] puts the ember into slot 0 of set 1.
        auto record = std::make_shared<CharacterRecord>(std::make_shared<QZ::Lumox::CharacterData>(QZ::JSON::Parse(R"({
            "characterId": 7, "stats": {"gold": 1000,
                "general": {"class": 2, "gender": 0, "level": 10},
                "equipment": {"chest": 42, "maxItems": 3, "items": [
                    {"itemId": 401, "uid": 41, "level": 5, "rarity": 2}, {"itemId": 402, "uid": 42, "level": 3}]},
                "spirits": {"sets": [[0, 0, 81], [82]], "spirits": [
                    {"spiritId": 801, "uid": 81, "level": 4}, {"spiritId": 802, "uid": 82}, {"spiritId": 803, "uid": 83}]}
            }})")));
        CharacterManager::Instance().SetCurrentCharacter(record);
        return record;
    }
    // Subtracts the damage of a fresh StatsComponent, which leaves the bonuses of weapon and
    // spirits alone.
    float Damage() const { return stats.Damage.Value() - StatsComponent().Damage.Value(); }
    // Finds hidden parts as well, which the checks of IsActive rely on.
    SceneObject* Part(std::string_view name) { return hero.FindName(name); }
    // Empties the list, so the next call returns just what has changed since this one.
    std::vector<std::string> TakeChanges() { return std::exchange(changes, {}); }

    // The returned pointer is gone after this line, so the reference is valid only while
    // CharacterManager holds the record. It has to stay the first member, as the instances below
    // are read from it.
    CharacterRecord& record = *MakeRecord();
    SceneObject& hero = SceneObject::Create("hero");
    InventoryComponent& inventory = hero.Add<InventoryComponent>();
    // These are shared pointers to the first instances. They keep them alive when a test replaces
    // the record's entries, so old and new can be told apart.
    const std::shared_ptr<ItemInstance> axe = record.EquipmentRecord.items[0];
    const std::shared_ptr<ItemInstance> mail = record.EquipmentRecord.items[1];
    const std::shared_ptr<SpiritInstance> wisp = record.SpiritsRecord.spirits[0];
    const std::shared_ptr<SpiritInstance> ember = record.SpiritsRecord.spirits[1];
    StatsComponent& stats = hero.GetOrAdd<StatsComponent>();
    std::vector<std::string> changes;
};

TEST_F(Inventory, AWeaponTakesThePlaceOfTheDefaultOne) {
    // The wisp's bonus is its level plus 2, here 4 + 2 = 6; a later test reloads it at level 6 and
    // gets 8. The club is the default weapon, which counts while the weapon slot is empty.
    constexpr float kWisp = 4 + 2, kClub = 1, kAxeDamage = 20;
    EXPECT_EQ(Damage(), kWisp + kClub);
    EXPECT_TRUE(inventory.EquipItem(axe));
    EXPECT_EQ(Damage(), kWisp + kAxeDamage);
    EXPECT_EQ(record.EquipmentRecord.equipmentIDs[5], kAxeUid);
    EXPECT_EQ(Part("Axe mesh")->GetParent(), Part("right hand"));
    // The default weapon is hidden and not destroyed, so it can come back once the axe is taken
    // off.
    EXPECT_FALSE(Part("fist(Clone)")->IsActive());

    EXPECT_TRUE(inventory.UnequipEquipmentInSlot(eEquipmentSlot::Weapon));
    EXPECT_EQ(Damage(), kWisp + kClub);
    EXPECT_EQ(record.EquipmentRecord.equipmentIDs[5], 0);
    EXPECT_TRUE(Part("fist(Clone)")->IsActive());
    // Putting on the axe reports the emptied slot first, although just the default weapon was
    // there, and then the new piece.
    EXPECT_THAT(TakeChanges(), ElementsAre("Weapon: nothing", "Weapon: Battle Axe", "Weapon: nothing"));
    // Slots run from 0 to 5, so 6 is the first one outside and must be refused.
    EXPECT_FALSE(inventory.UnequipEquipmentInSlot(static_cast<eEquipmentSlot>(6)));

    // Another initialization adds no bonus twice, not even with a new rig.
    inventory.Initialize(true, &record, {});
    EXPECT_EQ(Damage(), kWisp + kClub);
    inventory.EquipItem(axe);
    // The axe's mesh goes with the old rig, but its uid is still in the record. Initialize has to
    // dress the new rig from there and drop the old bonus before it adds the axe's 20 again.
    DestroyNow(Part("rig"));
    AddRig(hero);
    inventory.Initialize(true, &record, {});
    EXPECT_EQ(Damage(), kWisp + kAxeDamage);
}

TEST_F(Inventory, TheStoredEquipmentIsWornUpToTheCharactersLevel) {
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Chest)->Item, mail);
    EXPECT_FALSE(Part("bare chest")->IsActive());
    // The mesh must follow the hero's own spine; with the template's bones it would not move with
    // the body.
    EXPECT_EQ(Part("MailM mesh")->Get<SkinnedMeshRenderer>()->bones.front(), Part("spine"));

    // The mail has level 3, so at level 2 it comes off, and its slot in the record is cleared to 0
    // as well.
    stats.Level = 2;
    inventory.Initialize(true, &record, {});
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Chest), nullptr);
    EXPECT_EQ(record.EquipmentRecord.equipmentIDs[0], 0);
    EXPECT_TRUE(Part("bare chest")->IsActive());
}

TEST_F(Inventory, PeersNeverWriteTheRecord) {
    // The call dresses the component, yet the record's weapon slot stays 0: what arrives from
    // others changes the looks and not the stored data.
    inventory.SetEquipmentRPC(std::make_shared<ItemInstance>(kAxe, 1, eItemRarity::Common), 5, true);
    EXPECT_EQ(record.EquipmentRecord.equipmentIDs[5], 0);
    EXPECT_NE(inventory.GetEquipmentInSlot(eEquipmentSlot::Weapon), nullptr);
    // Slots outside the range must be ignored. The last check shows that the ember landed nowhere,
    // and that the wisp was found by its id although the copy is another object.
    inventory.SetEquipmentRPC(axe, 6, true);
    inventory.SetEquipmentRPC(axe, -1, true);
    inventory.ActivateSpiritRPC(99, ember);
    inventory.DeactivateSpiritInSlotRPC(-1);
    inventory.DeactivateSpiritRPC(std::make_shared<SpiritInstance>(*wisp));  // a copy with the same id
    EXPECT_THAT(inventory.GetActiveSpirits(), testing::Each(nullptr));
}

TEST_F(Inventory, ReloadedItemsReplaceTheWornOnesOrTakeThemOff) {
    auto& stored = record.EquipmentRecord.items[1];
    // An equal copy stands for a reload from the server. The hero keeps the mail on, but the worn
    // piece must now point to the record's new instance and no longer to the old one.
    stored = std::make_shared<ItemInstance>(*mail);
    inventory.ValidateItemInstances();
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Chest)->Item, stored);

    // This one has the same item id and uid but is not equal to the worn mail, which has level 3.
    // A matching uid is not enough to stay worn, so the slot is cleared here and in the record.
    stored = std::make_shared<ItemInstance>(kMail, 4, eItemRarity::Common);
    stored->SetUID(kMailUid);
    inventory.ValidateItemInstances();
    EXPECT_EQ(inventory.GetEquipmentInSlot(eEquipmentSlot::Chest), nullptr);
    EXPECT_EQ(record.EquipmentRecord.equipmentIDs[0], 0);
}

TEST_F(Inventory, HairHidesTheHeadAndAHelmHidesTheHair) {
    const EquipmentCatalog& catalog = EquipmentCatalog::Instance();
    // The helm is a valid model but no hair, so SetHair refuses it.
    EXPECT_FALSE(inventory.SetHair(catalog.GetModel("Iron Helm"), true));
    EXPECT_TRUE(inventory.SetHair(catalog.GetModel("Braids"), true));
    EXPECT_EQ(record.CustomizationRecord.hairID, 505);
    EXPECT_FALSE(Part("bald head")->IsActive());

    inventory.EquipItem(std::make_shared<ItemInstance>(kHelm, 1, eItemRarity::Common));
    // The helm hides the braids without removing them; they are shown again as soon as it comes
    // off.
    EXPECT_FALSE(Part("Braids mesh")->IsActive());
    inventory.UnequipEquipmentInSlot(eEquipmentSlot::Helm);
    EXPECT_TRUE(Part("Braids mesh")->IsActive());

    // Without hair the bald head has to return, or the hero would have no head to show.
    inventory.EquipmentSwapSystem()->SwapHair(nullptr);
    EXPECT_TRUE(Part("bald head")->IsActive());
}

TEST_F(Inventory, DyesColourTheBodyAndWhatItWears) {
    const auto skinOf = [&](std::string_view part) {
        // Reads the skin texture from the material of a part. The mail has one too, so a new skin
        // dye must reach worn equipment and not just the body.
        return Part(part)->Get<Renderer>()->GetMaterial()->Get<Ref<Texture>>(EquipmentSwapSystem::SkinProperty).Get();
    };
    DyeModel& tan = *DyeCatalog::Instance().GetModel("Tanned Skin");
    int numDyes = 0;
    inventory.onDyeChange.Add({&hero, [&](DyeModel*, DyeModel::eType) { ++numDyes; }});
    // Of these three calls one raises the event: the second brings no change, and the third offers
    // a skin dye for hair.
    inventory.SetSkin(&tan);
    inventory.SetSkin(&tan);     // worn already
    inventory.SetHairDye(&tan);  // not for hair
    EXPECT_EQ(numDyes, 1);
    EXPECT_EQ(record.CustomizationRecord.skinDyeID, tan.id);
    EXPECT_EQ(skinOf("plain face"), tan.GradientMap());
    EXPECT_EQ(skinOf("MailM mesh"), tan.GradientMap());
}

TEST_F(Inventory, EquipmentForOtherBonesStaysHidden) {
    record.GeneralRecord.gender = eGender::Female;
    inventory.Initialize(true, &record, {});
    // "MailF" needs a bone that the rig lacks. The failed piece stays hidden and the bare chest
    // stays visible, so no hole shows in the body.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("can not find the bone: tail")));
    EXPECT_TRUE(Part("bare chest")->IsActive());
    EXPECT_FALSE(Part("MailF mesh")->IsActive());
}

TEST_F(Inventory, OtherPlayersLookAsTheyPublish) {
    SceneObject& other = SceneObject::Create("other");
    AddRig(other);
    auto& theirs = other.Add<InventoryComponent>();
    // Without a record the looks come from published attributes. Numbers may arrive as floating
    // point, like 604.0, a missing armour dye falls back to the default, and a value of the wrong
    // type leaves its slot empty.
    theirs.Initialize(false, nullptr,
                      {{"Class", 2},
                       {"Gender", 0},
                       {"skinDyeID", 604.0},
                       {"hairID", 505},
                       {"Head", 506},
                       {"Weapon", axe->ToHashtable()},
                       {"Chest", "nonsense"}});
    EXPECT_EQ(theirs.GetSkinDye()->dyeName, "Tanned Skin");
    EXPECT_EQ(theirs.GetArmorDye()->dyeName, "Default Armor");
    EXPECT_EQ(theirs.GetHair()->ToString(), "Braids");
    EXPECT_EQ(theirs.GetEquipmentInSlot(eEquipmentSlot::Head)->ToString(), "Scarred Face");
    EXPECT_TRUE(theirs.GetEquipmentInSlot(eEquipmentSlot::Weapon)->Item->IsEqual(axe.get()));
    EXPECT_EQ(theirs.GetEquipmentInSlot(eEquipmentSlot::Chest), nullptr);

    // Without a record there are no bags either.
    EXPECT_FALSE(theirs.AddLootedItem(axe));
    EXPECT_THAT(theirs.GetItemInventory(), IsEmpty());
    // Asking for a record without having one is an error, and it also clears the looks from
    // before, such as the braids.
    theirs.Initialize(true, nullptr, {});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("We can not find current character record")));
    EXPECT_EQ(theirs.GetHair(), nullptr);
}

TEST_F(Inventory, AScreenShowsOneCharacterAtATimeInItsEquipment) {
    SceneObject& stage = SceneObject::Create("stage");
    stage.SetPosition({3, 0, 0});
    stage.Add<InventoryComponent>();
    auto& screen = stage.Add<PlayerUIController>();
    // The second call comes before a frame has run and must not leave a second figure on the
    // stage.
    screen.SetPlayerUI(record);
    screen.SetPlayerUI(record);
    RunFrames(2, 0.1f);
    ASSERT_THAT(stage.GetChildren(), ElementsAre(screen.SkinnedRigPrefab()));
    SceneObject& figure = *screen.SkinnedRigPrefab();
    EXPECT_EQ(figure.GetTag(), "CharacterMesh");
    EXPECT_EQ(figure.GetPosition(), stage.GetPosition());
    EXPECT_EQ(figure.Get<Animator>()->GetInteger("State"), 9);
    ASSERT_NE(figure.FindName("MailM mesh"), nullptr);
    EXPECT_FALSE(figure.FindName("bare chest")->IsActive());

    // There is no figure for class 77, so the screen has to end up empty instead of still showing
    // the hero.
    CharacterRecord stranger(std::make_shared<QZ::Lumox::CharacterData>(
        QZ::JSON::Parse(R"({"characterId": 8, "stats": {"general": {"class": 77}}})")));
    screen.SetPlayerUI(stranger);
    EXPECT_EQ(screen.SkinnedRigPrefab(), nullptr);
    EXPECT_THAT(stage.GetChildren(), IsEmpty());
}

TEST_F(Inventory, AnActiveSpiritMovesBetweenSlots) {
    // The limit is the affinity rounded down: 12.5 allows a cost of 12.
    stats.Affinity.SetBaseValue(12.5f);
    EXPECT_EQ(inventory.MaxSpiritCost(), 12);
    EXPECT_EQ(inventory.GetSpirit(2), wisp);
    // The wisp is in slot 2 already, so this is a move. The old slot is emptied before the new one
    // is filled; in the other order the spirit would be active twice for a moment.
    EXPECT_TRUE(inventory.SetSpirit(3, wisp));
    EXPECT_THAT(TakeChanges(), ElementsAre("none in Charge", "Wisp in AOE"));
    const SpiritSet stored = record.SpiritsRecord.GetSpiritSet(0);
    EXPECT_THAT(SpiritList(stored.begin(), stored.end()), ElementsAre(nullptr, nullptr, nullptr, wisp, nullptr));
    EXPECT_TRUE(wisp->IsInCurrentSet);

    inventory.SetCurrentSpiritSet(1);
    EXPECT_EQ(record.SpiritsRecord.currentSpiritSet, 1);
    EXPECT_THAT(inventory.GetActiveSpirits(), ElementsAre(ember, nullptr, nullptr, nullptr, nullptr));
    // There is no set 7, so the call leaves set 1 in use.
    inventory.SetCurrentSpiritSet(7);
    EXPECT_EQ(inventory.CurrentSpiritSet(), 1);
}

TEST_F(Inventory, ASpiritCountsOnceWhereverTheNextSetHasIt) {
    const float damage = Damage();
    stats.Affinity.SetBaseValue(100);
    // The wisp now has slot 2 in set 0 and slot 1 in set 1. A switch that goes slot by slot could
    // meet it in both, and so activate it twice or lose it.
    EXPECT_TRUE(inventory.SetSpirit(1, wisp, 1));  // in the first set it is in slot 2
    for (const int32_t set : {1, 0, 1}) {
        inventory.SetCurrentSpiritSet(set);
        EXPECT_THAT(inventory.GetActiveSpirits(), testing::Contains(wisp).Times(1));
    }
    inventory.RemoveSpirit(ember);
    // The ember gives no damage, so the value equals the one from the start, when the wisp alone
    // was active.
    EXPECT_EQ(Damage(), damage);
    inventory.RemoveSpirit(wisp);
    EXPECT_EQ(Damage(), damage - wisp->GetModifiers().front().Value);
}

TEST_F(Inventory, ARefusedSpiritKeepsItsPlace) {
    // With an affinity of 7 the wisp's 3 fits, but the refusals below must neither move it nor
    // raise an event.
    stats.Affinity.SetBaseValue(7);
    EXPECT_FALSE(inventory.SetSpirit(0, ember));                            // 3 + 5 is too much
    EXPECT_FALSE(inventory.SetSpirit(4, wisp));                             // unlocked at level 15
    EXPECT_FALSE(inventory.SetSpirit(0, record.SpiritsRecord.spirits[2]));  // can't be equipped
    EXPECT_FALSE(inventory.SetSpirit(5, wisp));
    EXPECT_FALSE(inventory.SetSpirit(0, wisp, 9));
    stats.Affinity.SetBaseValue(2);  // the set is too dear by now
    // Even a move within the set is refused while its cost of 3 is above the limit of 2, but the
    // wisp isn't thrown out for that.
    EXPECT_FALSE(inventory.SetSpirit(3, wisp));
    EXPECT_EQ(inventory.GetSpirit(2), wisp);
    EXPECT_THAT(TakeChanges(), IsEmpty());

    stats.Affinity.SetBaseValue(5);
    // The cost is counted without the spirit that is replaced: 0 + 5 fits into 5, while 3 + 5
    // would not.
    EXPECT_TRUE(inventory.SetSpirit(2, ember));  // the wisp makes room
    EXPECT_EQ(inventory.SpiritCost(), 5);
    // A replacement takes over the slot of the former spirit. If the new one can't be equipped,
    // the slot ends up empty and doesn't keep the former.
    inventory.ReplaceSpirit(ember, wisp);
    EXPECT_EQ(inventory.GetSpirit(2), wisp);
    inventory.ReplaceSpirit(wisp, record.SpiritsRecord.spirits.at(1));
    EXPECT_EQ(inventory.GetSpirit(2), nullptr) << "a spirit that is gone, and one that can't be equipped";
}

TEST_F(Inventory, SpiritsOfAReloadedRecordAreActivatedAnew) {
    const float damage = Damage();
    // Loading makes new instances, so the active spirit must be exchanged for the new one. The
    // wisp goes from level 4 to 6, its bonus from 6 to 8 and the damage up by 2.
    record.SpiritsRecord.Load(QZ::Dot::Object(
        "", QZ::JSON::Parse(R"({"sets": [[0, 81]], "spirits": [{"spiritId": 801, "uid": 81, "level": 6}]})")));
    EXPECT_EQ(Damage(), damage + 2);
    EXPECT_EQ(inventory.GetActiveSpirits()[1], record.SpiritsRecord.spirits[0]);
    EXPECT_EQ(inventory.GetCombinedSpiritStatModifiers().at(0).Value, 8);

    TakeChanges();
    // A disabled component must not react to a load of the record.
    inventory.SetEnabled(false);
    record.SpiritsRecord.LoadEvent();
    EXPECT_THAT(TakeChanges(), IsEmpty());
}

TEST_F(Inventory, BonusesFitWhatIsWornAfterAnyChanges) {
    stats.Affinity.SetBaseValue(100);
    // The fixed seed repeats the same steps in each run, so a failure at a given step can be
    // reproduced.
    Random random(7);
    // Range excludes its upper end, so the index is valid as long as the list isn't empty.
    const auto pick = [&](const auto& list) { return list[random.Range(0, static_cast<int>(list.size()))]; };
    // Writes an entry out and loads it back: the content is the same but the instances are new,
    // which tempts the component to keep old bonuses or add them twice.
    const auto reload = [](SecureCharacterRecordEntry& entry) { entry.Load(RecordCodec::GetRecordHashtable(entry)); };
    const std::vector<std::function<void()>> changes = {
        [&] { inventory.EquipItem(pick(inventory.GetItemInventory())); },
        [&] { inventory.UnequipEquipmentInSlot(static_cast<eEquipmentSlot>(random.Range(0, 6))); },
        [&] { inventory.SetSpirit(random.Range(0, 3), pick(inventory.GetSpiritInventory()), random.Range(-1, 3)); },
        [&] { inventory.RemoveSpirit(pick(inventory.GetSpiritInventory()), random.Range(-1, 3)); },
        [&] { inventory.SetCurrentSpiritSet(random.Range(0, 3)); },
        [&] { reload(record.EquipmentRecord); },
        [&] { reload(record.SpiritsRecord); },
        [&] { inventory.Initialize(true, &record, {}); }};
    for (int step = 0; step < 2000; ++step) {
        const int change = random.Range(0, static_cast<int>(changes.size()));
        changes[change]();
        // The expected damage is summed up from the record alone: the spirits of the current set
        // plus the weapon in slot 5, or the default weapon if there is none. It doesn't rely on
        // what the component has added up.
        float expected = 0;
        const auto add = [&](const std::vector<StatModifier>& modifiers) {
            for (const StatModifier& modifier : modifiers) {
                if (modifier.AffectedStat == eStatType::Damage) expected += modifier.Value;
            }
        };
        for (const auto& spirit : record.SpiritsRecord.GetSpiritSet(record.SpiritsRecord.currentSpiritSet)) {
            if (spirit) add(spirit->GetModifiers());
        }
        const auto weapon = record.EquipmentRecord.GetEquippedItemBySlot(5);
        add(weapon ? weapon->GetCombinedModifiers() : inventory.DefaultWeapon()->GetCombinedModifiers());
        ASSERT_EQ(Damage(), expected) << "after change " << change << " in step " << step;
    }
}

TEST_F(Inventory, LootFillsTheBagUntilItIsFull) {
    const auto loot = [] { return std::make_shared<ItemInstance>(kAxe, 1, eItemRarity::Common); };
    // Two stored items and this one make the three that fit, so the next is refused and isn't
    // counted as new.
    EXPECT_TRUE(inventory.AddLootedItem(loot()));
    EXPECT_TRUE(inventory.IsFull());
    EXPECT_FALSE(inventory.AddLootedItem(loot()));
    EXPECT_EQ(inventory.NewItemsCount(), 1);

    int32_t shownGold = 0;
    inventory.onGoldChange.Add({&hero, [&](int32_t gold) { shownGold = gold; }});
    inventory.SetTemporaryGold(150);
    EXPECT_EQ(shownGold, 1150);
    // 1000 stored plus INT32_MAX would overflow, so the shown sum stops at INT32_MAX.
    inventory.SetTemporaryGold(INT32_MAX);
    EXPECT_EQ(shownGold, INT32_MAX);

    // Spirits found on the way are kept apart and don't count until the commit, which takes the
    // count from 3 to 4.
    inventory.AddSpiritToTemporaryInventory(std::make_shared<SpiritInstance>(801));
    EXPECT_EQ(inventory.SpiritCount(), 3);
    inventory.CommitItemsFromDungeon();
    EXPECT_EQ(inventory.SpiritCount(), 4);
    EXPECT_EQ(inventory.TempSpiritInventoryCount(), 0);
    EXPECT_FALSE(inventory.GetNewItems().front()->IsNew);
    EXPECT_THAT(inventory.GetCurrentSpiritInventory(), SizeIs(3));  // all but the active wisp
}

TEST_F(Inventory, AnEvolutionNeedsEachIngredient) {
    EXPECT_THAT(inventory.GetSpiritsForEvolution(*ember), ElementsAre(wisp, record.SpiritsRecord.spirits[2]));
    // Having candidates is not enough: with a single spirit 801 the ember can't evolve, with three
    // of them it can.
    EXPECT_FALSE(inventory.SpiritCanEvolve(*ember));
    inventory.AddSpiritToInventory(std::make_shared<SpiritInstance>(801));
    inventory.AddSpiritToInventory(std::make_shared<SpiritInstance>(801));
    EXPECT_TRUE(inventory.SpiritCanEvolve(*ember));
}

TEST_F(Inventory, APotionHealsTheLivingOnly) {
    int32_t left = -1;
    inventory.onNumHealthPotionsChange.Add({&hero, [&](int32_t count) { left = count; }});
    // Four of five potions are used here. The one tried after death is not spent, so 1 is left.
    for (int i = 0; i < 4; ++i) inventory.UseHealthPotion();
    stats.Heal(-1'000'000, nullptr);
    RunFrame(0.1f);
    inventory.UseHealthPotion();
    EXPECT_EQ(left, 1);
    stats.ResetHealth();
    RunFrame(0.1f);
    // The first call uses the last potion; the second must not take the count below 0.
    for (int i = 0; i < 2; ++i) inventory.UseHealthPotion();
    EXPECT_EQ(left, 0);
}

TEST(InventorySlots, EachSpiritSlotHasItsAbilitySlot) {
    // Slot 0 can hold a spirit but has no ability slot, so it gives None just like 5 and -1, which
    // are outside the range.
    const std::pair<int32_t, eSlotNumber> slots[] = {{0, eSlotNumber::None},
                                                     {1, eSlotNumber::Mobility},
                                                     {4, eSlotNumber::Ultimate},
                                                     {5, eSlotNumber::None},
                                                     {-1, eSlotNumber::None}};
    for (const auto& [spirit, ability] : slots)
        EXPECT_EQ(InventoryComponent::AbilitySlotForSpiritSlot(spirit), ability);
}

}  // namespace game
