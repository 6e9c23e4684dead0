#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/DataLookup.h"

#include <cstdint>

namespace engine {
class BasicSprite;
}

namespace game {

/// Empties a sprite while as many seconds pass as stand at the default path. They count from each change and from each
/// showing, in real time.
class UITimerSpriteDataLookup : public DataLookup {
    DESCRIBE(UITimerSpriteDataLookup, DataLookup)
public:
    /// The sprite beside it unless a template names another.
    Ref<BasicSprite> _cacheSprite;
    /// Called once for each showing, when the time is over.
    Handlers OnTimerFinished;

    /// What is seen of it, from 0 to 1.
    virtual float GetSpriteFillAmount();
    virtual void SetSpriteFillAmount(float value);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void Restart();

    int32_t m_totalSeconds = 20;
    /// When it ends.
    double m_time = 0;
    bool m_isTimerFinished = false;
};

}  // namespace game
