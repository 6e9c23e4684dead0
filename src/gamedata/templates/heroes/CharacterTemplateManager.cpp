/*
 * Turns the character tables into templates for heroes, characters, monsters and the growth of
 * partners, and answers lookups in them. InitFromDataCache takes the tables and gives each its own
 * parser, so the lookups depend on it having run. Heroes, characters, monsters and upgrades are
 * kept by id, while stars, evolutions and levels are lists searched by their fields. A hero or
 * monster holds its own combat values and refers by character_id to the HeroInfoTemplate with its
 * looks.
 */
#include "gamedata/templates/heroes/CharacterTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Clamp.h"
#include "gamedata/schema/Character.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

// Constructed at program start and not used by name; it passes on the method that receives the
// tables.
static const TableReader reader(Reader::CharacterTemplateManager, &CharacterTemplateManager::InitFromDataCache);

// A template because hero and monster rows are different types that share these columns. The
// result fills the CombatStats base of either template.
template <class Row>
static CombatStats ParseCombatStats(const Row& row) {
    return {
        .base_MaxHP = row.BaseMaxHP(),
        .base_ATK = row.BaseATK(),
        .base_DEF = row.BaseDEF(),
        .ChainAtk = row.ChainAtk(),
        .CritP = row.CritP(),
        .CritV = row.CritV(),
        .SpExtra = row.SpExtra(),
        .SpRes = row.SpRes(),
    };
}

// Gives nothing for a row without a usable id or character id, and the row is then left out of
// heroStats.
static std::optional<HeroStatTemplate> ParseHeroStat(const VQ::DataCache::HeroStat& row) {
    const auto id = GetId(row.Id(), "Heroes");
    const auto character = GetId(row.CharacterId(), "Characters of heroes");
    // Both ids are read before this check, so a row that lacks both has both reported.
    if (!id || !character) return std::nullopt;
    // Designated initializers can't name a base class, so the base is filled here and the hero's
    // own fields are assigned one by one.
    HeroStatTemplate hero{ParseCombatStats(row)};
    hero.id = *id;
    hero.character_id = *character;
    hero.name = GetString(row.Name());
    hero.tips = GetString(row.Tips());
    hero.attribute_rating = row.AttributeRating();
    hero.active_skill = row.ActiveSkill();
    hero.common_skill = row.CommonSkill();
    hero.passive_skill = row.PassiveSkill();
    return hero;
}

// The id is the one column that a row must have. Heroes and monsters refer to it by their
// character_id.
static std::optional<HeroInfoTemplate> ParseHeroInfo(const VQ::DataCache::HeroInfo& row) {
    const auto id = GetId(row.Id(), "Characters");
    if (!id) return std::nullopt;
    return HeroInfoTemplate{
        .id = *id,
        .name = GetString(row.Name()),
        .title = GetString(row.Title()),
        .memo = GetString(row.Memo()),
        .char_type = static_cast<eRoleAttr>(row.CharType()),
        .tendency = row.Tendency(),
        .race = row.Race(),
        .lifetime_turns = row.LifetimeTurns(),
        .enter_effect = GetString(row.EnterEffect()),
        .leave_effect = GetString(row.LeaveEffect()),
        .MaxHP_bar_type = row.MaxHPBarType(),
        .hide_MaxHP_bar = row.HideMaxHPBar(),
        .MaxHP_bar_size = row.MaxHPBarSize(),
        .portrait = GetString(row.Portrait()),
        .icon = GetString(row.Icon()),
        .model_name = GetString(row.ModelName()),
        .model_id = GetString(row.ModelId()),
        .chat = GetString(row.Chat()),
        .force = row.Force(),
        .gender = row.Gender(),
        .summon_shard = row.SummonShard(),
        .init_star = row.InitStar(),
        .exp_type = row.ExpType(),
        .drop_Chick_Id_1 = GetString(row.DropChickId1()),
        .drop_Chick_Id_2 = GetString(row.DropChickId2()),
        .drop_Chick_Id_3 = GetString(row.DropChickId3()),
        .role_profile_text = GetString(row.RoleProfileText()),
        .role_bg_info = GetString(row.RoleBgInfo()),
        .role_grade = GetNumber(row.RoleGrade()),
        .role_profile = GetString(row.RoleProfile()),
    };
}

