#pragma once

#include "core/Names.h"
#include "engine/ui/events/Input.h"

/// The state of the first finger on the screen.
namespace game::PressUtil {

inline bool GetPress() {
    return !GetInput().GetTouches().empty();
}

inline bool GetPressDown() {
    return GetPress() && GetInput().GetTouches()[0].phase == TouchPhase::Began;
}

inline bool GetPressUp() {
    return GetPress() && GetInput().GetTouches()[0].phase == TouchPhase::Ended;
}

/// Zero without a finger.
inline Vec3 GetPressPosition() {
    return GetPress() ? Vec3(GetInput().GetTouches()[0].position, 0) : Vec3(0);
}

}  // namespace game::PressUtil
