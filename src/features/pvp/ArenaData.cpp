/*
 * Turns server data for the arena into typed structures. Most fields use their current value as
 * the default, so a partial update leaves the rest alone, and the same OnUpdate can serve for
 * merges. The battle logs differ: an update replaces the list, while a merge matches entries by
 * id.
 */
#include "features/pvp/ArenaData.h"

#include "core/json/Dot.h"

namespace game {

using namespace QZ;

void ArenaConfig::OnUpdate(const Value& obj) {
    minLevel = Dot::Integer("minLevel", obj, minLevel);
    teamName = Dot::String("teamName", obj, teamName);
    refreshCooldownCost = ResourceContainer::Parse(Dot::Find("refreshCooldownCost", obj));
}

void ArenaInfo::OnUpdate(const Value& obj) {
    // Has to come before the new rank is read. An update from 5 to 8 leaves preRank 5 and rank 8,
    // which ArenaManager reports as a loss, since ranks count up from the best. A following update
    // without a rank makes both 8, so the same loss isn't reported twice.
    preRank = rank;
    rank = Dot::Integer("rank", obj, rank);
    usedTimes = Dot::Integer("usedTimes", obj, usedTimes);
    buyTimes = Dot::Integer("buyTimes", obj, buyTimes);
    buyCost = Dot::Integer("buyCost.quantity", obj, buyCost);
    nextChallengeTime = Dot::Double("nextChallengeTime", obj, nextChallengeTime);
}

void ArenaChallenger::OnUpdate(const Value& obj) {
    uid = Dot::Long("uid", obj, uid);
    name = Dot::String("name", obj, name);
    rank = Dot::Integer("rank", obj, rank);
    level = Dot::Integer("level", obj, level);
    charId = Dot::Integer("charId", obj, charId);
    // Unlike the other fields, a missing name becomes empty, so an opponent without an alliance
    // doesn't keep an old one.
    allianceName = Dot::String("allianceName", obj, "");
}

void ArenaChallenger::CleanUp() {
    uid = rank = level = 0;
    name.clear();
    allianceName.clear();
}

std::optional<ArenaBattleLog> ArenaBattleLogs::ParseLog(const Value& value) {
    // An empty result tells OnUpdate to skip the entry.
    if (value.IsNone()) return std::nullopt;
    using enum ArenaBattleLog::eChallengeType;
    const std::string type = Dot::String("type", value, "");
    return ArenaBattleLog{.id = Dot::String("id", value, ""),
                          .type = type == "challenge" ? Challenge
                                  : type == "defend"  ? Defend
                                                      : Invalid,
                          .isChallenge = type == "challenge",
                          .opponentName = Dot::String("opponentName", value, ""),
                          .opponentTpl = Dot::Integer("opponentTpl", value, 0),
                          .opponentCharID = Dot::Integer("opponentCharID", value, 0),
                          .opponentLevel = Dot::Integer("opponentLevel", value, 0),
                          .rankChange = Dot::Integer("rankChange", value, 0),
                          .isWon = Dot::Bool("isWon", value, false),
                          .occurTime = Dot::Double("occurTime", value, 0)};
}

void ArenaBattleLogs::OnUpdate(const Value& obj) {
    // Anything but a table or list leaves the old logs in place, whereas an empty list clears
    // them.
    if (!obj.As<Table>() && !obj.As<List>()) return;
    logs.clear();
    Dot::Collect("", obj, ParseLog, [this](const std::optional<ArenaBattleLog>& log, const Dot::Key&) {
        if (log) logs.push_back(*log);
    });
}

void ArenaBattleLogs::OnMerge(const Value& obj) {
    // The id decides whether an incoming log belongs to an entry that is already in the list.
    Dot::List("", obj, logs, ParseLog, [](const ArenaBattleLog& log, const std::string& id) { return log.id == id; });
}

// Missing values become 0 or an empty reward instead of keeping what was there.
void ArenaHightestInfo::SetData(const Value& value) {
    CurrentRank = Dot::Integer("arena.highestInfo.currentRank", value, 0);
    HighestRecord = Dot::Integer("arena.highestInfo.highestRecord", value, 0);
    RankAward = ResourceContainer::Parse(Dot::Find("arena.highestInfo.rankAward", value)).value_or(ResourceContainer());
}

}  // namespace game
