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
/// Templates come from a downloaded bundle, or with the program. Their pools are known by the last part of the path in
/// any letter case, and so copies keep that name. A template needs a component that is IPoolable. When the pools'
/// object goes, with its level, all that is in them goes too.
class ObjectManager {
public:
    /// Whether returned copies are kept for reuse, or destroyed after a moment.
    enum class ePolicy { SaveMemory, ImprovePerformance };
    /// For templates that are pooled from now on.
    static ePolicy GetPolicy();
    static void SetPolicy(ePolicy policy);

    static bool IsPoolable(const SceneObject* object);
    static bool IsPooled(std::string_view name);

    /// Makes so many more copies in advance. False when the template can't be pooled.
    static bool Pool(const std::string& path, int count = 1);
    static bool Pool(SceneObject& prefab, int count = 1);
    static bool Preload(const std::string& path) { return Pool(path, 0); }
    /// The same without holding up the frame. Tells whether there is such a template.
    static TaskHandle PreloadAsync(std::string path, QZ::Action<bool> callback = {});
    static TaskHandle PoolAsync(std::string path, int count, QZ::Action<bool> callback = {});
    /// Makes an object of the scene a template: it stays, hidden.
    static bool Register(SceneObject& object, int count = 0);

    /// A copy, at a place in the world. Null when there is no such template.
    static SceneObject* GetNext(const std::string& path, const Vec3& position = Vec3(0), const Quat& rotation = Quat());
    static SceneObject* GetNext(SceneObject& prefab, const Vec3& position = Vec3(0), const Quat& rotation = Quat());
    /// The same without holding up the frame: calls back at once when the template is there already, and with null when
    /// there is none. Nothing is lent when the callback's owner is gone by then.
    static TaskHandle GetNextAsync(std::string path, Vec3 position, Quat rotation, QZ::Action<SceneObject*> callback);
    /// Lets the caller pick one of the copies that are free; with null it gets a new one.
    using Chooser = Delegate<SceneObject*(const std::vector<SceneObject*>&)>;
    static SceneObject* GetNext(const std::string& path, const Vec3& position, const Quat& rotation,
                                const Chooser& choose);

    /// Takes a copy back, or destroys any other object, after some seconds of game time.
    static void DestroyManagedObject(SceneObject* object, float delay = 0);
    /// Destroys the free copies, and gives the template up when none is left in use; force takes those back first.
    static void RemoveResource(const std::string& path, bool force);

    /// The template itself, without a pool for it. Null and an error when there is none.
    static SceneObject* SafeLoadPrefab(const std::string& path);
    static TaskHandle SafeLoadPrefabAsync(std::string path, QZ::Action<SceneObject*> callback);
    /// How many of the pooled templates came from a bundle; "" counts those that came with the program.
    static int GetBundleAssetCount(const std::string& bundle);

    /// Moves the pools below a level's root, so that they are destroyed with the level.
    static void ResetGameState(SceneObject& levelRoot);
};

}  // namespace game
