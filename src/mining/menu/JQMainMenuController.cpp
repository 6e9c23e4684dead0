/*
 * Keeps the HUD in step with the data around it. Events and chat messages update single parts as
 * they arrive, OnFocus rereads the red points, the locks and the power, and OnFrame polls what
 * changes with time: the shield, the boost and the pop-up of the activities. SetVisiting switches
 * the same HUD between the player's mine and another one. The active state of visitDorinView is
 * the only record of that here, and the data path, the red points and the locks all follow from
 * it, so it has to change before they are updated.
 */
#include "mining/menu/JQMainMenuController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "features/alliance/AllianceEscortUtil.h"
#include "features/common/MainMenuState.h"
#include "features/common/PhotoDataApi.h"
#include "features/friends/FriendManager.h"
#include "features/guide/GuideNodeManager.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameConfigTemplateManager.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "mining/CustomerService.h"
#include "mining/MineUtil.h"
#include "mining/betting/JQBallQuizDataManager.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/coins/JQUGoldModel.h"
#include "mining/field/JQMineFieldDataManager.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/visit/JQVisitDorinLogic.h"
#include "platform/chat/ChatManager.h"
#include "scenes/SceneLogic.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/UIBroadCastMessageController.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ;
using namespace MineUtil;

DESCRIBE_MEMBERS(JQMainMenuController, m_HeadIcon, totalSuanliLabel, makeGoldLabel, ProtectTimeLabel, CDBarCtrl,
                 dorinView, visitDorinView, HeadBarController, downButtons, MinePointTran, MinerPointTran,
                 ChatPointTran, FriendPointTran, MailPointTran, TaskPointTran, BallQuizTran, WestLockObj, EastLockObj,
                 mineUplevelEffect, incomeEffect, go_billadd, go_exchange, go_Line, go_WhatsApp, go_Activity,
                 listVisitActive, listVisitHide, listVisitHideGO, GoldTipArchor, BillTipArchor, SuanliTipArchor,
                 WajinTipArchor, DorinTipArchor, OnChatOpen, OnBuyMinerViewOpen, OnMineFieldOpen, OnJQRechargeViewOpen,
                 OnGoldAddBtnClick, OnBillAddBtnClick, OnIconClick, OnMarketClick, OnMailClick, OnSettingClick,
                 OnFriendClick, OnRankList, OnCenterTouch, OnInviteViewClick, OnExchangeViewClick,
                 OnFootballQuizBtnClick, onJQActivityOpen, OnGoldBGClick, OnBillBGClick, OnSuanliBGClick,
                 OnWajinBGClick, OnDorinBGClick, OnBuyProFuncClick, OpenLINECustomerServer, OpenWhatsAppCustomerServer)

namespace {

constexpr int32_t kWestRoadLevel = 5;
constexpr int32_t kEastRoadLevel = 8;
constexpr char kLastMessageSetting[] = "LastAllMessageTs";

/// True if all tasks for the mine's next level are done.
bool IsMinePoint() {
    List tasks;
    // At the highest level there is nothing left to reach, so the tasks aren't looked at.
    if (JQMineFieldDataManager::GetmineLevel() >= JQMineFieldDataManager::kMaxMineLevel) return false;
    if (!DataLookupsCache::Instance().SearchDataByID("mineLevelUpTasks", tasks)) return false;
    // Any state other than RUNNING counts as done, and an empty list gives true.
    return std::ranges::none_of(tasks, [](const Value& id) {
        return Read<std::string>(Format("tasks.{0}.state", Dot::Integer("", id, 0))) == TaskSystem::RUNNING;
    });
}

// Only seconds is passed in, and it has to stay the first member, since the others are computed
// from it. With 86400 seconds per day and 3600 per hour, 100000 seconds give 1 day and 13600 /
// 3600 = 3 hours.
struct ShieldTime {
    int32_t seconds;
    int32_t days = seconds / kSecondsPerDay;
    int32_t hours = seconds % kSecondsPerDay / kSecondsPerHour;
};

int32_t GetShieldSeconds() {
    return Time::After(JQMineFieldDataManager::PlayerShiedTime());
}

void BuyShield() {
    // The callback captures nothing, so it doesn't depend on the menu still being there when the
    // reply comes.
    JQMineFieldDataManager::Instance().GetShieldTime([](bool accepted) {
        if (!accepted) return;
        // The reply takes a moment, and 8 hours shall not be called 7 because of a few seconds.
        const ShieldTime left{GetShieldSeconds() + 60};
        // If the reply comes 3 seconds late, 28797 + 60 = 28857 seconds still give 8 hours.
        ShowTip(Localizer::Format("ID_Mainmenu_BuyScTip", GetConfig("shieldTime"), left.days, left.hours));
    });
}

}  // namespace

