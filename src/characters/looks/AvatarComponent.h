#pragma once

#include "characters/looks/PartitionObject.h"
#include "engine/stage/animation/Animator.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Dresses a character: loads the asset of each partition and binds its meshes to the character's skeleton, or attaches
/// it to a bone. The objects below the character must have distinct names.
class AvatarComponent : public Component {
    DESCRIBE(AvatarComponent, Component)
public:
    /// The child that shows the character to artists; it is removed at assembly.
    std::string PreviewTransformName = "Preview";
    std::string RootBoneTransformName = "Bip001";
    /// The animator is paused and the meshes are hidden until all partitions have loaded.
    bool SyncLoad = false;
    /// The animator state that the move controller asked for last, which a rebind resumes.
    AnimatorHash FullPathHash;

    /// In the order in which they were added.
    const std::vector<std::shared_ptr<PartitionObject>>& Partitions() const { return m_Partitions; }
    /// Null when there is none of this name.
    PartitionObject* GetPartition(std::string_view name) const;
    /// True when there are partitions and none is loading. Failed loads don't count as loading.
    bool Ready() const { return !m_Partitions.empty() && m_ToLoad.empty(); }
    int GetToLoadCount() const { return static_cast<int>(m_ToLoad.size()); }

    /// Finds the bones and loads every partition.
    void InitAvatar();
    void UpdatePartitions();
    /// Creates or changes a partition without loading it.
    PartitionObject& AddPartition(const std::string& name, const std::string& assetName);
    /// False, and no load, when the partition already holds the asset.
    bool LoadEquipment(const std::string& name, const std::string& assetName);
    void RemovePartition(std::string_view partitionName);
    void UpdateEquipmentColor(std::string_view name, int colorIndex);
    /// Shows the character's silhouette where something hides it, also after changes of its equipment.
    void KeepHideColor();

    /// Rebinds the animator to the meshes and resumes a state; 0 resumes the current one. Keeps the integer parameters.
    void Rebind(AnimatorHash fullPathHash);
    static void SetLayer(SceneObject& go, int layer);

private:
    void Load(PartitionObject& partition);
    void OnAssetLoaded(const LoadedPartitionAsset& asset);
    void UpdatePartition(const LoadedPartitionAsset& asset);
    void UpdateChildrenPartition(PartitionObject& partition, const SceneObject& anchor, SceneObject& object);
    void UpdateCombineBonePartition(PartitionObject& partition, const LoadedPartitionAsset& asset);
    void OnAllLoaded();
    bool AddBones(SceneObject& object);
    SceneObject* FindBone(const Ref<SceneObject>& namesake) const;

    std::vector<std::shared_ptr<PartitionObject>> m_Partitions;
    std::map<std::string, Ref<SceneObject>, std::less<>> m_SkeletonBonesDic;
    /// The main assets that are loading; one may be listed twice.
    std::vector<std::string> m_ToLoad;
    bool keepsHideColor = false;
};

}  // namespace game
