#pragma once

#include "features/guide/nodes/NodeMessageManager.h"

namespace game {

/// Answers the node guide's general conditions during its lifetime. Those about a feature are answered by the feature.
class CommonConditionParse : public Tracked {
public:
    static constexpr char TaskNo[] = "0";
    static constexpr char TaskFinish[] = "1";
    static constexpr char TaskRuning[] = "2";

    CommonConditionParse();

    /// The last screen that got the focus, except for the guide's mask and message boxes.
    static std::string& FocusViewName();
    void Dispose() { EndLife(); }
};

}  // namespace game
