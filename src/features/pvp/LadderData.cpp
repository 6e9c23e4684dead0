/*
 * Turns the server's ladder nodes into typed settings and player standings, and builds the names
 * under which a stage's text and icon are found. Updates and merges take the same path: a scalar
 * field passes its present value as the default, so a missing key leaves it alone. Stage scores
 * are kept only for names in GameStringValue::Ladder_Stage_Names; unknown names and a missing
 * stage list are logged, and the fields read before them stay updated.
 */
#include "features/pvp/LadderData.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "shell/util/values/Awards.h"

#include <algorithm>
#include <cctype>

namespace game {

using namespace QZ;

int32_t LadderConfig::GetStageNeedScore(const std::string& name) const {
    const auto stage = StageScoreDic.find(name);
    if (stage != StageScoreDic.end()) return stage->second;
    Debug::LogError("GetStageScore fail name={0}", name);
    return 0;
}

void LadderConfig::OnUpdate(const Value& obj) {
    TimeoutTime = Dot::Integer("timeoutTime", obj, TimeoutTime);
    ReceiveAwardNeedMatchNum = Dot::Integer("receiveBoxNeedMatchNum", obj, ReceiveAwardNeedMatchNum);
    TimingSkipTotalTime = Dot::Integer("timingSkipTotalTime", obj, TimingSkipTotalTime);
    DeployTotalTime = Dot::Integer("deployTotalTime", obj, DeployTotalTime);
    EnterBattleTotalTime = Dot::Integer("enterBattleTotalTime", obj, EnterBattleTotalTime);

    const auto* stages = Dot::Find("stages", obj).As<List>();
    if (!stages) return Debug::LogError("ladder stages obj ==null");
    const auto& known = GameStringValue::Ladder_Stage_Names;
    // The map isn't cleared first, so a stage left out of this update keeps its score; if a name
    // comes twice, the last entry wins, as with baiyin at 100 and then 200.
    for (const Value& stage : *stages) {
        const std::string name = Dot::String("name", stage, "");
        if (std::ranges::find(known, name) != std::end(known)) StageScoreDic[name] = Dot::Integer("point", stage, 0);
        else Debug::LogError("ladder stage name error name={0}", name);
    }
}

void LadderConfig::CleanUp() {
    // Resetting the whole struct empties the stage scores and restores the defaults, such as 20
    // for DeployTotalTime; the search timeout is carried across.
    const int32_t timeout = TimeoutTime;
    *this = {};
    TimeoutTime = timeout;
}

void LadderInfo::OnUpdate(const Value& obj) {
    Stage = Dot::String("currentStage", obj, Stage);
    NextStage = Dot::String("nextStage", obj, NextStage);
    Point = Dot::Integer("point", obj, Point);
    NextStageNeedPoint = Dot::Integer("nextStageNeedPoint", obj, NextStageNeedPoint);
    Rank = Dot::Integer("rank", obj, Rank);
    EverydayAward = GameUtils::ParseAwardArr(Dot::Find("everydayAward", obj));
    WinNum = Dot::Integer("winNum", obj, WinNum);
    FailNum = Dot::Integer("failNum", obj, FailNum);
    FightNum = Dot::Integer("fightNum", obj, FightNum);
    LeftRewardNum = Dot::Integer("leftRewardNum", obj, LeftRewardNum);
    EndTs = Dot::Integer("endTs", obj, EndTs);
    HasReceiveEverydayAward = Dot::Bool("hasReceiveEverydayAward", obj, HasReceiveEverydayAward);
}

std::string LadderStage::GetStageCharacterName(const std::string& stageName) {
    if (stageName.empty()) {
        Debug::LogError("stage_name is null");
        return "";
    }
    std::string id = "ID_LADDER_STAGE_";
    // std::toupper is undefined for negative values, which a plain char may hold, hence unsigned
    // char; baiyin gives ID_LADDER_STAGE_BAIYIN.
    for (const unsigned char letter : stageName) id += static_cast<char>(std::toupper(letter));
    return Localizer::GetString(id);
}

std::string LadderStage::GetStageSpriteName(const std::string& stageName) {
    return "Ladder_Icon_" + stageName;
}

}  // namespace game
