#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/looks/Material.h"

#include <string>
#include <string_view>
#include <vector>

/// The components that artists put on partition assets and on the characters that wear them.
namespace game {

struct PartitionInfo {
    DESCRIBE_RECORD(PartitionInfo)
    /// "Head", "Armor", "Weapon", "Wing" and so on.
    std::string Name;
    std::string AssetName;
};

/// A partition asset that wraps a model and overrides the materials of its skinned meshes.
class CharacterPartition : public Component {
    DESCRIBE(CharacterPartition, Component)
public:
    struct MeshMaterialInfo {
        DESCRIBE_RECORD(MeshMaterialInfo)
        std::string MeshName;
        std::vector<Ref<Material>> Materials;

        int MaterialCount() const { return static_cast<int>(Materials.size()); }
    };

    Ref<SceneObject> m_FBXSource;
    std::vector<MeshMaterialInfo> m_MaterialRegistry;

    /// Instantiates the model below this object and applies the overrides. Further calls do nothing.
    void Initialize();

    void RegisterMesh(const std::string& meshName, std::vector<Ref<Material>> materials);
    bool IsMeshMaterialOverride(std::string_view meshName) { return Find(meshName) != nullptr; }
    /// An empty record when the mesh has no override.
    MeshMaterialInfo GetMeshMaterialInfo(std::string_view meshName);
    void ClearMeshMaterialInfos() { m_MaterialRegistry.clear(); }

private:
    MeshMaterialInfo* Find(std::string_view meshName);

    Ref<SceneObject> model;
};

/// A partition asset that pulls further assets into the same partition.
class CharacterPartitionLink : public Component {
    DESCRIBE(CharacterPartitionLink, Component)
public:
    std::vector<PartitionInfo> LinkedPartitions;
};

/// A component of a child of the character that is named like a partition. That partition is attached to a bone instead
/// of being skinned to the skeleton, with this object's local position and scale.
class ChildPartitionAnchorDataComponent : public Component {
    DESCRIBE(ChildPartitionAnchorDataComponent, Component)
public:
    Ref<SceneObject> mAnchorBone;
};

}  // namespace game
