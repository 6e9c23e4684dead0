#include "features/hud/MainMenuController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/frame/Clock.h"
#include "engine/graph/StateMachine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/BasicSprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/activities/daily/NormalActivityLogic.h"
#include "features/activities/limited/GrowPlanController.h"
#include "features/activities/limited/LimitActivityNoticeController.h"
#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/AllianceBattle.h"
#include "features/common/ActivityUtil.h"
#include "features/common/MainMenuState.h"
#include "features/common/sliders/SliderBarV1.h"
#include "features/equipment/Blacksmith.h"
#include "features/friends/FriendManager.h"
#include "features/friends/duels/UIInvitesController.h"
#include "features/guide/GuideManager.h"
#include "features/hud/NormalActivityNoticeController.h"
#include "features/levels/UILevelUpController.h"
#include "features/lottery/LotteryPools.h"
#include "features/mail/MailBoxManager.h"
#include "features/partners/AttributesManager.h"
#include "features/partners/InventoryAttributesCalc.h"
#include "features/partners/SkillGrid.h"
#include "features/pvp/ArenaManager.h"
#include "features/tasks/PlayerIdleTaskTip.h"
#include "features/welfare/OnlineGift.h"
#include "features/welfare/SevendayAwardController.h"
#include "features/welfare/ThresholdRewardPages.h"
#include "features/welfare/WeekendAwardController.h"
#include "features/welfare/WelfareManager.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "playerdata/widgets/WidgetHooks.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/boss/UIWorldBoss.h"
#include "scenes/city/CityViewHudController.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/messages/UIBroadCastMessageController.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIStack.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MainMenuController, m_FightRating, m_LevelLabel, m_ExpLabel, m_MapName, m_ExpBar, m_SilderBarV1,
                 m_PlayerIdleTaskTip, m_FirstChargeBtn, m_OnlineGiftBtn, m_OnlineRadial, OnlineCountdownLabel,
                 m_BtnLayoutTable, mainLandParts, cityParts, m_TaskObject, m_CurrencyObject, StrengthenRedPoint,
                 LotteryRedPoint, TaskMainRedPoint, TaskRedPoint, SmallPartnerRedPoint, MailRedPoint, WelfareRedPoint,
                 FirstChargeRedPoint, OnlineGiftRedPoint, ActivityRedPoint, FriendRedPoint, AllianceRedPoint,
                 InventoryRedPoint, ArenaRedPoint, SliderRedPoint, IsSliderHaveRedPoint, OnEnchantClick, OnVigorClick,
                 OnGoldClick)

constexpr float kAllianceBattleCheckSeconds = 2;
constexpr int32_t kEnterAllianceBattle = 902163;
constexpr int32_t kAllianceBattleIsClosed = 902165;

static Global<Ref<MainMenuController>> m_Instance;
static Global<bool> IsHaveOpenAllianceBattleNotification(Lifetime::Account);

MainMenuController* MainMenuController::Instance() {
    if (!*m_Instance) Debug::LogError("MainMenuController Instance didn't init ");
    return m_Instance->Get();
}

void MainMenuController::OnCreated() {
    Super::OnCreated();
    *m_Instance = this;
    for (const auto& point : {StrengthenRedPoint, LotteryRedPoint, TaskMainRedPoint, TaskRedPoint, SmallPartnerRedPoint,
                              MailRedPoint, WelfareRedPoint, FirstChargeRedPoint, OnlineGiftRedPoint, ActivityRedPoint,
                              FriendRedPoint, AllianceRedPoint, InventoryRedPoint, ArenaRedPoint})
        point->SetActive(false);
}

void MainMenuController::OnStarted() {
    Super::OnStarted();
    if (GuideManager::Instance().GuideState())
        InputBlockerManager::Instance().Block(InputBlockReason::CONVERT_FLY_ANIM, 2);
    EventManager::AddListener(this, &MainMenuController::HideMainMenuFunc);
    EventManager::AddListener(this, &MainMenuController::ShowMainMenuFunc);
    EventManager::AddListener<WorldBossShownEvent>({this, [this](auto&) { ShowBars(); }});
    ListenForRedPoints();
    UpdateExpBarOnly();
    UpdateBtnState();
}

void MainMenuController::ListenForRedPoints() {
    EventManager::AddListener<MailUpdateEvent>(
        {this, [this](auto&) { MailRedPoint->SetActive(GetIsHaveMailNoRead()); }});
    EventManager::AddListener<ArenaRankChangeEvent>({this, [this](auto&) { ArenaRedPoint->SetActive(true); }});
    EventManager::AddListener<FriendApplyEvent>({this, [this](auto&) { FriendRedPoint->SetActive(true); }});
    EventManager::AddListener<FriendMessageEvent>({this, [this](auto&) { FriendRedPoint->SetActive(true); }});
    const auto onAllianceApply = [this](const OnAllianceApplyEvent& event) {
        AllianceRedPoint->SetActive(event.ApplyCount > 0 || GetIsHaveAllianceJoinApplyOrBattleApply());
    };
    EventManager::AddListener<OnAllianceApplyEvent>({this, onAllianceApply});
    m_SilderBarV1->PressEvent.Add(this, &MainMenuController::SliderPressListenter);
}

