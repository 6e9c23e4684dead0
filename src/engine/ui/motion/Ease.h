#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Curve.h"

namespace engine {

/// How a change speeds up and slows down on its way. "In" bends the start, "Out" the end.
ENUM(Ease, Linear, InSine, OutSine, InOutSine, InBounce, OutBounce, InOutBounce, InQuad, OutQuad, InOutQuad, InCubic,
     OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
     InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, Spring)

/// How far the change has come when t of its time is over: from 0 to 1, and for some eases beyond these on the way.
float Eased(Ease ease, float t);

/// The same by a curve, or by the ease if the curve is empty.
inline float Eased(const Curve& curve, Ease ease, float t) {
    return curve.Keys().empty() ? Eased(ease, t) : curve.Evaluate(t);
}

/// What a change does at its end.
ENUM(Replay, Once, Loop, PingPong)

}  // namespace engine
