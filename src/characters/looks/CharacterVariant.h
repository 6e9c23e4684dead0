#pragma once

#include "characters/looks/PartitionAssets.h"
#include "shell/events/GameEvent.h"
#include "shell/pools/IPoolable.h"

namespace game {

/// The meshes of a character have changed.
struct CharacterMeshUpdateEvent : GameEvent {
    Ref<SceneObject> Target;
};

/// The recipe of a character: a body with skeleton, animator and moves, and the default asset of each partition.
///
///     auto* variant = ObjectManager::GetNext(CharacterVariant::PathOf("P001-Variant"))->Get<CharacterVariant>();
///     variant->InstantiateCharacter();
///     SceneObject* hero = variant->CharacterInstance();
///
/// Call Recycle before the variant returns to its pool: its next user then gets the same character.
class CharacterVariant : public Component, public IPoolable {
    DESCRIBE(CharacterVariant, Component)
public:
    static constexpr const char* DefaultPreviewTransform = "Preview";
    static constexpr const char* DefaultRootBoneTransform = "Bip001";
    static constexpr std::string_view kFolder = "Bundles/Player/Variants/";
    static std::string PathOf(std::string_view name) { return std::string(kFolder).append(name); }

    std::string PreviewTransform = DefaultPreviewTransform;
    std::string RootBoneTransform = DefaultRootBoneTransform;
    /// Its assets survive a change of scene.
    bool IsPlayer = false;
    std::vector<PartitionInfo> Partitions;
    Ref<SceneObject> MoveSetPrefab;
    /// See AvatarComponent.
    bool SyncLoad = false;

    /// Creates the character as a sibling of this object, or reuses it. The table has asset names by partition.
    /// Partitions that it lacks get the default on a new character, and are unchanged on a reused one.
    void InstantiateCharacter(const Table& partitions);
    /// The same with all partitions at their defaults.
    void InstantiateCharacter();
    SceneObject* CharacterInstance() const { return m_CharacterInstance.Get(); }
    std::vector<std::string> GetPartitionNames() const;
    /// Stores the character below this object for reuse.
    void Recycle();

private:
    void CreateInstance(const Table& partitions);
    void ReuseInstance(const Table& partitions);
    /// The partition's asset in the table, or its default.
    std::string ChooseAsset(const PartitionInfo& partition, const Table& partitions) const;

    Ref<SceneObject> m_CharacterInstance;
};

}  // namespace game
