/*
 * Holds one level at a time and hangs its root below this component's object once the load has
 * finished. Until then the root stands alone in the scene, so it needs its own removal if this
 * object goes first.
 */
#include "scenes/streaming/ThemeLoadManager.h"

#include "engine/base/Describe.h"
#include "scenes/streaming/UpdateFiles.h"

namespace game {

DESCRIBE_MEMBERS(ThemeLoadManager)

void ThemeLoadManager::LoadOTALevelAsync(const std::string& levelName, const std::string& levelPath,
                                         const SceneRootEntry::Begin& begin, const SceneRootEntry::Failed& failed,
                                         const SceneRootEntry::Loading& loading,
                                         const SceneRootEntry::Finished& finish) {
    // Dropping a SceneRootEntry doesn't destroy its root, so this must come before the entry is
    // replaced.
    DestroyCurrentLevel();
    m_RootEntry = std::make_unique<SceneRootEntry>(levelPath);
    const auto show = [this, finish](SceneRootEntry& theme) {
        // The parent is set while the root is inactive, so that the objects start in their final
        // place.
        theme.SetParent(&GetSceneObject());
        theme.ShowLevel();
        finish(theme);
    };
    m_RootEntry->LoadOTALevelAsync(levelName, UpdateFiles::GetAddress(levelPath), begin, failed, loading, {this, show});
}

void ThemeLoadManager::DestroyCurrentLevel() {
    if (m_RootEntry) m_RootEntry->DestroyLevel();
}

void ThemeLoadManager::OnDestroyed() {
    // A theme that is still loading isn't below this object yet.
    SceneObject* theme = GetSceneRootObject();
    if (theme && !theme->GetParent()) Destroy(theme);
}

}  // namespace game
