#include "features/guide/nodes/CommonConditionParse.h"

#include "core/runtime/Debug.h"
#include "features/guide/GuideNodeManager.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/templates/BalanceResourceUtil.h"
#include "mining/field/JQMineRoadDataManager.h"
#include "mining/miners/JQMinerDataManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "ui/framework/stack/GuideHooks.h"

namespace game {

static std::string DescribeLink(const std::string& stepId) {
    const GuideNodeManager& guide = GuideNodeManager::GetInstance();
    const auto node = guide.GetNode(RequireInt(stepId));
    if (!node) QZ::Debug::LogError("GetGuideComplete guidNode == null guideNodeStepID={0}", stepId);
    return node && guide.IsLinkCompleted(node) ? NodeMessageManager::Sucess : NodeMessageManager::Fail;
}

static std::string DescribeTask(const std::string& taskId) {
    const std::string state = TaskSystem::GetState(taskId);
    if (TaskSystem::IsDone(state)) return CommonConditionParse::TaskFinish;
    return state == TaskSystem::RUNNING ? CommonConditionParse::TaskRuning : CommonConditionParse::TaskNo;
}

static std::string CountMinersOnRoads(const std::string&) {
    size_t count = 0;
    for (const MineRoad& miners : JQMineRoadDataManager::Instance().GetAllRoadData()) count += miners.size();
    return ToText(count);
}

CommonConditionParse::CommonConditionParse() {
    using enum eConditionMessage;
    using Text = const std::string&;
    Answer(GetLevel, [](Text) { return ToText(BalanceResourceUtil::GetUserLevel()); });
    Answer(GetGuideComplete, DescribeLink);
    Answer(GetTaskProgress, DescribeTask);
    Answer(GetCurrentScene, [](Text) { return SceneLogicManager::CurrentSceneLogic().CurrentSceneName; });
    Answer(GetFocusView, [](Text) { return FocusViewName(); });
    Answer(GetItemNum, [](Text) { return std::string("0"); });
    Answer(PartnerLoadNum, CountMinersOnRoads);
    Answer(GetResValue, [](Text path) { return DataLookup::GetLookupData<Value>(path).ToText(); });
    Answer(TotalMinerNum, [](Text) { return ToText(JQMinerDataManager::Instance().GetAllMinerIdList().size()); });
    Answer(UnloadMinerNum, [](Text) { return ToText(JQMinerDataManager::Instance().GetIdleMinerIdList().size()); });
    Answer(TaskReceiveNum, [](Text) { return ToText(TaskSystem::GetCompleteTaskNum()); });
    // These conditions are never answered, so their nodes wait until the timeout.
    for (const auto cmd : {GetPartnerNum, PartnerLoad})
        NodeMessageManager::GetInstance().AddCondition(cmd, {this, [](Text) {}});
}

void CommonConditionParse::Answer(eConditionMessage cmd, std::string (*getAnswer)(const std::string&)) {
    const auto handler = [cmd, getAnswer](const std::string& parameter) {
        NodeMessageManager::GetInstance().DispatchConditionReceipt(cmd, getAnswer(parameter));
    };
    NodeMessageManager::GetInstance().AddCondition(cmd, {this, handler});
}

std::string& CommonConditionParse::FocusViewName() {
    return GetGuideHooks().FocusViewName;
}

}  // namespace game
