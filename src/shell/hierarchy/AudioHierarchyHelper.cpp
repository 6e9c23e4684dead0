/*
 * Shares sound objects between their users by counting them. Use and LoadLevelSounds raise a count
 * in the loaded map, while Remove and UnloadLevelSounds lower it. DestroyRemovedObjects then moves
 * entries without users to the unused list, and OnFrame destroys those objects once they are
 * silent. Until then, Use can take a sound back from that list. Sets are keyed by path and level
 * sounds by template name, so the two kinds are counted apart.
 */
#include "shell/hierarchy/AudioHierarchyHelper.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "shell/audio/AudioManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(AudioHierarchyHelper, audioPrefabs)

static Global<Ref<AudioHierarchyHelper>> instance;

AudioHierarchyHelper* AudioHierarchyHelper::Instance() {
    return instance->Get();
}

void AudioHierarchyHelper::OnCreated() {
    // The first helper keeps this role while it exists; one created after it is gone takes over.
    if (!*instance) *instance = this;
    // Creates the groups that the sounds are placed below.
    AudioManager::Instance();
    EventManager::AddListener(this, &AudioHierarchyHelper::OnGameStateChanged);
}

std::vector<DynamicPrefabData*> AudioHierarchyHelper::GetAllPrefabData() {
    std::vector<DynamicPrefabData*> all;
    for (auto& set : audioPrefabs) all.push_back(&set);
    return all;
}

static SceneObject* GetEffects() {
    return SceneObject::FindInScene("Audio/SFX");
}

// Falls back to the sound effects if the set has no parent or it was destroyed. If the result is
// null, nothing is loaded.
SceneObject* AudioHierarchyHelper::ResolvePosition(const DynamicPrefabData& set) {
    return set.parentPosition ? set.parentPosition.Get() : GetEffects();
}

SceneObject* AudioHierarchyHelper::LoadAndPlace(const SceneObject& prefab, SceneObject* parent) {
    if (!parent) return nullptr;
    SceneObject& bank = Clone(prefab);
    LoadSoundBank(bank, GetTransformPath(*parent, '_'));
    return &bank;
}

/// One object serves all sets that want the same sounds at the same place.
Ref<SceneObject> AudioHierarchyHelper::Use(const SceneObject& prefab, SceneObject* parent) {
    if (!parent) return nullptr;
    const std::string path = GetTransformPath(*parent) + "/" + prefab.GetName();
    Loaded& sound = loaded[path];
    // The object may have been destroyed with its parent, and then nobody uses it any more.
    if (!sound.instance) sound.count = 0;
    // The first user sees 0 and goes on to find or load the object; the second sees 1 and gets it
    // at once, which leaves the count at 2. If loading failed, the reset above makes the next call
    // try again.
    if (sound.count++ > 0) return sound.instance;
    // A released sound that is still playing is taken back before a new one is cloned, or two
    // objects would have the same path.
    if (!sound.instance) sound.instance = TakeFromUnused(path);
    if (!sound.instance) sound.instance = LoadAndPlace(prefab, parent);
    return sound.instance;
}

Ref<SceneObject> AudioHierarchyHelper::TakeFromUnused(const std::string& path) {
    const auto found =
        std::ranges::find_if(unused, [&](auto& object) { return object && GetTransformPath(*object) == path; });
    if (found == unused.end()) return nullptr;
    const Ref<SceneObject> taken = *found;
    // The object must leave the list, or OnFrame would destroy it when it falls silent although it
    // is in use again. The reference is copied first because erasing invalidates the iterator.
    unused.erase(found);
    return taken;
}

void AudioHierarchyHelper::LoadAndPlace(DynamicPrefabData& set) {
    // Slot i belongs to prefab i. A name without a template leaves its slot as it was.
    set.instances.resize(set.prefabs.size());
    for (size_t i = 0; i < set.prefabs.size(); ++i) {
        if (const SceneObject* prefab = FindTemplate(set.prefabs[i]))
            set.instances[i] = Use(*prefab, ResolvePosition(set));
    }
}

// Lowers the count but keeps the entry, so a set that calls Use before DestroyRemovedObjects gets
// the same object without a new load. An object that isn't counted goes straight to the unused
// list.
void AudioHierarchyHelper::Remove(SceneObject& object) {
    const auto sound = loaded.find(GetTransformPath(object));
    if (sound != loaded.end()) --sound->second.count;
    else unused.push_back(&object);
}

void AudioHierarchyHelper::LoadLevelSounds(std::span<const Ref<SceneObject>> prefabs, SceneObject* location) {
    if (!IsEnabled()) return;
    for (auto& prefab : prefabs) {
        if (!prefab) continue;
        Loaded& sound = loaded[prefab->GetName()];
        sound.isLevelSpecific = true;
        // Counts this caller even if the object was destroyed, because earlier callers still have
        // their unloads to make. The location matters just for the call that creates the object;
        // later calls share it where it is.
        ++sound.count;
        if (!sound.instance) sound.instance = LoadAndPlace(*prefab, location ? location : GetEffects());
    }
}

void AudioHierarchyHelper::UnloadLevelSounds(std::span<const Ref<SceneObject>> prefabs) {
    if (!IsEnabled()) return;
    for (auto& prefab : prefabs) {
        // Null prefabs and names that aren't loaded are skipped, for example when a level change
        // has already dropped the entry.
        const auto sound = prefab ? loaded.find(prefab->GetName()) : loaded.end();
        if (sound != loaded.end()) --sound->second.count;
    }
    DestroyRemovedObjects();
}

void AudioHierarchyHelper::DestroyRemovedObjects() {
    std::erase_if(loaded, [&](auto& entry) {
        const Loaded& sound = entry.second;
        if (sound.count <= 0 && sound.instance) unused.push_back(sound.instance);
        // The count can be below 0: a level change sets it to 0, and a late UnloadLevelSounds
        // takes it to -1.
        return sound.count <= 0;
    });
}

static bool IsSounding(const SceneObject& object) {
    return std::ranges::any_of(object.GetAllBelow<AudioSource>(), &AudioSource::IsPlaying);
}

void AudioHierarchyHelper::OnFrame() {
    // Drops references to objects that were destroyed elsewhere, keeps those that still sound and
    // destroys the rest.
    std::erase_if(unused, [](auto& object) {
        if (object && IsSounding(*object)) return false;
        if (object) Destroy(object.Get());
        return true;
    });
}

void AudioHierarchyHelper::OnAboutToReload() {
    CorvaneAudio::ResetDungeonAudio();
}

void AudioHierarchyHelper::OnReload() {
    DestroyRemovedObjects();
    CorvaneAudio::OnSoundsReloaded();
}

/// The sounds of a level that is left are unloaded with the next ones that go.
void AudioHierarchyHelper::OnGameStateChanged(const GameStateChangedEvent& event) {
    // Going from the dungeon to the overworld counts as leaving too. A change from LoadGame to
    // Dungeon doesn't, so sounds loaded ahead for the level survive its start.
    if (event.oldState != eGameState::Overworld && event.oldState != eGameState::Dungeon) return;
    for (auto& [path, sound] : loaded) {
        if (sound.isLevelSpecific) sound.count = 0;
    }
}

}  // namespace game
