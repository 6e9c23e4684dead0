/*
 * Shows a found match and then hands over to the next screen from a background task. OnAddToStack
 * turns the screen's parameter into a match for ShowUI, which takes names and scores from the
 * ladder data or from the hero battle model. ShowUI then starts one of two tasks, kept in
 * handOver: a ladder match waits for a flag of LadderManager, any other type for two seconds.
 */
#include "features/pvp/screens/ladder/LadderMatchSuccessUIController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/pvp/LadderManager.h"
#include "features/pvp/herobattle/ZVHeroBattleModel.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LadderMatchSuccessUIController, Container, MyNameLabel, MyScoreLabel, MyPortrait, YourNameLabel,
                 YourScoreLabel, YourPortrait)

static constexpr char kPortrait[] = "Header_Sidatuilayitong_Main";

Task LadderMatchSuccessUIController::OnAddToStack() {
    co_await Super::OnAddToStack();
    // A parameter that isn't an InfoData is taken as the bare match data, and the type keeps its
    // default.
    const auto* match = mParam.As<InfoData>();
    ShowUI(match ? *match : InfoData{.info = mParam});
}

void LadderMatchSuccessUIController::ShowUI(const InfoData& match) {
    const bool isLadder = match.type == InfoData::Type::Ladder;
    Container->SetActive(true);
    MyPortrait->SetTextureName(kPortrait);
    YourPortrait->SetTextureName(kPortrait);
    SetShown(MyScoreLabel, isLadder);
    SetShown(YourScoreLabel, isLadder);
    if (isLadder) {
        MyNameLabel->SetText(BalanceResourceUtil::GetUserName());
        MyScoreLabel->SetText(LadderManager::Instance().Info->Point);
        YourNameLabel->SetText(Dot::String("ladder.match_result.playerName", match.info, ""));
        YourScoreLabel->SetText(Dot::Integer("ladder.match_result.point", match.info, 0));
    } else {
        const HeroBattleChoiceData& data = ZVHeroBattleModel::GetInstance().choiceData;
        MyNameLabel->SetText(data.selfInfo.name);
        YourNameLabel->SetText(data.otherInfo.name);
    }
    // Ends the task of an earlier call, so that two tasks can't both open a screen.
    handOver.Stop();
    handOver = StartTask(isLadder ? TimingSkip() : OpenHeroBattleHud());
}

Task LadderMatchSuccessUIController::TimingSkip() {
    // The flag is tested after the wait, so at least one frame passes even if it is already set.
    do co_await NextFrame();
    while (!LadderManager::Instance().ReachSkipTime);
    BattleReadyHudController::Open(eBattleType::LadderBattle);
}

Task LadderMatchSuccessUIController::OpenHeroBattleHud() {
    co_await Seconds(2);
    OpenView("ZVHeroBattleMenu");
}

}  // namespace game
