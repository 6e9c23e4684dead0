/*
 * Checks how items, wings and animals can be looked up once DeliverTables has handed rows to the
 * economy manager, which is shared through Instance(). Called without arguments, DeliverTables
 * brings the data whose ids the expectations name, such as 1001; called with an entity and JSON,
 * it brings rows written in the test. Bad rows and failed lookups leave messages, and TakeErrors
 * hands out those gathered since it was last called. ElementsAre compares in order, so the order
 * of the calls before it matters.
 */
#include "gamedata/templates/economy/EconemyTemplateManager.h"

#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Economy = EconemyTemplateManager;

class Items : public SceneTest {
protected:
    // SetDropData writes into a vector that the caller provides. A fresh one for each text keeps
    // the drops of one case out of the next.
    static std::vector<DropData> ReadDrops(std::string_view text) {
        std::vector<DropData> drops;
        Economy::SetDropData(text, drops);
        return drops;
    }
};

TEST_F(Items, AreFoundByTheirKinds) {
    DeliverTables();
    const auto iron = Economy::Instance().GetGeneral("1001");
    EXPECT_EQ(iron->Name, "Iron");
    EXPECT_TRUE(iron->ShowInVentory);
    EXPECT_THAT(iron->DropDatas,
                ElementsAre(DropData{DropType::Scene, "1", "102"}, DropData{DropType::Store, "common"}));
    // The id exists, but as a general item: a getter for one kind gives null for an id of another
    // kind. GetItem below searches across the kinds.
    EXPECT_EQ(Economy::Instance().GetEquipment(1001), nullptr);

    EXPECT_EQ(Economy::Instance().GetEquipment(50001)->IconId, "Equip_50001");
    EXPECT_EQ(Economy::Instance().GetGeneral(50001), nullptr);
    EXPECT_EQ(Economy::Instance().GetItem(50001)->Name, "Old Sword");
    EXPECT_EQ(Economy::Instance().GetGem(50001), nullptr);
}

TEST_F(Items, ThatAreUnknownLookLikeAnother) {
    // The tables have not come yet, so there is no item to stand in for the unknown one. Both
    // calls still log, which makes the first two of the four messages below.
    EXPECT_EQ(Economy::GetItemName(7), "");
    EXPECT_EQ(Economy::GetItemIcon("7"), "");
    DeliverTables();
    // With the tables there, an unknown id gets the data of a substitute item, and the message is
    // the only sign of it. "hero" is no number and ends at the same substitute.
    EXPECT_EQ(Economy::GetItemName(7), "Small Chest");
    EXPECT_EQ(Economy::GetItemQuantityLevel("hero"), "2");
    EXPECT_THAT(TakeErrors(), ElementsAre("GetItem: item not found, id = 7", "GetItem: item not found, id = 7",
                                          "GetItem: item not found, id = 7", "GetItem: item not found, id = hero"));

    // The getter of a kind is also used to test an id's kind, so it has no substitute: a campaign also drops shards of
    // heroes.
    EXPECT_EQ(Economy::Instance().GetGeneral(7), nullptr);
    EXPECT_EQ(Economy::Instance().GetGeneral("hero"), nullptr);
    // The number 7 gives null silently, while the text "hero" gives null and a message, because it
    // can't be turned into an id.
    EXPECT_THAT(TakeErrors(), ElementsAre("General item id is not int"));
}

TEST_F(Items, AreLeftOutWithoutAnIdAndReplacedByLaterOnes) {
    // Id 5 is in both lists, so the equipment replaces the rope and the clash is logged. The two
    // rows without a numeric id are dropped, and the rows after them are still read.
    DeliverTables("Economy", R"({"generic_items": [{"id": "5", "name": "Rope"}, {"id": "five"}, {"name": "Nameless"}],
                                 "equipment": [{"id": "5", "name": "Whip"}, {"id": "6", "name": "Hat"}]})");
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Items: the id \"five\" is no number, so the row is left out",
                            "Items: the id \"\" is no number, so the row is left out", "InitEquipments: 5 exists"));
    EXPECT_EQ(Economy::Instance().GetEquipment(5)->Name, "Whip");
    EXPECT_EQ(Economy::Instance().GetEquipment(6)->Name, "Hat");
}