static std::optional<MonsterInfoTemplate> ParseMonster(const VQ::DataCache::Monster& row) {
    const auto id = GetId(row.Id(), "Monsters");
    if (!id) return std::nullopt;
    MonsterInfoTemplate monster{ParseCombatStats(row)};
    monster.id = *id;
    // Stays a text and isn't checked by GetId, so a monster without a character is still kept.
    // GetHeroInfo takes the text as it is.
    monster.character_id = GetString(row.CharacterId());
    monster.name = GetString(row.Name());
    monster.tips = row.Tips();
    monster.inc_MaxHP = row.IncMaxHP();
    monster.inc_ATK = row.IncATK();
    monster.inc_DEF = row.IncDEF();
    monster.active_skill_1 = row.ActiveSkill1();
    monster.active_skill_2 = row.ActiveSkill2();
    monster.active_skill_3 = row.ActiveSkill3();
    monster.common_skill = row.CommonSkill();
    monster.passive_skill_1 = row.PassiveSkill1();
    monster.passive_skill_2 = row.PassiveSkill2();
    monster.passive_skill_3 = row.PassiveSkill3();
    return monster;
}

// Both id and upGradeId stay texts; GetPassedUpGrades makes a number of the latter when it
// compares.
static UpGradeInfoTemplate ParseUpGrade(const VQ::DataCache::Upgrade& row) {
    return {
        .id = GetString(row.Id()),
        .name = GetString(row.Name()),
        .upGradeId = GetString(row.UpgradeId()),
        .inc_maxhp = row.IncMaxHP(),
        .inc_atk = row.IncATK(),
        .inc_def = row.IncDEF(),
    };
}

static StarInfoTemplate ParseStar(const VQ::DataCache::Star& row) {
    return {
        .id = GetString(row.Id()),
        .star_level = row.StarLevel(),
        .hole_position = row.HolePosition(),
        .cost_shard = row.CostShard(),
        .attr = GetString(row.Attr()),
        .param = row.Param(),
    };
}

static EvolutionInfoTemplate ParseEvolution(const VQ::DataCache::Evolution& row) {
    EvolutionInfoTemplate evolution{
        .level = row.Level(), .level_limit = row.LevelLimit(), .char_type = static_cast<eRoleAttr>(row.CharType())};
    // An empty material or "0" means that the column is unused, and its quantity is then ignored.
    // From 1001 with 5, "0" with 9 and 1003 with 7, materialDic gets 1001: 5 and 1003: 7.
    const auto add = [&](const flatbuffers::String* material, int32_t quantity) {
        const std::string item = GetString(material);
        if (!item.empty() && item != "0") evolution.materialDic.Set(item, quantity);
    };
    add(row.Material1(), row.Quantity1());
    add(row.Material2(), row.Quantity2());
    add(row.Material3(), row.Quantity3());
    add(row.Material4(), row.Quantity4());
    return evolution;
}

static HeroLevelInfoTemplate ParseLevel(const VQ::DataCache::HeroLevel& row) {
    return {
        .level = row.Level(),
        .exp = row.Exp(),
        .buddy_exp = row.BuddyExp(),
        .max_vigor = row.MaxVigor(),
        .recover_vigor = row.RecoverVigor(),
        .res_type = row.ResType(),
        .res_quantity = row.ResQuantity(),
    };
}

// Created at the first call, so callers don't depend on the order in which the statics of
// different files are constructed.
CharacterTemplateManager& CharacterTemplateManager::Instance() {
    static Global<CharacterTemplateManager> manager;
    return *manager;
}

void CharacterTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionCharacter& tables) {
    heroStats.Read(tables.HeroStats(), ParseHeroStat, &HeroStatTemplate::id, "InitHeroStats: {0} exists");
    // GetHeroStats promises ascending ids, but rows come in the table's order: 7, 11, 3 must
    // become 3, 7, 11. So the sorting has to follow the reading.
    heroStats.Sort();
    heroInfos.Read(tables.HeroInfos(), ParseHeroInfo, &HeroInfoTemplate::id, "InitHeroInfos: {0} exists");
    heroInfos.Sort();
    monsters.Read(tables.Monster(), ParseMonster, &MonsterInfoTemplate::id, "InitMonsterInfos: {0} exists");
    upGrades.Read(tables.Upgrade(), ParseUpGrade, &UpGradeInfoTemplate::id, "InitUpGradeInfos: {0} exists");
    // A star is identified by level and hole, an evolution by level and element. These tables go
    // into lists, without a key or a message for repeated rows.
    stars.Read(tables.Star(), ParseStar);
    evolutions.Read(tables.Evolution(), ParseEvolution);
    levels.Read(tables.Level(), ParseLevel);
}

