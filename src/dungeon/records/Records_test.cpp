/*
 * Tests character records and dungeon groups against the assets in the test data folder. The
 * record tests build a character from JSON, change or damage it, and check what saving, loading
 * and hashing make of it. The dungeon tests change the current character's progress and see which
 * dungeons open, then cover the lookups and the export to the server. Progress is read through
 * CharacterManager, so a test that needs a character has to call Play first.
 */
#include "core/json/JSON.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/LootListModel.h"
#include "dungeon/items/SpiritSet.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/records/RecordCodec.h"
#include "engine/assets/Resources.h"
#include "engine/base/system/Files.h"
#include "engine/testing/SceneTest.h"
#include "practice/FieldDamage.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

class Records : public SceneTest {
protected:
    Records() { AddAssetFolder("src/dungeon/testdata"); }

    static Table ParseTable(std::string_view json) { return Dot::Object("", JSON::Parse(json)); }

    /// Makes a character with this data the current one.
    static CharacterRecord& Play(std::string_view json) {
        // The manager shares ownership of the record, so the returned reference is meant for use
        // while this character stays the current one.
        CharacterManager& manager = CharacterManager::Instance();
        manager.SetCurrentCharacter(
            std::make_shared<CharacterRecord>(std::make_shared<Lumox::CharacterData>(JSON::Parse(json))));
        return *manager.CurrentCharacter();
    }
};

TEST_F(Records, ARecordSurvivesSavingAndLoading) {
    CharacterRecord& record = Play(R"({"characterId": 7, "portraitId": "", "stats": {"gold": 5}})");
    EXPECT_EQ(record.LoadState, LoadStateType::Loaded);
    record.CustomizationRecord.hairID = 12;
    record.AbilitiesRecord.SetAbilityLevel(7, 3);
    record.AbilitiesRecord.SetAbilityLevel(8, 1);
    // Taking an ability back to level 0 must survive the trip as well; the reloaded record is
    // asked for it below.
    record.AbilitiesRecord.SetAbilityLevel(8, 0);
    // Only slot 3 is filled, so that slot 2 can show below that an empty slot reads as -1.
    record.AbilitiesRecord.SetCurrentAbility(3, 7);
    record.SetKillCount(9);
    record.ProgressFlagsRecord.abilityUsedFlags[3] = true;
    record.ProgressFlagsRecord.abilitySlotsOpenedFlags[4] = true;

    Table properties;
    record.Dump(properties);
    EXPECT_EQ(properties.Size(), 5u);
    // Only hairID was set above; the other numbers are the ones that a record starts with. The
    // whole text is compared, so the order of the fields matters too.
    EXPECT_EQ(JSON::Stringify(properties["CharacterRecordEntryCustomization"]),
              R"({"skinDyeID":150275595,"hairDyeID":897783824,"armorDyeID":1498456362,"hairID":12,"headID":0})");

    // The data as the server returns it: all numbers are doubles.
    const Value reply = JSON::Parse(*JSON::Stringify(Table{{"characterId", 7}, {"properties", properties}}));
    CharacterRecord loaded(std::make_shared<Lumox::CharacterData>(reply));
    Table again;
    loaded.Dump(again);
    // Comparing the complete texts also covers the values that aren't checked one by one, such as
    // the kill count and the flags.
    EXPECT_EQ(JSON::Stringify(again), JSON::Stringify(properties));
    EXPECT_EQ(loaded.AbilitiesRecord.GetAbilityLevel(7), 3);
    EXPECT_EQ(loaded.AbilitiesRecord.GetAbilityLevel(8), 0);
    EXPECT_EQ(loaded.AbilitiesRecord.GetCurrentAbility(2), -1);
}

