/*
 * Turns the outcome of a battle into a banner or a rating dialog, waits for the player, and leads
 * back to the scene that the server names. SetMenuData and Show start the ShowOutcome task, which
 * picks the panel; ScreenCollider is turned on once a tap or the back key may go on.
 * OnContinueClick can put the reward box in between, and SafeContinue then either leaves through
 * Continue or first asks the server to resume the scene. These paths share isLeaving, which blocks
 * a second departure and late animation callbacks until Reset or OnLoadingHidden clears it.
 */
#include "features/battle/BattleResultScreenController.h"

#include "combat/camera/CombatCamera.h"
#include "combat/tree/ResultScreenLinks.h"
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/battle/results/RatingDialog.h"
#include "features/battle/results/ResultBanners.h"
#include "features/battle/rewards/BattleRewards.h"
#include "features/battle/rewards/BoxRewardRatingZV.h"
#include "features/guide/GuideManager.h"
#include "features/guide/OpenGuideManager.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneScreens.h"
#include "service/Hooks.h"
#include "service/Response.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/screens/LoadingLogic.h"

#include <algorithm>

namespace game {

using namespace QZ;

using enum eBattleType;

DESCRIBE_MEMBERS(BattleResultScreenController, ScreenCollider, VictoryMessage, DefeatMessage, CampaignRating,
                 ChallengeCampaignRating, ExpeditionRating, LadderRating, TreasuryRating, ExpSpringRating,
                 UltimateChallengeRating, AllianceCopyRating, ArenaRating, heroBattleResult, BoxRewardRating,
                 reviveRequest, reviveCost, SetMenuData, OnContinueClick, OnLeaveCampaignClick, OnReviveClick,
                 FadeVictory)

static bool IsAnyOf(eBattleType kind, std::initializer_list<eBattleType> kinds) {
    return std::ranges::find(kinds, kind) != kinds.end();
}

// Without a game flow this is empty both when the result is shown and later, so OnFrame sees no
// change.
static std::string GetFlowView() {
    return GetGameFlow() ? std::string(GetGameFlow()->GetActiveStateName()) : "";
}

static void StopCampaignHunt() {
    CampaignLogic::GetInstance().m_AttackEnemyName.clear();
    CampaignLogic::GetInstance().StopCampaignAutoPathFind(false);
}

/// Stores the result, which a screen of its own shows when the player is back in the main land.
static void RecordRobbery(bool isWon) {
    AllianceEscort& escort = AllianceEscort::Instance();
    // ShowWin and ShowLoss call this for any TransferOrRob battle; unless a robbery is under way,
    // there is nothing to record.
    if (escort.DartData->State != eAllianceDartCurrentState::Robing) return;
    if (!isWon) return AllianceEscortUtil::OpenEscortResultHud(eDartResultType::RobFail);
    escort.DartData->State = eAllianceDartCurrentState::None;
    if (!escort.RobDartInfo->RobAwards) return Debug::LogError("rob dart success but award = null");
    AllianceEscortUtil::OpenEscortResultHud(eDartResultType::RobSuccess);
}

static void EndCombat() {
    CombatLogic::Instance().ExitCombat();
    if (CombatCamera* camera = CombatCamera::GetMain()) camera->DisableBlurEffect();
}

void BattleResultScreenController::OnCreated() {
    reviveRequest->onResponse.Add(this, &BattleResultScreenController::OnReviveRequest);
    EventManager::AddListener(this, &BattleResultScreenController::OnLoadingHidden);
}

// Runs on enabling, on disabling and again at the start of ShowOutcome, so one instance can show
// several results in turn without inheriting panels or flags.
void BattleResultScreenController::Reset() {
    HidePanels();
    SetShown(ScreenCollider, false);
    _isShowingRating = _isShowingBattleResult = hasRatingDialog = isLeaving = false;
}

void BattleResultScreenController::HidePanels() {
    SetShown(VictoryMessage, false);
    SetShown(DefeatMessage, false);
    for (RatingDialog* dialog : GetSceneObject().GetAllBelow<RatingDialog>(Search::All))
        dialog->GetSceneObject().SetActive(false);
}

void BattleResultScreenController::OnFrame() {
    // A change of the game's view closes all screens on the stack, but this screen isn't on the stack.
    if (_isShowingBattleResult && GetFlowView() != flowView) GetSceneObject().SetActive(false);
}

// Showing

void BattleResultScreenController::SetMenuData(const Value& param) {
    Show(Dot::Enum("battleType", param, CampaignBattle), Dot::Enum("outCome", param, eCombatOutcome::Win),
         Dot::Bool("campaignFinished", param, false));
}

void BattleResultScreenController::Show(eBattleType battleType, eCombatOutcome outcome, bool isCampaignFinished) {
    _battleType = battleType;
    _isCampaignFinished = isCampaignFinished;
    // The outcome, the telemetry and the running task stay as they were, so a repeated call can't
    // post the level twice or start a second ShowOutcome.
    if (_isShowingBattleResult) return;

    m_CombatResult = outcome;
    RecordBattle();
    GetSceneObject().SetActive(true);
    flowView = GetFlowView();
    StartTask(ShowOutcome());
    // Set last, because activation runs Reset through OnEnabled, ShowOutcome begins with Reset
    // too, and Reset clears this flag. If it were lost, OnFrame would no longer notice a change of
    // view.
    _isShowingBattleResult = true;
}

// A draw is posted as a failure, since anything but Win is. A win is posted just when it finishes
// the campaign, so winning a fight midway posts nothing.
void BattleResultScreenController::RecordBattle() const {
    const std::string campaign = Dot::String("campaigns.name", GetPlayerData(), "");
    if (_battleType != CampaignBattle || campaign.empty()) return;
    const std::string level = Format("{0}{1}", _battleType, campaign);
    if (m_CombatResult != eCombatOutcome::Win) CorvaneTelemetry::PostFailLevel(level);
    else if (_isCampaignFinished) CorvaneTelemetry::PostFinishLevel(level);
}

Task BattleResultScreenController::ShowOutcome() {
    CorvaneAudio::PostEvent("MUS/CombatView/Demo", false);
    Reset();
    switch (m_CombatResult) {
        case eCombatOutcome::Win: ShowWin(); break;
        case eCombatOutcome::Draw:
        case eCombatOutcome::Lose: ShowLoss(); break;
        default:
            Debug::LogError("BattleResultScreenController: No corresponding response for {0}", m_CombatResult);
            co_return;
    }
    co_await Seconds(1.2f);
    // A banner, or a dialog that needn't be waited for, lets the player go on after the 1.2
    // seconds. A HeroBattle won with its dialog and without a finished campaign is such a case. An
    // ArenaBattle stays locked until its dialog calls OnRatingShownAnimFinished.
    const bool mayLeaveEarly = hasRatingDialog && !WaitsForRating();
    if (VictoryMessage->IsActive() || mayLeaveEarly) OnRatingShownAnimFinished();
}

// True where the dialog itself must report that it is done before the player may go on. A draw, a
// loss or a finished campaign qualifies whatever the battle type.
bool BattleResultScreenController::WaitsForRating() const {
    return m_CombatResult != eCombatOutcome::Win || _isCampaignFinished ||
           IsAnyOf(_battleType, {CityRobBattle, ArenaBattle, ExpeditionBattle, TreasuryBattle, ExpSpringBattle,
                                 GhostBattle, InfiniteChallenge, LadderBattle, AllianceCampaignBattle});
}

void BattleResultScreenController::ShowWin() {
    // Unrated wins get just the banner. The comparisons rely on the order of eBattleType: a type
    // added outside the range from CampaignBattle to NationBattle is unrated by default, while one
    // added inside it gets a dialog unless it is listed here.
    const bool isUnrated = _battleType < CampaignBattle || _battleType > NationBattle ||
                           (_battleType == CampaignBattle && !_isCampaignFinished) ||
                           IsAnyOf(_battleType, {PVPBattle, HantBattle, AllianceQualifyBattle, BossBattle, RedName,
                                                 ComboTest, FirstBattle, AllieanceFinalBattle, TransferOrRob});
    if (_battleType == TransferOrRob) RecordRobbery(true);
    // An unfinished campaign keeps its automatic walk, so the hero can head for the next enemy.
    if (_battleType == CampaignBattle && _isCampaignFinished) StopCampaignHunt();
    if (isUnrated) VictoryMessage->SetActive(true);
    else ShowBattleResult();
    CorvaneAudio::PostEvent("MUS/CombatView/Stinger/Victory", true, &GetSceneObject());
}

void BattleResultScreenController::ShowLoss() {
    // Otherwise the hero would walk straight back into the battle, and the player couldn't leave.
    if (IsAnyOf(_battleType, {CampaignBattle, AllianceCampaignBattle})) StopCampaignHunt();
    // These types show their dialog after a loss too. AllianceCampaignBattle is in both lists, so
    // its walk is stopped first.
    if (IsAnyOf(_battleType, {ArenaBattle, ExpeditionBattle, LadderBattle, AllianceCampaignBattle, HeroBattle}))
        return ShowBattleResult();
    // A lost ComboTest gets the victory banner as well, and ShowOutcome unlocks the screen after
    // its delay.
    if (_battleType == ComboTest) return VictoryMessage->SetActive(true);
    if (_battleType == TransferOrRob) RecordRobbery(false);
    ShowDefeatMessage();
}

// Ends the combat and unlocks the screen at once, without the delay in ShowOutcome. As
// _isShowingRating stays false, Continue later goes straight to LeaveResultScreen and doesn't end
// the combat again.
void BattleResultScreenController::ShowDefeatMessage() {
    CombatLogic::Instance().ExitCombat();
    DefeatMessage->SetActive(true);
    OpenGuideManager::Instance().PopFrameGuideStackExForce();
    ScreenCollider->SetActive(true);
    CorvaneAudio::PostEvent("MUS/CombatView/Stinger/Defeat", true, &GetSceneObject());
}

// Types without a case, such as CampaignBattle and MainCampaignBattle, share CampaignRating.
RatingDialog& BattleResultScreenController::ChooseRating() const {
    switch (_battleType) {
        case ArenaBattle: return *ArenaRating;
        case ExpeditionBattle: return *ExpeditionRating;
        case TreasuryBattle: return *TreasuryRating;
        case ExpSpringBattle: return *ExpSpringRating;
        case InfiniteChallenge: return *UltimateChallengeRating;
        case LadderBattle: return *LadderRating;
        case AllianceCampaignBattle: return *AllianceCopyRating;
        case ChallengeCampaign: return *ChallengeCampaignRating;
        case HeroBattle: return heroBattleResult ? *heroBattleResult : *CampaignRating;
        default: return *CampaignRating;
    }
}

void BattleResultScreenController::ShowBattleResult() {
    hasRatingDialog = true;
    RatingDialog& dialog = ChooseRating();
    // The result and the callback are set before the dialog is activated, so they are in place for
    // whatever it does on being enabled. A draw arrives as not won.
    dialog.IsWon = m_CombatResult == eCombatOutcome::Win;
    dialog.onShownAnimCompleted = {this, &BattleResultScreenController::OnRatingShownAnimFinished};
    dialog.GetSceneObject().SetActive(true);
    if (_battleType == HeroBattle) GlobalMenuManager::PushCache("ZVHeroBattleMatch");
}

void BattleResultScreenController::OnRatingShownAnimFinished() {
    // A dialog's animation may end after the player has chosen to leave; turning the collider on
    // then would invite a second departure.
    if (isLeaving) return;
    // Set for the victory banner as well as for dialogs. It makes Continue end the combat, through
    // FadeOutRating.
    _isShowingRating = true;
    // The tower's dialog has its own buttons for leaving.
    ScreenCollider->SetActive(_battleType != InfiniteChallenge);
}

// Rewards

std::vector<ShowItemData> BattleResultScreenController::GetRewardItemDatas() {
    const auto items = BattleRewards::ReadList(BattleRewards::kItemsPath, "gaminventory");
    // Without an item list there are no rewards at all, not even the gold.
    if (!items) return {};
    std::vector<ShowItemData> rewards;
    for (const ShowItemData& item : *items) {
        // Items are matched by id alone, and the first one keeps its place and its other fields:
        // 1001 x2, 50011 x1, 1001 x3 becomes 1001 x5, 50011 x1.
        const auto earlier = std::ranges::find(rewards, item.id, &ShowItemData::id);
        if (earlier == rewards.end()) rewards.push_back(item);
        else earlier->count += item.count;
    }
    const Value& gold = Dot::Find("combat.rewards[0].gold", GetPlayerData());
    const auto quantity = static_cast<double>(Dot::Integer("quantity", gold, 0));
    // Missing, zero or negative gold adds no entry. The multiplier travels beside the count and
    // isn't applied to it: 120 with a mul of 1.5 stays 120.
    if (quantity > 0)
        rewards.push_back({.type = "res", .id = "gold", .count = quantity, .multiple = Dot::Single("mul", gold, 1)});
    return rewards;
}

bool BattleResultScreenController::ShowRewardBox() {
    // Once the box reports ShowOK, the next tap clears its effects and lets the player leave. A
    // tap before that passes this check and fills the box again.
    if (BoxRewardRating->ShowOK) {
        BoxRewardRating->DestoryBOXFX();
        return false;
    }
    const std::vector<ShowItemData> rewards = GetRewardItemDatas();
    if (rewards.empty()) return false;
    HidePanels();
    BoxRewardRating->InitData(rewards);
    return true;
}

// Leaving

void BattleResultScreenController::OnContinueClick() {
    // ShowRewardBox changes the screen, so it must stay behind these two checks, which keep it
    // from running for the tower and for CampaignBattle. A won or drawn CampaignBattle goes on in
    // its scene; a lost one quits the campaign.
    if (_battleType == InfiniteChallenge) {
        if (m_CombatResult == eCombatOutcome::Win) return;
    } else if (_battleType == CampaignBattle) {
        if (m_CombatResult == eCombatOutcome::Lose) return OnLeaveCampaignClick();
    } else if (ShowRewardBox()) {
        return;
    }
    SafeContinue();
}

bool BattleResultScreenController::OnBackKey() {
    // While the player can't continue yet, the key is reported as not handled.
    if (!ScreenCollider->IsActive()) return false;
    OnContinueClick();
    return true;
}

void BattleResultScreenController::SafeContinue() {
    const std::string state = Dot::String("playstate.state", GetPlayerData(), "");
    // If the server's data already has the player out of the battle, no request is needed. A
    // missing state is treated like "Combat", so the request goes out.
    if (!state.empty() && state != "Combat") return Continue();
    ScreenCollider->SetActive(false);
    isLeaving = true;
    if (_battleType == CampaignBattle) CampaignLogic::GetInstance().RequestCombatResumeToScene();
    else MainLandLogic::GetInstance().RequestCombatResumeToScene();
}

void BattleResultScreenController::OnLoadingHidden(const HideLoadingFinishedEvent&) {
    // The loading screen was hidden, but the player is still here: the request has failed, so allow another try.
    if (std::exchange(isLeaving, false)) ScreenCollider->SetActive(true);
}

void BattleResultScreenController::Continue() {
    // The first call passes and later ones are dropped until the flag is cleared, so a double tap
    // can't leave twice.
    if (std::exchange(isLeaving, true)) return;
    ScreenCollider->SetActive(false);
    if (_isShowingRating) FadeOutRating();
    else LeaveResultScreen();
}

void BattleResultScreenController::FadeOutRating() {
    _isShowingRating = false;
    EndCombat();
    OnVictoryFadedOut();
}

Task BattleResultScreenController::LeaveAfterBanner() {
    EndCombat();
    // Without such an animation the loop ends at once; otherwise PlayOver is polled once a frame.
    const Ref banner = VictoryMessage->GetBelow<BattleResultFXPlayAnimation>();
    while (banner && !banner->PlayOver) co_await NextFrame();
    OnVictoryFadedOut();
}

void BattleResultScreenController::OnVictoryFadedOut() {
    VictoryMessage->SetActive(false);
    DefeatMessage->SetActive(false);
    LeaveResultScreen();
}

static void EnterPlayState() {
    // Must be done first, because entering a scene resets the battle type.
    if (SceneLogic::BattleType() == ArenaBattle) GlobalMenuManager::PushCache("ArenaHudUI");
    if (SceneLogic::BattleType() == LadderBattle) GlobalMenuManager::PushCache("LadderUI");
    GlobalMenuManager::Instance()->CloseMenu("BattleResultScreen");
    // LeaveResultScreen has checked this too, but this function runs as a callback of the loading
    // screen, and the flow may be gone by then.
    if (!GetGameFlow()) return;
    // "Campaign" resumes the campaign and "CityView" returns to the city. Any other state, an
    // empty one included, enters the main land.
    const std::string state = Dot::String("playstate.state", GetPlayerData(), "");
    if (state == "Campaign") return CampaignLogic::GetInstance().ContinueLastScene(GetPlayerData()["campaigns"]);
    if (state != "CityView") return MainLandLogic::GetInstance().OnSceneEnter(GetPlayerData()["mainlands"]);
    // After a raid, the player returns to the city, which isn't a scene on the server.
    MainLandLogic::GetInstance().ClearSceneState();
    SceneLogic::SendGameFlowEvent("GoToCityView");
}

// Lets users of GetResultScreenLinks preload and leave the screen without including this class.
// The braces fill the links by position, so preloading must stay first and leaving second.
static const Lumox::HubStart linking("battle results", [](const Lumox::Config&) {
    GetResultScreenLinks() = {[] { GlobalMenuManager::Instance()->PreloadMenu("BattleResultScreen"); },
                              BattleResultScreenController::LeaveResultScreen};
});

void BattleResultScreenController::LeaveResultScreen() {
    if (GetGameFlow()) SceneScreens::ShowLoading(EnterPlayState);
}

void BattleResultScreenController::OnLeaveCampaignClick() {
    ScreenCollider->SetActive(false);
    isLeaving = true;
    // A running guide takes precedence over the battle type.
    if (GuideManager::Instance().GuideState()) CampaignLogic::GetInstance().RequestLoginDataInGuide();
    else if (_battleType == CampaignBattle) CampaignLogic::GetInstance().RequestQuitCampaign();
    else LeaveResultScreen();
}

// Reviving

void BattleResultScreenController::OnReviveClick() {
    if (_battleType != CampaignBattle) return SceneLogic::GoToQuickCombatView();
    // Gold equal to the cost is enough: at a cost of 10, a player with 10 sends the request and
    // one with 9 gets the offer.
    if (BalanceResourceUtil::GetUserGold() < reviveCost) return OfferGold();
    const std::string campaignId = Dot::String("campaigns.id", GetPlayerData(), "");
    if (campaignId.empty()) return Debug::LogError("Revive error no campaigns.id");
    reviveRequest->SendWith({campaignId});
}

void BattleResultScreenController::OnReviveRequest(Lumox::Response& response) {
    // A revived player leaves by the same path as after a tap. After a failure the result stays
    // open.
    if (response.sucessful) return Continue();
    ShowFailure(response, SceneScreens::HideLoading, AlertLabels::Confirm());
}

}  // namespace game
