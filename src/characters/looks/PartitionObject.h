#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace game {

/// The result of one load of a partition.
struct LoadedPartitionAsset {
    /// The partition's name.
    std::string name;
    std::string assetName;
    SceneObject* object = nullptr;
    bool isSuccess = false;
    /// The partition's main asset has pulled it in.
    bool isLinkObj = false;
    /// False when the partition has been given another asset meanwhile.
    bool isWanted = true;

    /// Logs a failed load in the name of a class.
    bool Check(std::string_view logPrefix) const;
};
using PartitionAssetLoaded = Delegate<void(const LoadedPartitionAsset&)>;

/// One part of a character or mount: loads its asset and owns the objects that are attached for it. Make it with
/// std::make_shared, since its loads keep it alive.
class PartitionObject : public std::enable_shared_from_this<PartitionObject> {
public:
    std::string Name;
    /// The asset that is wanted, which may still be loading.
    std::string AssetName;
    std::vector<Ref<SceneObject>> MeshObjects;

    /// Reports the asset, at once if it is pooled, and then each asset that it links. An empty asset name is reported
    /// as a failure. Nothing is reported once the target is destroyed.
    void LoadAsset(const PartitionAssetLoaded& onAssetLoaded, SceneObject& target);

    void RegisterMeshObjects(SceneObject* go);
    /// Releases the object, whether or not it is registered.
    void UnregisterObject(SceneObject* go);
    void ClearMeshObjects();
    void ShowMeshObjects();
    /// Also tints the meshes of this asset that are still loading.
    void UpdateEquipmentColor(int colorIndex);
    void UpdateMipMapBias(float mipMapBias);

    /// The assets that any partition has loaded since the last flush.
    static std::set<std::string>& Loaded();
    /// The assets of player characters, whose objects survive a flush.
    static std::set<std::string>& PlayerPartitions();
    /// Releases all that is Loaded, for a change of scene.
    static void FlushAllAndUnload();

private:
    void OnOTALoaded(const std::string& assetName, SceneObject* partitionObj, bool isSuccess);
    void LoadLinkedAsset(const std::string& assetName, const std::string& mainAsset);

    PartitionAssetLoaded callback;
    Ref<SceneObject> target;
    std::optional<int> equipmentColor;
};

}  // namespace game
