/*
 * Lets the player ask for coins to be paid out to a bound bank card, and lists earlier orders with
 * their state. The screen stores nothing itself: the count and the orders come from
 * JQExchangeManager, the card from JQSettingManager and the balance from the player's data.
 * OnapplyBtnClick runs through a chain of checks, each of which can end the attempt, and then
 * hands the amount to TradePassword. The list is filled after the history request, and its rows
 * then listen for cancelled orders.
 */
#include "mining/exchange/screens/JQExchangeViewController.h"

#include "content/texts/Localizer.h"
#include "core/util/Symbols.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineUtil.h"
#include "mining/account/JQSettingManager.h"
#include "shell/events/EventManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQExchangeItem, TimeLabel, CountLabel, AddressLabel, StateLabel, CommentLabel, RejectBtn,
                 OnRejectBtnClick)
DESCRIBE_MEMBERS(ExchangeItemDynamicScroll)
DESCRIBE_MEMBERS(JQExchangeViewController, ApplyCountLabel, RuleLabel, NumInput, SendBtn, RecordView, dynamicScroll,
                 BindingBtn, GoAccount, AddressStr, AccountStr, CardStr, OnapplyBtnClick, OnapplyRecordBtnClick,
                 OnapplyRecordClose, OnBindWalletAddressBtnClick, OnWalletAddressClick)

namespace {

constexpr char kYellow[] = "[fff348]";
constexpr char kPink[] = "[ff6699]";
constexpr char kGreen[] = "[42fe79]";

std::string Tint(const char* colour, const char* textId) {
    return colour + Localizer::GetString(textId);
}

const char* GetRulesSetting(Language language) {
    switch (language) {
        case Language::English: return "Rule_Exchange_English";
        case Language::Malay: return "Rule_Exchange_Malay";
        case Language::ChineseSimplified: return "Rule_Exchange_Chinese";
        case Language::Thai: return "Rule_Exchange_Thai";
        default: return "";
    }
}

}  // namespace

void JQExchangeItem::Fill(const JQExchangeData& order) {
    orderId = order.id;
    RejectBtn->SetActive(false);
    AddressLabel->SetText(order.address);
    CountLabel->SetText(kGreen + ToText(order.amount));
    TimeLabel->SetText(order.inittime);
    // Each case writes both labels, so a row that showed another order before keeps none of its
    // text. A rejected order shows its own comment in pink, while a cancelled one has a blank
    // state and its message in the comment label.
    switch (order.state) {
        case ExchangeState::init: return ShowState(Tint(kYellow, "ID_Excharge_WaitApply"));
        case ExchangeState::reject: return ShowState(Tint(kPink, "ID_Excharge_ApplyFL"), kPink + order.comment);
        case ExchangeState::deal:
            return ShowState(Tint(kGreen, "ID_Excharge_HasResolve"), Tint(kGreen, "ID_Excharge_ExchangeSc"));
        case ExchangeState::processing: return ShowState(Tint(kYellow, "ID_Excharge_Applying"));
        case ExchangeState::cancel: return ShowState("", Tint(kPink, "ID_Excharge_HasReset"));
    }
}

void JQExchangeItem::ShowState(const std::string& state, const std::string& comment) {
    StateLabel->SetText(state);
    CommentLabel->SetText(comment);
}

// Rows listen only while they are enabled, so OnDisabled must remove exactly what is added here.
void JQExchangeItem::OnEnabled() {
    EventManager::AddListener(this, &JQExchangeItem::OnCancelled);
}

void JQExchangeItem::OnDisabled() {
    EventManager::RemoveListener(this, &JQExchangeItem::OnCancelled);
}

// The event reaches every enabled row, so the id picks the one that it concerns. Only the label
// changes; the next Fill shows the state from the order again.
void JQExchangeItem::OnCancelled(const CancelExchangeEven& event) {
    if (event.C_Id == orderId) StateLabel->SetText(Tint(kYellow, "ID_Excharge_Applying"));
}

Task JQExchangeViewController::OnAddToStack() {
    const auto rules = MinersTitleupManager::Instance().GetUniConfigInfo(GetRulesSetting(Localizer::Current()));
    RuleLabel->SetText(rules ? rules->value : "");
    // Set only when the screen opens. Working hours can end while it stays open, so
    // OnapplyBtnClick checks them again.
    ZVUIUtil::SetGreyButtonEnable(*SendBtn, JQExchangeManager::IsWorkTimeOrNot());
    // Shows the count known so far; the callback of the request below refreshes the view with the
    // new one.
    SetViewState();
    JQExchangeManager::Instance().SendExchangeCount({this, [this](bool) { SetViewState(); }});
    co_await Super::OnAddToStack();
}

// A card may have been bound on another screen in the meantime, so the card and the buttons are
// refreshed.
void JQExchangeViewController::OnFocus() {
    Super::OnFocus();
    SetViewState();
}

void JQExchangeViewController::SetViewState() {
    ApplyCountLabel->SetText(Localizer::Format("ID_Excharge_Restimes", JQExchangeManager::Instance().ApplyCount));
    const bool hasCard = !JQSettingManager::WalletAddress().empty();
    BindingBtn->SetActive(!hasCard);
    GoAccount->SetActive(hasCard);
    AccountStr->SetText(JQSettingManager::WalletAcount());
    CardStr->SetText(JQSettingManager::WalletAddress());
    AddressStr->SetText(JQSettingManager::BankName());
}

void JQExchangeViewController::OnapplyBtnClick() {
    if (JQSettingManager::WalletAddress().empty()) return GlobalMenuManager::Instance()->Open("JQAskBindUI");
    const std::string typed(Trim(NumInput->GetValue()));
    if (typed.empty()) return ShowTip("ID_Excharge_ExchargeCountZero");
    const auto amount = ParseDouble(typed);
    // ParseDouble also reads "60,5", as 605.
    const bool isPlain = typed.find_first_not_of("-.0123456789") == typed.npos;
    if (!amount || !isPlain) return ShowTip("ID_Excharge_NotANumber");
    // The whole balance can be exported: with 60 coins, 60 passes and 60.5 doesn't.
    if (*amount > MineUtil::Read<double>("res.diamond.v")) return ShowTip("ID_Excharge_ErrorCount");
    if (!TradePassword::CheckPhone()) return;
    // A failed password check also clears the amount, so the player has to type it again.
    if (!TradePassword::CheckPassword()) return NumInput->SetValue("");
    if (!JQExchangeManager::IsWorkTimeOrNot())
        return ShowTip(JQExchangeManager::FormatWorkTime("ID_Excharge_NotExChargeTime"));
    // The trimmed text is passed on, not the parsed double, which served only for the checks.
    TradePassword::AskToExport(typed);
    NumInput->SetValue("");
}

void JQExchangeViewController::OnapplyRecordBtnClick() {
    // The panel opens only once the request calls back, whatever flag it passes, and shows the
    // list that the manager holds by then.
    const auto showRecord = [this](bool) {
        RecordView->Open();
        dynamicScroll->SetDataItems(JQExchangeManager::Instance().GetList());
    };
    JQExchangeManager::Instance().SendExchangeHistoryMsg(0, {this, showRecord});
}

void JQExchangeViewController::OnBindWalletAddressBtnClick() {
    if (BalanceResourceUtil::GetUserPhone().empty()) return ShowTip("ID_Excharge_TempAccount");
    GlobalMenuManager::Instance()->Open("JQBindWalletAddressUI");
}

void JQExchangeViewController::OnWalletAddressClick() {
    ShowTip("ID_Setting_AcountTip6");
}

}  // namespace game
