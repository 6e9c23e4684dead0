#pragma once

#include "engine/base/Value.h"

#include <map>
#include <vector>

namespace practice {

using namespace engine;

/// Simulates a battle by simple rules without randomness, so that the same choices always have the same result. Writes
/// the numbered messages of the live protocol. docs/combat.md describes the files that define a battle.
///
/// Team 0 has a player. In a duel, team 1 has another one, to whom the messages show the teams the other way round.
class Battle {
public:
    /// skillRules has an entry for each skill id.
    Battle(const Table& lineUp, Table skillRules);

    /// Describes all fighters to a team's player, in a message that resets the client's message numbers, and starts the
    /// battle.
    void Introduce(int team);
    /// Action 1 is the special skill. Does nothing if it isn't this actor's turn. Replaces an invalid target.
    void Choose(int team, int actor, int action, int target);
    /// Lets the fighter whose turn it is use a skill, as opponents do that have no player.
    void ChooseForPlayer();
    void Surrender(int team);
    /// Returns the payloads of the messages for a team's player since the last call. They end where the battle waits
    /// for a choice.
    List TakeMessages(int team) { return std::exchange(viewers[team].outbox, {}); }

    bool IsOver() const { return !HasSurvivors(0) || !HasSurvivors(1); }
    bool IsWon(int team) const { return !HasSurvivors(1 - team); }

private:
    struct Fighter {
        /// Also defines the order of the turns.
        int id;
        int team;
        Table entry;
        int hp;
        int cooldown = 0;
        bool hasRevived = false;
        /// The remaining turns by buff id.
        std::map<int, int> buffs = {};

        int Get(std::string_view key) const;
    };
    struct Team {
        int points = 0;
        int comboCooldown = 0;
    };
    /// The player of a team.
    struct Viewer {
        /// False until the client has loaded the battle.
        bool isReady = false;
        int lastMessage = 0;
        List events = {};
        List outbox = {};
    };

    void PlayOn();
    void TakeTurn(Fighter& actor, bool wantsSpecial, int targetId);
    void EndTurn(Fighter& actor);
    void UseSkill(Fighter& actor, int skill, int targetId, bool isCombo);
    void Affect(const Fighter& actor, const Value& rule, Fighter& target);
    void FollowUp(const Fighter& actor, int targetId);
    void ReviveFallen();
    std::vector<Fighter*> ChooseTargets(const Fighter& actor, const Value& rule, int targetId);
    bool CanUseSpecial(const Fighter& actor) const;
    bool IsFrozen(const Fighter& fighter) const;
    bool HasSurvivors(int team) const;
    const Value& RuleOf(int skill) const;

    Table MakeDescription(const Fighter& fighter, int viewer) const;
    void Describe(const Fighter& fighter);
    void DescribeTeams();
    /// Adds an event that looks the same to both players.
    void Tell(const Table& event);
    /// Puts the collected events into messages.
    void Send(bool resets = false);

    Table rules;
    const bool isDuel;
    std::vector<Fighter> fighters;
    Team teams[2];
    size_t next = 0;
    int turn = 1;
    int blows = 0;
    Viewer viewers[2];
};

}  // namespace practice
