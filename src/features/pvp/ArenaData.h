#pragma once

#include "gamedata/templates/tables/ResourceContainer.h"
#include "playerdata/typed/INodeData.h"
#include "shell/events/GameEvent.h"
#include "shell/events/SocialEvents.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

struct ArenaConfig : INodeData {
    int32_t minLevel = 8;
    /// The formation that defends the player's rank.
    std::string teamName = "arena";
    /// Empty if the server's last update had no price. Then only the server checks it.
    std::optional<ResourceContainer> refreshCooldownCost;

    ArenaConfig() { refreshCooldownCost.emplace().HC = 10; }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = ArenaConfig(); }
};

struct ArenaInfo : INodeData {
    static constexpr int32_t kNoRank = -1;

    /// Counted from 0.
    int32_t rank = kNoRank;
    /// The rank before the latest update.
    int32_t preRank = kNoRank;
    int32_t usedTimes = 0;
    int32_t buyTimes = 0;
    /// Diamonds for the next purchase of challenges.
    int32_t buyCost = 0;
    double nextChallengeTime = 0;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

/// An opponent that the player can challenge.
struct ArenaChallenger : INodeData {
    int64_t uid = 0;
    std::string name;
    /// Counted from 0.
    int32_t rank = 0;
    int32_t level = 0;
    /// The hero whose icon and model represent the opponent.
    int32_t charId = 0;
    std::string allianceName;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override;
};

/// A battle in which the player was the attacker or defender.
struct ArenaBattleLog {
    enum class eChallengeType { Invalid, Challenge, Defend };

    std::string id;
    eChallengeType type = eChallengeType::Invalid;
    bool isChallenge = false;
    std::string opponentName;
    int32_t opponentTpl = 0;
    int32_t opponentCharID = 0;
    int32_t opponentLevel = 0;
    /// The number of ranks gained; negative if the player lost ranks.
    int32_t rankChange = 0;
    bool isWon = false;
    double occurTime = 0;
};

/// Sorts the latest battle first.
inline bool ArenaBattleLogComparer(const ArenaBattleLog& x, const ArenaBattleLog& y) {
    return x.occurTime > y.occurTime;
}

struct ArenaBattleLogs : INodeData {
    std::vector<ArenaBattleLog> logs;

    static std::optional<ArenaBattleLog> ParseLog(const Value& value);

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { logs.clear(); }
};

/// The player's best rank ever, and the reward for it.
struct ArenaHightestInfo {
    int32_t CurrentRank = 0;
    int32_t HighestRecord = 0;
    ResourceContainer RankAward;

    /// Expects the whole reply, not only its "highestInfo".
    void SetData(const Value& value);
};

}  // namespace game
