/*
 * Runs the qualifying stage: opponents wait in a queue, drift in as waves of markers, and bring a
 * score that opens chests. A timer in OnFrame drives both the waves and the requests that refill
 * the queue, while the answers arrive through listeners. The scores from the server go through
 * UpdateChest, which stores the value and derives the label, the bar and the state of the chests
 * from it and from the player data. The score board is built separately from the rank lists
 * whenever it is toggled or its tab changes.
 */
#include "features/legion/war/screens/ZVLegionWarQualifyController.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/common/rewards/GenericRewardShowController.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Response.h"
#include "shell/util/values/Awards.h"
#include "ui/common/progress/GetShare.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVLegionWarQualifyController, Enemies, slideTween, Arrow, _ScoreBoardDynamicScroll, PlayerItem,
                 ScoreBoardName, m_Chests, m_LivenessProgressBar, m_CurrLivenessLabel, m_ReceiveChestRequest,
                 ActivityId, OnScoreBoardBtnClick, OnSlideFinished, OnLegionTabClick, OnPersonTabClick, OnChestClick,
                 OnChatBtnClick, OnFriendBtnClick)

static constexpr char kViewName[] = "ZVLegionWarQualifyView";
static constexpr float kWaveSeconds = 5;
// A queue of 12 opponents lasts for three waves, which is 15 seconds at this interval.
static constexpr int32_t kWaveSize = 4;
/// Before the next request, unless the last one has brought opponents. Without this, each wave would ask again.
static constexpr double kFetchPause = 30;
/// The limit for visible markers, and for queued opponents.
static constexpr int32_t kEnough = 12;

// UpdateChest reads this path and OnReceiveChestResponse writes it. Both must use the same one, or
// a claimed chest would appear claimable again.
static std::string GetClaimedPath(int32_t stageId) {
    return "user_prize_data.taskliveness_reward." + ToText(stageId);
}

Task ZVLegionWarQualifyController::OnAddToStack() {
    War().EnterQualifyWar();
    FetchEnemies();
    War().GetPersonRank();
    GlobalMenuManager::PushCache(kViewName);
    // Gives the chests and the bar a defined state before the first score arrives.
    UpdateChest(0);
    co_await Super::OnAddToStack();
    whileOpen.Add(ZVLegionWarManager::QualifyEnemyListDataId, this, &Self::AddWaitFlowEnemy);
    whileOpen.Add(ZVLegionWarManager::PersonRankListDataId, this, &Self::OnPersonScoreBoardListener);
    War().onOwnScore.Add(this, &Self::UpdateChest);
}

void ZVLegionWarQualifyController::OnCancelButtonClick() {
    GlobalMenuManager::RemoveCache(kViewName);
    Super::OnCancelButtonClick();
}

void ZVLegionWarQualifyController::OnFrame() {
    secondsToNextWave -= Time::deltaTime();
    // The timer isn't reset while the screen isn't open, so a wave that is due starts on the first
    // frame after it opens.
    if (secondsToNextWave > 0 || !IsOpen()) return;
    secondsToNextWave = kWaveSeconds;
    CheckFLowList();
}

void ZVLegionWarQualifyController::AddWaitFlowEnemy() {
    const auto& enemies = War().QualifyEnemyList->Rows;
    // The rows are copied, so opponents already in the queue don't depend on the node, whose list
    // the next answer may replace.
    for (const auto& enemy : enemies) WaitFlowList.push_back(*enemy);
    // Lifts the pause, so the next wave may ask again at once if the queue is still short. An
    // empty answer leaves the pause running.
    if (!enemies.empty()) nextFetch = 0;
}

void ZVLegionWarQualifyController::FetchEnemies() {
    // Set before the request is sent, so waves that come before the answer don't send another one.
    nextFetch = Time::realtimeSinceStartup() + kFetchPause;
    // The exchange returns the old value: false for the first error, which is therefore shown, and
    // true for later ones, which count as handled.
    const auto onError = [this](const std::string&) { return std::exchange(isRefusalShown, true); };
    War().GetQualifyWarEnemyList({this, onError});
}

void ZVLegionWarQualifyController::CheckFLowList() {
    // The limit is checked for the wave as a whole and not for each opponent: with 11 markers,
    // four more may still start, which makes 15.
    if (Enemies->num < kEnough) FlowEnemy();
    // Tested after the wave has taken its share: of 15 queued opponents four leave, and the
    // remaining 11 cause a request.
    if (std::ssize(WaitFlowList) < kEnough && Time::realtimeSinceStartup() >= nextFetch) FetchEnemies();
}

void ZVLegionWarQualifyController::FlowEnemy() {
    for (int32_t i = 0; i < kWaveSize; ++i) {
        // A wave may be cut short; the opponents already taken from the queue still appear.
        if (WaitFlowList.empty()) return Debug::LogWarning("等待队列中的敌人数量不够了");
        Enemies->GetHUD().Initialize(WaitFlowList.front());
        // Removed after Initialize, because front() refers to the element in the queue.
        WaitFlowList.pop_front();
    }
}

void ZVLegionWarQualifyController::OnScoreBoardBtnClick() {
    ScoreBoardOpen = !ScoreBoardOpen;
    // The panel must be visible for both directions, since closing also plays the slide.
    // OnSlideFinished hides it afterwards.
    SetShown(slideTween, true);
    slideTween->Play(ScoreBoardOpen);
    Arrow->SetFlip(ScoreBoardOpen ? Flip::Horizontally : Flip::Nothing);
    ShowScoreBoard();
}

