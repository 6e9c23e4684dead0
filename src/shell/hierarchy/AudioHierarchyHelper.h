#pragma once

#include "shell/hierarchy/HierarchyHelper.h"

#include <map>
#include <span>

namespace game {

struct GameStateChangedEvent;

/// Keeps sounds loaded while somebody needs them: objects with AudioSources, below the groups that set their volume.
/// One that still sounds stays until it is silent.
class AudioHierarchyHelper : public HierarchyHelper {
    DESCRIBE(AudioHierarchyHelper, HierarchyHelper)
public:
    /// Null before there is one.
    static AudioHierarchyHelper* Instance();

    std::vector<DynamicPrefabData> audioPrefabs;

    using HierarchyHelper::LoadAndPlace;
    SceneObject* LoadAndPlace(const SceneObject& prefab, SceneObject* parent) override;

    /// For what only some levels need, such as abilities. Each load takes an unload. Without a place they go to the
    /// effects.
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
        /// How many need it.
        int count = 0;
        bool isLevelSpecific = false;
    };

    Ref<SceneObject> Use(const SceneObject& prefab, SceneObject* parent);
    Ref<SceneObject> TakeFromUnused(const std::string& path);
    void OnGameStateChanged(const GameStateChangedEvent& event);
    void DestroyRemovedObjects();

    /// By their paths, and those of levels by the names of their templates.
    std::map<std::string, Loaded> loaded;
    /// They go when they are silent.
    std::vector<Ref<SceneObject>> unused;
};

}  // namespace game
