#pragma once

#include "playerdata/widgets/progress/UITimerSpriteDataLookup.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// Like UITimerSpriteDataLookup, with a progress bar. Without a value, the current countdown continues. No screen has
/// it yet.
class UIProgressBarTimerDataLookup : public UITimerSpriteDataLookup {
    DESCRIBE(UIProgressBarTimerDataLookup, UITimerSpriteDataLookup)
public:
    /// If the template names none, the progress bar on the same object.
    Ref<ProgressBar> _cacheProgressBar;

    float GetSpriteFillAmount() override;
    void SetSpriteFillAmount(float value) override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
