#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "shell/pools/IPoolable.h"

namespace game {

/// Pools of template copies, for objects that appear and vanish all the time:
///
///     SceneObject* flame = ObjectManager::GetNext("Effects/Flame", hand.GetPosition());
///     ObjectManager::DestroyManagedObject(flame, 2);
///
/// Templates come from a downloaded bundle or with the program, and need a component that is IPoolable. A pool is found
/// by the last part of its template's path, in any letter case, so copies must keep their name. When a level's end
/// destroys the pools' object, the pools and their copies are destroyed, too.
class ObjectManager {
public:
    /// Whether returned copies are kept for reuse, or destroyed after a moment.
    enum class ePolicy { SaveMemory, ImprovePerformance };
    /// A change applies to templates that are pooled later.
    static ePolicy GetPolicy();
    static void SetPolicy(ePolicy policy);

    static bool IsPoolable(const SceneObject* object);
    static bool IsPooled(std::string_view name);

    /// Creates this many more copies in advance. False if the template can't be pooled.
    static bool Pool(const std::string& path, int count = 1);
    static bool Pool(SceneObject& prefab, int count = 1);
    static bool Preload(const std::string& path) { return Pool(path, 0); }
    /// The same over several frames. The callback gets false if there is no such template.
    static TaskHandle PreloadAsync(std::string path, QZ::Action<bool> callback = {});
    static TaskHandle PoolAsync(std::string path, int count, QZ::Action<bool> callback = {});
    /// Makes an object of the scene a template: it stays, hidden.
    static bool Register(SceneObject& object, int count = 0);

    /// Takes a copy from the pool and places it in the world. Null if there is no such template.
    static SceneObject* GetNext(const std::string& path, const Vec3& position = Vec3(0), const Quat& rotation = Quat());
    static SceneObject* GetNext(SceneObject& prefab, const Vec3& position = Vec3(0), const Quat& rotation = Quat());
    /// The same over several frames. Calls back at once if the template is loaded already, and with null if there is
    /// none. If the callback's owner is destroyed meanwhile, no copy is taken.
    static TaskHandle GetNextAsync(std::string path, Vec3 position, Quat rotation, QZ::Action<SceneObject*> callback);
    /// Picks one of the free copies, or returns null for a new one.
    using Chooser = Delegate<SceneObject*(const std::vector<SceneObject*>&)>;
    static SceneObject* GetNext(const std::string& path, const Vec3& position, const Quat& rotation,
                                const Chooser& choose);

    /// Takes a copy back, or destroys any other object, after some seconds of game time.
    static void DestroyManagedObject(SceneObject* object, float delay = 0);
    /// Destroys the free copies, and unloads the template if no copy is in use. With force, copies in use are taken
    /// back first.
    static void RemoveResource(const std::string& path, bool force);

    /// The template itself, without creating a pool. Logs an error and returns null if there is none.
    static SceneObject* SafeLoadPrefab(const std::string& path);
    static TaskHandle SafeLoadPrefabAsync(std::string path, QZ::Action<SceneObject*> callback);
    /// The number of pooled templates from this bundle, or with "" of those that are packaged with the program.
    static int GetBundleAssetCount(const std::string& bundle);

    /// Moves the pools below a level's root, so that they are destroyed with the level.
    static void ResetGameState(SceneObject& levelRoot);
};

}  // namespace game
