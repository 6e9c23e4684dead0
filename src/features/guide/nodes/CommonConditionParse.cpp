#include "features/guide/nodes/CommonConditionParse.h"

#include "core/runtime/Debug.h"
#include "features/guide/GuideLinks.h"
#include "features/guide/GuideNodeManager.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/templates/BalanceResourceUtil.h"
#include "playerdata/widgets/DataLookup.h"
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

CommonConditionParse::CommonConditionParse() {
    using enum eConditionMessage;
    using Text = const std::string&;
    Answer(GetLevel, [](Text) { return ToText(BalanceResourceUtil::GetUserLevel()); });
    Answer(GetGuideComplete, DescribeLink);
    Answer(GetTaskProgress, DescribeTask);
    Answer(GetCurrentScene, [](Text) { return GetGuideLinks().getSceneName(); });
    Answer(GetFocusView, [](Text) { return FocusViewName(); });
    Answer(GetItemNum, [](Text) { return std::string("0"); });
    Answer(PartnerLoadNum, [](Text) { return ToText(GetGuideLinks().countMinersOnRoads()); });
    Answer(GetResValue, [](Text path) { return DataLookup::GetLookupData<Value>(path).ToText(); });
    Answer(TotalMinerNum, [](Text) { return ToText(GetGuideLinks().countMiners()); });
    Answer(UnloadMinerNum, [](Text) { return ToText(GetGuideLinks().countIdleMiners()); });
    Answer(TaskReceiveNum, [](Text) { return ToText(TaskSystem::GetCompleteTaskNum()); });
    // These are never answered, so their nodes wait until the time-out.
    for (const auto cmd : {GetPartnerNum, PartnerLoad}) NodeMessageManager::GetInstance().AddCondition(cmd, {this, [](Text) {}});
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
