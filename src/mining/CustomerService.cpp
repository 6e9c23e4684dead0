/*
 * Leads the player to the customer service, by chat link or by mailbox. A contact comes from the
 * settings table or, without a row there, from the build settings, and every link goes through
 * Open, which shows a tip if it can't be opened.
 */
#include "mining/CustomerService.h"

#include "core/BuildConfig.h"
#include "engine/device/Desktop.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/MineUtil.h"
#include "mining/exchange/JQExchangeManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game::CustomerService {

namespace {

std::string GetContact(const char* setting, const char* builtIn) {
    const auto row = MinersTitleupManager::Instance().GetUniConfigInfo(setting);
    // Only a missing row leads to the build settings, which are not asked otherwise. A row with an
    // empty value still counts.
    return row ? row->value : QZ::RequireBuildConfig(builtIn);
}

void Open(const std::string& link) {
    if (!OpenLink(link)) ShowTip("ID_Mainmenu_LinkFailed");
}

}  // namespace

bool IsFunctionOn() {
    // Without a row the functions are on. The fraction is dropped, so 1.5 counts as on and 0.9 as
    // off.
    return MineUtil::Truncate(MineUtil::GetConfig("functionSwitch", 1)) == 1;
}

bool IsWhatsAppOn() {
    return IsFunctionOn() && MineUtil::GetConfig("whatsAppSwitch") == 1;
}

void OpenLine() {
    Open(QZ::RequireBuildConfig("lineAddress") + "/R/ti/p/" + GetContact("lineConfig", "lineAccount"));
}

void OpenWhatsApp() {
    OpenChatLink("whatsAppConfig", "whatsAppLink");
}

void OpenChatLink(const char* setting, const char* builtIn) {
    Open(GetContact(setting, builtIn));
}

bool OpenMail() {
    if (!JQExchangeManager::IsWorkTimeOrNot()) {
        ShowTip(JQExchangeManager::FormatWorkTime("ID_Mail_CSTime"));
        return false;
    }
    // With any parameter, the mailbox opens at the customer service.
    GlobalMenuManager::Instance()->Open("MailView", "666");
    return true;
}

}  // namespace game::CustomerService
