#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <array>

namespace engine {
class Widget;
}

namespace game {

/// The dark overlay around the mask's hole. A touch on the overlay plays an effect at the hole, and five quick ones
/// offer to leave the guide.
class FocusEffectController : public Component {
    DESCRIBE(FocusEffectController, Component)
public:
    /// The message that asks whether to leave the guide.
    static constexpr int32_t kLeaveMessage = 901099;

    /// The overlay's four parts: left, right, below and above the hole.
    std::vector<Ref<Widget>> sheets;
    /// Moves to the hole's middle, and has the focus effect.
    Ref<SceneObject> centre;
    /// This many touches, each at most click_delt seconds after the last, offer to leave the guide.
    int32_t max_clicks = 5;
    float click_delt = 0.5f;
    bool CanFinish = true;

    void Surround(const Vec2& holeCentre, const Vec2& holeSize);
    void Play();
    void OnPlayEnd() { state = false; }
    void OnScreenClick();
    /// Leaves the guide permanently.
    static void Jump();

    void OnDisabled() override { state = false; }

private:
    /// True while the focus effect plays.
    bool state = false;
    int32_t fast_clicks = 0;
    double last_click_time = 0;
};

}  // namespace game
