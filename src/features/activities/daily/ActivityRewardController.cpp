/*
 * Shows the rewards of one chest and claims them. SetMenuData copies the stage and the callback
 * out of the parameter, a click sends the stage's id, and the response either completes the claim
 * or makes the button claimable again. The stored state and the button change together, through
 * SetState.
 */
#include "features/activities/daily/ActivityRewardController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/activities/ActivityRules.h"
#include "features/common/items/UIShowItem.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "shell/util/values/Awards.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ActivityRewardController, ShowItems, ReceiveBtn, ReceiveBtnLabel, ReceiveChestRequest,
                 OnReceiveRewardClick)

void ActivityRewardController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const auto* stage = Dot::Find("data", param).As<RewardStageData>();
    const auto* callback = Dot::Find("callback", param).As<Action<>>();
    m_StageData = stage ? *stage : RewardStageData();
    m_ReceiveCallback = callback ? *callback : Action<>();
    // Assigned, not added, so that calling SetMenuData again doesn't leave two handlers for one
    // response.
    ReceiveChestRequest->onResponse = {this, &ActivityRewardController::OnReceiveChestResponse};
    UIShowItem::Fill(ShowItems, m_StageData.Awards);
    SetState(m_StageData.ReceiveState);
}

Task ActivityRewardController::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    DestroySelf();
}

void ActivityRewardController::SetState(eReceiveState state) {
    m_StageData.ReceiveState = state;
    ActivityRules::SetReceiveBtnState(*ReceiveBtn, *ReceiveBtnLabel, state);
}

void ActivityRewardController::OnReceiveRewardClick() {
    if (m_StageData.ReceiveState != eReceiveState::can) return;
    // Set before the server answers, so that a second click stops at the check above and sends
    // nothing.
    SetState(eReceiveState::have);
    ReceiveChestRequest->SendWith({m_StageData.Id});
}

void ActivityRewardController::OnReceiveChestResponse(Lumox::Response& response) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(response)) return SetState(eReceiveState::can);
    // GetChestStages looks at the same path to tell whether a chest is taken. The flag is written
    // before the callback runs, so that code called from there comes after it.
    DataLookupsCache::Instance().CacheData(Format("user_prize_data.liveness_reward.{0}", m_StageData.Id), true);
    m_ReceiveCallback();
    GameUtils::ShowAwardMsg(m_StageData.Awards);
}

}  // namespace game
