#pragma once

#include "playerdata/widgets/progress/UITimerSpriteDataLookup.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// The same with a progress bar. Without a value the time goes on as it was.
class UIProgressBarTimerDataLookup : public UITimerSpriteDataLookup {
    DESCRIBE(UIProgressBarTimerDataLookup, UITimerSpriteDataLookup)
public:
    /// The bar beside it unless a template names another.
    Ref<ProgressBar> _cacheProgressBar;

    float GetSpriteFillAmount() override;
    void SetSpriteFillAmount(float value) override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
