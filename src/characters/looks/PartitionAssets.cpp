/*
 * Builds a partition's model from its source and swaps in the materials registered for its meshes
 * by name. Initialize clones the model once and looks up each skinned mesh through Find, so
 * overrides have to be registered before it runs. RegisterMesh and GetMeshMaterialInfo use the
 * same lookup and so agree on which entry counts.
 */
#include "characters/looks/PartitionAssets.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Renderer.h"

#include <ranges>

namespace game {

using MeshMaterialInfo = CharacterPartition::MeshMaterialInfo;

DESCRIBE_MEMBERS(PartitionInfo, Name, AssetName)
DESCRIBE_MEMBERS(MeshMaterialInfo, MeshName, Materials)
DESCRIBE_MEMBERS(CharacterPartition, m_FBXSource, m_MaterialRegistry)
DESCRIBE_MEMBERS(CharacterPartitionLink, LinkedPartitions)
DESCRIBE_MEMBERS(ChildPartitionAnchorDataComponent, mAnchorBone)

void CharacterPartition::Initialize() {
    if (!m_FBXSource) return QZ::Debug::LogError("CharacterPartition.Initialize: fbx not set, {0}", GetName());
    // A pooled partition still has its model from the last time.
    if (model) return;
    model = &Clone(*m_FBXSource);
    model->SetPosition(Vec3(0));
    model->SetAngles(Vec3(0));
    model->SetParent(&GetSceneObject());
    for (auto* skin : model->GetAllBelow<SkinnedMeshRenderer>()) {
        // A mesh without an entry keeps the materials of the source model.
        if (const MeshMaterialInfo* info = Find(skin->GetName())) skin->sharedMaterials = info->Materials;
    }
}

void CharacterPartition::RegisterMesh(const std::string& meshName, std::vector<Ref<Material>> materials) {
    if (MeshMaterialInfo* info = Find(meshName)) info->Materials = std::move(materials);
    else m_MaterialRegistry.push_back({meshName, std::move(materials)});
}

MeshMaterialInfo CharacterPartition::GetMeshMaterialInfo(std::string_view meshName) {
    const MeshMaterialInfo* info = Find(meshName);
    return info ? *info : MeshMaterialInfo();
}

// Searches from the back, so of several entries with one name the last wins. The pointer holds
// only until m_MaterialRegistry grows or is cleared.
MeshMaterialInfo* CharacterPartition::Find(std::string_view meshName) {
    for (MeshMaterialInfo& info : m_MaterialRegistry | std::views::reverse) {
        if (info.MeshName == meshName) return &info;
    }
    return nullptr;
}

}  // namespace game
