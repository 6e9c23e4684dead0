/*
 * Loads the asset chosen for one partition of a character, along with the assets linked to it, and
 * looks after the resulting objects. LoadAsset takes an object from the pool or asks AssetManager;
 * OnOTALoaded hands the result to the owner's callback and then requests the linked assets. The
 * owner passes objects it keeps to RegisterMeshObjects and others to UnregisterObject. Name and
 * AssetName must be set before LoadAsset, because results are compared with AssetName to tell
 * whether they are still wanted.
 */
#include "characters/looks/PartitionObject.h"

#include "characters/looks/ColorCustomization.h"
#include "characters/looks/PartitionAssets.h"
#include "content/bundles/AssetManager.h"
#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/pools/ObjectManager.h"

#include <ranges>

namespace game {

// Names of the assets whose load has ended, failed ones included, until FlushAllAndUnload takes
// them.
static Global<std::set<std::string>> loaded;
static Global<std::set<std::string>> playerPartitions;

bool LoadedPartitionAsset::Check(std::string_view logPrefix) const {
    if (!isSuccess) QZ::Debug::LogError("{0}Failed to load asset {1}", logPrefix, assetName);
    else if (!object) QZ::Debug::LogError("{0}Load asset {1}  to null instance.", logPrefix, assetName);
    return isSuccess && object;
}

/// Later loads of the asset are served from a copy that is made before anybody has changed the object.
static void TryPoolToObjectManager(const SceneObject& partitionObj, const std::string& assetName) {
    if (!ObjectManager::IsPoolable(&partitionObj) || ObjectManager::IsPooled(assetName)) return;
    SceneObject& copy = Clone(partitionObj);
    // The copy gets the plain name: "Pooled_Armor(Clone)" becomes "Pooled_Armor".
    copy.SetName(Replace(partitionObj.GetName(), "(Clone)", ""));
    ObjectManager::Register(copy);
}

void PartitionObject::LoadAsset(const PartitionAssetLoaded& onAssetLoaded, SceneObject& loadTarget) {
    if (AssetName.empty()) {
        QZ::Debug::LogError("[PartitionObject]Asset name is empty or null!");
        // The callback still runs, so an owner that waits for an answer gets one.
        return onAssetLoaded({.name = Name});
    }
    callback = onAssetLoaded;
    target = &loadTarget;
    // The colour belonged to the previous item. One chosen from here on is kept until the new
    // objects arrive.
    equipmentColor.reset();
    // The asset name is copied because AssetName may have changed by the time the load ends, and
    // self keeps this object alive until then.
    const auto onLoaded = [self = shared_from_this(), assetName = AssetName](std::string, SceneObject* object,
                                                                             bool isSuccess) {
        self->OnOTALoaded(assetName, object, isSuccess);
    };
    // A pooled asset is delivered before LoadAsset returns.
    if (ObjectManager::IsPooled(AssetName)) return onLoaded(AssetName, ObjectManager::GetNext(AssetName), true);
    VQ::AssetManager::GetAsset<SceneObject>(AssetName, {&loadTarget, onLoaded}, {.skipUnload = true});
}

void PartitionObject::OnOTALoaded(const std::string& assetName, SceneObject* partitionObj, bool isSuccess) {
    loaded->insert(assetName);
    if (partitionObj) TryPoolToObjectManager(*partitionObj, assetName);
    // If SlowArmor is requested and then P002_Model_Armor, a late SlowArmor doesn't match
    // AssetName. It is still passed on, marked unwanted, so that the owner can release it.
    const bool isWanted = assetName == AssetName;
    const auto* link = isSuccess && isWanted && partitionObj ? partitionObj->Get<CharacterPartitionLink>() : nullptr;
    // The callback may release the object.
    const std::vector<PartitionInfo> links = link ? link->LinkedPartitions : std::vector<PartitionInfo>();
    callback({Name, assetName, partitionObj, isSuccess, false, isWanted});
    for (const PartitionInfo& linked : links) LoadLinkedAsset(linked.AssetName, assetName);
}

void PartitionObject::LoadLinkedAsset(const std::string& assetName, const std::string& mainAsset) {
    if (!target) return;
    const auto onLoaded = [self = shared_from_this(), assetName, mainAsset](std::string, SceneObject* object,
                                                                            bool isSuccess) {
        loaded->insert(assetName);
        // A linked asset is wanted as long as its main asset is still the chosen one. Links of its
        // own aren't followed.
        self->callback({self->Name, assetName, object, isSuccess, true, mainAsset == self->AssetName});
    };
    VQ::AssetManager::GetAsset<SceneObject>(assetName, {target.Get(), onLoaded}, {.skipUnload = true});
}

void PartitionObject::RegisterMeshObjects(SceneObject* go) {
    if (!go) return;
    MeshObjects.push_back(go);
    if (equipmentColor) ColorCustomization::ApplyEquipmentColor(go, *equipmentColor);
}

void PartitionObject::UnregisterObject(SceneObject* go) {
    if (!go) return;
    std::erase(MeshObjects, go);
    ObjectManager::DestroyManagedObject(go);
}

void PartitionObject::ClearMeshObjects() {
    // The list is emptied first, since UnregisterObject erases from MeshObjects and would upset a
    // loop over it.
    const auto objects = std::exchange(MeshObjects, {});
    for (const auto& object : objects | std::views::reverse) UnregisterObject(object.Get());
}

void PartitionObject::ShowMeshObjects() {
    for (const auto& object : MeshObjects | std::views::reverse) {
        if (object) object->SetActive(true);
    }
}

void PartitionObject::UpdateEquipmentColor(int colorIndex) {
    equipmentColor = colorIndex;
    for (const auto& object : MeshObjects | std::views::reverse)
        ColorCustomization::ApplyEquipmentColor(object.Get(), colorIndex);
}

void PartitionObject::UpdateMipMapBias(float mipMapBias) {
    for (const auto& object : MeshObjects) {
        const Renderer* renderer = object ? object->Get<Renderer>() : nullptr;
        if (!renderer || renderer->sharedMaterials.empty() || !renderer->sharedMaterials[0]) continue;
        // The bias is set on the texture itself, so it also affects other materials that use that
        // texture.
        if (Texture* texture = renderer->sharedMaterials[0]->GetMainTexture()) texture->detailBias = mipMapBias;
    }
}

std::set<std::string>& PartitionObject::Loaded() {
    return *loaded;
}

std::set<std::string>& PartitionObject::PlayerPartitions() {
    return *playerPartitions;
}

void PartitionObject::FlushAllAndUnload() {
    // The set is emptied before the loop, so a second flush handles only names loaded since. The
    // flag is false for names in playerPartitions and true for others.
    for (const std::string& name : std::exchange(*loaded, {}))
        VQ::AssetManager::UnloadAsset(name, !playerPartitions->contains(name));
}

}  // namespace game
