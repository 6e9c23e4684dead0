#pragma once

#include "shell/hierarchy/HierarchyHelper.h"

#include <map>
#include <span>

namespace game {

struct GameStateChangedEvent;

/// Keeps sounds loaded while they are needed: objects with AudioSources, below the groups that set their volume. A
/// sound that is still playing when it is released stays until it has ended.
class AudioHierarchyHelper : public HierarchyHelper {
    DESCRIBE(AudioHierarchyHelper, HierarchyHelper)
public:
    /// Null if there is none yet.
    static AudioHierarchyHelper* Instance();

    std::vector<DynamicPrefabData> audioPrefabs;

    using HierarchyHelper::LoadAndPlace;
    SceneObject* LoadAndPlace(const SceneObject& prefab, SceneObject* parent) override;

    /// Loads sounds that only some levels need, such as those of abilities. Each call needs a matching
    /// UnloadLevelSounds. Without a location they are placed below the sound effects.
    void LoadLevelSounds(std::span<const Ref<SceneObject>> prefabs, SceneObject* location = nullptr);
    void UnloadLevelSounds(std::span<const Ref<SceneObject>> prefabs);

    void OnCreated() override;
    void OnStarted() override { Reload(); }
    void OnFrame() override;

protected:
    std::vector<DynamicPrefabData*> GetAllPrefabData() override;
    SceneObject* ResolvePosition(const DynamicPrefabData& set) override;
    void LoadAndPlace(DynamicPrefabData& set) override;
    void Remove(SceneObject& instance) override;
    void OnAboutToReload() override;
    void OnReload() override;

private:
    struct Loaded {
        Ref<SceneObject> instance;
        /// The number of users.
        int count = 0;
        bool isLevelSpecific = false;
    };

    Ref<SceneObject> Use(const SceneObject& prefab, SceneObject* parent);
    Ref<SceneObject> TakeFromUnused(const std::string& path);
    void OnGameStateChanged(const GameStateChangedEvent& event);
    void DestroyRemovedObjects();

    /// Keyed by path; level sounds by the name of their template.
    std::map<std::string, Loaded> loaded;
    /// Released sounds that are still playing; destroyed when they have ended.
    std::vector<Ref<SceneObject>> unused;
};

}  // namespace game
