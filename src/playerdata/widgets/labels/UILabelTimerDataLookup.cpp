/*
 * Recomputes the seconds left to the default path's time every frame rather than counting down, so
 * changed data show by the next frame.
 */
#include "playerdata/widgets/labels/UILabelTimerDataLookup.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(UILabelTimerDataLookup)

void UILabelTimerDataLookup::SeedLabel() {
    RemainingSeconds = QZ::Time::After(GetDefaultLookupData<double>());
    SetLabelText(RemainingSeconds > 0 ? ToText(TimeSpan::FromSeconds(RemainingSeconds)) : "");
}

}  // namespace game
