#include "scenes/SceneLinks.h"

#include "engine/base/Global.h"

namespace game {

SceneLinks& GetSceneLinks() {
    static Global<SceneLinks> links;
    return *links;
}

void PlaySceneDialogue(int32_t id, const Delegate<void()>& onEnd) {
    if (GetSceneLinks().playDialogue) GetSceneLinks().playDialogue(id, onEnd);
    else onEnd();
}

}  // namespace game
