/*
 * Runs the ladder screen: the standing, the season's time and reward, the daily box and the search
 * for an opponent. GetInfo asks for the data, and OnLadderInfoListener redraws the standing from
 * LadderManager's shared Info, but only while the screen has the focus, since the listener is
 * removed in OnBlur. The search has two flags: _hasMatch is the state that the buttons show, and
 * isWaiting blocks further taps until the reply to the last one arrives.
 */
#include "features/pvp/screens/ladder/LadderController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/alliance/AllianceUtil.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/common/ActivityUtil.h"
#include "features/common/items/UIShowItem.h"
#include "features/common/rewards/GenericRewardShowController.h"
#include "features/pvp/LadderManager.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "shell/util/values/Awards.h"
#include "ui/common/progress/GetShare.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LadderController, StageLeftNameLabel, StageLeftSprite, ProgressBar, ProgressBarLabel, LeftEndTimeLabel,
                 RankLabel, WinNumLabel, FailNumLabel, TotalNumLabel, WinRateLabel, SeasonAwardItemList,
                 HasMatchNumLabel, NeedMatchNumLabel, BoxSprite, MatchBtn, MatchingBtn, MatchCountdownLabel,
                 OnMatchBtnClick, OnBoxBtnClick, OnRankBtnClick, OnStoreBtnClick, OnRuleButtonClick, OnAdjustFormation)

static constexpr char kViewName[] = "LadderUI";
static constexpr char BoxNotReceivedStr[] = "Map_Icon_Gaojibaoxiang1";
static constexpr char BoxReceivedStr[] = "Map_Icon_Gaojibaoxiang2";
static constexpr int32_t kRankedPlaces = 1000;

Task LadderController::OnAddToStack() {
    LadderManager::Instance().ResetBattleTimerData();
    co_await Super::OnAddToStack();
    // OnCancelButtonClick takes this entry out again; a mere loss of focus leaves it in place.
    GlobalMenuManager::PushCache(kViewName);
    LadderManager::Instance().GetInfo();
}

void LadderController::OnFocus() {
    Super::OnFocus();
    GameDataLumoxManager::Instance().RegisterListener(LadderManager::LadderInfoDataId,
                                                      {this, &LadderController::OnLadderInfoListener});
}

void LadderController::OnBlur() {
    // The same id and the same object and method as in OnFocus identify the listener to remove.
    GameDataLumoxManager::Instance().UnRegisterListener(LadderManager::LadderInfoDataId,
                                                        {this, &LadderController::OnLadderInfoListener});
    Super::OnBlur();
}

void LadderController::OnCancelButtonClick() {
    GlobalMenuManager::RemoveCache(kViewName);
    // A search would otherwise go on after its screen has closed.
    if (_hasMatch) {
        Debug::Log("cancel match");
        LadderManager::Instance().CancelMatch();
    }
    Close();
}

// The standing

void LadderController::OnLadderInfoListener(const std::string&, INodeData&) {
    const LadderInfo& info = *LadderManager::Instance().Info;
    // Registering the listener also calls it, before the first reply.
    if (info.Stage.empty()) return;
    StageLeftNameLabel->SetText(LadderStage::GetStageCharacterName(info.Stage));
    StageLeftSprite->SetSpriteName(LadderStage::GetStageSpriteName(info.Stage));
    ShowProgress(info);
    ShowRecord(info);
    ShowBox();
    ShowSeasonAward(info.Rank);
    ShowSeasonTime();
    // Each refresh restarts the countdown, so the old task must stop, or several would run side by
    // side and each could ask for new data.
    seasonCountdown.Stop();
    seasonCountdown = StartTask(CountdownEndTime());
}