void MainMenuController::SliderPressListenter(bool isUnfolding) {
    SliderRedPoint->SetActive(!isUnfolding && IsSliderHaveRedPoint);
}

static Task DelayShowMonsterVictoryDialogue() {
    co_await NextFrame();
    if (SceneLogicManager::isCampaign()) CampaignLogic::GetInstance().ShowMonsterVictoryDialogue();
}

Task MainMenuController::OnAddToStack() {
    m_isInMainland = SceneLogicManager::isMainlands();
    ShowSceneParts();
    Coroutines::Run(DelayShowMonsterVictoryDialogue());
    co_await Super::OnAddToStack();
    if (!std::exchange(mSliderBarOpened, true)) m_SilderBarV1->Open();
}

void MainMenuController::ShowSceneParts() {
    // Checked separately, because entering the city from the world map doesn't change the play state.
    const bool isInCity = GetGameFlow() && GetGameFlow()->GetActiveStateName() == "CityView";
    if (isInCity) m_isInMainland = false;
    for (const auto& part : mainLandParts) part->SetActive(m_isInMainland);
    for (const auto& part : cityParts) part->SetActive(isInCity);
    ShowBars();

    const std::string scene = m_isInMainland ? MainLandLogic::GetInstance().CurrentSceneName : "";
    const auto land = scene.empty() ? nullptr : SceneTemplateManager::Instance().GetMainLand(scene);
    SetMapName(land ? land->display_name : "");
}

void MainMenuController::ShowBars() {
    const UIWorldBoss* boss = UIWorldBoss::Instance();
    const bool isBossShown = boss && boss->IsShown();
    m_TaskObject->SetActive(m_isInMainland && !isBossShown);
    m_CurrencyObject->SetActive(!isBossShown);
}

void MainMenuController::OnFocus() {
    Super::OnFocus();
    if (!UILevelUpController::IsLevelUpShow()) UpdateHeroRating();
    UpdateExpBarOnly();
    UpdateRedPoint();
    UpdateBtnState();
    if (auto* marquee = UIBroadCastMessageController::Instance()) marquee->PlayOneMessage();
    m_PlayerIdleTaskTip->StartBackTimeForTip();
    if (auto* notice = NormalActivityNoticeController::Instance()) notice->Open();
    AddTime = kAllianceBattleCheckSeconds;
}

void MainMenuController::OnBlur() {
    Super::OnBlur();
    m_PlayerIdleTaskTip->StopBackTimeForTip();
    IsCancelEnterAllianceBattle = false;
}

bool MainMenuController::OnBackKey() {
    return CityViewHudController::CloseOpenMenu();
}

void MainMenuController::ExcuteGuideStep() {
    GuideManager::Instance().ExcuteEx(GetSceneObject());
    if (m_SilderBarV1) m_SilderBarV1->ExcuteGuideSpecial();
}

void MainMenuController::OnEnchantClick() {
    GlobalMenuManager::Instance()->Open("NewBB_Strech");
}

// Red points

bool MainMenuController::IsHaveTaskReward() {
    const Value tasks = Dot::Find("tasks", GetPlayerData());
    if (!tasks.As<Table>()) {
        Debug::LogError("DataLookupsCache SearchData tasks fail");
        return false;
    }
    for (const auto& [id, task] : *tasks.As<Table>()) {
        if (task.As<Table>() && Dot::String("state", task, "") == "finished") return true;
    }
    return false;
}

bool MainMenuController::GetIsHaveMailNoRead() {
    return !std::ranges::all_of(MailBoxManager::Instance().MailList->Mails, &MailItem::HasRead);
}

bool MainMenuController::GetIsHaveWelfareAward() {
    const WelfareManager& welfare = WelfareManager::Instance();
    return welfare.GetIsHaveSigninAward() || SevendayAwardController::GetReceiveable() ||
           WeekendAwardController::GetReceiveable() || LevelRewardLogic::HasRewardCanGet() ||
           FightRewardLogic::HasRewardCanGet() || welfare.GetIsHaveEverydayAward();
}

bool MainMenuController::GetIsHaveAllianceJoinApplyOrBattleApply() {
    return AllianceUtil::IsJoinedAlliance() &&
           (AllianceUtil::GetIsCanShowAdminRedPoint() || AllianceUtil::GetIsResidueGift());
}

bool MainMenuController::GetIsArenaRankChanged() {
    return ArenaManager::Instance().IsRankChanged;
}

bool MainMenuController::GetIsHaveNewSkillCanLearn() {
    return SkillGrid::SetSkillStateData();
}

