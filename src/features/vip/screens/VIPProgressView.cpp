/*
 * Computes the progress between two VIP levels from the player's total top-up and the totals that
 * the levels require. It reads everything afresh at each call, so its owners must call
 * RrefreshProgress after a change.
 */
#include "features/vip/screens/VIPProgressView.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/vip/VIPTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(VIPProgressView, TopTitleVipLabel, ProgressBar, ProgressValueLabel, NeedChargeNumLabel)

std::string VIPProgressView::GetLevelName(int32_t level) {
    return Localizer::GetString("ID_PRIVILEGE") + ToText(level);
}

void VIPProgressView::RrefreshProgress() {
    const auto& levels = VIPTemplateManager::Instance();
    const int32_t vip = BalanceResourceUtil::VipLevel();
    const int64_t total = BalanceResourceUtil::ChargeHc();
    const bool isTop = vip >= levels.GetVipLevelUpperLimit();
    TopTitleVipLabel->SetText(GetLevelName(vip));
    NeedChargeNumLabel->GetSceneObject().SetActive(!isTop);
    // The top level has no next threshold: the bar is full, and a dash replaces the target.
    if (isTop) {
        ProgressBar->SetValue(1);
        return ProgressValueLabel->SetText(Format("{0}/{1}", total, "-"));
    }
    const int64_t current = levels.GetNeedChargeNum(vip);
    const int64_t next = levels.GetNeedChargeNum(vip + 1);
    // With thresholds of 100 and 300 and a total of 150, the bar is at 0.25 and 150 are still
    // needed. If the thresholds don't rise, the bar is full, which also avoids dividing by zero.
    ProgressBar->SetValue(next > current ? static_cast<float>(total - current) / static_cast<float>(next - current)
                                         : 1);
    ProgressValueLabel->SetText(Format("{0}/{1}", total, next));
    NeedChargeNumLabel->SetText(Localizer::Format("ID_UPGRADE_VIP_NEED_CHARGE_NUM", next - total, vip + 1));
}

}  // namespace game