void LadderController::ShowProgress(const LadderInfo& info) {
    const LadderConfig& config = *LadderManager::Instance().Config;
    const bool isTop = info.Stage == *std::rbegin(GameStringValue::Ladder_Stage_Names);
    // The bar shows the way through the current stage, the label the total points. With a start of
    // 1000, a next stage at 1200 and 1050 points, the bar stands for 50 of 200, a quarter, and the
    // label reads "1050/1200".
    const int64_t start = config.GetStageNeedScore(info.Stage);
    // The top stage has no next one to look up. Using its own start makes both values equal, which
    // fills the bar below and avoids a division by zero.
    const int64_t next = isTop ? start : config.GetStageNeedScore(info.NextStage);
    ProgressBar->SetValue(next == start ? 1 : GetShare(double(info.Point - start), double(next - start)));
    ProgressBarLabel->SetText(Format("{0}/{1}", info.Point, next));
    if (isTop) return;
    // These checks only log that the configuration and the reply disagree; the bar is already
    // drawn from the configuration.
    if (next == start) Debug::LogError("ladder nextNeed - currentNeed = 0");
    if (info.NextStageNeedPoint != next - info.Point)
        Debug::LogError("info.NextStageNeedPoint != nextNeed - info.Point");
}

void LadderController::ShowRecord(const LadderInfo& info) {
    // A rank below 1 or above 1000 has no exact place to show, so both read "1000+".
    RankLabel->SetText(info.Rank >= 1 && info.Rank <= kRankedPlaces ? ToText(info.Rank) : "1000+");
    const std::string unit = Localizer::GetString("ID_CHANG");
    WinNumLabel->SetText(ToText(info.WinNum) + unit);
    FailNumLabel->SetText(ToText(info.FailNum) + unit);
    TotalNumLabel->SetText(ToText(info.TotalNum()) + unit);
    // The cast cuts off the fraction: two wins in three matches show 66%, not 67%.
    WinRateLabel->SetText(Format("{0}%", int(GetShare(info.WinNum, double(info.TotalNum())) * 100)));
}

void LadderController::ShowSeasonAward(int32_t rank) {
    std::vector<ShowItemData> items;
    // Without a row for the rank, the list stays empty but is still handed to Fill, as are the
    // rewards left after those with a count of zero are removed.
    if (const auto row = EventTemplateManager::Instance().GetLadderSeasonAwardTemplate(rank))
        items = {{"res", "hc", double(row->diamond)},
                 {"res", "gold", double(row->gold)},
                 {"res", "ladder-gold", double(row->ladder_gold)}};
    std::erase_if(items, [](const ShowItemData& item) { return item.count == 0; });
    UIShowItem::Fill(SeasonAwardItemList, items);
}

void LadderController::ShowSeasonTime() {
    // The remaining seconds are split into days, hours, minutes and seconds: 93784 gives 1, 2, 3
    // and 4.
    const int32_t left = Time::After(LadderManager::Instance().Info->EndTs);
    LeftEndTimeLabel->SetText(
        Localizer::Format("ID_LADDER_TIME_LEFT", left / 86400, left / 3600 % 24, left / 60 % 60, left % 60));
}

Task LadderController::CountdownEndTime() {
    // The wait comes first because the caller has just drawn the time. It also puts at least a
    // second between a refresh and the next request, even if the season is already over. EndTs is
    // read anew in each round.
    do {
        co_await Seconds(1);
        ShowSeasonTime();
    } while (LadderManager::Instance().Info->EndTs > Time::Now());
    // Only once for each end, since the reply, which starts the countdown again, may have the same one.
    const int32_t seasonEnd = LadderManager::Instance().Info->EndTs;
    // The first pass for an end stores it and sends the request. If the reply brings the same end,
    // the next pass finds it stored and stops, instead of asking again after every reply.
    if (std::exchange(fetchedEnd, seasonEnd) == seasonEnd) co_return;
    Debug::Log("ladder CountdownEndTime getinfo");
    LadderManager::Instance().GetInfo();
}

// The daily box

