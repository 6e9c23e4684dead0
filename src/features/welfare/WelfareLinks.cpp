/*
 * Points the grow plan's claimRebate hook at WelfareManager, so that these claims are sent and
 * merged like the other welfare stages.
 */
#include "features/activities/limited/GrowPlanController.h"
#include "features/welfare/WelfareManager.h"
#include "service/Hooks.h"

namespace game {

static const QZ::Lumox::HubStart fillGrowPlanHooks("WelfareLinks", [](const QZ::Lumox::Config&) {
    GetGrowPlanHooks().claimRebate = [](int32_t stageId, const QZ::Action<bool>& callback) {
        WelfareManager::Instance().ReceiveGrowPlanAward(stageId, callback);
    };
});

}  // namespace game