void ZVLegionWarQualifyController::OnSlideFinished() {
    // Reads the flag at the end of the slide, so the panel stays visible if the board is open by
    // then.
    SetShown(slideTween, ScoreBoardOpen);
}

void ZVLegionWarQualifyController::OnLegionTabClick() {
    showsLegions = true;
    ShowScoreBoard();
}

void ZVLegionWarQualifyController::OnPersonTabClick() {
    showsLegions = false;
    ShowScoreBoard();
}

void ZVLegionWarQualifyController::ShowScoreBoard() {
    ScoreBoardName->SetText(
        Localizer::GetString(showsLegions ? "ID_LEGION_WAR_LEGION_SCORES" : "ID_LEGION_WAR_PERSON_SCORES"));
    std::vector<ScoreBoardData> rows;
    if (showsLegions) {
        for (const auto& legion : War().LegionRankList->Rows)
            rows.push_back({legion->Name, legion->Rank, legion->Score});
    } else {
        for (const auto& person : War().PersonRankList->Rows) rows.push_back(*person);
        // The last row is the player's own and keeps the rank it came with. Of five rows, the
        // first four are numbered 1 to 4 by their order.
        for (int32_t i = 0; i + 1 < std::ssize(rows); ++i) rows[i].Rank = i + 1;
    }

    const bool hasOwnRow = rows.size() >= 2 && rows.back().Name;
    SetShown(PlayerItem, hasOwnRow);
    if (hasOwnRow) PlayerItem->Fill(rows.back());
    // The own row has its place in PlayerItem and would otherwise appear in the list as well.
    if (!rows.empty()) rows.pop_back();
    _ScoreBoardDynamicScroll->SetDataItems(std::move(rows));
}

void ZVLegionWarQualifyController::OnPersonScoreBoardListener() {
    const auto& rows = War().PersonRankList->Rows;
    if (!rows.empty()) UpdateChest(rows.back()->Score);
}

void ZVLegionWarQualifyController::UpdateChest(int32_t currLiveness) {
    score = currLiveness;
    const auto stages = EventTemplateManager::Instance().GetTimeLimitActivityStages(ActivityId);
    // Without stages there is no last one from which the bar could take its length. The score is
    // already stored by then.
    if (stages.empty()) return;
    for (size_t i = 0; i < m_Chests.size(); ++i) {
        // Chests without a stage are hidden, so the layout may hold more of them than the activity
        // defines.
        SetShown(m_Chests[i].Bg, i < stages.size());
        if (i >= stages.size()) continue;
        RewardStageData data;
        data.Id = stages[i]->id;
        data.Stage = stages[i]->stage;
        for (const ItemStruct& item : stages[i]->reward_items)
            data.Awards.push_back({.type = item.type, .id = item.id, .count = double(item.quantity)});
        const bool isClaimed = Dot::Bool(GetClaimedPath(data.Id), GetPlayerData(), false);
        // Below the threshold the state keeps its default, even if a claim is recorded. For a
        // stage at 100, a score of 80 changes nothing, while 100 gives can or have.
        if (score >= data.Stage) data.ReceiveState = isClaimed ? eReceiveState::have : eReceiveState::can;
        m_Chests[i].SetUI(std::move(data));
    }
    m_CurrLivenessLabel->SetText(score);
    // The last stage marks the full length of the bar, so the stages must come in rising order.
    m_LivenessProgressBar->SetValue(GetShare(score, stages.back()->stage));
}

void ZVLegionWarQualifyController::OnChestClick(int32_t index) {
    GameChest& chest = m_Chests.at(index);
    // A copy, because UpdateChest may replace the chest's data before the answer arrives, and the
    // callback needs the stage that was requested.
    const RewardStageData stage = chest.StageData;
    if (stage.ReceiveState == eReceiveState::have)
        return GenericRewardShowController::Show(stage.Awards, Localizer::GetString("ID_LEGION_WAR_CHEST_CLAIMED"));
    if (stage.ReceiveState == eReceiveState::cannot)
        return GenericRewardShowController::Show(stage.Awards,
                                                 Localizer::Format("ID_LEGION_WAR_CHEST_LOCKED", stage.Stage));

    // Marked as claimed before the answer, so a second tap shows the rewards instead of sending
    // the request again.
    chest.UpdateReceiveState(eReceiveState::have);
    m_ReceiveChestRequest->onResponse = {
        this, [this, stage](Lumox::Response& response) { OnReceiveChestResponse(response, stage); }};
    m_ReceiveChestRequest->SendWith({ToText(stage.Id)});
}

void ZVLegionWarQualifyController::OnReceiveChestResponse(const Lumox::Response& response,
                                                          const RewardStageData& stage) {
    if (response.sucessful) {
        // Stored before UpdateChest runs below, which reads this path to decide whether the chest
        // is claimed.
        DataLookupsCache::Instance().CacheData(GetClaimedPath(stage.Id), true);
        GameUtils::ShowAwardMsg(stage.Awards);
    }
    // Runs after a failure too: the path is then still unset, so the chest that was marked early
    // becomes claimable again.
    UpdateChest(score);
    eResponseCodeUIExtensions::CheckAndShowModal(response);
}

}  // namespace game
