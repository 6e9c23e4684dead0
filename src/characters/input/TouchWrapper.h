/*
 * Copies a finger's input state into a plain value that input code can store and compare after the
 * frame has passed.
 */
#pragma once

#include "core/Names.h"
#include "engine/frame/Clock.h"
#include "engine/ui/events/Input.h"

namespace game {

/// The state of a finger in one frame. Positions are in pixels.
struct TouchWrapper {
    TouchWrapper() = default;
    TouchWrapper(int32_t fingerId, TouchPhase phase, const Vec2& position, const Vec2& delta = Vec2(0))
        : fingerId(fingerId),
          position(position),
          deltaPosition(delta),
          deltaTime(GetClock().delta),
          tapCount(1),
          phase(phase),
          isActive(true) {}
    explicit TouchWrapper(const Touch& touch) : TouchWrapper(touch.finger, touch.phase, touch.position, touch.delta) {
        // Replaces the 1 that the other constructor assumes.
        tapCount = touch.tapCount;
    }

    int32_t fingerId = 0;
    Vec2 position{0};
    Vec2 deltaPosition{0};
    float deltaTime = 0;
    int32_t tapCount = 0;
    TouchPhase phase = TouchPhase::Began;
    bool isActive = false;

    // Compares every field, including the times, so two samples of one finger are equal only if
    // nothing differs. TouchLogic skips such repeats.
    friend bool operator==(const TouchWrapper&, const TouchWrapper&) = default;
};

}  // namespace game