void MainMenuController::UpdateRedPoint() {
    const bool hasTaskReward = IsHaveTaskReward();
    StrengthenRedPoint->SetActive(Blacksmith::GetIsCanStrengthenOrUpgrade());
    LotteryRedPoint->SetActive(LotteryPools::IsHaveFree());
    TaskRedPoint->SetActive(hasTaskReward);
    TaskMainRedPoint->SetActive(hasTaskReward);
    SmallPartnerRedPoint->SetActive(false);
    MailRedPoint->SetActive(GetIsHaveMailNoRead());
    WelfareRedPoint->SetActive(GetIsHaveWelfareAward());
    FirstChargeRedPoint->SetActive(BalanceResourceUtil::ChargeHc() > 0);
    ActivityRedPoint->SetActive(ActivityUtil::HasActivityCanGetReward() || GrowPlanController::GetRedpointEnabled() ||
                                NormalActivityLogic::GetHaveChestReward());
    FriendRedPoint->SetActive(FriendManager::Instance().HasNews());
    AllianceRedPoint->SetActive(GetIsHaveAllianceJoinApplyOrBattleApply());
    ArenaRedPoint->SetActive(GetIsArenaRankChanged());
    SliderRedPoint->SetActive(m_SilderBarV1->state && IsSliderHaveRedPoint);
}

// Status and gifts

void MainMenuController::SetMapName(const std::string& name) {
    m_MapName->SetText(name);
}

void MainMenuController::UpdateBtnState() {
    const bool isGiftClaimed = WelfareManager::Instance().EverydayAwardData->IsHaveReceiveFirstChargeGift;
    m_FirstChargeBtn->SetActive(BalanceResourceUtil::ChargeHc() < 1 || !isGiftClaimed);
    m_OnlineGiftBtn->SetActive(OnlineGift::GetHaved());
    m_BtnLayoutTable->Reposition();
    if (auto* invites = UIInvitesController::Instance()) invites->UpdateBtnState();
}

void MainMenuController::UpdateExpBarOnly() {
    InventoryAttributesCalc::CommonLevelAndXpShowUtils("buddyinventory.pos0", true, m_LevelLabel.Get(),
                                                       m_ExpLabel.Get(), m_ExpBar.Get());
}

void MainMenuController::UpdateHeroRating() {
    AttributesManager::UpdateAttributes();
    m_FightRating->SetText(Format("{0}: {1}", Localizer::GetString("ID_FIGHT_RATING"), AttributesManager::AllFight()));
}

void MainMenuController::UpdateOnlineCountdown() {
    if (!OnlineGift::GetHaved()) return;
    const OnlineGift::Countdown countdown = OnlineGift::GetCountdown();
    OnlineGiftRedPoint->SetActive(countdown.over);
    OnlineCountdownLabel->GetSceneObject().SetActive(!countdown.over);
    OnlineCountdownLabel->SetText(countdown.text);
    // If the remaining time is longer than the total time, the whole button is covered.
    const int32_t total = std::max({OnlineGift::GetCurrentTotalTime(), countdown.time, 1});
    m_OnlineRadial->SetFillAmount(float(countdown.time) / float(total));
}

// The invitation to an alliance battle

void MainMenuController::OnFrame() {
    if (!m_isInMainland) return;
    UpdateOnlineCountdown();
    if (!UIStack::Instance()->IsTop(*this)) return;
    PopUpEvents();
    if (AllianceUtil::IsInTransferDart()) return;
    AddTime += GetClock().delta;
    if (*IsHaveOpenAllianceBattleNotification || IsCancelEnterAllianceBattle || AddTime < kAllianceBattleCheckSeconds)
        return;
    AddTime = 0;
    ShowAllianceBattleNotification();
}

void MainMenuController::PopUpEvents() {
    // Don't interrupt the tutorial of a new player.
    if (GuideManager::Instance().GuideState() || GetMainMenuState().hasShownEvents) return;
    GetMainMenuState().hasShownEvents = true;
    LimitActivityNoticeController::Pop();
}

void MainMenuController::ShowAllianceBattleNotification() {
    if (!AllianceUtil::IsJoinedAlliance()) return;
    const AllianceBattleInfo& battle = *AllianceRaceBattle::Instance().BattleInfo;
    if (battle.IsFieldFull || !battle.IsHaveApply || !battle.IsPass) return;
    if (!AllianceRaceBattle::Instance().BattleConfig->GetIsAtEnterFieldTime()) return;
    *IsHaveOpenAllianceBattleNotification = true;
    ShowMessage(kEnterAllianceBattle, {}, {this, &MainMenuController::OnAllianceBattleAnswer});
}

void MainMenuController::OnAllianceBattleAnswer(int32_t button) {
    if (button != 0) IsCancelEnterAllianceBattle = true;
    else if (!AllianceRaceBattle::Instance().BattleConfig->GetIsAtEnterFieldTime())
        ShowMessage(kAllianceBattleIsClosed);
    else GlobalMenuManager::Instance()->Open("AllianceBattleResultUI", "manual");
}

}  // namespace game
