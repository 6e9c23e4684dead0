#pragma once

#include "features/guide/nodes/NodeMessageManager.h"

namespace game {

/// Answers the node guide's conditions during its lifetime. Each answer is the current value as text, which the node
/// compares with its required value.
class CommonConditionParse : public Tracked {
public:
    static constexpr char TaskNo[] = "0";
    static constexpr char TaskFinish[] = "1";
    static constexpr char TaskRuning[] = "2";

    CommonConditionParse();

    /// The last screen that got the focus, except for the guide's mask and message boxes.
    static std::string& FocusViewName();
    void Dispose() { EndLife(); }

private:
    void Answer(eConditionMessage cmd, std::string (*getAnswer)(const std::string& parameter));
};

}  // namespace game
