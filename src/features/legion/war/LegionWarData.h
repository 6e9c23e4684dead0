#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "features/alliance/data/Nodes.h"

#include <array>

namespace game {

ENUM(WarType, Qualify, Semifinal, Final)
/// The join screen has one tab for each type of stage.
using ZVLegionWarTabValue = WarType;
enum class LegionWarField { Water, Wind, Fire, None };

/// The stages of the week. In an Enter stage, members take positions; in a Master stage, the leader rearranges them.
enum class LegionWarTimeLine {
    BeforeQualifyGame,
    QualifyGame,
    BeforeSemifinal,
    SemiFinalEnter,
    SemiFinalMaster,
    SemiFinal,
    BeforeFinal,
    FinalEnter,
    FinalMaster,
    Final,
    AfterFinal
};

struct LegionRankData {
    int32_t id = 0;
    /// A row without a name is a placeholder.
    std::optional<std::string> Name;
    std::string Icon;
    int32_t Rank = 0;
    int32_t Score = 0;
    /// True if the legion has qualified for the semi-final.
    bool enter = false;
};

struct ScoreBoardData {
    std::optional<std::string> Name;
    /// -1 if not among the first hundred.
    int32_t Rank = 0;
    int32_t Score = 0;
    int64_t id = 0;
};

/// An opponent in the qualifying stage.
struct FlowEnemyData {
    int32_t Score = 0;
    float YPosition = 0;
    std::string Uid;
    std::string IconName;
};

/// A position on a battle field.
struct FinalPlayerData {
    int64_t uid = 0;
    std::string IconName;
    int32_t LadderRank = 0;
    /// Empty if the position is free.
    std::optional<std::string> Name;
    bool Dead = false;
};

/// The local player's data.
struct PlayerLegionWarData {
    int64_t uid = 0;
    std::string IconName;
    /// Below 1 if the player has no rank.
    int32_t LadderRank = 0;
    std::string Name;
    int32_t LegionId = 0;
    LegionWarField TakeTheField = LegionWarField::None;
    bool IsMaster = false;
};

/// A time of the week, relative to local midnight on Monday.
struct ZVLegionWarTime {
    int32_t day = 0;
    int32_t hour = 0;
    int32_t minute = 0;
    int32_t second = 0;
};

/// A data node with a list of rows. When merging, the keys of the server's entries identify the rows.
template <class Row>
struct LegionWarList : INodeData {
    SharedRows<Row> Rows;

    void OnUpdate(const Value& obj) override { Read(obj, false); }
    void OnMerge(const Value& obj) override { Read(obj, true); }
    void CleanUp() override { Rows.clear(); }

protected:
    virtual void Read(const Value& obj, bool merge) = 0;
};

/// Sorts by descending score.
void SortRankListByScore(SharedRows<LegionRankData>& rows);

// Both rank lists have the leading entries, followed by the player's own, which may therefore occur twice.
struct WarLegionRankList : LegionWarList<LegionRankData> {
    static constexpr int32_t kSemiFinalists = 4;

    /// Sets the rank of each row from its score. Returns the legions in this order, without duplicates.
    std::vector<LegionRankData> NumberPlaces();
    void Read(const Value& obj, bool merge) override;
};

struct WarPersonRankList : LegionWarList<ScoreBoardData> {
    void Read(const Value& obj, bool merge) override;
};

struct FlowEnemyList : LegionWarList<FlowEnemyData> {
    void Read(const Value& obj, bool merge) override;
};

/// The legions in the semi-final or the final.
struct FinalJoinList : LegionWarList<LegionRankData> {
    void Read(const Value& obj, bool merge) override;
};

/// The two teams on a battle field.
struct FinalPlayerList : INodeData {
    static constexpr size_t kPositions = 5;

    SharedRows<FinalPlayerData> HomeTeam;
    SharedRows<FinalPlayerData> AwayTeam;

    void OnUpdate(const Value& obj) override { Read(obj, false); }
    void OnMerge(const Value& obj) override { Read(obj, true); }
    void CleanUp() override { *this = {}; }

private:
    void Read(const Value& obj, bool merge);
};

/// Appends placeholders until there are this many rows.
template <class Row>
void PadRows(SharedRows<Row>& rows, size_t count) {
    while (rows.size() < count) rows.push_back(std::make_shared<Row>());
}

/// The constant tables of the legion war, and the local player's data.
namespace TestLegionRankData {

inline constexpr std::array<const char*, 8> TheAwards = {"1001", "1002", "1003", "1004",
                                                         "1004", "1003", "1002", "1001"};
std::array<const char*, 4> Awards(ZVLegionWarTabValue tab);

/// Updated from the player's alliance and ladder data at each call.
PlayerLegionWarData& PlayerData();

/// Entry n is the end time of stage n.
std::array<ZVLegionWarTime, 10>& LegionWarTimes();
/// For debugging: makes this the current stage, by moving the ends of earlier stages to Monday, and others to Sunday.
void SkipTo(LegionWarTimeLine stage);

}  // namespace TestLegionRankData

/// The player's selection on the join screen, which the screens of the stages use.
struct LegionWarChoice {
    WarType _WarType = WarType::Qualify;
    /// The first stage of this type.
    LegionWarTimeLine OpenTime = LegionWarTimeLine::QualifyGame;
    /// The legions on the left and on the right. If the player's legion takes part, it is on the left.
    std::array<LegionRankData, 2> Legions;
    /// 0 is the first legion against the fourth, 1 the second against the third.
    int32_t SemiFinalField = 0;

    static LegionWarChoice& Get();
};

}  // namespace game