TEST_F(Items, GetTheDetailsOfEquipmentWhicheverTablesComeFirst) {
    // Equipment is put together from two tables: the name comes from Economy, the attributes from
    // Smithy. The third delivery renames item 5 and must not lose the attack of 7 that the second
    // one brought.
    const std::pair<const char*, const char*> deliveries[] = {
        {"Economy", R"({"equipment": [{"id": "5", "name": "Whip"}]})"},
        {"Smithy", R"({"equipment": [{"id": 5, "PATK": 7}, {"id": 6}], "gems": [{"id": "8", "name": "Ruby"}]})"},
        {"Economy", R"({"equipment": [{"id": "5", "name": "Long Whip"}]})"},
    };
    for (const auto& [entity, rows] : deliveries) DeliverTables(entity, rows);
    const auto whip = Economy::Instance().GetEquipment(5);
    EXPECT_EQ(whip->Name, "Long Whip");
    EXPECT_EQ(whip->Attributes.Get(CharacterConstants::eCombatAttribute::PhysicAttack), 7);
    // Smithy alone doesn't make a piece of equipment: id 6 has details there but no row in
    // Economy. Gem 8, in contrast, needs no other table.
    EXPECT_EQ(Economy::Instance().GetEquipment(6), nullptr);
    EXPECT_EQ(Economy::Instance().GetItem(8), Economy::Instance().GetGem(8));
}

TEST_F(Items, TellWhereTheyAreToBeHad) {
    // The part before the colon picks the type and the rest is split to suit it: "scene:3_12"
    // gives "3" and "12", and "store:Arena" is lowered to "arena". "alliance:" leads to two types:
    // "scene_4" becomes AllianceCopy with "4", while "shop" becomes a plain Alliance without a
    // value.
    const std::pair<const char*, DropData> cases[] = {
        {"scene:3_12", {DropType::Scene, "3", "12"}},
        {"store:Arena", {DropType::Store, "arena"}},
        {"lottery:any", {DropType::Lottery}},
        {"activity:first_charge", {DropType::Activity, "first_charge"}},
        {"alliance:scene_4", {DropType::AllianceCopy, "4"}},
        {"alliance:shop", {DropType::Alliance}},
        {"inifiniteChallenge:20", {DropType::InifiniteChallenge, "20"}},
    };
    for (const auto& [text, drop] : cases) EXPECT_THAT(ReadDrops(text), ElementsAre(drop)) << text;

    // An unknown store, a missing number after the scene and an unknown type leave no drop behind.
    // The type is case-sensitive, unlike the store's name: "Scene" is refused although "Arena" is
    // accepted above.
    for (const char* text : {"", "store:bakery", "scene:3", "alliance:scene", "Scene:3_12"})
        EXPECT_THAT(ReadDrops(text), IsEmpty()) << text;
    EXPECT_THAT(TakeErrors(),
                ElementsAre("StoreType is error=bakery", "DropData: scene:3 is malformed, so it is left out",
                            "DropData: alliance:scene is malformed, so it is left out", "drop type error type=Scene"));

    // Without a colon the text is reported, yet the drop is kept, so a message doesn't imply that
    // the list is empty.
    EXPECT_THAT(ReadDrops("lottery"), ElementsAre(DropData{DropType::Lottery}));
    EXPECT_THAT(TakeErrors(), ElementsAre("DropData Split error s=lottery"));
}

