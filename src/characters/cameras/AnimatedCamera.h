#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/animation/AnimationClip.h"

#include <array>

namespace game {

/// Vertical drags move its object between two anchors, or scrub through a clip. After the drag it slows down gradually.
class AnimatedCamera : public Component {
    DESCRIBE(AnimatedCamera, Component)
public:
    static constexpr int SPEED_HISTORY_MAX = 12;

    /// The start and the end of the path. Their local positions are used as world positions.
    std::vector<Ref<SceneObject>> m_look_at;
    /// The decrease of its speed per second.
    float m_camera_decel = 2;
    /// Used instead of the anchors. The ClipPlayer on the same object must have this clip.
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
