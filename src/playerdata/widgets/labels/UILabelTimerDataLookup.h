#pragma once

#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

/// Shows how long it is until a moment of the server's time: "1.02:03:04" with a day left, else "02:03:04", and nothing
/// when it has come.
class UILabelTimerDataLookup : public UILabelDataLookup {
    DESCRIBE(UILabelTimerDataLookup, UILabelDataLookup)
public:
    int32_t RemainingSeconds = 0;

    void SeedLabel() override;
    void OnFrame() override { SeedLabel(); }
};

}  // namespace game
