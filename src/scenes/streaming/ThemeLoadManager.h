#pragma once

#include "engine/scene/Component.h"
#include "scenes/streaming/SceneRootEntry.h"

#include <memory>

namespace game {

/// Part of a view's level, below which it loads one further level: the land or stage that the player sees.
class ThemeLoadManager : public Component {
    DESCRIBE(ThemeLoadManager, Component)
public:
    /// Replaces the current theme, and shows the new one before `finish` runs.
    void LoadOTALevelAsync(const std::string& levelName, const std::string& levelPath,
                           const SceneRootEntry::Begin& begin, const SceneRootEntry::Failed& failed,
                           const SceneRootEntry::Loading& loading, const SceneRootEntry::Finished& finish);
    void DestroyCurrentLevel();
    /// Both are null before the first load.
    SceneRootEntry* GetSceneRoot() const { return m_RootEntry.get(); }
    SceneObject* GetSceneRootObject() const { return m_RootEntry ? m_RootEntry->GetRoot() : nullptr; }

    void OnDestroyed() override;

private:
    std::unique_ptr<SceneRootEntry> m_RootEntry;
};

}  // namespace game
