#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/AnimationClip.h"

#include <array>

namespace game {

/// Vertical drags move its object between two anchors, or scrub a clip. After the finger lifts, it coasts.
class AnimatedCamera : public Component {
    DESCRIBE(AnimatedCamera, Component)
public:
    static constexpr int SPEED_HISTORY_MAX = 12;

    /// The start and the end of the path. Their local places are used as places in the world.
    std::vector<Ref<SceneObject>> m_look_at;
    /// How much of its speed it loses in a second.
    float m_camera_decel = 2;
    /// Takes the place of the anchors. The ClipPlayer beside this component must have it.
    Ref<AnimationClip> m_clip;
    /// The position along the path or clip, from 0 to 1.
    float m_t = 0;

    /// The largest recent step in a direction, or 0.
    float GetFastestSpeed(float sign) const;

    void OnFrame() override;

private:
    void Drag(float pixels);
    void Coast();
    void Show();

    Vec2 m_press_pos{0};
    /// Added to m_t in each frame.
    float m_actual_speed = 0;
    std::array<float, SPEED_HISTORY_MAX> m_t_speed{};
    int m_speed_index = 0;
};

}  // namespace game
