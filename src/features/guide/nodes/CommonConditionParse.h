#pragma once

#include "features/guide/nodes/NodeMessageManager.h"

namespace game {

/// Answers the node guide's conditions for as long as it lives. It doesn't judge: each answer is the present value as a
/// text, which the node compares with the one that it needs.
class CommonConditionParse : public Tracked {
public:
    static constexpr char TaskNo[] = "0";
    static constexpr char TaskFinish[] = "1";
    static constexpr char TaskRuning[] = "2";

    CommonConditionParse();

    /// The screen that took the focus last; the guide's mask and message boxes don't count.
    static std::string& FocusViewName();
    void Dispose() { EndLife(); }

private:
    void Answer(eConditionMessage cmd, std::string (*getAnswer)(const std::string& parameter));
};

}  // namespace game
