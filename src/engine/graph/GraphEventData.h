#pragma once

#include "engine/base/Ref.h"
#include "engine/base/maths/Maths.h"

#include <string>

namespace engine {

class SceneObject;

/// The data of a state machine's event, beside its name. The sender sets it right before sending; actions read it when
/// the event arrives.
struct GraphEventData {
    float number = 0;
    std::string text;
    Vec3 vector{0};
    Ref<SceneObject> object;
};
GraphEventData& GetGraphEventData();

}  // namespace engine