TEST_F(Records, DataWithoutACharacterChangeNothing) {
    CharacterRecord& record = Play(R"({"characterId": 7, "stats": {"general": {"name": "Bram"}}})");
    int loads = 0;
    // Both listeners share one counter and are added after Play, so the first load isn't counted.
    record.LoadEvent.Add([&] { ++loads; });
    EventManager::AddListener<CharacterRecordReloadEvent>([&](auto&) { ++loads; });
    // These data have a name but no characterId, which is what makes the load fail. The old name
    // must stay and no listener may be called.
    record.Load(std::make_shared<Lumox::CharacterData>(JSON::Parse(R"({"name": "Nobody"})")));
    EXPECT_EQ(record.LoadState, LoadStateType::Failed);
    EXPECT_EQ(record.GeneralRecord.name, "Bram");
    EXPECT_EQ(loads, 0);
    record.Load(std::make_shared<Lumox::CharacterData>(JSON::Parse(R"({"characterId": 7})")));
    EXPECT_EQ(record.LoadState, LoadStateType::Loaded);
    // Two calls are expected for the one successful load: one from the record's own event and one
    // from the global event.
    EXPECT_EQ(loads, 2);
}

TEST_F(Records, AHeroWithAnyDamagedFieldCanBeLoadedAndSaved) {
    const std::string heroes = ReadFile("src/practice/answers/auth/accountData.d/dungeon.json").value();
    const auto readHero = [&] { return Table{{"result", Dot::Find("dungeonHeroes.7", JSON::Parse(heroes))}}; };
    for (const practice::FieldDamage& damage : practice::FieldDamage::FindAll(readHero())) {
        // The hero is parsed afresh for each damage, because Apply changes the table in place
        // although it is const. Otherwise the damages would add up and a failure couldn't be
        // traced to one of them.
        const Table reply = readHero();
        damage.Apply(reply);
        const auto data = std::make_shared<Lumox::CharacterData>(reply["result"]);
        CharacterRecord record(data);
        // The damage may make MaxStamina negative. With -5 the upper bound becomes 0, and together
        // with the next check the stamina must then be exactly 0.
        EXPECT_LE(data->Stamina(), std::max(data->MaxStamina, 0)) << damage.ToText();
        EXPECT_GE(data->Stamina(), 0) << damage.ToText();
        Table properties;
        record.Dump(properties);
        // A damaged value that gets into the record must still be something that JSON can express,
        // or the character couldn't be saved.
        EXPECT_TRUE(JSON::Stringify(properties)) << damage.ToText();
    }
}

TEST_F(Records, EqualContentHasEqualHashes) {
    const Table one = ParseTable(R"({"a": 1, "list": [{"x": 1, "y": [2]}], "b": {"c": 2, "d": 3}})");
    // The same content with the keys swapped at each level, including the table inside the list.
    // The third table differs from the first only in the innermost number, 3 instead of 2.
    const Table other = ParseTable(R"({"b": {"d": 3, "c": 2}, "list": [{"y": [2], "x": 1}], "a": 1})");
    const Table changed = ParseTable(R"({"a": 1, "list": [{"x": 1, "y": [3]}], "b": {"c": 2, "d": 3}})");
    EXPECT_EQ(RecordCodec::Hash(one), RecordCodec::Hash(other));
    EXPECT_NE(RecordCodec::Hash(one), RecordCodec::Hash(changed));
}

TEST_F(Records, TheQuestLogComesBackWithoutTheConversationInProgress) {
    CharacterRecord record;
    auto& log = record.QuestsRecord.allQuestsLog;
    const auto& quests = QuestCatalog::Instance().GetAllModels();
    // The current quest goes first, although it comes later in the catalogue. Of its three
    // answers, two belong to the interaction in progress, so 3 - 2 = 1 is saved: answer 2 to
    // question 0. The -1 is AwaitingAnswer.
    log = {{.theQuest = quests[1],
            .conversationHistory = {{0, 2}, {1, 1}, {2, -1}},
            .numQuestionsAskedInCurrentInteraction = 2,
            .currentObjective = 0},
           {.theQuest = quests[0], .currentObjective = 2}};
    Table table = RecordCodec::GetRecordHashtable(record.QuestsRecord);
    EXPECT_EQ(JSON::Stringify(table["QuestLogConversationEntry_armed"]), R"({"0":2})");

    CharacterRecord loaded;
    RecordCodec::ReadFromHashtable(loaded.QuestsRecord, table);
    ASSERT_EQ(loaded.QuestsRecord.allQuestsLog.size(), 2u);
    EXPECT_EQ(loaded.QuestsRecord.allQuestsLog[0].theQuest, quests[1]);
    EXPECT_TRUE(loaded.QuestsRecord.allQuestsLog[1].IsQuestComplete());

    // Quests are played in order, so the second one can't have begun.
    table.Remove("QuestLogCurrentObjectiveEntry_the-gate");
    // The record still holds the two logs from the first load, so the empty result also shows that
    // loading replaces the list and doesn't add to it.
    RecordCodec::ReadFromHashtable(loaded.QuestsRecord, table);
    EXPECT_THAT(loaded.QuestsRecord.allQuestsLog, IsEmpty());
}

