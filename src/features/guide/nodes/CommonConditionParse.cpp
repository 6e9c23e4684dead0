/*
 * Registers the answers to the guide's general conditions with the message bus. A node's condition
 * and parameter reach one of these functions through the bus, and the node compares the returned
 * text with the value it needs.
 */
#include "features/guide/nodes/CommonConditionParse.h"

#include "core/runtime/Debug.h"
#include "features/guide/GuideNodeManager.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/widgets/DataLookup.h"
#include "ui/framework/stack/GuideHooks.h"

namespace game {

static std::string DescribeLink(const std::string& stepId) {
    const GuideNodeManager& guide = GuideNodeManager::GetInstance();
    const auto node = guide.GetNode(RequireInt(stepId));
    // An unknown step is logged and then answered like an unfinished link, so the asking node
    // still gets a reply.
    if (!node) QZ::Debug::LogError("GetGuideComplete guidNode == null guideNodeStepID={0}", stepId);
    return node && guide.IsLinkCompleted(node) ? NodeMessageManager::Sucess : NodeMessageManager::Fail;
}

CommonConditionParse::CommonConditionParse() {
    using enum eConditionMessage;
    using Text = const std::string&;
    NodeMessageManager& bus = NodeMessageManager::GetInstance();
    bus.SetAnswer(GetLevel, {this, [](Text) { return ToText(BalanceResourceUtil::GetUserLevel()); }});
    bus.SetAnswer(GetGuideComplete, {this, DescribeLink});
    bus.SetAnswer(GetFocusView, {this, [](Text) { return FocusViewName(); }});
    bus.SetAnswer(GetItemNum, {this, [](Text) { return "0"; }});
    // Here the condition's parameter is the lookup path, while the level and focus answers ignore
    // theirs.
    bus.SetAnswer(GetResValue, {this, [](Text path) { return DataLookup::GetLookupData<Value>(path).ToText(); }});
    // These conditions are never answered, so their nodes wait until the timeout.
    for (const auto cmd : {GetPartnerNum, PartnerLoad}) bus.AddCondition(cmd, {this, [](Text) {}});
}

std::string& CommonConditionParse::FocusViewName() {
    // This refers to the hooks' own field, so callers see the current name.
    return GetGuideHooks().FocusViewName;
}

}  // namespace game
