/*
 * Describes the level list's fields and lets a Navigator load a level by index.
 */
#include "shell/util/objects/ScenesList.h"

#include "content/assets/Scenes.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(Scene, Name, DisplayName, Path)
DESCRIBE_MEMBERS(ScenesList, Scenes)
DESCRIBE_MEMBERS(Navigator, scenes, NavigateTo)

void Navigator::NavigateTo(int level) {
    // A missing list, a negative index or one past the end logs an error and loads nothing.
    // std::ssize is signed, like level.
    if (!scenes || level < 0 || level >= std::ssize(scenes->Scenes))
        return QZ::Debug::LogError("{0}: there is no level {1}, so none is loaded", GetLogName(), level);
    QZ::Assets::ForceLoadLevel(scenes->Scenes[level].Name);
}

}  // namespace game
