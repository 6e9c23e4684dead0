#include "mining/MineUtil.h"

#include "gamedata/Messages.h"
#include "gamedata/templates/BalanceResourceUtil.h"
#include "gamedata/templates/MinersTitleupManager.h"
#include "ui/common/messages/MessageTemplateManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>
#include <cmath>

namespace game::MineUtil {

float GetConfig(std::string_view name, float otherwise) {
    const auto row = MinersTitleupManager::Instance().GetConfigInfo(name);
    return row ? row->value : otherwise;
}

int32_t Truncate(double value) {
    if (std::isnan(value)) return 0;
    return static_cast<int32_t>(std::clamp<double>(value, INT32_MIN, INT32_MAX));
}

void ShowTip(const std::string& textOrId) {
    MessageTemplateManager::ShowMessage(eMessageUIType::FloatingText, textOrId);
}

void OfferRecharge() {
    ShowMessage(MessageTemplateManager::HcBuyMsgId, {}, [](int32_t button) {
        if (button != 0) return;
        UIStack::Instance()->ExitStack(false);
        GlobalMenuManager::Instance()->Open("JQRechargeView");
    });
}

bool CheckCash(float price) {
    if (price <= static_cast<float>(BalanceResourceUtil::GetUserCash())) return true;
    OfferRecharge();
    return false;
}

}  // namespace game::MineUtil