// Opening and closing

void JQMainMenuController::OnCreated() {
    Super::OnCreated();
    for (const auto& button : {go_exchange, go_billadd, go_Line}) button->SetActive(CustomerService::IsFunctionOn());
    go_WhatsApp->SetActive(CustomerService::IsWhatsAppOn());

    // These events only turn the point on. UpdateRedPoint turns it off again once FriendManager
    // has no news.
    const auto showFriendPoint = [this](auto&) { FriendPointTran->SetActive(true); };
    EventManager::AddListener<FriendApplyEvent>({this, showFriendPoint});
    EventManager::AddListener<FriendMessageEvent>({this, showFriendPoint});
    EventManager::AddListener<WorldChatEvent>({this, [this](auto&) { UpdateChatPoint(); }});
    EventManager::AddListener<OnMailReceive>({this, [this](auto&) { UpdateRedPoint(); }});
    EventManager::AddListener<JQMainMenuInitEvent>({this, [this](auto&) { downButtons->InitState(); }});
    EventManager::AddListener<OnGotoOtherMineEvent>({this, [this](auto&) { SetVisiting(true); }});
    EventManager::AddListener(this, &JQMainMenuController::OnLeaveOtherMine);
    EventManager::AddListener(this, &JQMainMenuController::OnActivateBuff);
    // The number that comes with the event is ignored, because ShowPower reads the model itself.
    JQDorinEvent::Get().RefreshTotalSuanli.Add(this, [this](double) { ShowPower(); });
}

void JQMainMenuController::OnEnabled() {
    Super::OnEnabled();
    // The tasks that hide these effects ended when the menu was disabled.
    mineUplevelEffect->SetActive(false);
    incomeEffect->SetActive(false);
    // ReadBoost puts the stored times into the form of the event, so the bar and the power are
    // right without waiting for one.
    OnActivateBuff(ReadBoost());
}

void JQMainMenuController::SetLocalization() {
    // The activities depend on the language.
    const bool hasActivities = !GameConfigTemplateManager::Instance().GetShowActivityList().empty();
    go_Activity->SetActive(hasActivities);
    // With nothing to show, the pop-up counts as done, and PopUpActivities stops at its first
    // check.
    if (!hasActivities) GetMainMenuState().PopupActivity = true;
    // The estimate per day is a localized text too, so it is written again for the new language.
    ShowPower();
}

Task JQMainMenuController::OnAddToStack() {
    downButtons->InitState();
    co_await Super::OnAddToStack();
    m_HeadIcon->SetSpriteName(PhotoDataApi::PhotoDataDic(Read<int32_t>("player.photo")));
    GetMainMenuState()._HeadIcon = m_HeadIcon;
    GetMainMenuState().isGetIncome = true;
    UpdateRedPoint();
    UpdateLocks();
    auto& onMessages = Lumox::ChatManager::Instance().OnMessages;
    // Removing first makes this safe to repeat: if the menu were added twice without a removal,
    // each message would be handled twice and counted twice in chatNum.
    onMessages.Remove(this, &JQMainMenuController::OnHandleAsyncMessage);
    onMessages.Add(this, &JQMainMenuController::OnHandleAsyncMessage);
    AllianceEscortUtil::OpenPendingResult();
}

Task JQMainMenuController::OnRemoveFromStack() {
    // Done before the wait, so messages that arrive during the removal no longer reach the menu.
    Lumox::ChatManager::Instance().OnMessages.Remove(this, &JQMainMenuController::OnHandleAsyncMessage);
    co_await Super::OnRemoveFromStack();
}

void JQMainMenuController::OnFocus() {
    Super::OnFocus();
    UpdateRedPoint();
    UpdateLocks();
    ShowPower();
    // The flag is read on each focus, so a level-up that was flagged while another screen had the
    // focus gets its effect when the player returns.
    if (GetMainMenuState().isMineUplevel) StartTask(FxPlay_mineUplevel());
}

void JQMainMenuController::OnFrame() {
    ShowShield();
    // ShowPower stores the state that it has drawn in showsBoost, so this runs once when a boost
    // begins and once when it ends, not on every frame.
    if (showsBoost != TaskSystem::GetIsActiveGainBuff()) ShowPower();
    PopUpActivities();
}