TEST_F(Records, WornItemsStayWornWhenTheyGetNewIds) {
    CharacterRecord record;
    auto& equipment = record.EquipmentRecord;
    equipment.Load(ParseTable(
        R"({"chest": 11, "helm": -1, "weapon": 12, "items": [{"itemId": 1, "uid": 11}, {"itemId": 2, "uid": 12}]})"));
    EXPECT_EQ(equipment.equipmentIDs[3], 0);
    // Loading alone leaves nothing to send. Only the new ids from RedoUIDs make an update
    // necessary, as checked below.
    EXPECT_FALSE(equipment.GetHashtableForUpdate());
    equipment.RedoUIDs();
    EXPECT_NE(equipment.equipmentIDs[5], 12);
    // The slot's id and the item's id must change together; if only one did, the slot would no
    // longer lead to its item.
    EXPECT_EQ(equipment.GetEquippedItemBySlot(5), equipment.items[1]);
    EXPECT_TRUE(equipment.IsItemEquipped(*equipment.items[0]));
    EXPECT_TRUE(equipment.GetHashtableForUpdate());
    // An index of -1 and slots where nothing is worn must both give no item.
    for (const int slot : {-1, 3, 4, 6}) EXPECT_FALSE(equipment.GetEquippedItemBySlot(slot)) << slot;
}

TEST_F(Records, SpiritSetsFollowTheServersCountsWithinBounds) {
    CharacterRecord record;
    auto& spirits = record.SpiritsRecord;
    spirits.Load(ParseTable(
        R"({"spirits": [{"spiritId": 4, "uid": 123}, {"spiritId": 0}, 5], "sets": [[0, 0], [123, 0, 0, 0, 0, 123], 7]})"));
    // Only the first entry counts: the second has a spiritId of 0 and the third isn't a table.
    EXPECT_EQ(spirits.spirits.size(), 1u);
    EXPECT_THAT(spirits.GetSpiritSet(0).GetSpiritList(), IsEmpty());
    EXPECT_EQ(spirits.GetSpiritSet(1).GetSpirit(0), spirits.spirits[0]);
    // An index beyond the sets gives an empty set instead of failing.
    EXPECT_THAT(spirits.GetSpiritSet(99).GetSpiritList(), IsEmpty());

    spirits.Load(ParseTable(R"({"NumSpiritSlots": 3})"));
    // A new record already sees the 3 slots, so the count applies to all records and isn't kept in
    // the one that loaded it.
    EXPECT_EQ(CharacterRecord().SpiritsRecord.GetSpiritSet(0).size(), 3u);
    spirits.Load(ParseTable(R"({"NumSpiritSlots": 2000000000, "NumSpiritSets": -4, "currentSpiritSet": 77})"));
    // The slots are cut from 2000000000 to 32 and the sets raised from -4 to none, so position 77
    // falls back to 0. Asking for set 0 still gives a set with 32 slots, although the list is
    // empty.
    EXPECT_EQ(spirits.GetSpiritSet(0).size(), 32u);
    EXPECT_THAT(spirits.spiritSets, IsEmpty());
    EXPECT_EQ(spirits.currentSpiritSet, 0);
}

