/*
 * Assembles a character from parts that load separately. InitAvatar indexes the active objects by
 * name and requests the asset of each partition; finished loads return through OnAssetLoaded,
 * which hangs the part on an anchor or moves its skinned meshes onto the character's bones. The
 * index must be filled before that, because the bones are looked up in it. m_ToLoad holds the
 * names of pending assets, and once it is empty OnAllLoaded shows the meshes and restarts the
 * animator. With SyncLoad, new meshes stay hidden until then, so that the parts appear together.
 */
#include "characters/looks/AvatarComponent.h"

#include "characters/looks/CharacterColorScale.h"
#include "characters/looks/ColorCustomization.h"
#include "characters/looks/PartitionAssets.h"
#include "characters/looks/lookups/ColorLookups.h"
#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"
#include "core/util/ObjectTrees.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/boot/Outline.h"
#include "shell/pools/ObjectManager.h"

#include <algorithm>
#include <ranges>

namespace game {

namespace Debug = QZ::Debug;

DESCRIBE_MEMBERS(AvatarComponent, PreviewTransformName, RootBoneTransformName, SyncLoad)

PartitionObject* AvatarComponent::GetPartition(std::string_view name) const {
    const auto found = std::ranges::find(m_Partitions, name, &PartitionObject::Name);
    return found == m_Partitions.end() ? nullptr : found->get();
}

void AvatarComponent::InitAvatar() {
    m_SkeletonBonesDic.clear();
    if (!AddBones(GetSceneObject())) return;
    // With SyncLoad the animator rests while parts are missing; Rebind turns it on again.
    if (auto* animator = GetSceneObject().Get<Animator>()) animator->SetEnabled(!SyncLoad);
    UpdatePartitions();
}

// Goes down the tree depth first and stops at the first name that occurs twice, since a name must
// lead to exactly one bone. An inactive child is left out together with everything below it, so
// its names may repeat.
bool AvatarComponent::AddBones(SceneObject& object) {
    if (!m_SkeletonBonesDic.emplace(object.GetName(), &object).second) {
        Debug::LogError("[AvatarComponent]{0} has two objects named {1} and is not assembled", GetName(),
                        object.GetName());
        return false;
    }
    for (SceneObject* child : object.GetChildren()) {
        if (child->IsActive() && !AddBones(*child)) return false;
    }
    return true;
}

// Finds the character's bone with the same name as a bone of a loaded part. Null if the reference
// is empty or the name is unknown.
SceneObject* AvatarComponent::FindBone(const Ref<SceneObject>& namesake) const {
    const auto found = namesake ? m_SkeletonBonesDic.find(namesake->GetName()) : m_SkeletonBonesDic.end();
    return found == m_SkeletonBonesDic.end() ? nullptr : found->second.Get();
}

void AvatarComponent::UpdatePartitions() {
    SceneObject* preview = PreviewTransformName.empty() ? nullptr : GetSceneObject().FindPath(PreviewTransformName);
    if (preview) Destroy(preview);
    // The copy shares ownership of the partitions, so a callback that changes the list while loads
    // are being started cannot invalidate the loop or the current partition.
    for (const auto& partition : std::vector(m_Partitions)) Load(*partition);
}

// Reuses the partition if the name exists. Its old meshes stay until the new asset arrives in
// UpdatePartition. The reference stays valid when the vector grows, because the vector holds
// pointers.
PartitionObject& AvatarComponent::AddPartition(const std::string& name, const std::string& assetName) {
    PartitionObject* partition = GetPartition(name);
    if (!partition) partition = m_Partitions.emplace_back(std::make_shared<PartitionObject>()).get();
    partition->Name = name;
    partition->AssetName = assetName;
    return *partition;
}

// True means that a load was requested, not that it has finished. An asset that is already chosen
// is not requested again, even if it is still loading.
bool AvatarComponent::LoadEquipment(const std::string& name, const std::string& assetName) {
    const PartitionObject* present = GetPartition(name);
    if (present && present->AssetName == assetName) return false;
    Load(AddPartition(name, assetName));
    return true;
}

void AvatarComponent::Load(PartitionObject& partition) {
    // Entered before the load starts, in case the callback comes at once. Two partitions with the
    // same asset make two entries, and each callback strikes off one.
    m_ToLoad.push_back(partition.AssetName);
    partition.LoadAsset({this, &AvatarComponent::OnAssetLoaded}, GetSceneObject());
}

void AvatarComponent::RemovePartition(std::string_view partitionName) {
    const auto found = std::ranges::find(m_Partitions, partitionName, &PartitionObject::Name);
    if (found == m_Partitions.end()) return;
    (*found)->ClearMeshObjects();
    // Assets that are still loading must not be added to a new partition with the same name.
    (*found)->AssetName.clear();
    m_Partitions.erase(found);
    if (keepsHideColor) SetHideColorTarget(&GetSceneObject());
}

void AvatarComponent::UpdateEquipmentColor(std::string_view name, int colorIndex) {
    if (PartitionObject* partition = GetPartition(name)) return partition->UpdateEquipmentColor(colorIndex);
    Debug::LogError("[AvatarComponent]Current character does NOT contain partition named {0}", name);
}

// The flag makes later loads and removals set the hide colour again. While assets are pending, the
// first call is left to OnAllLoaded.
void AvatarComponent::KeepHideColor() {
    keepsHideColor = true;
    if (m_ToLoad.empty()) SetHideColorTarget(&GetSceneObject());
}

void AvatarComponent::OnAssetLoaded(const LoadedPartitionAsset& asset) {
    const auto pending = std::ranges::find(m_ToLoad, asset.assetName);
    // Load enters only a partition's own asset, so a link object must not strike off an entry.
    // This comes before the check, so that a failed load does not keep the other parts hidden.
    if (!asset.isLinkObj && pending != m_ToLoad.end()) m_ToLoad.erase(pending);
    if (asset.Check("[AvatarComponent]")) {
        UpdatePartition(asset);
        // Given back only after UpdatePartition is done with the object.
        VQ::AssetManager::UnRefAsset(asset.assetName, false);
    }
    // A link object that arrives when nothing is pending runs this again, which also shows its
    // meshes.
    if (m_ToLoad.empty()) OnAllLoaded();
    if (auto* colorScale = GetSceneObject().Get<CharacterColorScale>()) colorScale->ForceUpdateColorScale();
}

void AvatarComponent::OnAllLoaded() {
    // Even without SyncLoad: a reused character may have had it while meshes were hidden.
    for (const auto& partition : m_Partitions) partition->ShowMeshObjects();
    Rebind(FullPathHash);
    if (keepsHideColor) SetHideColorTarget(&GetSceneObject());
}

void AvatarComponent::UpdatePartition(const LoadedPartitionAsset& asset) {
    SceneObject& object = *asset.object;
    PartitionObject* partition = GetPartition(asset.name);
    if (!partition)
        Debug::LogError("[AvatarComponent]Try to update non-exist partition {0} with asset {1}!", asset.name,
                        asset.assetName);
    // Loads may finish out of order, and an earlier choice must not replace a later one.
    const bool isWanted = partition && asset.isWanted && (asset.isLinkObj || asset.assetName == partition->AssetName);
    // If A is chosen and then B, and A arrives last, its name differs from B and it is discarded
    // here. Link objects have asset names of their own and are exempt from that comparison.
    if (!isWanted) return ObjectManager::DestroyManagedObject(&object);

    // The old meshes go only now, so there is no gap while the new asset loads. A link object adds
    // to the partition and replaces nothing.
    if (!asset.isLinkObj) partition->ClearMeshObjects();
    // Set up and coloured while the meshes are still below this object; UpdateCombineBonePartition
    // takes them away from it.
    if (auto* wrapper = object.Get<CharacterPartition>()) wrapper->Initialize();
    if (auto* colours = object.Get<ColorCustomization>()) colours->ApplyColor();
    if (const auto* heroColours = GetSceneObject().Get<HeroColorDataLookup>()) heroColours->TintPart(object);
    // An object at the path of the partition's name marks a part that is attached whole, instead
    // of being merged into the skeleton.
    if (const SceneObject* anchor = GetSceneObject().FindPath(asset.name))
        return UpdateChildrenPartition(*partition, *anchor, object);
    UpdateCombineBonePartition(*partition, asset);
    // Its meshes belong to this character now, so it must not go back to its pool without them.
    Destroy(&object);
}

void AvatarComponent::UpdateChildrenPartition(PartitionObject& partition, const SceneObject& anchor,
                                              SceneObject& object) {
    const auto* data = anchor.Get<ChildPartitionAnchorDataComponent>();
    if (!data || !data->mAnchorBone) {
        if (data) Debug::LogWarning("UpdateChildrenPartition:Partition Anchor Bone: anchordata.mAnchorBone lost!!");
        else Debug::LogWarning("UpdateChildrenPartition:Partition Anchor Data lost  Need to Add!!");
        return partition.UnregisterObject(&object);
    }
    const bool isAngelWings = object.GetName().find("tianshi-cibang") != std::string::npos;
    // The parent comes first, because the position, scale and angles that follow are relative to
    // it.
    object.SetParent(data->mAnchorBone.Get(), false);
    // Parts with that text in their name sit 0.2 further along x: an anchor at (0, 1, 0) puts them
    // at (0.2, 1, 0).
    object.SetLocalPosition(anchor.GetLocalPosition() + Vec3(isAngelWings ? 0.2f : 0, 0, 0));
    object.SetLocalScale(anchor.GetLocalScale());
    // The angles are fixed; the anchor gives only position and scale.
    object.SetLocalAngles({-90, 90, 0});
    object.SetActive(!SyncLoad);
    partition.RegisterMeshObjects(&object);
    SetLayer(object, GetSceneObject().GetLayer());
}

void AvatarComponent::UpdateCombineBonePartition(PartitionObject& partition, const LoadedPartitionAsset& asset) {
    const auto skins = asset.object->GetAllBelow<SkinnedMeshRenderer>();
    // An asset that consists only of links has no skin of its own, so it gives no warning.
    if (skins.empty() && !asset.object->GetBelow<CharacterPartitionLink>())
        Debug::LogWarning("UpdatePartition: no skinned mesh renderer found in asset {0}", asset.assetName);
    const bool hasSkeleton = m_SkeletonBonesDic.contains(RootBoneTransformName);
    // The list was gathered before the loop, so moving the meshes to another parent does not
    // disturb it.
    for (SkinnedMeshRenderer* skin : skins | std::views::reverse) {
        SceneObject* rootBone = FindBone(skin->rootBone);
        // Ends the whole part. Skins that were moved before this one stay on the character; the
        // others go when the caller destroys the object.
        if (!rootBone) return Debug::LogError("No rootBone for {0}", asset.assetName);
        skin->rootBone = rootBone;
        for (const auto& ownBone : std::exchange(skin->bones, {})) {
            SceneObject* bone = hasSkeleton ? FindBone(ownBone) : nullptr;
            if (bone) skin->bones.push_back(bone);
        }
        // The bones place the vertices; the object goes to the character so that its bounds do, too.
        SceneObject& mesh = skin->GetSceneObject();
        mesh.SetParent(&GetSceneObject(), false);
        // ShowMeshObjects brings the mesh back once nothing is pending, which needs the
        // registration below.
        mesh.SetActive(!SyncLoad);
        mesh.SetLayer(GetSceneObject().GetLayer());
        partition.RegisterMeshObjects(&mesh);
    }
}

// Resets the animator to the changed set of objects and then continues the animation. A hash of 0
// stands for the state that is playing now.
void AvatarComponent::Rebind(AnimatorHash fullPathHash) {
    auto* animator = GetSceneObject().Get<Animator>();
    if (!animator) return;
    animator->SetEnabled(true);
    if (animator->culling == AnimatorCulling::AlwaysAnimate) return;

    // During a transition the state it leads to counts, so the character does not fall back to the
    // one it is leaving.
    const AnimatorState state = animator->IsInTransition() ? animator->GetNextState() : animator->GetCurrentState();
    if (fullPathHash == 0) fullPathHash = state.path;
    // Read before Rebind so that the integers can be put back afterwards; values of other types
    // are not restored.
    const auto parameters = animator->GetParameters();
    animator->Rebind();
    for (const auto& [name, value] : parameters) {
        if (const auto* integer = value.As<int32_t>()) animator->SetInteger(name, *integer);
    }
    // The same state goes on where it was, for example at 0.4 of its length; a different one
    // starts at 0.
    animator->Play(fullPathHash, 0, fullPathHash == state.path ? state.normalizedTime : 0);
}

void AvatarComponent::SetLayer(SceneObject& go, int layer) {
    QZ::Util::SetLayerRecursive(&go, layer);
}

}  // namespace game
