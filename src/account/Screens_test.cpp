/*
 * Opens the login screens and their panels in a known state, one for each tour. The account tours
 * share one view, so AccountScreen first brings it back to the login panel, and ShowPanel or
 * ShowOnePage then puts another panel in its place. The view must be open before these helpers
 * run, because AccountScreen uses the menu without a null check.
 */
#include "account/phone/OnePageAccountPanels.h"
#include "account/phone/TavorinAccountUIController.h"
#include "core/runtime/Time.h"
#include "practice/Accounts.h"
#include "service/login/LoginManager.h"
#include "ui/testing/Tour.h"

namespace game {

namespace {

void OfferWorlds(practice::GameServer& game) {
    // With two or more worlds already listed, nothing is changed. Otherwise the practice accounts
    // are served, and a new login follows.
    if (QZ::Lumox::LoginManager::Instance().GameWorlds().size() > 1) return;
    practice::ServeAccounts(game);
    game.LogInAgain();
}

/// Returns the account screen with the login panel in front, whatever panel was open before.
TavorinAccountUIController& AccountScreen() {
    auto& screen = *GlobalMenuManager::Instance()->GetMenu<TavorinAccountUIController>("AccountUI");
    // Each panel gets a call, with true for the login panel alone, so a panel left open by an
    // earlier tour is hidden.
    for (auto* panel : screen.GetSceneObject().GetAllBelow<TavorinUIControllerBase>())
        panel->Show(panel == screen.LoginUIController.Get());
    return screen;
}

// The member pointer selects the panel to show. The panel is returned so that the tour can fill it
// with SetData.
template <class Panel>
Panel& ShowPanel(Ref<Panel> TavorinAccountUIController::* member) {
    TavorinAccountUIController& screen = AccountScreen();
    screen.LoginUIController->Show(false);
    (screen.*member)->Show(true);
    return *(screen.*member);
}

void ShowOnePage(const char* layout) {
    SceneObject& screen = AccountScreen().GetSceneObject();
    AccountScreen().LoginUIController->Show(false);
    if (!screen.GetBelow<OnePageAccountPanel>()) Clone(*LoadAsset<SceneObject>(layout), &screen);
    screen.GetBelow<OnePageAccountPanel>()->Show(true);
}

}  // namespace

using Screen = TavorinAccountUIController;

TOUR(AthenticatorSelect) {
    Spare("Guest"), Open("AthenticatorSelect");
}
TOUR(AccountUI) {
    Open("AccountUI"), AccountScreen();
}
TOUR(AccountUI, Phone) {
    Open("AccountUI"), ShowPanel(&Screen::AskController).SetData(eRegisterOrForgetAccount::Register);
}
TOUR(AccountUI, Code) {
    Open("AccountUI");
    // The time lies 60 ahead of the current one, so it is in the future whenever the tour runs.
    ShowPanel(&Screen::InputVerificationController)
        .SetData(eRegisterOrForgetAccount::Register, "812345678", QZ::Time::Now() + 60, "66");
}
TOUR(AccountUI, Register) {
    Open("AccountUI"), ShowPanel(&Screen::RegisterPasswordController).SetData("812345678", "66");
}
TOUR(AccountUI, Reset) {
    Open("AccountUI"), ShowPanel(&Screen::ForgetPasswordController).SetData("812345678", "66");
}
TOUR(AccountUI, Agreement) {
    Open("AccountUI"), ShowPanel(&Screen::UserAgreementUIController);
}
TOUR(AccountUI, OnePageRegister) {
    Open("AccountUI"), ShowOnePage("OnePageRegister");
}
TOUR(AccountUI, OnePageRecovery) {
    Open("AccountUI"), ShowOnePage("OnePageRecovery");
}
TOUR(EnterGameUI) {
    Spare("Container/OnEnterGameBtnClick"), Open("EnterGameUI");
}
TOUR(NoticeUI) {
    Open("NoticeUI", "The Jade Valley has opened.\n\nThe servers rest on Tuesday from 6 to 7.");
}
TOUR(ServerSelect) {
    OfferWorlds(game), Open("ServerSelect");
}
TOUR(New_UI_NameSelector) {
    // The parameter is the hero's index, counted from 0, so 2 shows the third hero.
    Spare("OnCreateRole"), Open("New_UI_NameSelector", 2);
}
TOUR(RoleSelectView) {
    Open("RoleSelectView", Table());
}
TOUR(RoleSelectView, Transfer) {
    Open("RoleSelectView", Table{{"role", "3"}});
}

}  // namespace game