class Dungeons : public Records {
protected:
    static bool IsUnlocked(std::string_view group, std::string_view dungeon) {
        // The result isn't checked for null, so both names must exist in the test data.
        return DungeonGroupCatalog::GetDungeonModel(group, dungeon)->IsUnlocked();
    }
};

TEST_F(Dungeons, EachDungeonUnlocksTheNextAndAGroupItsEvents) {
    EXPECT_FALSE(IsUnlocked("OldKeep", "Cellar"));  // nobody plays
    // A reference into the current record, so the assignments below take effect at once, without
    // another load.
    auto& completed = Play(R"({"characterId": 7})").GeneralRecord.completedDungeons;
    EXPECT_TRUE(IsUnlocked("OldKeep", "Gatehouse"));
    EXPECT_FALSE(IsUnlocked("OldKeep", "Cellar"));
    // Id 2 is Cellar. Throne asks only for the dungeon before it, so it opens although Gatehouse
    // isn't completed; Harvest stays locked because it needs the whole of OldKeep.
    completed = {2};
    EXPECT_TRUE(IsUnlocked("OldKeep", "Throne"));
    EXPECT_FALSE(IsUnlocked("Harvest", "Orchard"));
    completed = {1, 2, 3};
    EXPECT_TRUE(IsUnlocked("Harvest", "Orchard"));
    // Mill isn't first in its group and Orchard isn't completed, so it can only be open because
    // Harvest is an event group.
    EXPECT_TRUE(IsUnlocked("Harvest", "Mill"));
    completed.clear();
    // With the set cleared, the flag alone must make OldKeep count as completed and so open
    // Harvest.
    CharacterManager::Instance().CurrentCharacter()->ProgressFlagsRecord.debugUnlockAllDungeons = true;
    EXPECT_TRUE(IsUnlocked("Harvest", "Mill"));
}

TEST_F(Dungeons, AreFoundByNamesAndIds) {
    DungeonGroupModel& group = *DungeonGroupCatalog::Instance().GetModel("Harvest");
    DungeonModel* mill = group.LastDungeon();
    EXPECT_EQ(DungeonGroupCatalog::GetDungeonModel(2, 5), mill);
    EXPECT_EQ(DungeonGroupCatalog::GetDungeonModelSlow(5), mill);
    // Dungeon 5 exists but belongs to group 2, so asking group 1 for it must fail.
    EXPECT_FALSE(DungeonGroupCatalog::GetDungeonModel(1, 5));
    // Now two groups are called Harvest, with Mill in one and Cellar in the other. Both are found
    // only if the search goes on past a group of the right name that lacks the dungeon.
    DungeonGroupCatalog::Instance().GetModel("OldKeep")->groupName = "Harvest";
    EXPECT_EQ(DungeonGroupCatalog::GetDungeonModel("Harvest", "Mill"), mill);
    EXPECT_EQ(DungeonGroupCatalog::GetDungeonModel("Harvest", "Cellar")->GetId(), 2);
}

TEST_F(Dungeons, TheServerGetsNoDungeonWithoutAllItsLoot) {
    DungeonModel& dungeon = *DungeonGroupCatalog::GetDungeonModel(1, 1);
    auto& list = NewAsset<LootListModel>("Loot");
    list.SetId(77);
    // Three of the four lists are set, which leaves the boss item list as the only one that the
    // error can name.
    dungeon.itemLootList = dungeon.spiritLootList = dungeon.bossSpiritLootList = &list;
    EXPECT_THAT([&] { dungeon.GetServerData(); },
                testing::ThrowsMessage<std::runtime_error>("A boss item loot list on Gatehouse is invalid"));
    dungeon.bossItemLootList = &list;
    const Table data = dungeon.GetServerData();
    EXPECT_EQ(data["bossItemLootList"], Value(77));
    // A formula is sent as text, hence "0" and not the number 0, whereas a loot list is sent as a
    // numeric id.
    EXPECT_EQ(data["minXPFormula"], Value("0"));
}

}  // namespace game
