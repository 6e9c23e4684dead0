/*
 * Ties the listeners of alliance screens to the time they are open or focused, and offers small
 * helpers for their contents. Listeners in whileOpen last until the screen leaves the stack, those
 * in whileFocused until the focus changes. Screens for members also watch the account and close
 * when the player is no longer in an alliance.
 */
#include "features/alliance/AllianceScreen.h"

#include "engine/base/Describe.h"
#include "features/alliance/AllianceManager.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "ui/common/messages/OfferTopUp.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceScreen)

void NodeListeners::Add(const std::string& path, const UpdateDelegate& listener) {
    listeners.push_back({path, listener});
    GameDataLumoxManager::Instance().RegisterListener(path, listener);
}

void NodeListeners::Clear() {
    // The list is emptied before the manager gets it, so clearing again is harmless.
    if (!listeners.empty()) GameDataLumoxManager::Instance().UnRegisterListeners(std::exchange(listeners, {}));
}

Task AllianceScreen::OnAddToStack() {
    co_await Super::OnAddToStack();
    if (IsForMembersOnly())
        whileOpen.Add(AllianceMembership::accountDataId, this, &AllianceScreen::CloseWithoutAlliance);
}

Task AllianceScreen::OnRemoveFromStack() {
    // Listeners go before the wait below, so that no update reaches a screen that is closing.
    whileFocused.Clear();
    whileOpen.Clear();
    co_await Super::OnRemoveFromStack();
    if (!IsKeptWhenClosed()) DestroySelf();
}

void AllianceScreen::OnFocus() {
    // Focus can come twice without a blur between; clearing first prevents double registration.
    whileFocused.Clear();
    Super::OnFocus();
}

void AllianceScreen::OnBlur() {
    whileFocused.Clear();
    Super::OnBlur();
}

void AllianceScreen::CloseWithoutAlliance() {
    if (Alliance().Account->State == eAllianceState::Joined || !IsOpen()) return;
    // "Menu(Clone)" becomes "Menu". Without the suffix, find returns npos and the whole name is
    // kept.
    GlobalMenuManager::RemoveCache(GetName().substr(0, GetName().find("(Clone)")));
    Close();
}

AllianceMembership& Alliance() {
    return AllianceMembership::Instance();
}

AllianceRaceBattle& RaceBattle() {
    return AllianceRaceBattle::Instance();
}

AllianceEscort& Escort() {
    return AllianceEscort::Instance();
}

AllianceDungeon& Dungeon() {
    return AllianceDungeon::Instance();
}

void ClearTexts(std::initializer_list<Ref<Label>> labels) {
    for (const Ref<Label>& label : labels) label->SetText("");
}

bool CheckDiamonds(int32_t price) {
    // An exact amount is enough: 50 diamonds pay a price of 50.
    if (BalanceResourceUtil::GetUserDiamond() >= price) return true;
    OfferTopUp();
    return false;
}

void ShowDiamondPrice(Label& label, int32_t price) {
    label.SetText(AllianceUtil::ToTFS(price));
    label.SetColour(BalanceResourceUtil::GetUserDiamond() < price ? GameColorValue::Red_Color
                                                                  : GameColorValue::Brownness_Color);
}

std::string GetHeadSprite(const std::string& portrait) {
    return portrait + "_Main";
}

}  // namespace game
