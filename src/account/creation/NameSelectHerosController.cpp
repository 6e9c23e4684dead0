/*
 * Runs a screen with one slot per hero, in two modes: choosing a hero for a new character, or
 * changing the hero of an existing one. SetMenuData stores the current slot, IsTransfer derives
 * the mode from it, and ShowMode sets up the slots to match. OnFocus then refreshes the cost that
 * ChangeHero later compares with the balance. PopHeroCreateView branches on the mode: it raises
 * the name screen, or goes through the confirmation in TransferRole to ChangeHero.
 * CurrentRoleIndex counts slots from 1, while the index given to these handlers counts from 0.
 */
#include "account/creation/NameSelectHerosController.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "service/PaidAPI.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "shell/refresh/AutoRefreshingManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NameSelectHerosController, TransferRoleRoot, SelectRoleTip, TransferRoleBtns, CurrentRoles, Colliders,
                 TransferCostLabels, ResidueTransferNumLabel, PopHeroCreateView, TransferRole)

static constexpr std::string_view CharacterIds[] = {"10000100", "10000200", "10000400", "10000500", "10000300"};
// Only used for the displayed remainder. Whether the next change costs nothing is decided by the
// "changeUser" flag in RefreshCost.
static constexpr int32_t kFreeChanges = 2;
static constexpr int32_t kConfirmChangeMessage = 902167;

// Gives 0 if the search leaves the number untouched.
static int32_t ReadNumber(std::string_view path) {
    int32_t number = 0;
    DataLookupsCache::Instance().SearchDataByID(path, number);
    return number;
}

// The order of CharacterIds is the slot order: "10000500" is at offset 3, so it gives 4.
int32_t NameSelectHerosController::FindRole(std::string_view characterId) {
    const auto* found = std::ranges::find(CharacterIds, characterId);
    return found == std::end(CharacterIds) ? 0 : int32_t(found - CharacterIds) + 1;
}

void NameSelectHerosController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    // Without a table, the slot from an earlier call stays in force.
    if (param.As<Table>()) {
        const auto* role = Dot::Find("role", param).As<std::string>();
        // A role that is absent, not a string or not a number means no character, which selects
        // creation mode.
        CurrentRoleIndex = role ? ParseInt32(*role).value_or(0) : 0;
    }
    ShowMode();
}

void NameSelectHerosController::ShowMode() {
    TransferRoleRoot->SetActive(IsTransfer());
    SelectRoleTip->SetActive(!IsTransfer());
    // The shortest list sets the limit, so a list with too few entries can't be indexed past its
    // end.
    const int slots =
        int(std::min({Colliders.size(), TransferRoleBtns.size(), TransferCostLabels.size(), CurrentRoles.size()}));
    if (CurrentRoleIndex > slots) Debug::LogError("CurrentRoleIndex error");
    for (int slot = 0; slot < slots; ++slot) {
        // With CurrentRoleIndex 3, offset 2 is the current slot: its collider is off, so the
        // player can't pick the same hero again.
        const bool isCurrent = slot + 1 == CurrentRoleIndex;
        Colliders[slot]->SetEnabled(!isCurrent);
        CurrentRoles[slot]->SetActive(isCurrent);
        TransferRoleBtns[slot]->SetActive(IsTransfer() && !isCurrent);
        TransferCostLabels[slot]->GetSceneObject().GetParent()->SetActive(IsTransfer() && !isCurrent);
    }
}

void NameSelectHerosController::OnFocus() {
    Super::OnFocus();
    RefreshCost();
}

void NameSelectHerosController::RefreshCost() {
    if (!IsTransfer()) return;
    Cost = AutoRefreshingManager::Instance().GetRefreshed("changeUser") ? 0 : ReadNumber("changeUserCost");
    for (const auto& label : TransferCostLabels) label->SetText(Cost);
    // The clamp keeps the remainder between 0 and 2: one change made leaves 1, and five changes
    // made leave 0 instead of -3.
    const int32_t freeChanges = kFreeChanges - std::clamp(ReadNumber("changeUserNum"), 0, kFreeChanges);
    ResidueTransferNumLabel->SetText(Localizer::GetString("ID_RESIDUE_FREE_CHANGE_USER_NUM") + ToText(freeChanges));
}

void NameSelectHerosController::PopHeroCreateView(int index) {
    if (IsTransfer()) TransferRole(index);
    else EventManager::Raise(ShowMenu{.menuName = "New_UI_NameSelector", .menuParam = index});
}

void NameSelectHerosController::TransferRole(int index) {
    // ChangeHero indexes CharacterIds without a check of its own, so a bad index has to stop here.
    if (index < 0 || index >= std::ssize(CharacterIds)) return;
    AskToConfirm(kConfirmChangeMessage, {}, {this, [this, index] { ChangeHero(index); }});
}

void NameSelectHerosController::ChangeHero(int index) {
    if (BalanceResourceUtil::GetUserDiamond() < Cost) return OfferTopUp();
    // Without the hero's id, since another hero would cost a second time, too.
    const auto payment = Lumox::Payment::Begin("changeHero", {});
    if (!payment) return;
    // The reply arrives after this function has returned, so the lambda holds its own copy of
    // payment. It ends the payment on success and on failure alike.
    const auto onReply = [payment](const std::string& error, const Value&) {
        payment->End();
        // The game restarts with the new hero.
        if (error.empty()) Lumox::Hub::Instance().Disconnect(true);
        else eResponseCodeUIExtensions::ShowErrorDialogue(error);
    };
    Lumox::LoginManager::Instance().ChangeUser(std::string(CharacterIds[index]), onReply);
}

}  // namespace game
