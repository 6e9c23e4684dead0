/*
 * Turns a table row into a condition and a command, and keeps their results. Each dispatch clears
 * the receipt flag and hands the message bus a method of this node, which stores the outcome when
 * it is called. Whether a receipt came and whether it was a success are separate flags, and the
 * marks for completion are independent of both.
 */
#include "features/guide/nodes/GuideNode.h"

#include "engine/base/text/Text.h"
#include "gamedata/templates/progress/GuideNodeTemplateManager.h"

namespace game {

static GuideNode::Comparison ParseComparison(const std::string& sign) {
    if (sign == ">") return GuideNode::Comparison::Greater;
    if (sign == "<") return GuideNode::Comparison::Less;
    // Any other sign, even an empty one, means equality.
    return GuideNode::Comparison::Equal;
}

static bool NeedsNoFrame(eExecuteMessage cmd) {
    using enum eExecuteMessage;
    return cmd == Monolog || cmd == TouchMengBan || cmd == TestDorin || cmd == SetGuideBuyMiner;
}

GuideNode::GuideNode(const GuideNodeTemplate& row)
    : StepID(row.step_id),
      ForeID(row.fore_id),
      NextID(row.next_id),
      StepType(row.step_type),
      RollBackID(row.roll_back_id),
      SkipToID(row.skip_to_id),
      ExecuteFailType(row.e_fail_type),
      firstNodeStepID(row.step_id),
      ConditionCmd(ParseEnum<eConditionMessage>(row.condition_cmd).value_or(eConditionMessage::None)),
      ConditionParameter(row.c_parameter),
      ConditionReceiptType(ParseComparison(row.c_receipt_type)),
      ConditionNeedParameter(row.c_need_parameter),
      ExecuteCmd(ParseEnum<eExecuteMessage>(row.execute_cmd).value_or(eExecuteMessage::None)),
      ExecuteParameter(row.e_parameter),
      isOnlyCondition(row.execute_cmd.empty()),
      isNoWait(NeedsNoFrame(ExecuteCmd) && ConditionCmd == eConditionMessage::None) {
    // The suffix is dropped so that a required "Shop(Clone)" equals the answer "Shop".
    if (ConditionCmd == eConditionMessage::GetFocusView)
        ConditionNeedParameter = Replace(ConditionNeedParameter, "(Clone)", "");
}

void GuideNode::DispatchCondition() {
    // Both flags are cleared before the dispatch, because clearing them afterwards would lose an
    // answer given during the call.
    isConditionSucess = isConditionReceipt = false;
    NodeMessageManager::GetInstance().DispatchCondition(ConditionCmd, ConditionParameter,
                                                        {this, &GuideNode::ConditionReceipt});
}

void GuideNode::ConditionReceipt(bool isSucess, const std::string& receiptParameter) {
    isConditionReceipt = true;
    // A failed receipt still counts as an answer, but leaves the success flag false.
    if (isSucess) isConditionSucess = Matches(receiptParameter);
}

bool GuideNode::Matches(const std::string& answer) const {
    switch (ConditionReceiptType) {
        // Both sides are compared as numbers, so 10 is greater than 9.
        case Comparison::Greater: return RequireNumber(answer) > RequireNumber(ConditionNeedParameter);
        case Comparison::Less: return RequireNumber(answer) < RequireNumber(ConditionNeedParameter);
        // Without a required value any answer will do. Otherwise the texts must be identical, so
        // "1" and "1.0" differ.
        default: return ConditionNeedParameter.empty() || answer == ConditionNeedParameter;
    }
}

void GuideNode::DispatchExecute() {
    // The success flag keeps its last value, so it only counts once the receipt flag is set again.
    isExecuteReceipt = false;
    NodeMessageManager::GetInstance().DispatchExecute(ExecuteCmd, ExecuteParameter, {this, &GuideNode::ExecuteReceipt});
}

void GuideNode::ExecuteReceipt(bool isSucess) {
    isExecuteSucess = isSucess;
    isExecuteReceipt = true;
}

void GuideNode::SetCompleted() {
    // The mark is used up here: after SetOnceUndone, the first call only clears it and the second
    // completes the node.
    if (!std::exchange(_isOnceUndone, false)) _isCompleted = true;
}

void GuideNode::SetOnceUndone() {
    _isOnceUndone = true;
    _isCompleted = false;
}

}  // namespace game
