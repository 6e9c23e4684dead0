/*
 * Puts a progress bar in place of the sprite in the inherited countdown. The base class keeps the
 * time and calls the two overridden methods from its frame and disable steps.
 */
#include "playerdata/widgets/progress/UIProgressBarTimerDataLookup.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/BasicSprite.h"

namespace game {

DESCRIBE_MEMBERS(UIProgressBarTimerDataLookup, _cacheProgressBar)

float UIProgressBarTimerDataLookup::GetSpriteFillAmount() {
    auto* bar = NamedOrBeside(_cacheProgressBar);
    return bar ? bar->GetValue() : 0;
}

void UIProgressBarTimerDataLookup::SetSpriteFillAmount(float value) {
    if (auto* bar = NamedOrBeside(_cacheProgressBar)) bar->SetValue(value);
}

void UIProgressBarTimerDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    // Passing on an empty value would replace the duration and restart the countdown.
    if (value) UITimerSpriteDataLookup::OnLookupUpdate(dataID, value);
}

}  // namespace game
