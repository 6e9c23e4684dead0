/*
 * Small helpers that the mine's managers and screens share: time stamps kept on the device for
 * each account, numbers from the settings table, and the offer to recharge when cash runs short.
 */
#include "mining/MineUtil.h"

#include "engine/base/maths/Clamp.h"
#include "engine/base/text/Numbers.h"
#include "engine/device/Settings.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "service/login/LoginManager.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game::MineUtil {

int64_t GetLocalUserId() {
    return QZ::Lumox::LoginManager::Instance().LocalUserId().Value();
}

// For the account 11 and the name "visit", the key is "11.visit". Accounts on the same device thus
// keep separate time stamps.
static std::string GetAccountKey(std::string_view name) {
    return ToText(GetLocalUserId()).append(".").append(name);
}

int64_t LoadTimestamp(std::string_view name) {
    // Text that is no number reads as 0, just like a missing entry.
    return ParseInt64(GetSettings().GetText(GetAccountKey(name))).value_or(0);
}

void SaveTimestamp(std::string_view name, int64_t value) {
    GetSettings().SetText(GetAccountKey(name), ToText(value));
}

float GetConfig(std::string_view name, float otherwise) {
    const auto row = MinersTitleupManager::Instance().GetConfigInfo(name);
    return row ? row->value : otherwise;
}

int32_t Truncate(double value) {
    return ClampToInt32(value);
}

void CloseIfOpen(const std::string& viewname) {
    UIController* screen = GlobalMenuManager::Instance()->GetMenu(viewname);
    if (screen && screen->IsOpen()) screen->Close();
}

void OfferRecharge() {
    AskToConfirm(MessageTemplateManager::HcBuyMsgId, {}, [] {
        // The screens must close first, or the recharge screen would be closed along with them.
        UIStack::Instance()->ExitStack(false);
        GlobalMenuManager::Instance()->Open("JQRechargeView");
    });
}

bool CheckCash(float price) {
    // Cash that exactly equals the price is enough.
    if (price <= static_cast<float>(BalanceResourceUtil::GetUserCash())) return true;
    OfferRecharge();
    return false;
}

}  // namespace game::MineUtil