void LadderController::ShowBox() {
    const LadderInfo& info = *LadderManager::Instance().Info;
    const int32_t needed = LadderManager::Instance().Config->ReceiveAwardNeedMatchNum;
    NeedMatchNumLabel->SetText(Localizer::Format("ID_LADDER_BOX_RULE", needed));
    // The count is capped for display: seven matches with five needed read "5/5".
    HasMatchNumLabel->SetText(Format("{0}/{1}", std::min(info.FightNum, needed), needed));
    HasMatchNumLabel->SetColour(info.FightNum < needed ? Colour::white : GameColorValue::Green_Color);
    BoxSprite->SetSpriteName(info.HasReceiveEverydayAward ? BoxReceivedStr : BoxNotReceivedStr);
}

void LadderController::OnBoxBtnClick() {
    LadderManager& ladder = LadderManager::Instance();
    const LadderInfo& info = *ladder.Info;
    // The subtraction is done in 64 bits, so it can't overflow. Five needed and three fought leave
    // two; zero or less means that the box can be opened.
    const int64_t missing = int64_t{ladder.Config->ReceiveAwardNeedMatchNum} - info.FightNum;
    // Checked before the missing matches, so a box that was taken says so whatever the match count
    // is.
    if (info.HasReceiveEverydayAward)
        return GenericRewardShowController::Show(info.EverydayAward, Localizer::GetString("ID_LADDER_BOX_TAKEN"));
    if (missing > 0)
        return GenericRewardShowController::Show(info.EverydayAward,
                                                 Localizer::Format("ID_LADDER_BOX_MISSING", missing));
    // The reply may arrive after the screen has gone, so the callback tests its reference before
    // redrawing. The flag and the award message don't need the screen and are handled either way.
    ladder.ReceiveEveryAward([screen = Ref(this)](bool isReceived) {
        if (!isReceived) return;
        LadderInfo& info = *LadderManager::Instance().Info;
        info.HasReceiveEverydayAward = true;
        if (screen) screen->ShowBox();
        GameUtils::ShowAwardMsg(info.EverydayAward);
    });
}

// The search

void LadderController::OnAdjustFormation() {
    BattleReadyHudController::OpenTeam();
}

void LadderController::OnMatchBtnClick() {
    // One handler both starts and cancels the search, depending on _hasMatch.
    if (isWaiting || AllianceUtil::GetIsInTransferDart("ID_LADDER")) return;
    if (!ActivityUtil::IsTimeOk(LadderManager::kActivityId)) return ShowMessage(LadderManager::kClosedMessage);
    const bool wasSearching = _hasMatch;
    // The old state is captured by value because SetSearching changes _hasMatch before the reply.
    // A refusal then restores it, whether it was a start or a cancel that failed.
    const auto onReply = [this, wasSearching](bool isAccepted) {
        isWaiting = false;
        if (!isAccepted) SetSearching(wasSearching);
    };
    // Set before the request, so that a reply that came during the call would still clear it last.
    isWaiting = true;
    // A cancel keeps the start time. If it is refused 30 seconds into the search, the timer goes
    // on from 30 instead of 0.
    if (!wasSearching) _startMatchTime = GetClock().RealTime();
    SetSearching(!wasSearching);
    if (wasSearching) LadderManager::Instance().CancelMatch({this, onReply});
    else LadderManager::Instance().StartMatch({this, onReply});
}

void LadderController::SetSearching(bool isSearching) {
    _hasMatch = isSearching;
    MatchBtn->SetActive(!isSearching);
    MatchingBtn->SetActive(isSearching);
    // Stopped in both cases, so a restored search doesn't run two timers.
    searchTimer.Stop();
    if (isSearching) searchTimer = StartTask(MatchTimer());
}

Task LadderController::MatchTimer() {
    while (true) {
        // The time is derived from the clock rather than summed up by frame, so slow frames or a
        // restarted task don't distort it.
        const int seconds = int(GetClock().RealTime() - _startMatchTime);
        MatchCountdownLabel->SetText(Localizer::Format("ID_LADDER_SECONDS", seconds));
        co_await NextFrame();
    }
}

}  // namespace game
