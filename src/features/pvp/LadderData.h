#pragma once

#include "gamedata/ShowItemData.h"
#include "playerdata/typed/INodeData.h"

#include <map>
#include <string>
#include <vector>

namespace game {

struct LadderConfig : INodeData {
    /// The points required for each stage.
    std::map<std::string, int32_t> StageScoreDic;
    /// The number of matches per day that earns the daily box.
    int32_t ReceiveAwardNeedMatchNum = 3;

    // In seconds: the search for an opponent, the match-found screen, the deployment, and the final countdown.
    int32_t TimeoutTime = 0;
    int32_t TimingSkipTotalTime = 3;
    int32_t DeployTotalTime = 20;
    int32_t EnterBattleTotalTime = 3;

    /// Logs an error and returns 0 for an unknown stage.
    int32_t GetStageNeedScore(const std::string& name) const;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override;
};

struct LadderInfo : INodeData {
    std::string Stage;
    std::string NextStage;
    int32_t Point = 0;
    int32_t NextStageNeedPoint = 0;
    int32_t Rank = 0;
    std::vector<ShowItemData> EverydayAward;
    int32_t WinNum = 0;
    int32_t FailNum = 0;
    /// Matches played today.
    int32_t FightNum = 0;
    int32_t LeftRewardNum = 0;
    /// The season's end, in server seconds.
    int32_t EndTs = 0;
    bool HasReceiveEverydayAward = false;

    int64_t TotalNum() const { return int64_t{WinNum} + FailNum; }

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override { OnUpdate(obj); }
    void CleanUp() override { *this = {}; }
};

/// The display names and sprites of the stages in GameStringValue::Ladder_Stage_Names.
namespace LadderStage {

std::string GetStageCharacterName(const std::string& stageName);
std::string GetStageSpriteName(const std::string& stageName);

}  // namespace LadderStage

}  // namespace game
