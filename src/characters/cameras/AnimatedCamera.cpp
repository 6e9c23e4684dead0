/*
 * Turns vertical drags of the first touch into m_t, then places the object at that point of the
 * clip or path. Each frame either Drag or Coast may change m_t, and Show applies it afterwards.
 */
#include "characters/cameras/AnimatedCamera.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "engine/ui/events/Input.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(AnimatedCamera, m_look_at, m_camera_decel, m_clip, m_t)

static constexpr float kMostPixelsPerFrame = 15.5f;
static constexpr float kSensitivity = 0.25f;

// Looks only at steps in the given direction: with 0.03 and -0.01 in the history, 1 gives 0.03 and
// -1 gives -0.01.
float AnimatedCamera::GetFastestSpeed(float sign) const {
    return sign > 0 ? std::max(0.f, std::ranges::max(m_t_speed)) : std::min(0.f, std::ranges::min(m_t_speed));
}

void AnimatedCamera::OnFrame() {
    const auto touches = GetInput().GetTouches();
    const Touch* touch = touches.empty() ? nullptr : &touches.front();
    const bool isMoving = touch && touch->phase == TouchPhase::Moved;
    if (isMoving) Drag(touch->position.y - m_press_pos.y);
    else if (m_actual_speed != 0) Coast();
    // Updated on each move, so Drag gets one frame's movement; the touch's start only sets the
    // reference.
    if (isMoving || (touch && touch->phase == TouchPhase::Began)) m_press_pos = touch->position;
    Show();
}

void AnimatedCamera::Drag(float pixels) {
    const float step = std::clamp(pixels, -kMostPixelsPerFrame, kMostPixelsPerFrame) * GetClock().delta * kSensitivity;
    m_t = Clamp01(m_t + step);
    m_t_speed[m_speed_index] = step;
    // The index wraps around, so the newest step replaces the oldest of twelve.
    m_speed_index = (m_speed_index + 1) % SPEED_HISTORY_MAX;
    m_actual_speed = GetFastestSpeed(step < 0 ? -1 : 1);
}

void AnimatedCamera::Coast() {
    m_t_speed = {};
    m_speed_index = 0;
    // At 60 frames per second and a deceleration of 2, each frame takes off about 0.033.
    m_actual_speed = MoveTowards(m_actual_speed, 0, m_camera_decel * GetClock().delta);
    m_t = Clamp01(m_t + m_actual_speed);
}

void AnimatedCamera::Show() {
    SceneObject& object = GetSceneObject();
    if (auto* player = m_clip ? object.Get<ClipPlayer>() : nullptr) {
        if (!player->IsPlaying(m_clip->GetName())) player->Play(m_clip->GetName());
        // The clip mustn't advance by itself, since m_t sets its time.
        player->speed = 0;
        player->SetTime(m_clip->length * m_t);
    } else if (m_look_at.size() >= 2 && m_look_at[0] && m_look_at[1]) {
        object.SetPosition(Lerp(m_look_at[0]->GetLocalPosition(), m_look_at[1]->GetLocalPosition(), m_t));
        object.SetRotation(Lerp(m_look_at[0]->GetLocalRotation(), m_look_at[1]->GetLocalRotation(), m_t));
    }
}

}  // namespace game