void JQMainMenuController::PopUpActivities() {
    constexpr double kSecondsAfterGuide = 15, kSecondsForGuide = 1;
    if (GetMainMenuState().PopupActivity || !go_Activity->IsActive()) return;
    const GuideNodeManager& guide = GuideNodeManager::Instance();
    const double now = GetClock().time;
    // Each frame with a reason to wait pushes quietUntil ahead of the clock, so the pop-up needs
    // an unbroken quiet time and not just one quiet frame.
    if (guide.IsLeading()) quietUntil = now + kSecondsAfterGuide;
    // Some pages fill the window without being full-screen ones.
    const UIStack& stack = *UIStack::Instance();
    // A lesson that waits for this menu begins first.
    if (guide.IsPreparing() || IsVisiting() || stack.IsUIBlockingScreen() || !stack.IsTop(*this))
        quietUntil = std::max(quietUntil, now + kSecondsForGuide);
    // If the guide last leads at 100 seconds, quietUntil is 115. Another screen on top at 110
    // gives max(115, 111), so the short wait can't cut the long one. The same screen at 120 moves
    // it to 121.
    if (now < quietUntil) return;
    // Set before the screen opens, so that the next frame doesn't open it again.
    GetMainMenuState().PopupActivity = true;
    onJQActivityOpen();
}

// Balances and red points

ActivateBuffEvent JQMainMenuController::ReadBoost() const {
    // During a visit, the path leads to the visited player, so these are the times of that
    // player's boost.
    return {.StartTS = Read<int32_t>(GetOwnerPath() + "currentBuff.startTime"),
            .EndTS = Read<int32_t>(GetOwnerPath() + "currentBuff.expireTime")};
}

void JQMainMenuController::OnActivateBuff(const ActivateBuffEvent& boost) {
    CDBarCtrl->StartCD(boost.StartTS, boost.EndTS);
    ShowPower();
}

void JQMainMenuController::ShowPower() {
    const auto& model = JQUGoldModel::GetInstance();
    showsBoost = TaskSystem::GetIsActiveGainBuff();
    totalSuanliLabel->SetText(FormatFixed(model.GetEffectiveSuanli(), 0));
    totalSuanliLabel->SetColour(showsBoost ? GameColorValue::Green_Color : GameColorValue::Write_Color);
    makeGoldLabel->SetText(Localizer::Format("ID_Miner_DataPreDay", FormatAmount(model.EstimateCoinsPerDay(), 4)));
}

void JQMainMenuController::ShowShield() {
    const ShieldTime left{GetShieldSeconds()};
    // A shield that has run out leaves less than 1 second and so an empty label. Both parts are
    // rounded down: 90000 seconds show "1d1h".
    ProtectTimeLabel->SetText(left.seconds < 1 ? "" : Format("{0}d{1}h", left.days, left.hours));
}

void JQMainMenuController::UpdateRedPoint() {
    // Levelling up and tasks concern the player's own mine, so these two points are hidden during
    // a visit. The other points don't depend on whose mine is shown.
    MinePointTran->SetActive(!IsVisiting() && IsMinePoint());
    TaskPointTran->SetActive(!IsVisiting() && !TaskSystem::GetTaskAllCompleted());
    MinerPointTran->SetActive(JQMineRoadDataManager::Instance().GetFreePosNum() > 0 ||
                              JQMinerDataManager::Instance().HaveCanLevelUpOrUpGrade());
    FriendPointTran->SetActive(FriendManager::Instance().HasNews());
    // The first parentheses fetch the shared delegate, the second ones call it.
    MailPointTran->SetActive(CountNewMails()() > 0);
    BallQuizTran->SetActive(JQBallQuizDataManager::Instance().HasReword());
    UpdateChatPoint();
}

void JQMainMenuController::UpdateChatPoint() {
    ChatPointTran->SetActive(GetMainMenuState().chatNum > 0 || JQVisitDorinLogic::Instance().HaveStealedNewMSG);
}

void JQMainMenuController::UpdateLocks() {
    // The level is that of the mine on screen, so a visit shows the owner's locks. At level 5 the
    // west road is open and the east one still locked; from level 8 both are open.
    const auto level = Read<int32_t>(GetOwnerPath() + "level");
    WestLockObj->SetActive(level < kWestRoadLevel);
    EastLockObj->SetActive(level < kEastRoadLevel);
}

