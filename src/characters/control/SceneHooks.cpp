/*
 * Hands out one shared SceneHooks object, held by a function-local static.
 */
#include "characters/control/SceneHooks.h"

#include "engine/base/Global.h"

namespace game {

SceneHooks& GetSceneHooks() {
    static Global<SceneHooks> hooks;
    return *hooks;
}

}  // namespace game
