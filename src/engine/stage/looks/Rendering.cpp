/*
 * Holds the one Rendering that all callers share and change, made at the first call.
 */
#include "engine/stage/looks/Rendering.h"

#include "engine/base/Global.h"

namespace engine {

Rendering& GetRendering() {
    static Global<Rendering> rendering;
    return *rendering;
}

}  // namespace engine
