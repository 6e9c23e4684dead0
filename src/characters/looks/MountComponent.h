#pragma once

#include "characters/looks/PartitionObject.h"
#include "engine/stage/animation/Animator.h"

namespace game {

/// Lets a character ride: loads a mount and passes the rider's move states on to its animator.
class MountComponent : public Component {
    DESCRIBE(MountComponent, Component)
public:
    /// False if this mount is already chosen.
    bool Mount(const std::string& name, const std::string& assetName);
    void SetDesiredState(int stateCommand);
    /// Null until a mount has been loaded.
    SceneObject* GetMountObject() const { return _mountObject.Get(); }

private:
    void OnAssetLoaded(const LoadedPartitionAsset& asset);
    void InternalMount(const LoadedPartitionAsset& asset);
    void Dismount();

    std::shared_ptr<PartitionObject> _mountPartition;
    Ref<SceneObject> _mountObject;
    Ref<Animator> _animator;
};

}  // namespace game
