#pragma once

#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

/// Counts down to a time of the server: "1.02:03:04" with a day left, otherwise "02:03:04". Shows nothing once the time
/// has passed. No screen has it yet.
class UILabelTimerDataLookup : public UILabelDataLookup {
    DESCRIBE(UILabelTimerDataLookup, UILabelDataLookup)
public:
    int32_t RemainingSeconds = 0;

    void SeedLabel() override;
    void OnFrame() override { SeedLabel(); }
};

}  // namespace game
