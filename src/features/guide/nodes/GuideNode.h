#pragma once

#include "features/guide/nodes/NodeMessageManager.h"

namespace game {

struct GuideNodeTemplate;

/// One node of the node guide: at most one condition and one command, and the results of their last evaluation.
class GuideNode : public Tracked {
public:
    enum class Comparison { Equal, Greater, Less };

    explicit GuideNode(const GuideNodeTemplate& row);

    int32_t StepID = 0;
    /// The previous node; 0 at the start of a link. NextID is 0 at its end.
    int32_t ForeID = 0;
    int32_t NextID = 0;
    int32_t StepType = 0;
    int32_t RollBackID = 0;
    /// The next node if the command fails without a roll-back; 0 ends the link.
    int32_t SkipToID = 0;
    /// If 1, a failed command causes a roll-back.
    int32_t ExecuteFailType = 0;
    int32_t firstNodeStepID = 0;

    eConditionMessage ConditionCmd = eConditionMessage::None;
    std::string ConditionParameter;
    /// How the answer is compared with the required value.
    Comparison ConditionReceiptType = Comparison::Equal;
    std::string ConditionNeedParameter;
    eExecuteMessage ExecuteCmd = eExecuteMessage::None;
    std::string ExecuteParameter;
    bool isOnlyCondition = false;
    /// Two consecutive nodes with this flag run in the same frame, so that a monologue and its mask appear together.
    bool isNoWait = false;

    bool isConditionReceipt = false;
    bool isConditionSucess = false;
    bool isExecuteReceipt = false;
    bool isExecuteSucess = false;

    void DispatchCondition();
    void ConditionReceipt(bool isSucess, const std::string& receiptParameter);
    void DispatchExecute();
    void ExecuteReceipt(bool isSucess);

    bool IsCompleted() const { return _isCompleted; }
    void SetCompleted();
    /// Reopens the node, and ignores its next completion.
    void SetOnceUndone();
    void ClearMarks() { _isCompleted = _isOnceUndone = false; }

private:
    bool Matches(const std::string& answer) const;

    bool _isOnceUndone = false;
    bool _isCompleted = false;
};

}  // namespace game
