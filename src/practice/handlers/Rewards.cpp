/*
 * These helpers work out rewards and progress from the game's data tables for other handlers. They
 * read the present state from "player" and write the new values into "result", which is a shared
 * table and can be changed although it is passed as const. Since "player" stays as it was, two
 * calls that change the same value in one request don't see each other's work there.
 */
#include "practice/handlers/Rewards.h"

#include "gamedata/schema/Character.h"
#include "gamedata/schema/Event.h"
#include "gamedata/schema/Scene.h"
#include "gamedata/schema/Task.h"
#include "practice/Tables.h"

namespace practice::Rewards {

using namespace QZ;

// A stage has up to four rewards in numbered columns. False means that the table has no such stage
// and nothing was given.
bool GiveStageReward(const Table& result, const Table& player, int stage) {
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* row : *events->TimeLimitActivityStage()) {
        if (row->Id() != stage) continue;
        GiveReward(result, player, GetString(row->Rt1()), GetString(row->Ri1()), row->Rn1());
        GiveReward(result, player, GetString(row->Rt2()), GetString(row->Ri2()), row->Rn2());
        GiveReward(result, player, GetString(row->Rt3()), GetString(row->Ri3()), row->Rn3());
        GiveReward(result, player, GetString(row->Rt4()), GetString(row->Ri4()), row->Rn4());
        return true;
    }
    return false;
}

// Ordinary campaigns are searched before those of alliances, so they win if a name is in both. An
// unknown name gives an empty list.
List GetDrops(const std::string& campaign, int count) {
    const EntityTables<VQ::DataCache::Scene> scenes("Scene");
    for (const auto* row : *scenes->Campaigns()) {
        if (GetString(row->CampaignName()) == campaign) return MakeItems(GetString(row->AwardIcon()), count);
    }
    for (const auto* row : *scenes->AllianceCampaigns()) {
        if (GetString(row->CampaignName()) == campaign) return MakeItems(GetString(row->AwardIcon()), count);
    }
    return {};
}

void GiveActivityPoints(const Table& result, const Table& player, int activity) {
    const std::string points = "user_prize_data.liveness.", earned = points + "activity." + ToText(activity);
    // An activity earns its points once. The start of a new day clears these marks.
    if (Dot::Integer(earned, player, 0) > 0) return;
    const EntityTables<VQ::DataCache::Event> events("Event");
    for (const auto* row : *events->SpecialActivity()) {
        if (row->Id() != activity) continue;
        AddAt(result, player, points + "curr", row->Liveness());
        Put(result, earned, 1);
    }
}

int GetPartnerLevelLimit(const Table& player, const Value& partner) {
    const int grade = Dot::Integer("stat.awake.level", partner, 0), playerLevel = Dot::Integer("level", player, 1);
    const EntityTables<VQ::DataCache::Character> characters("Character");
    // The limits are the same for all types of partners.
    for (const auto* row : *characters->Evolution()) {
        // The player's own level caps the partner too: a row limit of 20 and a player at level 15
        // give 15. A grade without a row leaves only the player's level.
        if (row->Level() == grade) return std::min(row->LevelLimit(), playerLevel);
    }
    return playerLevel;
}

void TrainTeam(const Table& result, const Table& player, int experience) {
    if (experience == 0) return;
    const std::string team = Dot::String("userTeam.current_team", player, "team1");
    for (const Value& member : Dot::Array("userTeam." + team + ".team_info", player)) {
        const std::string path = "heroStats." + Dot::String("hero_id", member, "");
        const Value& partner = Dot::Find(path, player);
        // Experience is a running total over all levels, so the sum is compared directly with the
        // total that a level needs.
        const int sum = Dot::Integer("stat.xp", partner, 0) + experience, limit = GetPartnerLevelLimit(player, partner);
        int level = Dot::Integer("stat.level", partner, 1);
        while (level < limit && sum >= GetPartnerExperience(level + 1)) ++level;
        // The total stays one below the next level's need. A partner held at its limit with 1300,
        // where the next level needs 1000, keeps 999 and loses the rest. This leaves LevelUp a
        // price of at least 1 once the limit rises.
        Put(result, path + ".stat",
            Table{{"level", level}, {"xp", std::min(sum, GetPartnerExperience(level + 1) - 1)}});
    }
}

// "reached" is the whole count so far, not an increase.
void FinishTasks(const Table& result, const Table& player, int targetType, int reached) {
    const EntityTables<VQ::DataCache::Task> tables("Task");
    for (const auto* task : *tables->Tasks()) {
        const std::string state = "tasks." + GetString(task->TaskId()) + ".state";
        // A target that isn't a number counts as 0, which any count from 0 upwards reaches.
        const int target = ParseInt32(GetString(task->TargetParameter1())).value_or(0);
        if (task->TargetType() == targetType && reached >= target && Dot::String(state, player, "") == "running")
            Put(result, state, "finished");
    }
}

void AddPartner(const Table& result, const Table& player, int infoId) {
    // This star stands if the table has no row for the partner.
    int star = 1;
    const EntityTables<VQ::DataCache::Character> characters("Character");
    for (const auto* row : *characters->HeroInfos()) {
        if (GetString(row->Id()) == ToText(infoId)) star = row->InitStar();
    }
    Table skills;
    // The skills start at level 1 without experience, which agrees with how BreakSkill computes
    // levels.
    for (const char* skill : {"11001", "11002", "11003"}) skills.Set(skill, Table{{"level", 1}, {"xp", 0}});
    const Table stat{{"level", 1}, {"xp", 0}, {"awake", Table{{"level", 0}}}, {"skill_info", skills}};
    const int statId = infoId - kStatIdBelowInfoId;
    Put(result, "heroStats." + ToText(statId),
        Table{{"id", statId},
              {"template_id", statId},
              {"character_id", infoId},
              {"type", "buddy"},
              {"star", star},
              {"starhole", 0},
              {"stat", stat}});

    int owned = 0;
    // The new partner is only in "result" so far, so both tables are counted: three owned and one
    // new make four. Entries in "result" that merely change a partner have no type and aren't
    // counted twice. The caller must make sure that the partner isn't owned yet, as Summon does.
    for (const Table& heroes : {Dot::Object("heroStats", player), Dot::Object("heroStats", result)}) {
        for (const auto& [id, hero] : heroes) owned += Dot::String("type", hero, "") == "buddy";
    }
    FinishTasks(result, player, kPartnerTarget, owned);
}

}  // namespace practice::Rewards
