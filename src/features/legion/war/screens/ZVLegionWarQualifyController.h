#pragma once

#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/motion/TweenKinds.h"
#include "features/legion/war/screens/FlowEnemyHud.h"
#include "features/legion/war/screens/LegionWarScreen.h"
#include "features/legion/war/screens/RankCells.h"
#include "features/tasks/GameChest.h"
#include "playerdata/widgets/UIServerRequest.h"

#include <deque>

namespace game {

/// "ZVLegionWarQualifyView": opponents drift across the screen, and a tap challenges them. The score unlocks chests.
class ZVLegionWarQualifyController : public LegionWarScreen {
    DESCRIBE(ZVLegionWarQualifyController, LegionWarScreen)
public:
    Ref<FlowEnemyHudController> Enemies;
    Ref<TweenPosition> slideTween;
    Ref<Sprite> Arrow;
    Ref<ScoreBoardDynamicScroll> _ScoreBoardDynamicScroll;
    Ref<ScoreBoardCell> PlayerItem;
    Ref<Label> ScoreBoardName;
    std::vector<GameChest> m_Chests;
    Ref<ProgressBar> m_LivenessProgressBar;
    Ref<Label> m_CurrLivenessLabel;
    Ref<UIServerRequest> m_ReceiveChestRequest;
    /// The time-limited activity whose stages define the chests.
    int32_t ActivityId = 7101;

    void UpdateChest(int32_t currLiveness);

    void OnScoreBoardBtnClick();
    void OnSlideFinished();
    void OnLegionTabClick();
    void OnPersonTabClick();
    void OnChestClick(int32_t index);
    void OnChatBtnClick() { OpenView("ChatHudView"); }
    void OnFriendBtnClick() { OpenView("FriendHud"); }

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnCancelButtonClick() override;
    void OnFrame() override;

private:
    void AddWaitFlowEnemy();
    void FetchEnemies();
    void CheckFLowList();
    void FlowEnemy();
    void OnPersonScoreBoardListener();
    void ShowScoreBoard();
    void OnReceiveChestResponse(const QZ::Lumox::Response& response, const RewardStageData& stage);

    std::deque<FlowEnemyData> WaitFlowList;
    /// True once the player has been told that the server sends no opponents. Each wave would repeat it.
    bool isRefusalShown = false;
    /// When the next request may be sent, in real seconds.
    double nextFetch = 0;
    float secondsToNextWave = 1;
    bool ScoreBoardOpen = false;
    bool showsLegions = true;
    int32_t score = 0;
};

}  // namespace game
