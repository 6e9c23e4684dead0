/*
 * Checks how groups of monsters are chosen and handed out, and how a chosen group travels as
 * bytes. The first fixture builds a small monster set by hand, so each expected group follows from
 * a few ratings. The second takes two packaged characters from the catalog, because the serialized
 * form and the server's data name characters by id. Groups are compared as short texts, where both
 * the order of the letters and the order of the groups count.
 */
#include "characters/data/Catalogs.h"
#include "core/bytes/BitStream.h"
#include "dungeon/records/MonsterSetModel.h"
#include "dungeon/spawning/DRSpawning.h"
#include "dungeon/spawning/ServerSpawning.h"
#include "dungeon/spawning/SpecificGroupSpawning.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "realtime/testing/SessionTest.h"

namespace game {
namespace {

using namespace testing;

// Each test fills its own monster set before it creates a logic from it.
class SpawningLogicTest : public SceneTest {
protected:
    // The monster is appended to the set at once. The returned reference stays usable because the
    // program, not the fixture, owns the asset.
    CharacterModel& AddMonster(const std::string& name, int difficulty) {
        auto& monster = NewAsset<CharacterModel>(name);
        monster.name = name;
        monster.difficultyRating = difficulty;
        set.characterModels.emplace_back(&monster);
        return monster;
    }
    /// The groups of the table as texts: "BA" is B, then A.
    static std::vector<std::string> Describe(const ISpawningLogic& logic) {
        std::vector<std::string> groups;
        for (const auto& group : logic.GetCombinationsAvailable()) {
            groups.emplace_back();
            for (const CharacterModel* monster : group) groups.back() += monster->GetName();
        }
        return groups;
    }

    MonsterSetModel& set = NewAsset<MonsterSetModel>("crypt");
};

// Ratings add up within a group: with A = 3 and B = 5, BB is worth 10 and BA 8. Z, rated 0 and so
// below the singleDR minimum of 1, and the null entry must not appear in any group.
TEST_F(SpawningLogicTest, GroupsNearestToATargetRating) {
    AddMonster("A", 3);
    AddMonster("B", 5);
    AddMonster("Z", 0);
    set.characterModels.emplace_back(nullptr);
    struct Case {
        int target;
        DRTable::Range count;
        std::vector<std::string> groups;
        int best;
    };
    // For target 10 with two or three monsters, BB hits exactly while AAA only reaches 9. The last
    // target, 2, lies below both A and B and is expected to leave the table empty, with a best
    // rating of 0.
    for (const Case& c : std::vector<Case>{{10, {2, 3}, {"BB"}, 10},
                                           {8, {1, 2}, {"BA"}, 8},
                                           // 6 and 8 are as near: the one that is found later counts.
                                           {7, {2, 2}, {"BA"}, 8},
                                           {4, {1, 1}, {"A"}, 3},
                                           {2, {1, 3}, {}, 0}}) {
        const DRSpawning logic({.monsterSetModel = &set, .DR = c.target, .count = c.count, .singleDR = {1, 100}});
        EXPECT_EQ(Describe(logic), c.groups) << c.target;
        EXPECT_EQ(logic.GetBestDR(), c.best) << c.target;
    }
}

// Of the pairs, AA = 6 falls below the range 8 to 10, so BA = 8 and BB = 10 remain. The allowed
// single ratings of 1 to 100 are expected to shrink to 3 to 5, those the set really has.
TEST_F(SpawningLogicTest, GroupsInARangeOfRatingsSpawnTheStrongestFirst) {
    CharacterModel& a = AddMonster("A", 3);
    CharacterModel& b = AddMonster("B", 5);
    DRRangeSpawning logic({.monsterSet = &set, .totalDR = {8, 10}, .count = {2, 2}, .singleDR = {1, 100}});
    EXPECT_THAT(Describe(logic), ElementsAre("BA", "BB"));
    EXPECT_EQ(logic.GetBestDRRange().min, 8);
    EXPECT_EQ(logic.GetBestDRRange().max, 10);
    EXPECT_EQ(logic.GetData().singleDR.min, 3);
    EXPECT_EQ(logic.GetData().singleDR.max, 5);

    EXPECT_EQ(logic.GetModelToSpawn(), nullptr) << "no group is drawn yet";
    std::set<CharacterModel*> seconds;
    // Both groups begin with B, so only the second monster tells them apart. Repeated draws must
    // produce A and B there, and a third request must give null until the next combination is
    // created.
    for (int draw = 0; draw < 50; ++draw) {
        logic.CreateCombination();
        EXPECT_EQ(logic.GetModelToSpawn(), &b);
        seconds.insert(logic.GetModelToSpawn());
        EXPECT_EQ(logic.GetModelToSpawn(), nullptr);
    }
    EXPECT_THAT(seconds, UnorderedElementsAre(&a, &b));
}

// The twelve monsters have ratings of 1 to 3, four of each, and groups may have up to 30 members,
// which is far too many combinations to try. Only a lower bound is checked, since the exact result
// depends on where the search stops.
TEST_F(SpawningLogicTest, AHugeSearchIsGivenUpWithTheBestGroupsSoFar) {
    for (char name = 'a'; name < 'm'; ++name) AddMonster(std::string(1, name), 1 + name % 3);
    const DRSpawning logic({.monsterSetModel = &set, .DR = 60, .count = {1, 30}, .singleDR = {1, 100}});
    EXPECT_GT(logic.GetBestDR(), 8);

    // Without a monster set the constructor reports an error instead of failing.
    const DRSpawning nobody({.DR = 5, .count = {1, 2}, .singleDR = {1, 100}});
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Monster set model is null")));
}

class KnownCharactersTest : public SceneTest {
protected:
    static CharacterModel* Load(std::string_view name) {
        AddAssetFolder(GetFolders().packaged);
        return CharacterCatalog::Instance().GetModel(name);
    }

