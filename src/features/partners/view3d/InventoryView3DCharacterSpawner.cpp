/*
 * Creates the model of the partner whose template id is stored at DataID and places it in the
 * slot's container. Both Init methods look up the model's name first and end in Build, which
 * leaves the container hidden until ShowCharacter. The local player's lead hero also gets
 * components that follow the player's fashion, wings and equipment. DestroyCharacter returns the
 * model and clears the name, after which another partner can be created.
 */
#include "features/partners/view3d/InventoryView3DCharacterSpawner.h"

#include "characters/control/PlayerController.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerFashionDataLookUp.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "characters/looks/lookups/PlayerWingDataLookup.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "shell/pools/ObjectManager.h"

namespace game {

using Spawner = InventoryView3DCharacterSpawner;

DESCRIBE_MEMBERS(InventoryView3DCharacterSpawner, DataID, modelScale_x, modelScale_y, modelScale_z)
DESCRIBE_MEMBERS(EquipmentView3DCharacterSpawner, CharacterVariantTemplate, CharacterContainerGOName, character, DataID,
                 LocalDataPath, LocalDataKey)

static constexpr float kMipMapBias = -10;

Spawner::InventoryView3DCharacterSpawner() : CharacterSlot(kMipMapBias) {}

std::string Spawner::CharacterVariantPath() const {
    return CharacterVariant::PathOf(m_CharacterVariantTemplate + "-I");
}

bool Spawner::GetCharacterVariantTemplate() {
    const auto& characters = CharacterTemplateManager::Instance();
    const auto templateId = DataLookup::GetLookupData<std::string>(DataID);
    // An empty position gives no hero, and so an empty name and false, which makes both Init
    // methods stop.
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
    // The existing model is tested first, because the lookup overwrites the name, which
    // DestroyCharacter still needs to release that model's resource.
    if (character() || !GetCharacterVariantTemplate()) co_return;
    const auto onLoaded = [this, name = m_CharacterVariantTemplate](SceneObject* instance) {
        // The slot can change during loading. If DestroyCharacter has cleared the name, or
        // InitCharacter has already built a model, the late instance is given back instead of
        // being placed.
        if (name == m_CharacterVariantTemplate && !character()) Build(instance);
        else if (instance) ObjectManager::DestroyManagedObject(instance);
    };
    const TaskHandle loading = ObjectManager::GetNextAsync(CharacterVariantPath(), Vec3(0), Quat(), {this, onLoaded});
    co_await loading;
}

void Spawner::InitCharacter() {
    if (!character() && GetCharacterVariantTemplate()) Build(ObjectManager::GetNext(CharacterVariantPath()));
}

void Spawner::Build(SceneObject* instance) {
    auto* variant = instance ? instance->Get<CharacterVariant>() : nullptr;
    if (!variant) return;
    std::optional<Table> partitions;
    // Other partners and other players' heroes pass no partitions.
    if (IsLocalHero()) partitions = PlayerController::GetPartitionsData(PlayerLooks::GetLocalUserId());
    m_CharacterContainer->SetActive(true);
    variant->SyncLoad = false;
    const bool hasBody = TakeVariant(*variant, {modelScale_x, modelScale_y, modelScale_z}, partitions);
    // FollowLocalLooks works on character(), so it may only run once TakeVariant has provided a
    // body.
    if (hasBody && IsLocalHero()) FollowLocalLooks(*variant);
    m_CharacterContainer->SetActive(false);
}

void Spawner::FollowLocalLooks(const CharacterVariant& variant) {
    // GetOrAdd reuses a component that the model already has, so no second one is added. In each
    // block the user id is set last, when the other fields are in place.
    auto& fashion = character()->GetOrAdd<PlayerFashionDataLookUp>();
    fashion.SceneType.clear();
    fashion.UserId = PlayerLooks::GetLocalUserId();
    auto& wing = character()->GetOrAdd<PlayerWingDataLookup>();
    wing.SceneType.clear();
    wing.SetUserId(PlayerLooks::GetLocalUserId());
    auto& equipment = character()->GetOrAdd<PlayerEquipmentDataLookup>();
    equipment.SceneType.clear();
    // The lead hero has different default clothes here than in the scenes.
    equipment.DefaultParts = variant.Partitions;
    equipment.SetUserId(PlayerLooks::GetLocalUserId());
}

void Spawner::DestroyCharacter() {
    // The order matters: the model goes back before its resource is removed, and the name is
    // cleared last because the path is made from it.
    ReturnVariant();
    if (!m_CharacterVariantTemplate.empty()) ObjectManager::RemoveResource(CharacterVariantPath(), false);
    m_CharacterVariantTemplate.clear();
}

}  // namespace game
