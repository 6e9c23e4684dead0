/*
 * Brings up the mine's market, exchange, account and betting screens, one state per tour. A tour
 * first arranges what the screen needs, such as a linked phone, a local hour or a miner on sale,
 * then opens it and may press or type its way further. The tours contain no checks of their own.
 */
#include "core/runtime/Time.h"
#include "mining/account/JQSettingManager.h"
#include "mining/account/TradePassword.h"
#include "mining/market/JQMarketManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "mining/testing/MoneyTest.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;

TOUR(JQMarketView) {
    Open("JQMarketView");
}
TOUR(JQMarketSortView) {
    Open("JQMarketSortView", 2);
}
TOUR(JQMarketSellMinerView) {
    SetUpTradePassword("654321");
    // Passes on the password that was set just before, so the two texts must stay equal.
    JQMarketManager::Instance().Sell(505, 150, "654321", {});
    Open("JQMarketSellMinerView");
}
TOUR(JQMarketChooseSellMinerView) {
    Open("JQMarketChooseSellMinerView"), Press("Miners/0/cellCtrls/1");
}
TOUR(JQMarketSellMinerSettiingView) {
    Open("JQMarketSellMinerSettiingView", Value::Of(JQMinerDataManager::GetMinerDataById(505).value()));
}
TOUR(JQKeyInputUI) {
    TradePassword::AskToBuy(901, {});
}

TOUR(JQExchangeUI) {
    // The comma operator runs these from left to right, so the card and the hour are in place
    // before the screen opens.
    BindCard(), MoveToLocalHour(12), Open("JQExchangeUI");
}
TOUR(JQExchangeUI, Record) {
    Open("JQExchangeUI"), Press("OnapplyRecordBtnClick");
}
TOUR(JQAskBindUI) {
    Open("JQAskBindUI");
}
TOUR(JQBindWalletAddressUI) {
    LinkPhone(), MoveToLocalHour(3), Open("JQBindWalletAddressUI");
}
TOUR(JQBindWalletAddressUI, Banks) {
    MoveToLocalHour(3), Open("JQBindWalletAddressUI"), Press("OnPopUserRecordBtnClick");
}
TOUR(JQRechargeView) {
    // These buttons open a browser.
    Spare("OnClickLineBtn"), Spare("whatsappBtn"), Spare("OnClickAddBtn");
    Open("JQRechargeView");
}

TOUR(JQSettingUI) {
    LinkPhone(), Spare("OnPopUserAreaRecordBtnClick"), Open("JQSettingUI");
}
TOUR(JQGetVerificationCodeUI) {
    LinkPhone(), Open("JQGetVerificationCodeUI", 0);
}
TOUR(JQInputVerificationCodeUI) {
    LinkPhone();
    // Lets the code run for another minute, so the screen opens while it is still valid.
    JQSettingManager::Instance().TransactionVerificationCodeExpireTime = Time::Now() + 60;
    Open("JQInputVerificationCodeUI", 0), user.Type("Input", "1234");
}
TOUR(JQInputPasswordUI) {
    MoveToLocalHour(3), Open("JQInputPasswordUI", 2);
}
TOUR(JQModifyPasswordUI) {
    LinkPhone(), Open("JQModifyPasswordUI", 4);
}
TOUR(JQChangeHeadView) {
    Open("JQChangeHeadView"), Press("Avatars/4");
}
TOUR(JQChangeNicknameUI) {
    Open("JQChangeNicknameUI");
}

TOUR(JQFootBallQuizUI) {
    Open("JQFootBallQuizUI");
}
TOUR(JQBettingInfoUI) {
    // Reaches JQBettingInfoUI through the list, which supplies the match and the choice that it
    // takes as parameters.
    Open("JQFootBallQuizUI"), Press("Matches/0/1"), user.Type("Input", "20");
}
TOUR(JQMyBettingUI) {
    Open("JQMyBettingUI");
}
TOUR(JQInviteView) {
    Open("JQInviteView");
}
TOUR(JQInviteView, Card) {
    Open("JQInviteView"), Press("OnMyCardBtnClick");
}

}  // namespace game
