#pragma once

#include "engine/base/Value.h"

#include <map>
#include <vector>

namespace practice {

using namespace engine;

/// One battle, fought by simple rules and without chance, so that the same choices always lead to the same end. It
/// tells its course in the numbered messages of the live protocol. docs/combat.md describes the files that it is made
/// from.
class Battle {
public:
    /// The rules have an entry for each skill, by its id.
    Battle(const Table& lineUp, Table skillRules);

    // Each of these gives the payloads of the messages up to the next wait for the client.

    /// Describes all fighters in a message that resets the client's numbering, and plays on.
    List Introduce();
    /// Action 1 is the special skill. A choice that isn't due gives no messages; a bad target is replaced.
    List Choose(int actor, int action, int target);

    bool IsOver() const { return !HasSurvivors(0) || !HasSurvivors(1); }
    bool IsWon() const { return !HasSurvivors(1); }

private:
    struct Fighter {
        /// Also the order of acting.
        int id;
        int team;
        Table entry;
        int hp;
        int cooldown = 0;
        bool hasRevived = false;
        /// The turns that are left, by buff id.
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
    /// Wraps the events so far in a message.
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
