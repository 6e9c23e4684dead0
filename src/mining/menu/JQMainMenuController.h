#pragma once

#include "characters/control/ControlEvents.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/MineEvents.h"
#include "mining/coins/bubbles/JQDorinView.h"
#include "mining/menu/CDBarHUDController.h"
#include "mining/menu/JQMainMenuDownButtonsController.h"
#include "mining/screens/JQResTipsController.h"
#include "mining/visit/JQVisitDorinView.h"
#include "platform/chat/ChatMessage.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

/// The HUD over the mine ("JQMainMenu"): the player's money and computing power, the coins to collect, and buttons for
/// all screens of the mine. MainMenuState has the state that it shares with other screens.
class JQMainMenuController : public UIController {
    DESCRIBE(JQMainMenuController, UIController)
public:
    Ref<Sprite> m_HeadIcon;
    Ref<Label> totalSuanliLabel;
    /// The estimated coins per day.
    Ref<Label> makeGoldLabel;
    Ref<Label> ProtectTimeLabel;
    Ref<CDBarHUDController> CDBarCtrl;
    Ref<JQDorinView> dorinView;
    Ref<JQVisitDorinView> visitDorinView;
    Ref<SceneObject> HeadBarController;
    Ref<JQMainMenuDownButtonsController> downButtons;

    // Red points
    Ref<SceneObject> MinePointTran;
    Ref<SceneObject> MinerPointTran;
    Ref<SceneObject> ChatPointTran;
    Ref<SceneObject> FriendPointTran;
    Ref<SceneObject> MailPointTran;
    Ref<SceneObject> TaskPointTran;
    Ref<SceneObject> BallQuizTran;

    /// Shown over the roads that need a higher mine level.
    Ref<SceneObject> WestLockObj;
    Ref<SceneObject> EastLockObj;
    Ref<SceneObject> mineUplevelEffect;
    Ref<SceneObject> incomeEffect;

    // Buttons that the mine's settings can hide
    Ref<SceneObject> go_billadd;
    Ref<SceneObject> go_exchange;
    Ref<SceneObject> go_Line;
    Ref<SceneObject> go_WhatsApp;
    Ref<SceneObject> go_Activity;

    // While the player is in another player's mine, the first colliders are enabled, the others are disabled, and the
    // objects are hidden.
    std::vector<Ref<Collider>> listVisitActive;
    std::vector<Ref<Collider>> listVisitHide;
    std::vector<Ref<SceneObject>> listVisitHideGO;

    // The positions of the tips about the balances
    Ref<SceneObject> GoldTipArchor;
    Ref<SceneObject> BillTipArchor;
    Ref<SceneObject> SuanliTipArchor;
    Ref<SceneObject> WajinTipArchor;
    Ref<SceneObject> DorinTipArchor;

    /// The time of the last chat message that this device has received for the account.
    static int64_t LastAllMessageTs();
    /// The number of mails that are unread or have a gift to claim. The MailBoxManager fills this in.
    static Delegate<int32_t()>& CountNewMails();

    void OnChatOpen() { OpenView("ChatHudView"); }
    void OnBuyMinerViewOpen() { OpenView("JQMinerUIView"); }
    void OnMineFieldOpen() { OpenView("JQMineFieldView"); }
    void OnJQRechargeViewOpen() { OpenView("JQRechargeView"); }
    void OnGoldAddBtnClick() { OnJQRechargeViewOpen(); }
    void OnBillAddBtnClick() { OnJQRechargeViewOpen(); }
    void OnIconClick() { OpenView("JQChangeHeadView"); }
    void OnMarketClick();
    void OnMailClick() { OpenView("MailView"); }
    void OnSettingClick() { OpenView("JQSettingUI"); }
    void OnFriendClick() { OpenView("FriendHud"); }
    void OnRankList() { OpenView("JQRankList"); }
    void OnCenterTouch() { OpenView("JQTaskUI"); }
    void OnInviteViewClick() { OpenView("JQInviteView"); }
    void OnExchangeViewClick() { OpenView("JQExchangeUI"); }
    void OnFootballQuizBtnClick() { OpenView("JQFootBallQuizUI"); }
    void onJQActivityOpen() { OpenView("JQActivityUI"); }
    void OnGoldBGClick() { OpenTip(ResType::GOLD, *GoldTipArchor); }
    void OnBillBGClick() { OpenTip(ResType::BILL, *BillTipArchor); }
    void OnSuanliBGClick() { OpenTip(ResType::SUANLI, *SuanliTipArchor); }
    void OnWajinBGClick() { OpenTip(ResType::WAJIN, *WajinTipArchor); }
    void OnDorinBGClick() { OpenTip(ResType::DORIN, *DorinTipArchor); }
    /// Offers to buy a shield against visitors.
    void OnBuyProFuncClick();
    void OpenLINECustomerServer();
    void OpenWhatsAppCustomerServer();

    Task FxPlay_mineUplevel();
    Task FxPlay_GetIncome();

    void SetLocalization() override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    static void OpenTip(ResType type, const SceneObject& anchor);

    bool IsVisiting() const { return visitDorinView->GetSceneObject().IsActive(); }
    /// The path to the data of the mine's owner.
    std::string GetOwnerPath() const { return IsVisiting() ? "visitPlayer.player." : "player."; }
    ActivateBuffEvent ReadBoost() const;
    void ShowPower();
    void ShowShield();
    /// Shows the activities once per account. After the guide, gives the player some time to try what was explained.
    void PopUpActivities();
    void UpdateRedPoint();
    void UpdateChatPoint();
    void UpdateLocks();
    void OnActivateBuff(const ActivateBuffEvent& boost);
    void OnHandleAsyncMessage(const QZ::Lumox::ChatMessages& messages);
    void SetVisiting(bool isVisiting);
    void OnLeaveOtherMine(const OnLeaveOtherMineEvent& visit);

    /// True if the shown power includes the boost.
    bool showsBoost = false;
    /// The game time before which the activities aren't shown.
    double quietUntil = 0;
};

}  // namespace game
