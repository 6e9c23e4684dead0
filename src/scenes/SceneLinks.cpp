/*
 * Holds the one set of callbacks that GetSceneLinks hands out.
 */
#include "scenes/SceneLinks.h"

#include "engine/base/Global.h"

namespace game {

SceneLinks& GetSceneLinks() {
    static Global<SceneLinks> links;
    return *links;
}

}  // namespace game
