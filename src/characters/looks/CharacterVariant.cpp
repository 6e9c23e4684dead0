/*
 * Turns a list of partitions and a body prefab into a dressed character, and keeps that character
 * for later use. The first request clones the prefab and hands the partitions to its
 * AvatarComponent, which loads them; later requests find the stored instance and change only its
 * equipment. Recycle moves the instance below this object, and the next request moves it out again
 * to be a sibling.
 */
#include "characters/looks/CharacterVariant.h"

#include "characters/looks/AvatarComponent.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CharacterVariant, PreviewTransform, RootBoneTransform, IsPlayer, Partitions, MoveSetPrefab, SyncLoad)

void CharacterVariant::InstantiateCharacter(const Table& partitions) {
    if (m_CharacterInstance) ReuseInstance(partitions);
    else if (MoveSetPrefab) CreateInstance(partitions);
}

void CharacterVariant::InstantiateCharacter() {
    Table defaults;
    // The table names every partition, so a reused character returns to its defaults too, instead
    // of keeping what it wore.
    for (const PartitionInfo& partition : Partitions) defaults.Set(partition.Name, partition.AssetName);
    InstantiateCharacter(defaults);
}

std::string CharacterVariant::ChooseAsset(const PartitionInfo& partition, const Table& partitions) const {
    const Value* chosen = partitions.Find(partition.Name);
    const std::string asset = chosen ? chosen->ToText() : partition.AssetName;
    // The asset is registered here, before the avatar starts to load it, because both callers
    // choose the asset first.
    if (IsPlayer) PartitionObject::PlayerPartitions().insert(asset);
    return asset;
}

void CharacterVariant::CreateInstance(const Table& partitions) {
    SceneObject& character = Clone(*MoveSetPrefab);
    m_CharacterInstance = &character;
    character.SetName(MoveSetPrefab->GetName());
    character.SetPosition(GetSceneObject().GetPosition());
    character.SetRotation(GetSceneObject().GetRotation());

    auto* avatar = character.Get<AvatarComponent>();
    if (!avatar) {
        avatar = &character.Add<AvatarComponent>();
        // An avatar that the prefab brings along keeps its own partitions; the table is used only
        // for one added here.
        for (const PartitionInfo& partition : Partitions)
            avatar->AddPartition(partition.Name, ChooseAsset(partition, partitions));
    }
    avatar->PreviewTransformName = PreviewTransform.empty() ? DefaultPreviewTransform : PreviewTransform;
    avatar->RootBoneTransformName = RootBoneTransform.empty() ? DefaultRootBoneTransform : RootBoneTransform;
    avatar->SyncLoad = SyncLoad;
    avatar->InitAvatar();
    character.SetParent(GetSceneObject().GetParent());
}

void CharacterVariant::ReuseInstance(const Table& partitions) {
    m_CharacterInstance->SetParent(GetSceneObject().GetParent());
    m_CharacterInstance->SetActive(true);
    auto* avatar = m_CharacterInstance->Get<AvatarComponent>();
    if (!avatar) return;
    avatar->SyncLoad = SyncLoad;
    for (const PartitionInfo& partition : Partitions) {
        if (partitions.Contains(partition.Name))
            avatar->LoadEquipment(partition.Name, ChooseAsset(partition, partitions));
    }
}

std::vector<std::string> CharacterVariant::GetPartitionNames() const {
    std::vector<std::string> names;
    for (const PartitionInfo& partition : Partitions) names.push_back(partition.Name);
    return names;
}

void CharacterVariant::Recycle() {
    if (!m_CharacterInstance) return;
    m_CharacterInstance->SetActive(true);
    m_CharacterInstance->SetParent(&GetSceneObject());
    m_CharacterInstance->SetLocalPosition(Vec3(0));
}

}  // namespace game
