/*
 * Checks a new name, sends it to the server and takes it over once the server agrees. The field
 * starts with a random proposal. OnSureBtnClick runs the checks from cheap to strict and sends
 * only a name that passes them; OnRequestResponse then updates the local user and the data cache
 * and closes the screen. sentName carries the name from the request to the answer.
 */
#include "features/settings/screens/ChangeNicknameController.h"

#include "account/names/NameRules.h"
#include "account/names/RandomNameFactory.h"
#include "content/texts/ProfanityFilter.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Utf16.h"
#include "engine/ui/controls/TextInput.h"
#include "features/settings/screens/GameSettingController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Response.h"
#include "service/login/LoginManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/framework/menus/MenuManager.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChangeNicknameController, InputLabel, serverReq, OnRandomNameBtnClick, OnCancelBtnClick,
                 OnSureBtnClick)

static constexpr int32_t kRenameCost = 300;
static constexpr int32_t kSameNameMessage = 901023;
static constexpr int32_t kTooShortMessage = 901016;
static constexpr int32_t kRenamedMessage = 902045;

bool ChangeNicknameController::CanAffordRename() {
    return BalanceResourceUtil::GetUserDiamond() >= kRenameCost;
}

std::string ChangeNicknameController::GetRandomName() {
    Value character;
    if (!DataLookupsCache::Instance().SearchDataByID("{buddyinventory.pos0.buddy.buddyid}.character_id", character)) {
        Debug::LogWarning("SearchDataByID heroData fail");
        return "";
    }
    // The ids are compared as text, and an id other than these two asks for a male name.
    const bool isFemale = character.ToText() == "10000400" || character.ToText() == "10000500";
    return RandomNameFactory::Instance().ProposeName(isFemale);
}

Task ChangeNicknameController::OnAddToStack() {
    serverReq->onResponse = {this, &ChangeNicknameController::OnRequestResponse};
    OnRandomNameBtnClick();
    co_await Super::OnAddToStack();
}

Task ChangeNicknameController::OnRemoveFromStack() {
    // The screen is destroyed instead of kept, so references to it turn empty after closing.
    DestroySelf();
    co_return;
}

void ChangeNicknameController::OnRandomNameBtnClick() {
    InputLabel->SetValue(GetRandomName());
}

void ChangeNicknameController::OnSureBtnClick() {
    const std::string name = InputLabel->GetValue();
    if (name.empty()) return MenuManager::Warning("ID_INPUT_EMPTY");
    if (name.find(' ') != name.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_SPACE");
    if (name.find('\n') != name.npos) return MenuManager::Warning("ID_INPUT_CONTAINS_NEWLINE");
    if (name == GameSettingController::GetPlayerName()) return ShowMessage(kSameNameMessage);
    // Counts UTF-16 units and not bytes, so a single accented letter is still too short.
    if (Utf16Length(name) < 2) return ShowMessage(kTooShortMessage);
    // Comes before the checks for illegal names, so a player who can't pay gets the offer even if
    // the name would be refused.
    if (!CanAffordRename()) return OfferTopUp();
    if (!ProfanityFilter::Test(name) || !IsNormalName(name)) return ShowAlert("ID_NAME_ILLEGEL");
    // Kept apart from the field, whose text may change before the answer arrives.
    sentName = name;
    serverReq->SendWith({name});
}

void ChangeNicknameController::OnRequestResponse(Lumox::Response& response) {
    // After a failure the screen stays open, so the player can try again.
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return;
    const Value& user = Dot::Find("user", response.result);
    const auto& player = Lumox::LoginManager::Instance().LocalUser();
    // An answer without a user is only logged. The rename still counts, because the cache below is
    // filled from sentName.
    if (!user.As<Table>()) Debug::LogError("Missing user object on set name!!!");
    else if (player) player->Update(user);
    ShowMessage(kRenamedMessage);
    // GameSettingController::GetPlayerName reads this entry, so the settings screen shows the new
    // name when it gets the focus back.
    DataLookupsCache::Instance().CacheData("name", sentName);
    Close();
}

}  // namespace game
