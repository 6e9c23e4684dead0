/*
 * Turns the server's transition table into the state of one battle, and answers which side a team
 * is on and where the local player fights. SetCombatDataFromCampaign fills the fields and sets
 * CombatId last, since Ready depends on that id alone. TeamDatas holds the waves by index,
 * CurrentTeamIndex picks a team's wave on the stage, and the queries about the local player go
 * through that pair. ExitCombat stops the HUD and the driver before it resets the fields.
 */
#include "combat/CombatLogic.h"

#include "combat/events/CombatUtil.h"
#include "combat/hud/ZVCombatHudController.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "combat/sync/CombatSyncData.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;

static bool BelongsToLocalUser(const CombatantData& fighter) {
    return fighter.PlayerId == Lumox::LoginManager::Instance().LocalUserId().Value();
}

CombatLogic& CombatLogic::Instance() {
    static Global<CombatLogic> instance(Lifetime::Account);
    return *instance;
}

// With two sides set, the numbers -1 and 2 both give Opponent. Before a battle is set the answer
// is PlayerOrChallenger, with an error in the log.
FormationSide CombatLogic::GetSide(int32_t teamIndex) const {
    if (Sides.empty()) {
        Debug::LogError("Sides==null CombatId ={0}", CombatId);
        return FormationSide::PlayerOrChallenger;
    }
    return teamIndex >= 0 && teamIndex < std::ssize(Sides) ? Sides[teamIndex] : FormationSide::Opponent;
}

const TeamData* CombatLogic::CurrentTeamData(int32_t team) const {
    // Covers the observer's number 2 and the -1 that ExitCombat sets, as well as a battle without
    // teams, where the list is empty.
    if (team < 0 || team >= std::ssize(CurrentTeamIndex)) return nullptr;
    const auto found = TeamDatas.find(CurrentTeamIndex[team]);
    return found == TeamDatas.end() ? nullptr : &found->second;
}

std::optional<CombatantIndex> CombatLogic::GetLocalPlayer() const {
    const TeamData* team = CurrentLocalPlayerTeamData();
    if (!Ready() || !team) return std::nullopt;
    for (const CombatantData& fighter : team->Team) {
        // A fighter that is only a troop of the user doesn't count here, unlike in
        // IsLocalPlayerInBattle.
        if (fighter.IsPlayer && BelongsToLocalUser(fighter)) return fighter.Index;
    }
    return std::nullopt;
}

std::string CombatLogic::GetLocalTeamId() const {
    const TeamData* team = CurrentLocalPlayerTeamData();
    return Ready() && team && !LocalPlayerIsObserver() ? team->TeamId : "";
}

bool CombatLogic::IsLocalPlayerInBattle() const {
    const TeamData* team = CurrentLocalPlayerTeamData();
    if (!team || LocalPlayerIsObserver()) return false;
    return std::ranges::any_of(team->Team, [](const CombatantData& fighter) {
        return (fighter.IsPlayer || fighter.IsPlayerTroop) && BelongsToLocalUser(fighter);
    });
}

void CombatLogic::SetCombatDataFromCampaign(const Value& transition_data) {
    if (!transition_data.As<Table>()) return Debug::LogError("Wrong format for combat transition data!");
    const Value& combat = Dot::Find("combat", transition_data);
    if (!combat.As<Table>()) return Debug::LogError("Wrong combat transition data format!");
    const int32_t id = Dot::Integer("combatId", combat, -1);
    // The default -1 turns a missing id into an error, and 0 is refused too. Up to here no field
    // has changed, so bad data leaves the previous state intact.
    if (id < 1) return Debug::LogError("combatId not found");
    Debug::Log("combatID{0}", id);

    LocalPlayerTeamIndex = Dot::Integer("myTeamIndex", combat, ChallengerTeamIndex);
    Auto = Dot::Bool("autoMode", combat, false);
    SpeedUp = Dot::Bool("speedMode", combat, false);
    // Needs LocalPlayerTeamIndex from above. An observer gets Observe whatever hudMode says.
    DefaultHudMode =
        LocalPlayerIsObserver() ? eCombatHudMode::Observe : ParseHudMode(Dot::String("hudMode", combat, ""));
    // A challenger or an observer ends up with {PlayerOrChallenger, Opponent}, a defender with
    // {Opponent, PlayerOrChallenger}.
    Sides.assign(2, FormationSide::PlayerOrChallenger);
    if (LocalPlayerIsDefender()) Sides[ChallengerTeamIndex] = FormationSide::Opponent;
    if (LocalPlayerIsChallenger() || LocalPlayerIsObserver()) Sides[DefenderTeamIndex] = FormationSide::Opponent;
    ReadTeams(Dot::Array("teams", combat));
    CombatId = id;
}

void CombatLogic::ReadTeams(const List& teams) {
    TeamDatas.clear();
    CurrentTeamIndex.clear();
    TotalBatch.clear();
    for (const Value& entry : teams) {
        const TeamData team = CombatUtil::ParseTeamData(entry);
        if (team.Index.Team < 0 || team.Index.Team > DefenderTeamIndex) {
            Debug::LogError("A battle has no team {0}; it is left out", team.Index.Team);
        } else {
            TeamDatas[team.Index] = team;
        }
    }
    if (TeamDatas.empty()) return;
    // Both teams start with wave 0. Entries for team 0 wave 0, team 1 wave 0 and team 1 wave 1
    // give TotalBatch {1, 2}; a repeated index replaces the earlier entry and counts once.
    CurrentTeamIndex = {{ChallengerTeamIndex, 0}, {DefenderTeamIndex, 0}};
    TotalBatch.assign(CurrentTeamIndex.size(), 0);
    for (const auto& [index, team] : TeamDatas) ++TotalBatch[index.Team];
}

eCombatHudMode CombatLogic::ParseHudMode(std::string_view text) {
    if (text == "autoInteract") return eCombatHudMode::AutoInteract;
    if (text == "onlyInteract") return eCombatHudMode::OnlyInteract;
    return eCombatHudMode::Normal;
}

// A second call does nothing, since the reset makes CombatId -1. LocalPlayerTeamIndex becomes -1
// instead of its default 0, which would mean the challenger, and Paused keeps its value.
void CombatLogic::ExitCombat() {
    if (!Ready()) return;
    // First, while the driver can still remove its marks from the fighters.
    if (auto* hud = ZVCombatHudController::Instance()) hud->ExitCombat();
    if (auto* driver = ZVCombatEventReceiver::Instance()) driver->ExitCombat();
    // Messages can have come for a battle that never reached its driver.
    CombatSyncData::Instance().CleanUp();
    *this = {.LocalPlayerTeamIndex = -1, .Paused = Paused};
}

}  // namespace game
