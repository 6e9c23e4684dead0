#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"

#include <cstdint>

namespace engine {
class BasicSprite;
}

namespace game {

/// Empties a sprite within the number of seconds at the default path. The countdown restarts on each change and
/// activation, and runs in real time.
class UITimerSpriteDataLookup : public DataLookup {
    DESCRIBE(UITimerSpriteDataLookup, DataLookup)
public:
    /// If the template names none, the sprite on the same object.
    Ref<BasicSprite> _cacheSprite;
    /// The duration until the path has a value.
    int32_t m_totalSeconds = 20;
    /// Called when the countdown ends, once for each activation.
    Handlers OnTimerFinished;

    /// The visible part, from 0 to 1.
    virtual float GetSpriteFillAmount();
    virtual void SetSpriteFillAmount(float value);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void Restart();

    /// The end of the countdown.
    double m_time = 0;
    bool m_isTimerFinished = false;
};

}  // namespace game
