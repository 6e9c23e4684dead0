/*
 * Turns the rows of the Skills table into SkillTemplate objects and hands them out by id. The
 * static reader names InitFromDataCache as the function that takes the tables, which passes
 * ParseSkill to the index and keys each result by its ID. The skills live in one shared manager,
 * so GetTemplate finds only what a delivery of tables has already read.
 */
#include "gamedata/templates/heroes/SkillTemplateManager.h"

#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "gamedata/schema/Combat.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

static const TableReader reader(Reader::SkillTemplateManager, &SkillTemplateManager::InitFromDataCache);

// Guarantees the dot in the path that MoveName depends on: "Attack" becomes "Moves.Attack", and an
// empty action becomes "Moves.".
static std::string GetStatePath(const std::string& action) {
    return action.find('.') != std::string::npos ? action : "Moves." + action;
}

/// Where a skill aims and where it is played, by the table's skill_position. Unknown positions count as 0.
static auto GetPlaces(int8_t position) {
    using Target = MoveEditor::eSkillTargetPositionType;
    using Action = MoveEditor::eSkillActionPositionType;
    // The index is the table's number, so the order must stay as it is: 3 gives TARGETS with
    // TARGET.
    static constexpr std::pair<Target, Action> places[] = {
        {Target::SELECT_TARGET_OR_FIRST_TARGET, Action::ORIGINAL},
        {Target::SELECT_TARGET_OR_FIRST_TARGET, Action::MIDPOINT},
        {Target::SELECT_TARGET_OR_FIRST_TARGET, Action::TARGET},
        {Target::TARGETS, Action::TARGET},
        {Target::SELECT_TARGET_OR_FIRST_TARGET, Action::MIDLINE},
        {Target::TARGETS, Action::MIDPOINT},
    };
    // The column is signed, so the lower bound is needed too: -1 would index before the array.
    return position >= 0 && position < std::ssize(places) ? places[position] : places[0];
}

static SkillTemplate ParseSkill(const VQ::DataCache::SkillTemplate& row) {
    SkillTemplate skill;
    skill.ID = row.Id();
    skill.Icon = GetString(row.Icon());
    skill.Name = GetString(row.Name());
    skill.Description = GetString(row.Description());
    skill.Type = static_cast<eSkillType>(row.SkillType());
    skill.SelectTargetType = static_cast<eSkillSelectTargetType>(row.Target());
    skill.SPCost = row.SPCost();
    skill.CombatInitCooldown = row.CombatInitCooldown();
    skill.MaxCooldown = row.CooldownTurnNum();
    skill.AnimatorStateFullPathName = GetStatePath(GetString(row.Action()));
    std::tie(skill.TargetPosition, skill.ActionPosition) = GetPlaces(row.SkillPosition());
    // The table counts in hundredths. Casting before the division keeps the fraction: 250 gives
    // 2.5.
    skill.TargetDistance = static_cast<float>(row.TargetDistance()) / 100;
    skill.HideOthers = row.HideOthers();
    skill.FadeEnvironment = static_cast<eEnvironmentHideType>(row.FadeEnvironment());
    skill.IgnoreHitCheck = row.IsMustHit();
    return skill;
}

// Takes the second part, so "Layer.Sub.State" gives "Sub". A path without a dot makes at() throw.
std::string SkillTemplate::MoveName() const {
    return Split(AnimatorStateFullPathName, '.').at(1);
}

SkillTemplateManager& SkillTemplateManager::Instance() {
    static Global<SkillTemplateManager> manager;
    return *manager;
}

void SkillTemplateManager::InitFromDataCache(const VQ::DataCache::ConditionCombat& tables) {
    skills.Read(tables.Skills(), ParseSkill, &SkillTemplate::ID, "");
}

std::shared_ptr<const SkillTemplate> SkillTemplateManager::GetTemplate(int32_t id) const {
    return skills.Get(id, "GetTemplate: skill not found, id = {0}");
}

}  // namespace game