std::shared_ptr<const HeroStatTemplate> CharacterTemplateManager::GetHeroStat(const TemplateId& tplId) const {
    return heroStats.Get(tplId, "GetHeroStat: heroStat not found, id = {0}");
}

// Expects a character's id, not a hero's: the looks of hero 10011 are found under its
// character_id, 15011.
std::shared_ptr<const HeroInfoTemplate> CharacterTemplateManager::GetHeroInfo(const TemplateId& id) const {
    return heroInfos.Get(id, "GetHeroInfo: HeroInfo not found, id = {0}");
}

std::shared_ptr<const MonsterInfoTemplate> CharacterTemplateManager::GetMonsterInfo(const TemplateId& id) const {
    return monsters.Get(id, "GetMonsterInfo: MonsterInfo not found, id = {0}");
}

// Builds a text id and doesn't look at the tables: 15011 gives ID_herostats_hero_infos_15011_name.
// For a hero's id, get the character's from TemplateidToCharacterid first.
std::string CharacterTemplateManager::GetHeroName(int32_t characterId) const {
    return Localizer::GetString("ID_herostats_hero_infos_" + ToText(characterId) + "_name");
}

// The lookup goes through GetHeroStat, so an unknown hero also causes its warning.
std::string CharacterTemplateManager::TemplateidToCharacterid(const TemplateId& id) const {
    const auto hero = GetHeroStat(id);
    return hero ? ToText(hero->character_id) : "";
}

// Both must match, as a level can have a row for each element. If several rows match, the first
// one counts.
std::shared_ptr<const EvolutionInfoTemplate> CharacterTemplateManager::GetEvolutionInfo(int32_t level,
                                                                                        eRoleAttr char_type) const {
    return evolutions.FindFirst([&](const auto& row) { return row.level == level && row.char_type == char_type; });
}

std::shared_ptr<const HeroLevelInfoTemplate> CharacterTemplateManager::GetHeroLevelInfo(int32_t level) const {
    return levels.FindFirst([&](const auto& row) { return row.level == level; });
}

std::shared_ptr<const StarInfoTemplate> CharacterTemplateManager::GetStarInfoByLevelHole(int32_t starLevel,
                                                                                         int32_t starHole) const {
    return stars.FindFirst(
        [&](const auto& row) { return row.star_level == starLevel && row.hole_position == starHole; });
}

// A star level without rows gives an empty list, not null.
Templates<StarInfoTemplate> CharacterTemplateManager::GetStarInfoListByStarLevel(int32_t starLevel) const {
    return stars.FindAll([&](const auto& row) { return row.star_level == starLevel; });
}

// Takes all holes of lower stars, but those of the current star only up to starHole. If star 1 has
// hole 1 and star 2 has holes 1 and 2, then star 2 with hole 1 gives the first two of these three.
Templates<StarInfoTemplate> CharacterTemplateManager::GetLitStarHoles(int32_t starLevel, int32_t starHole) const {
    return stars.FindAll([&](const auto& row) {
        return row.star_level < starLevel || (row.star_level == starLevel && row.hole_position <= starHole);
    });
}

// Compares a row's upGradeId, not its id. Rows where that isn't a number or is below 1 are
// skipped; an upGradeId of 3 gives the rows with 1, 2 and 3.
Templates<UpGradeInfoTemplate> CharacterTemplateManager::GetPassedUpGrades(int32_t upGradeId) const {
    return upGrades.FindAll([&](const auto& row) {
        const auto id = ParseInt32(row.upGradeId);
        return id && *id >= 1 && *id <= upGradeId;
    });
}

// A row's buddy_exp leads from its level to the next, so only levels below the wanted one count,
// in whatever order they stand. With 100, 200 and 400 for levels 1 to 3, level 3 gives 300, and a
// level past the table gives all 700.
int32_t CharacterTemplateManager::GerHeroPastExpSum(int32_t level) const {
    // Summed in 64 bits, so that the total can pass the range of int32_t before it is clamped.
    int64_t sum = 0;
    for (const auto& row : levels.GetAll()) sum += row->level < level ? row->buddy_exp : 0;
    return ClampToInt32(sum);
}

}  // namespace game
