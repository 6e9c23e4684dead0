#pragma once

#include "characters/control/ControlEvents.h"
#include "engine/ui/Sprite.h"
#include "mining/MineEvents.h"
#include "mining/coins/bubbles/JQDorinView.h"
#include "mining/menu/CDBarHUDController.h"
#include "mining/menu/JQMainMenuDownButtonsController.h"
#include "mining/screens/JQResTipsController.h"
#include "mining/visit/JQVisitDorinView.h"
#include "platform/chat/ChatMessage.h"

namespace game {

/// The HUD over the mine ("JQMainMenu"): the player's money and computing power, the coins that lie ready, and the way
/// to every screen of the mine. What other screens share with it is in MainMenuState.
class JQMainMenuController : public UIController {
    DESCRIBE(JQMainMenuController, UIController)
public:
    Ref<Sprite> m_HeadIcon;
    Ref<Label> totalSuanliLabel;
    /// The estimate of a day's coins.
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

    /// Over the roads that the mine's level hasn't opened yet.
    Ref<SceneObject> WestLockObj;
    Ref<SceneObject> EastLockObj;
    Ref<SceneObject> mineUplevelEffect;
    Ref<SceneObject> incomeEffect;

    // Buttons that the mine's settings may hide
    Ref<SceneObject> go_billadd;
    Ref<SceneObject> go_exchange;
    Ref<SceneObject> go_Line;
    Ref<SceneObject> go_WhatsApp;
    Ref<SceneObject> go_Activity;

    /// What can't be touched during a visit, and what is hidden then.
    std::vector<Ref<Collider>> listVisitHide;
    std::vector<Ref<SceneObject>> listVisitHideGO;

    // Where the tips about the figures appear
    Ref<SceneObject> GoldTipArchor;
    Ref<SceneObject> BillTipArchor;
    Ref<SceneObject> SuanliTipArchor;
    Ref<SceneObject> WajinTipArchor;
    Ref<SceneObject> DorinTipArchor;

    /// The time of the last chat message that this device has got for the account.
    static int64_t LastAllMessageTs();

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
    /// Offers a shield against visitors.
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
    static void OpenView(const std::string& name, const Value& param = {});
    static void OpenTip(ResType type, const SceneObject& anchor);

    bool IsVisiting() const { return visitDorinView->GetSceneObject().IsActive(); }
    /// Where the data of the shown mine's owner stands.
    std::string GetOwnerPath() const { return IsVisiting() ? "visitPlayer.player." : "player."; }
    ActivateBuffEvent ReadBoost() const;
    void ShowPower();
    void ShowShield();
    /// Opens the activities once for each account. After the guide, the player first has time to try what it has shown.
    void PopUpActivities();
    void UpdateRedPoint();
    void UpdateChatPoint();
    void UpdateLocks();
    void OnActivateBuff(const ActivateBuffEvent& boost);
    void OnHandleAsyncMessage(const QZ::Lumox::ChatMessages& messages);
    void SetVisiting(bool isVisiting);

    /// Whether the power is shown with the boost.
    bool showsBoost = false;
    /// The activities don't pop up before this game time.
    double quietUntil = 0;
};

}  // namespace game
