#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <array>

namespace engine {
class Widget;
}

namespace game {

/// The dark overlay around the mask's hole. A touch on it draws the eye to the hole, and five quick ones offer a way
/// out of the guide.
class FocusEffectController : public Component {
    DESCRIBE(FocusEffectController, Component)
public:
    /// Asks whether to leave the guide.
    static constexpr int32_t kLeaveMessage = 901099;

    /// The overlay's sheets: left, right, below and above the hole.
    std::vector<Ref<Widget>> sheets;
    /// Stays at the hole's middle, and has the focus effect.
    Ref<SceneObject> centre;
    /// So many touches, at most so many seconds apart, make a series.
    int32_t max_clicks = 5;
    float click_delt = 0.5f;
    bool CanFinish = true;

    void Surround(const Vec2& holeCentre, const Vec2& holeSize);
    void Play();
    void OnPlayEnd() { state = false; }
    void OnScreenClick();
    /// Leaves the guide for good.
    static void Jump();

    void OnDisabled() override { state = false; }

private:
    /// The focus effect plays.
    bool state = false;
    int32_t fast_clicks = 0;
    double last_click_time = 0;
};

}  // namespace game