    // These initializers run for each test after the scene fixture's constructor. The ids of the
    // two are 201 and 202, as the bytes expected below show.
    CharacterModel* ghoul = Load("M001-Variant");
    CharacterModel* imp = Load("M002-Variant");
};

TEST_F(KnownCharactersTest, ACombinationTravelsAsTheIdsOfItsModels) {
    SpawnCombination sent;
    sent.AddCharacter(ghoul);
    sent.AddCharacter(imp, std::make_shared<QZ::Lumox::SocketData::CharacterData>());
    QZ::BitStream stream(size_t(64));
    sent.Serialize(stream);
    const std::string bytes(stream.Slice().ToArraySegment());
    // A count of 2 comes first, then the ids 201 (C9) and 202 (CA), each as four bytes with the
    // lowest first. The data attached to the second character isn't written, so the receiver gets
    // null for it.
    EXPECT_EQ(bytes, FromHex("02 00 00 00 C9 00 00 00 CA 00 00 00"));

    SpawnCombination received;
    QZ::BitStream reader(bytes);
    received.Serialize(reader);
    EXPECT_THAT(received.GetCharacters(), ElementsAre(ghoul, imp));
    EXPECT_EQ(received.GetCharacterData(1), nullptr);

    // The count claims 2147483647 characters but only one id follows, so reading must throw.
    QZ::BitStream truncated(FromHex("FF FF FF 7F C9 00 00 00"));
    EXPECT_ANY_THROW(received.Serialize(truncated));
}

TEST_F(KnownCharactersTest, AFixedGroupBeginsAnewAndTheServersEnds) {
    SpecificGroupSpawning fixed({ghoul, imp});
    for (CharacterModel* expected : {ghoul, imp, ghoul}) EXPECT_EQ(fixed.GetModelToSpawn(), expected);
    EXPECT_EQ(SpecificGroupSpawning({}).GetModelToSpawn(), nullptr);

    // Unlike the fixed group, the server's list isn't repeated: after its single entry, both the
    // data and the model are null. An id that the catalog doesn't know, such as 12345, is refused
    // on construction.
    ServerSpawning server({.SpawnerIndex = 4, .SpawnedCharacters = {{.CharacterId = 202, .XP = 7}}});
    EXPECT_EQ(server.GetCharacterDataToSpawn()->XP, 7);
    EXPECT_EQ(server.GetCharacterDataToSpawn(), nullptr);
    EXPECT_EQ(server.GetModelToSpawn(), nullptr);
    EXPECT_THROW(ServerSpawning({.SpawnedCharacters = {{.CharacterId = 12345}}}), std::invalid_argument);
}

}  // namespace
}  // namespace game
