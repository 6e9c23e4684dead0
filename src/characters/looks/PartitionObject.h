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
    /// True if the asset was added by a link of the partition's main asset.
    bool isLinkObj = false;
    /// False if the partition was given another asset meanwhile.
    bool isWanted = true;

    /// Returns false and logs an error if the load has failed. The prefix names the logging class.
    bool Check(std::string_view logPrefix) const;
};
using PartitionAssetLoaded = Delegate<void(const LoadedPartitionAsset&)>;

/// One part of a character or mount: loads its asset and owns the objects that are attached for it. Make it with
/// std::make_shared, since its loads keep it alive.
class PartitionObject : public std::enable_shared_from_this<PartitionObject> {
public:
    std::string Name;
    /// The requested asset, which may still be loading.
    std::string AssetName;
    std::vector<Ref<SceneObject>> MeshObjects;

    /// Reports the asset, at once if it is pooled, and then each asset that it links. An empty asset name is reported
    /// as a failure. There are no calls after the target was destroyed.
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
    /// Releases everything in Loaded(), for a change of scene.
    static void FlushAllAndUnload();

private:
    void OnOTALoaded(const std::string& assetName, SceneObject* partitionObj, bool isSuccess);
    void LoadLinkedAsset(const std::string& assetName, const std::string& mainAsset);

    PartitionAssetLoaded callback;
    Ref<SceneObject> target;
    std::optional<int> equipmentColor;
};

}  // namespace game
