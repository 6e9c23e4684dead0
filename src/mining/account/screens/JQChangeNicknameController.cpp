/*
 * Proposes a random name, checks what the player enters and asks the server to change it.
 * OnAddToStack connects the reply handler before anything can be sent, and shows whether the
 * change is free. OnSureBtnClick stops at the first failed check; otherwise it keeps the name in
 * sentName and sends it. After a success, OnRequestResponse updates the local data and closes the
 * dialog.
 */
#include "mining/account/screens/JQChangeNicknameController.h"

#include "account/names/NameRules.h"
#include "account/names/RandomNameFactory.h"
#include "content/texts/Localizer.h"
#include "content/texts/ProfanityFilter.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/text/SymbolText.h"
#include "gamedata/Messages.h"
#include "mining/MineUtil.h"
#include "mining/account/screens/JQSettingController.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/login/LoginManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/MenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQChangeNicknameController, InputLabel, CostLabel, FreeGO, NoFree, request, OnRandomNameBtnClick,
                 OnSureBtnClick, OnCancelButtonClick)

constexpr int32_t kSameNameMessage = 901023;
constexpr int32_t kRenamedMessage = 902045;

Task JQChangeNicknameController::OnAddToStack() {
    request->onResponse = {this, &JQChangeNicknameController::OnRequestResponse};
    const int32_t price = JQSettingController::ChangeNameCost();
    // The price is a whole number, so less than 1 means free, and exactly one of the two objects
    // is active.
    FreeGO->SetActive(price < 1);
    NoFree->SetActive(price >= 1);
    CostLabel->SetText(price);
    OnRandomNameBtnClick();
    co_await Super::OnAddToStack();
}

void JQChangeNicknameController::OnRandomNameBtnClick() {
    const bool isFemale = GetRandom().Range(0, 2) == 1;
    InputLabel->SetValue(RandomNameFactory::Instance().ProposeName(isFemale));
}

void JQChangeNicknameController::OnSureBtnClick() {
    if (request->IsWaiting()) return;
    const std::string& name = InputLabel->GetValue();
    // Asks for the price again instead of relying on the label. This comes before the rules for
    // names, so a player who can't pay gets no message about the name.
    if (!MineUtil::CheckCash(static_cast<float>(JQSettingController::ChangeNameCost()))) return;
    if (name.empty()) return MenuManager::Warning("ID_INPUT_EMPTY");
    if (name.find(' ') != name.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_SPACE");
    if (name.find('\n') != name.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_NEWLINE");
    if (name == MineUtil::Read<std::string>("name")) return ShowMessage(kSameNameMessage);
    // Counts UTF-16 units, not bytes: a single Chinese character takes three bytes in UTF-8, but
    // counts as 1 and is refused.
    if (Utf16Length(name) < 2) return ShowAlert("ID_Message_UserNameLimit");
    if (!QZ::ProfanityFilter::Test(name) || !IsNormalName(name)) return ShowAlert("ID_NAME_ILLEGEL");
    // The reply handler needs this copy, since the input may hold another text by then.
    sentName = name;
    request->SendWith({name});
}

void JQChangeNicknameController::OnRequestResponse(Lumox::Response& response) {
    if (!response.sucessful) {
        // The dialog stays open after a failure, so the player can try again.
        eResponseCodeUIExtensions::CheckAndShowModal(response);
        return;
    }
    const Value& user = Dot::Find("user", response.hashtable());
    const auto& player = Lumox::LoginManager::Instance().LocalUser();
    // Without a user object only the update of the local user is skipped. The server has accepted
    // the name, so it is still cached and the success is still reported.
    if (!user.As<Table>()) Debug::LogError("Missing user object on set name!!!");
    else if (player) player->Update(user);
    DataLookupsCache::Instance().CacheData("name", sentName);
    ShowMessage(kRenamedMessage);
    Close();
}

}  // namespace game
