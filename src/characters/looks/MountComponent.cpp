/*
 * Loads a mount as a partition asset and keeps its object and animator for the rider. Mount
 * records the choice and starts the load, OnAssetLoaded checks the result, and InternalMount takes
 * the object over or releases it. Dismount lets go of the current mount and runs before each new
 * load.
 */
#include "characters/looks/MountComponent.h"

#include "content/bundles/AssetManager.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(MountComponent)

bool MountComponent::Mount(const std::string& name, const std::string& assetName) {
    if (!_mountPartition) _mountPartition = std::make_shared<PartitionObject>();
    else if (_mountPartition->Name == name && _mountPartition->AssetName == assetName) return false;
    Dismount();
    _mountPartition->Name = name;
    _mountPartition->AssetName = assetName;
    _mountPartition->LoadAsset({this, &MountComponent::OnAssetLoaded}, GetSceneObject());
    return true;
}

void MountComponent::SetDesiredState(int stateCommand) {
    if (_animator) _animator->SetInteger("State", stateCommand);
}

void MountComponent::OnAssetLoaded(const LoadedPartitionAsset& asset) {
    if (!asset.Check("[MountComponent]")) return;
    InternalMount(asset);
    VQ::AssetManager::UnRefAsset(asset.assetName, false);
}

void MountComponent::InternalMount(const LoadedPartitionAsset& asset) {
    // A mount that arrives after another was chosen is released, and so is a linked asset: there
    // is room for one object.
    if (!asset.isWanted || asset.isLinkObj) return _mountPartition->UnregisterObject(asset.object);
    // The same mount can arrive twice if it was chosen, replaced and chosen again.
    Dismount();
    _mountObject = asset.object;
    _animator = asset.object->Get<Animator>();
    GetSceneObject().SetParent(asset.object->GetParent());
}

void MountComponent::Dismount() {
    if (!_mountObject) return;
    GetSceneObject().SetParent(_mountObject->GetParent());
    _mountPartition->UnregisterObject(_mountObject.Get());
    _mountObject = nullptr;
    _animator = nullptr;
}

}  // namespace game
