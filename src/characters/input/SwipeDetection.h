#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

namespace game {

/// Reports the direction in which the first finger moves, once for each press. Nothing uses it yet.
class SwipeDetection : public Component {
    DESCRIBE(SwipeDetection, Component)
public:
    enum class SwipeDirection { kNull = 0, kUp, kLeft, kDown, kRight };
    using fnSwipe = Delegate<void(SwipeDirection)>;

    /// In pixels.
    static constexpr float DetectionThreshold = 20;

    void Init(const fnSwipe& callback) { onSwipe = callback; }
    void OnFrame() override;

private:
    bool detect = false;
    Vec3 startPosition{0};
    fnSwipe onSwipe;
};

}  // namespace game