// Buttons

void JQMainMenuController::OpenTip(ResType type, const SceneObject& anchor) {
    OpenView("JQResTipsView", Value::Of(JQRestTipsData{.pos = anchor.GetPosition(), .Type = type}));
}

void JQMainMenuController::OnMarketClick() {
    // The limit is cut to a whole number once, so the check and the tip use the same value. A
    // level equal to the limit is enough.
    const int32_t limit = Truncate(GetConfig("talentMarketLevelLimit"));
    if (BalanceResourceUtil::GetMinePlayerLevel() >= limit) OpenView("JQMarketView");
    else ShowTip(Localizer::Format("ID_Mainmenu_Unlock", limit));
}

void JQMainMenuController::OnBuyProFuncClick() {
    if (SceneLogic::SceneState() != eSceneState::SceneLoop) return;
    // BuyShield is a free function, so the dialog holds no pointer to this menu.
    MessageDialog::Ask(
        {.title = Localizer::GetString("ID_Mainmenu_Miner"),
         .content = Localizer::Format("ID_Mainmenu_BuyMiner", GetConfig("shieldPrice"), GetConfig("shieldTime")),
         .ok = Localizer::GetString("ID_DIALOG_TITLE_CONFIRM")},
        &BuyShield);
}

void JQMainMenuController::OpenLINECustomerServer() {
    CustomerService::OpenLine();
}

void JQMainMenuController::OpenWhatsAppCustomerServer() {
    CustomerService::OpenWhatsApp();
}

// Effects

Task JQMainMenuController::FxPlay_mineUplevel() {
    // Reset before the effect, or each OnFocus during it would block the input again.
    GetMainMenuState().isMineUplevel = false;
    co_await PlayBlockingEffect(mineUplevelEffect, 4, 5);
}

Task JQMainMenuController::FxPlay_GetIncome() {
    co_await PlayBlockingEffect(incomeEffect, 3, 3.5f);
    // This flag, which JQIncomeViewController raises, stays set until the effect has ended, unlike
    // isMineUplevel, which is cleared before its effect begins.
    GetMainMenuState().isPlayGetIncome = false;
}

// Chat and visits

int64_t JQMainMenuController::LastAllMessageTs() {
    return LoadTimestamp(kLastMessageSetting);
}

Delegate<int32_t()>& JQMainMenuController::CountNewMails() {
    // Created on the first call, so the code that fills the delegate and the code that calls it
    // share one object, whichever comes first.
    static Global<Delegate<int32_t()>> count;
    return *count;
}

void JQMainMenuController::OnHandleAsyncMessage(const Lumox::ChatMessages& messages) {
    for (const auto& message : messages) {
        // Saved before the filter, so the time also moves on for messages that aren't counted:
        // those of other channels and of players on the blacklist.
        SaveTimestamp(kLastMessageSetting, message->ts);
        if (message->channelType != "world" || FriendManager::Instance().CheckBlacklist(message->uid)) continue;
        // Counted before the event is raised, because the menu's listener reads chatNum in
        // UpdateChatPoint.
        ++GetMainMenuState().chatNum;
        EventManager::Raise(WorldChatEvent{});
    }
}

void JQMainMenuController::SetVisiting(bool isVisiting) {
    // This has to come first. IsVisiting reads the active state of this view, so the points, the
    // locks and the boost below would otherwise be taken from the mine that is being left.
    SetShown(visitDorinView, isVisiting);
    SetShown(dorinView, !isVisiting);
    HeadBarController->SetActive(!isVisiting);
    for (const auto& collider : listVisitActive) collider->SetEnabled(isVisiting);
    for (const auto& collider : listVisitHide) collider->SetEnabled(!isVisiting);
    for (const auto& part : listVisitHideGO) part->SetActive(!isVisiting);
    UpdateRedPoint();
    UpdateLocks();
    // The menu's own listener, OnActivateBuff, restarts the bar and redraws the power from this.
    // As an event, it also reaches any other listener with the boost of the mine now shown.
    EventManager::Raise(ReadBoost());
    if (isVisiting) visitDorinView->Init();
}

void JQMainMenuController::OnLeaveOtherMine(const OnLeaveOtherMineEvent& visit) {
    SetVisiting(false);
    // The HUD is back on the player's own mine before the friends' screen opens over it.
    if (visit.isPlayersWish) OnFriendClick();
}

}  // namespace game
