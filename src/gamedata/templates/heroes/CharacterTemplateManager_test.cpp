/*
 * Checks the character tables from delivery to lookup: how heroes and monsters lead to characters,
 * what becomes of incomplete rows, the order by id, and the tables for growth. Each test delivers
 * its tables first, since the manager answers from them.
 */
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Characters : public SceneTest {
protected:
    static CharacterTemplateManager& Manager() { return CharacterTemplateManager::Instance(); }
};

TEST_F(Characters, StandBehindHeroesAndMonsters) {
    DeliverTables();
    EXPECT_EQ(Manager().TemplateidToCharacterid("10011"), "15011");
    const auto mira = Manager().GetHeroInfo("15011");
    EXPECT_EQ(mira->name, "Mira");
    EXPECT_EQ(mira->char_type, eRoleAttr::Huo);
    EXPECT_EQ(mira->role_grade, 3);
    // A monster leads to its looks through character_id, a text that GetHeroInfo takes directly.
    EXPECT_EQ(Manager().GetHeroInfo(Manager().GetMonsterInfo(20001)->character_id)->model_name, "MudImp");

    // The shown name comes from the loaded texts, not from the table, where the same character is
    // called Mira.
    QZ::Localizer::LoadStringsInternal("ID_herostats_hero_infos_15011_name,米拉");
    EXPECT_EQ(Manager().GetHeroName(15011), "米拉");

    EXPECT_EQ(Manager().TemplateidToCharacterid("999"), "");
    EXPECT_EQ(Manager().GetHeroStat("Mira"), nullptr);
    // 10011 is the id of a hero. Its character is 15011, so there is no character 10011.
    EXPECT_FALSE(Manager().HasHeroInfo(10011));
}

TEST_F(Characters, StandInTheOrderOfTheirIds) {
    // Two of the five rows are incomplete: 5 has no character id and the last has no id. Each
    // costs one error and is left out.
    DeliverTables("Character", R"({"hero_stats": [{"id": "7", "character_id": "1"}, {"id": "11", "character_id": "2"},
        {"id": "3", "character_id": "3"}, {"id": "5"}, {"character_id": "6"}]})");
    EXPECT_EQ(TakeErrors().size(), 2);
    std::vector<int32_t> ids;
    for (const auto& [id, hero] : Manager().GetHeroStats()) ids.push_back(id);
    EXPECT_THAT(ids, ElementsAre(3, 7, 11));
    // Sorting moves the heroes, and the lookup by id must still find the right one.
    for (const int32_t id : ids) EXPECT_EQ(Manager().GetHeroStat(id)->id, id);
}

TEST_F(Characters, GrowWithExperienceMaterialsAndShards) {
    DeliverTables("Character", R"({
        "level": [{"level": 3, "buddy_exp": 400}, {"level": 1, "buddy_exp": 100}, {"level": 2, "buddy_exp": 200}],
        "evolution": [{"level": 2, "char_type": 1},
                      {"level": 2, "char_type": 2, "material1": "1001", "quantity1": 5, "material2": "0",
                       "quantity2": 9, "material3": "1003", "quantity3": 7}],
        "star": [{"id": "1", "star_level": 1, "hole_position": 1}, {"id": "2", "star_level": 2, "hole_position": 1},
                 {"id": "3", "star_level": 2, "hole_position": 2}]})");
    // Level 1 costs nothing and level 3 takes 100 + 200, though its own row comes first in the
    // table. Level 10 lies past the table and takes all three rows.
    EXPECT_EQ(Manager().GerHeroPastExpSum(1), 0);
    EXPECT_EQ(Manager().GerHeroPastExpSum(3), 300);
    EXPECT_EQ(Manager().GerHeroPastExpSum(10), 700);
    EXPECT_EQ(Manager().GetHeroLevelInfo(4), nullptr);

    // material2 is "0", so its quantity of 9 is dropped with it.
    const OrderedMap<std::string, int32_t> materials{{"1001", 5}, {"1003", 7}};
    EXPECT_EQ(Manager().GetEvolutionInfo(2, eRoleAttr::Shui)->materialDic, materials);
    // Level 2 has rows for the elements 1 and 2, Feng and Shui, but none for Huo.
    EXPECT_EQ(Manager().GetEvolutionInfo(2, eRoleAttr::Huo), nullptr);

    EXPECT_EQ(Manager().GetStarInfoByLevelHole(2, 2)->id, "3");
    EXPECT_EQ(Manager().GetStarInfoListByStarLevel(2).size(), 2);
    EXPECT_THAT(Manager().GetStarInfoListByStarLevel(3), IsEmpty());
}

}  // namespace
}  // namespace game