TEST_F(Items, HaveAModelIfTheServerSendsOne) {
    DeliverTables();
    EXPECT_EQ(Economy::GetPartitionName("", 50001), "");
    // 1001 is a general item, not equipment, so it has no model, and asking for one isn't logged.
    EXPECT_EQ(Economy::GetPartitionName("model_yuanhao", 1001), "");
    EXPECT_EQ(Economy::GetPartitionName("model_yuanhao", 50001), "");
    EXPECT_EQ(Economy::GetPartitionName("model_huanggang", 50011), "SteelSabre_Model_Weapon");
    // Two of the calls ask for 50001, but just one message is expected.
    EXPECT_THAT(TakeErrors(), ElementsAre("Models IsNullOrEmpty for equip=50001"));
}

class Wings : public SceneTest {};

TEST_F(Wings, HaveLevelsLooksAndPlacesWhereTheyAreToBeHad) {
    DeliverTables();
    using enum CharacterConstants::eCombatAttribute;
    const auto wing = Economy::Instance().GetWingInfo(1);
    EXPECT_EQ(wing->Attributes.Get(PhysicAttack), 10);
    EXPECT_EQ(wing->Attributes.mAttributes.Size(), 9);
    // NextLevelId is the id of another wing row, not a level, so the next level is reached by a
    // second lookup.
    EXPECT_EQ(Economy::Instance().GetWingInfo(wing->NextLevelId)->WingLevel, 2);
    EXPECT_EQ(Economy::Instance().GetWingInfo(3), nullptr);

    const auto look = Economy::Instance().GetWingModelInfo("1");
    EXPECT_EQ(look->Model, "Wing_Raven");
    EXPECT_THAT(look->DropDatas, ElementsAre(DropData{DropType::Store, "arena"}));
}

class Animals : public SceneTest {};

TEST_F(Animals, GrowInGradesAndLevels) {
    DeliverTables();
    const auto& manager = Economy::Instance();
    EXPECT_EQ(manager.GetAnimalInfo(1)->Name, "Fox");
    EXPECT_EQ(manager.GetAnimalInfo(2), nullptr);

    // An upgrade is found by the animal's id and the grade together; the row's own Id, here 102,
    // is a third number and no part of the key.
    EXPECT_EQ(manager.GetAnimalUpGradeInfo(1, 2)->Id, 102);
    EXPECT_EQ(manager.GetAnimalUpGradeInfo(1, 3), nullptr);
    EXPECT_EQ(manager.GetAnimalUpGradeInfoById(1).size(), 2);

    EXPECT_EQ(manager.GetAnimalLevelUpInfo(1, 2)->Attributes.Get(CharacterConstants::eCombatAttribute::Speed), 11);
    EXPECT_EQ(manager.GetAnimalLevelUpInfo(2, 1), nullptr);
    // For an animal without rows the getter of a list gives an empty list, where the getter of a
    // single row gives null.
    EXPECT_THAT(manager.GetAnimalLevelUpInfoById(2), IsEmpty());
}

TEST_F(Animals, NeedTheMaterialsThatHaveAQuantity) {
    // Material 1002 has no quantity and is skipped. Material 1001 comes twice: the clash is logged
    // and the later quantity replaces the first, so the result is 5 and not 3 + 5 = 8.
    DeliverTables("Economy", R"({"animal_up_grade": [
        {"id": 7, "material_1": 1001, "quantity_1": 3, "material_2": 1002, "material_3": 1001, "quantity_3": 5}]})");
    EXPECT_THAT(TakeErrors(), ElementsAre("ParseAnimalUpGrade: material 1001 exists in 7"));
    const OrderedMap<int32_t, int32_t> materials{{1001, 5}};
    // The row names neither an animal nor a grade, so it is filed under 0 and 0. Its id, 7,
    // appears in the message only.
    EXPECT_EQ(Economy::Instance().GetAnimalUpGradeInfo(0, 0)->UpgradeMaterials.Items, materials);
}

}  // namespace
}  // namespace game
