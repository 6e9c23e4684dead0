#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

#include <string>

namespace engine {

class SceneObject;

/// What an event has to tell, beside its name. Whoever sends one writes it just before; actions read it when it comes.
struct GraphEventData {
    float number = 0;
    std::string text;
    Vec3 vector{0};
    Ref<SceneObject> object;
};
GraphEventData& GetGraphEventData();

}  // namespace engine
