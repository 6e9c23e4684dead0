/*
 * Turns an activity stage into the content and state of a chest, and claims it. ReadStage derives
 * the state from the points and the claim flag, and OpenChest acts on that state. After a
 * successful claim the flag is written to the local cache, from which UpdateChest then draws the
 * new state.
 */
#include "features/tasks/screens/TaskChestLogic.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "features/common/rewards/GenericRewardShowController.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"
#include "shell/util/values/Awards.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(TaskChestLogic, m_ChestRoot)

static std::string GetFlagPath(const std::string& claims, int32_t stageId) {
    // "user_prize_data.taskacm_reward" and stage 12 give "user_prize_data.taskacm_reward.12".
    return claims + "." + ToText(stageId);
}

RewardStageData TaskChestLogic::ReadStage(const TimeLimitActivityStageTemplate& stage, int32_t points,
                                          const std::string& claims) {
    RewardStageData data{.Id = stage.id, .Stage = stage.stage};
    for (const ItemStruct& item : stage.reward_items)
        data.Awards.push_back({.type = item.type, .id = item.id, .count = double(item.quantity)});
    // Below the threshold, ReceiveState keeps its default. With a threshold of 50, 49 points end
    // here, while 50 points go on to the claim flag.
    if (points < stage.stage) return data;
    data.ReceiveState = GetLookupData<bool>(GetFlagPath(claims, stage.id)) ? eReceiveState::have : eReceiveState::can;
    return data;
}

void TaskChestLogic::OpenChest(GameChest& chest, UIServerRequest& request, const std::string& claims,
                               const std::string& lockedTip) {
    // A copy, because the chest may show another stage by the time the reply needs this one.
    const RewardStageData stage = chest.StageData;
    if (stage.ReceiveState != eReceiveState::can) {
        const bool isClaimed = stage.ReceiveState == eReceiveState::have;
        return GenericRewardShowController::Show(stage.Awards,
                                                 isClaimed ? Localizer::GetString("ID_TASK_CHEST_CLAIMED") : lockedTip);
    }
    // Shown as claimed at once, without waiting for the reply.
    chest.UpdateReceiveState(eReceiveState::have);
    request.onResponse = {
        this, [this, stage, claims](Lumox::Response& response) { OnReceiveChestResponse(response, stage, claims); }};
    request.SendWith({ToText(stage.Id)});
}

void TaskChestLogic::OnReceiveChestResponse(const Lumox::Response& response, const RewardStageData& stage,
                                            const std::string& claims) {
    if (response.sucessful) {
        // Must come before UpdateChest, which reads this flag: otherwise the chest would be drawn
        // as claimable again.
        DataLookupsCache::Instance().CacheData(GetFlagPath(claims, stage.Id), true);
        GameUtils::ShowAwardMsg(stage.Awards);
    }
    // Also closes the chest again if the server has refused.
    UpdateChest();
    eResponseCodeUIExtensions::CheckAndShowModal(response);
}

}  // namespace game
