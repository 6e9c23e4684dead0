/*
 * Plays a battle turn by turn until it is over or a player has to choose. A choice runs one turn
 * through TakeTurn, and PlayOn then plays the turns that need no choice. Skills change the
 * fighters and add events for both viewers, which Send packs into numbered messages for
 * TakeMessages to collect. The pointers to fighters stay valid because the vector doesn't grow
 * after the constructor. A player has to be introduced first, since events for a viewer who isn't
 * ready are dropped.
 */
#include "practice/Battle.h"

#include "core/json/Dot.h"

namespace practice {

using namespace QZ;

/// One in this number of hits is critical.
constexpr int kCritPeriod = 5;
// Counts turns that the team takes. After a combo, the next four lower it to 0, and only the fifth
// can start another.
constexpr int kComboCooldown = 4;
constexpr int kMostPoints = 16;
/// Ends battles in which the fighters can't hurt each other.
constexpr int kLastTurn = 99;

int Battle::Fighter::Get(std::string_view key) const {
    return Dot::Integer(key, entry, 0);
}

// Gives the own team the ids 1, 3, 5 and the opponents 2, 4, 6, so that sorting by id makes the
// teams alternate. With three against one, the order is 1, 2, 3, 5.
Battle::Battle(const Table& lineUp, Table skillRules) : rules(std::move(skillRules)), isDuel(lineUp.Contains("rival")) {
    for (const int team : {0, 1}) {
        int id = team + 1;
        for (const Value& entry : Dot::Array(team == 0 ? "own" : "opponents", lineUp)) {
            fighters.push_back(
                {id, team, Dot::Object("", entry), Dot::Integer("hp", entry, 1), Dot::Integer("cd", entry, 0)});
            id += 2;
        }
        teams[team].points = Dot::Integer("points", lineUp, 0);
    }
    std::ranges::sort(fighters, {}, &Fighter::id);
}

void Battle::Introduce(int team) {
    // Must be set before Send, which drops the events of viewers who aren't ready.
    viewers[team].isReady = true;
    // The other player knows all this.
    const bool isRivalReady = std::exchange(viewers[1 - team].isReady, false);
    for (const Fighter& fighter : fighters) Describe(fighter);
    DescribeTeams();
    Send(true);
    PlayOn();
    viewers[1 - team].isReady = isRivalReady;
}

void Battle::Choose(int team, int actor, int action, int target) {
    if (IsOver() || fighters[next].id != actor || fighters[next].team != team) return;
    TakeTurn(fighters[next], action == 1, target);
    PlayOn();
}

void Battle::ChooseForPlayer() {
    if (IsOver()) return;
    TakeTurn(fighters[next], true, 0);
    PlayOn();
}

void Battle::Surrender(int team) {
    for (Fighter& fighter : fighters) {
        if (fighter.team == team) fighter.hp = 0;
    }
    PlayOn();
}

void Battle::PlayOn() {
    // Ends even if everyone is frozen: each skipped turn wears down buffs and moves next on, and
    // EndTurn decides the battle after the last round.
    while (!IsOver()) {
        Fighter& actor = fighters[next];
        if (actor.hp == 0 || IsFrozen(actor)) EndTurn(actor);
        else if (actor.team == 1 && !isDuel) TakeTurn(actor, true, 0);
        else break;
    }
    if (IsOver()) Tell({{"type", "sync"}, {"state", "Finish"}});
    else Tell({{"type", "sync"}, {"state", "WaitAction"}, {"actor", fighters[next].id}});
    Send();
}

void Battle::TakeTurn(Fighter& actor, bool wantsSpecial, int targetId) {
    // Falls back to the common skill if the special one has no rule, is cooling down or costs too
    // much.
    const bool isSpecial = wantsSpecial && CanUseSpecial(actor);
    const int skill = actor.Get(isSpecial ? "special" : "common");
    Team& team = teams[actor.team];
    team.points = std::min(team.points + (isSpecial ? -Dot::Integer("cost", RuleOf(skill), 0) : 2), kMostPoints);
    // With a cooldown of 2, the next two turns use the common skill and lower it to 1 and 0; the
    // third can be special again.
    actor.cooldown = isSpecial ? Dot::Integer("cooldown", RuleOf(skill), 0) : std::max(actor.cooldown - 1, 0);

    UseSkill(actor, skill, targetId, false);
    if (team.comboCooldown > 0) --team.comboCooldown;
    else if (!isSpecial) FollowUp(actor, targetId);
    // Comes before PlayOn checks for the end, so a team whose last fighter gets up again hasn't
    // lost.
    ReviveFallen();
    DescribeTeams();
    EndTurn(actor);
    Send();
}

void Battle::EndTurn(Fighter& actor) {
    // Erasing first keeps the counts at 1 or more. A frozen fighter with 1 turn left loses that
    // turn and is free in the next one.
    std::erase_if(actor.buffs, [](const auto& buff) { return buff.second <= 1; });
    for (auto& [id, turnsLeft] : actor.buffs) --turnsLeft;
    if (actor.hp > 0) Describe(actor);
    next = (next + 1) % fighters.size();
    // A round is only counted when next wraps around to 0. After round 99, the factor 0 fells all
    // of team 0, so it loses a battle that takes too long.
    if (next != 0 || ++turn <= kLastTurn) return;
    for (Fighter& fighter : fighters) fighter.hp *= fighter.team;
}

void Battle::UseSkill(Fighter& actor, int skill, int targetId, bool isCombo) {
    const std::vector<Fighter*> targets = ChooseTargets(actor, RuleOf(skill), targetId);
    if (targets.empty()) return;
    Tell({{"type", "ss"}});
    for (Fighter* target : targets) Affect(actor, RuleOf(skill), *target);
    Tell({{"type", "sd"}, {"skillid", skill}, {"source", actor.id}, {"target", targets[0]->id}, {"iscombo", isCombo}});
    for (const Fighter* target : targets) Describe(*target);
}

void Battle::Affect(const Fighter& actor, const Value& rule, Fighter& target) {
    const bool heals = target.team == actor.team;
    for (int hit = 0; hit < Dot::Integer("hits", rule, 1); ++hit) {
        // The count of blows runs over the whole battle, including heals, and takes the place of
        // chance. An attack of 200 with 150 percent does 300; as the fifth blow it is doubled to
        // 600, plus 5 * 7 % 13 = 9, so 609.
        const bool isCrit = ++blows % kCritPeriod == 0 && !heals;
        const int amount =
            actor.Get("attack") * Dot::Integer("percent", rule, 100) / 100 * (isCrit ? 2 : 1) + blows * 7 % 13;
        // Healing is negative damage and stops at full health: at 900 of 1000, an amount of 305
        // becomes -100.
        const int damage = heals ? -std::min(amount, target.Get("hp") - target.hp) : amount;
        target.hp = std::max(target.hp - damage, 0);
        Tell({{"type", "dmg"}, {"damage", damage}, {"iscrit", isCrit}, {"source", actor.id}, {"target", target.id}});
    }
    if (target.hp == 0) return target.buffs.clear();
    const int buff = Dot::Integer("buff", rule, 0);
    if (buff == 0) return;
    target.buffs[buff] = Dot::Integer("turns", rule, 1);
    Tell({{"type", "buff"}, {"buffid", buff}, {"source", actor.id}, {"target", target.id}});
}

// Mates strike through UseSkill rather than TakeTurn, so a combo changes neither the points nor
// their own cooldown. If the target has already fallen, ChooseTargets picks another.
void Battle::FollowUp(const Fighter& actor, int targetId) {
    for (Fighter& mate : fighters) {
        if (mate.team != actor.team || &mate == &actor || !mate.Get("combo") || mate.hp == 0 || IsFrozen(mate))
            continue;
        UseSkill(mate, mate.Get("common"), targetId, true);
        teams[actor.team].comboCooldown = kComboCooldown;
    }
}

void Battle::ReviveFallen() {
    for (Fighter& fighter : fighters) {
        const int percent = Dot::Integer("revives", RuleOf(fighter.Get("passive")), 0);
        // The flag is the last condition, so it is only set when a fighter really gets up, and
        // allows that once per battle.
        if (fighter.hp > 0 || percent <= 0 || std::exchange(fighter.hasRevived, true)) continue;
        fighter.hp = std::max(fighter.Get("hp") * percent / 100, 1);
        Tell({{"type", "ss"}});
        Tell({{"type", "sd"}, {"skillid", fighter.Get("passive")}, {"source", fighter.id}, {"target", fighter.id}});
        Describe(fighter);
    }
}

std::vector<Battle::Fighter*> Battle::ChooseTargets(const Fighter& actor, const Value& rule, int targetId) {
    const std::string reach = Dot::String("targets", rule, "one");
    const bool heals = reach == "allies";
    std::vector<Fighter*> targets;
    for (Fighter& other : fighters) {
        const bool fits = heals ? other.team == actor.team && other.hp < other.Get("hp") : other.team != actor.team;
        if (fits && other.hp > 0) targets.push_back(&other);
    }
    if (reach != "one" || targets.empty()) return targets;
    // Fighters 1, 3 and 5 give 0, 1 and 2 and so attack different targets; with only two left,
    // fighter 5 takes 2 % 2 = 0, the first.
    const auto chosen = std::ranges::find(targets, targetId, &Fighter::id);
    // Without a chosen target, attacks are distributed over the front row.
    return {chosen != targets.end() ? *chosen : targets[size_t(actor.id / 2) % std::min<size_t>(targets.size(), 3)]};
}

bool Battle::CanUseSpecial(const Fighter& actor) const {
    const Value& rule = RuleOf(actor.Get("special"));
    return rule && actor.cooldown == 0 && teams[actor.team].points >= Dot::Integer("cost", rule, 0);
}

bool Battle::IsFrozen(const Fighter& fighter) const {
    // Without a frozenBuff in the rules, this looks for buff 0, which Affect doesn't give, so
    // nobody is frozen.
    return fighter.buffs.contains(Dot::Integer("frozenBuff", rules, 0));
}

bool Battle::HasSurvivors(int team) const {
    return std::ranges::any_of(fighters,
                               [&](const Fighter& fighter) { return fighter.team == team && fighter.hp > 0; });
}

const Value& Battle::RuleOf(int skill) const {
    return rules[std::to_string(skill)];
}

Table Battle::MakeDescription(const Fighter& fighter, int viewer) const {
    const auto skill = [&](const char* slot, int cooldown) {
        return Table{{"id", fighter.Get(slot)}, {"cd", cooldown}};
    };
    const bool isOpponent = fighter.team != viewer;
    List skills;
    // The client only gets the special skill of an opponent.
    if (!isOpponent) skills.Add(skill("common", 0));
    if (!isOpponent || fighter.Get("special")) skills.Add(skill("special", fighter.cooldown));
    if (!isOpponent) skills.Add(skill("passive", 0));
    List buffs;
    for (const auto& [id, turnsLeft] : fighter.buffs) buffs.Add(Table{{"id", id}, {"leftturn", List{turnsLeft}}});
    return {{"type", "cd"},     {"charid", fighter.Get("charid")}, {"team", int(isOpponent)}, {"ingameid", fighter.id},
            {"HP", fighter.hp}, {"MaxHP", fighter.Get("hp")},      {"skills", skills},        {"buffs", buffs}};
}

void Battle::Describe(const Fighter& fighter) {
    for (const int team : {0, 1}) viewers[team].events.Add(MakeDescription(fighter, team));
}

void Battle::DescribeTeams() {
    for (const int team : {0, 1}) {
        for (const int viewer : {0, 1})
            viewers[viewer].events.Add(Table{{"type", "td"},
                                             {"teamId", int(team != viewer)},
                                             {"chainCD", teams[team].comboCooldown},
                                             {"spoint", teams[team].points}});
    }
}

void Battle::Tell(const Table& event) {
    for (Viewer& viewer : viewers) viewer.events.Add(event);
}

void Battle::Send(bool resets) {
    const int actor = fighters.empty() ? 0 : fighters[next].id;
    for (Viewer& viewer : viewers) {
        // Takes the events even if the viewer isn't ready, so that they don't pile up until the
        // introduction.
        const List events = std::exchange(viewer.events, {});
        if (!viewer.isReady) continue;
        const Table combat{
            {"eid", ++viewer.lastMessage}, {"actorId", actor}, {"turnId", turn}, {"reset", resets}, {"events", events}};
        viewer.outbox.Add(Table{{"combat", combat}});
    }
}

}  // namespace practice
