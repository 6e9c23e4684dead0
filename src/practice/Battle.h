#pragma once

#include "engine/base/Value.h"

#include <map>
#include <vector>

namespace practice {

using namespace engine;

/// Simulates a battle by simple rules without randomness, so that the same choices always have the same result. Returns
/// the numbered messages of the live protocol. docs/combat.md describes the files that define a battle.
class Battle {
public:
    /// skillRules has an entry for each skill id.
    Battle(const Table& lineUp, Table skillRules);

    // Both return the payloads of all messages until the battle waits for the client again.

    /// Describes all fighters in a message that resets the client's message numbers, and starts the battle.
    List Introduce();
    /// Action 1 is the special skill. Returns no messages if it isn't this actor's turn. Replaces an invalid target.
    List Choose(int actor, int action, int target);

    bool IsOver() const { return !HasSurvivors(0) || !HasSurvivors(1); }
    bool IsWon() const { return !HasSurvivors(1); }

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

    void Describe(const Fighter& fighter);
    void DescribeTeams();
    /// Puts the collected events into a message.
    void Send(bool resets = false);

    Table rules;
    std::vector<Fighter> fighters;
    Team teams[2];
    size_t next = 0;
    int turn = 1;
    int blows = 0;
    int lastMessage = 0;
    List events;
    List outbox;
};

}  // namespace practice
