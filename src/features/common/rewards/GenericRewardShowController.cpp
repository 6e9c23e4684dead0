/*
 * Opens a popup with a list of rewards and a tip, and builds one slot per reward. Show packs both
 * into a table for the menu manager. SetMenuData unpacks such a table, keeps a copy of the rewards
 * and has ShowReward clone the template into the grid.
 */
#include "features/common/rewards/GenericRewardShowController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/placement/Grid.h"
#include "engine/ui/widgets/Label.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(GenericRewardShowController, RewardsGrid, SureBtn, TipLabel, ShowItemTemplate, Close)

void GenericRewardShowController::Show(const std::vector<ShowItemData>& rewards, const std::string& tip) {
    auto* menus = GlobalMenuManager::Instance();
    if (menus) menus->Open("ZVRewardShowUI", Table{{"data", Value::Of(rewards)}, {"tip", tip}});
}

void GenericRewardShowController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const Value data = Dot::Find("data", param);
    const auto* rewards = data.As<std::vector<ShowItemData>>();
    // A missing or differently typed "data" gives an empty list, so just the tip is shown.
    m_AwardDatas = rewards ? *rewards : std::vector<ShowItemData>();
    ZVUIUtil::SetText(TipLabel.Get(), Dot::String("tip", param, ""));
    ShowReward();
}

void GenericRewardShowController::ShowReward() {
    for (size_t i = 0; i < m_AwardDatas.size(); ++i) {
        GameUtils::InstantiateEx(*ShowItemTemplate, &RewardsGrid->GetSceneObject(), std::to_string(i))
            .SetItemData(m_AwardDatas[i]);
    }
    // Runs after the loop, so that the grid places the new slots together.
    RewardsGrid->Reposition();
}

Task GenericRewardShowController::OnRemoveFromStack() {
    // ShowReward adds slots and removes none, so a screen that was kept and reused would still
    // have the old ones.
    DestroySelf();
    co_return;
}

}  // namespace game
