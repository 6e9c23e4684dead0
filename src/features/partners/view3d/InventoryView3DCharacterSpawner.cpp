#include "features/partners/view3d/InventoryView3DCharacterSpawner.h"

#include "characters/control/PlayerController.h"
#include "characters/looks/AvatarComponent.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerFashionDataLookUp.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "characters/looks/lookups/PlayerWingDataLookup.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/views/UIBuddy3DModelCreater.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "render/particles/PSPoolManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using Spawner = InventoryView3DCharacterSpawner;

DESCRIBE_MEMBERS(InventoryView3DCharacterSpawner, m_CharacterContainer, DataID, modelScale_x, modelScale_y,
                 modelScale_z)
DESCRIBE_MEMBERS(EquipmentView3DCharacterSpawner, CharacterVariantTemplate, CharacterContainerGOName, character, DataID,
                 LocalDataPath, LocalDataKey)

/// Keeps the textures sharp in the close-up.
static constexpr float kMipMapBias = -10;

std::string Spawner::CharacterVariantPath() const {
    return CharacterVariant::PathOf(m_CharacterVariantTemplate + "-I");
}

bool Spawner::GetCharacterVariantTemplate() {
    const auto& characters = CharacterTemplateManager::Instance();
    const auto templateId = DataLookup::GetLookupData<std::string>(DataID);
    const auto hero =
        templateId.empty() ? nullptr : characters.GetHeroInfo(characters.TemplateidToCharacterid(templateId));
    m_CharacterVariantTemplate = hero ? hero->model_name : "";
    return !m_CharacterVariantTemplate.empty();
}

bool Spawner::IsLocalHero() const {
    // Another player's lead hero is also at "pos0".
    return DataID.find("pos0") != DataID.npos && DataID.find("otherinventory") == DataID.npos;
}

Task Spawner::InitCharacterAsync() {
    if (m_Character || !GetCharacterVariantTemplate()) co_return;
    const auto onLoaded = [this, name = m_CharacterVariantTemplate](SceneObject* instance) {
        if (name == m_CharacterVariantTemplate && !m_Character) Build(instance);
        else if (instance) ObjectManager::DestroyManagedObject(instance);
    };
    const TaskHandle loading = ObjectManager::GetNextAsync(CharacterVariantPath(), Vec3(0), Quat(), {this, onLoaded});
    co_await loading;
}

void Spawner::InitCharacter() {
    if (!m_Character && GetCharacterVariantTemplate()) Build(ObjectManager::GetNext(CharacterVariantPath()));
}

void Spawner::Build(SceneObject* instance) {
    variant = instance ? instance->Get<CharacterVariant>() : nullptr;
    if (!variant) return;
    m_CharacterContainer->SetActive(true);
    instance->SetParent(m_CharacterContainer.Get());
    variant->SyncLoad = false;
    if (IsLocalHero())
        variant->InstantiateCharacter(PlayerController::GetPartitionsData(PlayerLooks::GetLocalUserId()));
    else variant->InstantiateCharacter();

    m_Character = variant->CharacterInstance();
    if (m_Character) {
        m_Character->SetParent(m_CharacterContainer.Get());
        m_Character->SetLocalScale({modelScale_x, modelScale_y, modelScale_z});
        m_Character->SetLocalAngles(Vec3(0));
        m_Character->SetLocalPosition(Vec3(0));
        UIBuddy3DModelCreater::SetObjLayer(m_Character.Get(), m_CharacterContainer->GetLayer());
        UIBuddy3DModelCreater::SetNeedToTransitionToIdle(m_Character.Get(), true);
        m_ShouldSetMipMapBias = true;
        if (IsLocalHero()) FollowLocalLooks();
    }
    m_CharacterContainer->SetActive(false);
}

void Spawner::FollowLocalLooks() {
    auto& fashion = m_Character->GetOrAdd<PlayerFashionDataLookUp>();
    fashion.SceneType.clear();
    fashion.UserId = PlayerLooks::GetLocalUserId();
    auto& wing = m_Character->GetOrAdd<PlayerWingDataLookup>();
    wing.SceneType.clear();
    wing.SetUserId(PlayerLooks::GetLocalUserId());
    auto& equipment = m_Character->GetOrAdd<PlayerEquipmentDataLookup>();
    equipment.SceneType.clear();
    // The lead hero has different default clothes here than in the scenes.
    equipment.DefaultParts = variant->Partitions;
    equipment.SetUserId(PlayerLooks::GetLocalUserId());
}

void Spawner::OnFrame() {
    const auto* avatar = m_ShouldSetMipMapBias && m_Character ? m_Character->Get<AvatarComponent>() : nullptr;
    if (!avatar || !avatar->Ready()) return;
    SetMipMapBias(kMipMapBias);
    m_ShouldSetMipMapBias = false;
}

void Spawner::SetMipMapBias(float bias) {
    const auto* avatar = m_Character ? m_Character->Get<AvatarComponent>() : nullptr;
    if (!avatar) return;
    for (const auto& partition : avatar->Partitions()) partition->UpdateMipMapBias(bias);
}

void Spawner::StopEffects() {
    auto* effects = m_Character ? m_Character->Get<MoveEditor::FXHelper>() : nullptr;
    if (!effects) return;
    effects->StopAll(true);
    if (auto* pools = PSPoolManager::Instance()) pools->Update();
}

void Spawner::DestroyCharacter() {
    if (!m_ShouldSetMipMapBias) SetMipMapBias(0);
    StopEffects();
    UIBuddy3DModelCreater::SetObjLayer(m_Character.Get(), FindLayer("Default"));
    if (variant) {
        variant->Recycle();
        ObjectManager::DestroyManagedObject(&variant->GetSceneObject());
    }
    variant = nullptr;
    m_Character = nullptr;
    if (!m_CharacterVariantTemplate.empty()) ObjectManager::RemoveResource(CharacterVariantPath(), false);
    m_CharacterVariantTemplate.clear();
}

}  // namespace game
