#pragma once

#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

/// Counts the shown number up or down to a new value.
class UILabelDeltaTimeDataLookup : public UILabelDataLookup {
    DESCRIBE(UILabelDeltaTimeDataLookup, UILabelDataLookup)
public:
    /// How much the number changes in a frame.
    float LabelUpdateDeltaSpeed = 0.2f;
    /// Used instead if IsUseDeltaTime is on: how many seconds the counting takes.
    float LabelUpdateDeltaTime = 1;
    bool IsUseDeltaTime = false;
    bool ForceNumberToInteger = true;
    /// Changes aren't shown until TriggerDataText is called, such as when a reward has flown to its destination.
    bool TriggerByEvent = false;

    void TriggerDataText() { SeedLabel(); }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void SeedLabel() override;

private:
    Task Count(double from, double to);
    void Show(double number);

    TaskHandle counting;
};

}  // namespace game
