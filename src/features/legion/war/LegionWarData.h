#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "features/alliance/data/Nodes.h"

#include <array>

namespace game {

ENUM(WarType, Qualify, Semifinal, Final)
/// The join screen has a tab for each stage.
using ZVLegionWarTabValue = WarType;
enum class LegionWarField { Water, Wind, Fire, None };

/// The stages of the week. In an Enter stage members take positions, and in a Master stage the leader rearranges them.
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
    /// Has qualified for the semi-final.
    bool enter = false;
};

struct ScoreBoardData {
    std::optional<std::string> Name;
    /// -1 beyond the first hundred.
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
    /// None while the position is free.
    std::optional<std::string> Name;
    bool Dead = false;
};

/// The local player.
struct PlayerLegionWarData {
    int64_t uid = 0;
    std::string IconName;
    /// Below 1 without a rank.
    int32_t LadderRank = 0;
    std::string Name;
    int32_t LegionId = 0;
    LegionWarField TakeTheField = LegionWarField::None;
    bool IsMaster = false;
};

/// A moment of the week, counted from local midnight on Monday.
struct ZVLegionWarTime {
    int32_t day = 0;
    int32_t hour = 0;
    int32_t minute = 0;
    int32_t second = 0;
};

/// A list of rows. A node's merge finds rows by the key of the server's entry.
template <class Row>
struct LegionWarList : INodeData {
    SharedRows<Row> Rows;

    void OnUpdate(const Value& obj) override { Read(obj, false); }
    void OnMerge(const Value& obj) override { Read(obj, true); }
    void CleanUp() override { Rows.clear(); }

protected:
    virtual void Read(const Value& obj, bool merge) = 0;
};

/// The highest score first.
void SortRankListByScore(SharedRows<LegionRankData>& rows);

// Both rank lists hold the leading entries, and then the player's own, who may be among the leaders as well.
struct WarLegionRankList : LegionWarList<LegionRankData> {
    static constexpr int32_t kSemiFinalists = 4;

    /// Sets the rank of each row by its score. Returns the legions in that order, each once.
    std::vector<LegionRankData> NumberPlaces();
    void Read(const Value& obj, bool merge) override;
};

struct WarPersonRankList : LegionWarList<ScoreBoardData> {
    void Read(const Value& obj, bool merge) override;
};

struct FlowEnemyList : LegionWarList<FlowEnemyData> {
    void Read(const Value& obj, bool merge) override;
};

/// The legions of the semi-final or the final.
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

/// Appends placeholders until there are so many rows.
template <class Row>
void PadRows(SharedRows<Row>& rows, size_t count) {
    while (rows.size() < count) rows.push_back(std::make_shared<Row>());
}

/// The fixed tables of the legion war, and the player's record.
namespace TestLegionRankData {

inline constexpr std::array<const char*, 8> TheAwards = {"1001", "1002", "1003", "1004",
                                                         "1004", "1003", "1002", "1001"};
std::array<const char*, 4> Awards(ZVLegionWarTabValue tab);

/// Up to date with the player's alliance and ladder data.
PlayerLegionWarData& PlayerData();

/// Entry n is the end of stage n.
std::array<ZVLegionWarTime, 10>& LegionWarTimes();
/// For trying a stage out: moves the ends of the earlier stages to Monday, and all others to Sunday.
void SkipTo(LegionWarTimeLine stage);

}  // namespace TestLegionRankData

/// What the player has chosen on the join screen, which the screens of the stages read.
struct LegionWarChoice {
    WarType _WarType = WarType::Qualify;
    /// The first stage of that kind.
    LegionWarTimeLine OpenTime = LegionWarTimeLine::QualifyGame;
    /// The left side, which is the player's if it takes part, and the right one.
    std::array<LegionRankData, 2> Legions;
    /// 0 for the first against the fourth legion, 1 for the second against the third.
    int32_t SemiFinalField = 0;

    static LegionWarChoice& Get();
};

}  // namespace game
