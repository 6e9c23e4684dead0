#pragma once

#include "features/guide/nodes/NodeMessageManager.h"

namespace game {

struct GuideNodeTemplate;

/// One node of the node guide: at most one condition and one command, and how their last evaluation went.
class GuideNode : public Tracked {
public:
    enum class Comparison { Equal, Greater, Less };

    explicit GuideNode(const GuideNodeTemplate& row);

    int32_t StepID = 0;
    /// 0 at the start and at the end of a link.
    int32_t ForeID = 0;
    int32_t NextID = 0;
    int32_t StepType = 0;
    int32_t RollBackID = 0;
    /// Where to go on when the command fails without a roll-back; 0 gives the link up.
    int32_t SkipToID = 0;
    /// 1 rolls back when the command fails.
    int32_t ExecuteFailType = 0;
    int32_t firstNodeStepID = 0;

    eConditionMessage ConditionCmd = eConditionMessage::None;
    std::string ConditionParameter;
    /// How the answer must compare with the need value.
    Comparison ConditionReceiptType = Comparison::Equal;
    std::string ConditionNeedParameter;
    eExecuteMessage ExecuteCmd = eExecuteMessage::None;
    std::string ExecuteParameter;
    bool isOnlyCondition = false;
    /// Two such nodes in a row run in one frame, so that a monologue and its mask appear together.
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
    /// Reopens the node, and lets its next completion pass without effect.
    void SetOnceUndone();
    void ClearMarks() { _isCompleted = _isOnceUndone = false; }

private:
    bool Matches(const std::string& answer) const;

    bool _isOnceUndone = false;
    bool _isCompleted = false;
};

}  // namespace game
