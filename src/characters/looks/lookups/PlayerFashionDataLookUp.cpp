/*
 * Decides whether a player's character wears a costume or its equipment. A valid model id loads
 * three costume parts through the AvatarComponent; anything else hands the character back to
 * PlayerEquipmentDataLookup. The flag isLoadFashion is the switch between them, as the equipment
 * lookup ignores updates while it is true. On slow devices, OnFrame strips a material once the
 * parts are ready.
 */
#include "characters/looks/lookups/PlayerFashionDataLookUp.h"

#include "characters/looks/AvatarComponent.h"
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/Layers.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"

namespace game {

DESCRIBE_MEMBERS(PlayerFashionDataLookUp, SceneType)

void PlayerFashionDataLookUp::OnEnabled() {
    // Holds the equipment back until the data tells whether there is a costume.
    isLoadFashion = true;
    // Without this, a character that is activated again would wait for a costume that it may not have.
    DataLookup::OnEnabled();
}

void PlayerFashionDataLookUp::SetIsLoadFashion(bool value) {
    // Must be set before SetUserId below, which would otherwise still find the character in a
    // costume and load nothing.
    isLoadFashion = value;
    auto* equipment = GetSceneObject().Get<PlayerEquipmentDataLookup>();
    // A user id of 0 means that the equipment lookup has no user yet; it dresses the character
    // when it gets one.
    if (value || !equipment || equipment->UserId() == 0) return;
    // The costume replaced the parts although the equipment data may be unchanged, so all entries
    // must count as changed.
    equipment->ForgetShownItems();
    // Set before the user id, because SetUserId builds the data path from it.
    equipment->SceneType = SceneType;
    equipment->SetUserId(UserId);
}

void PlayerFashionDataLookUp::OnLookupUpdate(const std::string& dataID, const Value& value) {
    // A missing path, text that isn't a number and an id below 1 all mean that there is no
    // costume.
    const int modelId = dataID.empty() ? 0 : ParseInt32(value.ToText()).value_or(0);
    if (modelId > 0) UpdateFashiion(modelId);
    else SetIsLoadFashion(false);
}

std::string PlayerFashionDataLookUp::GetModeAtributeName(const std::string& userid) {
    const std::string model = PlayerLooks::GetModelName(userid);
    return model.empty() ? "" : model + "_";
}

void PlayerFashionDataLookUp::UpdateFashiion(int modelId) {
    const auto info = EconemyTemplateManager::Instance().GetFashionModelInfo(modelId);
    const std::string prefix = GetModeAtributeName(ToText(UserId));
    if (!info || prefix.empty()) return SetIsLoadFashion(false);

    if (auto* avatar = GetSceneObject().Get<AvatarComponent>()) {
        // The order must match VALID_FASHION_PART, since both are read with the same index.
        const std::array models{info->HeadModelName, info->ArmorModelName, info->WeaponModelName};
        for (size_t i = 0; i < models.size(); ++i) avatar->LoadEquipment(VALID_FASHION_PART[i], prefix + models[i]);
        // Only noted here, because the meshes may still be loading.
        _shouldSetDisableFlowLight = PlayerLooks::IsSlowDevice();
    }
    PlayerLooks::RequestHideColor(GetSceneObject(), UserId);
    isLoadFashion = true;
}

void PlayerFashionDataLookUp::OnFrame() {
    if (!_shouldSetDisableFlowLight) return;
    const auto* avatar = GetSceneObject().Get<AvatarComponent>();
    if (!avatar || !avatar->Ready()) return;
    DisableFlowLight();
    _shouldSetDisableFlowLight = false;
}

void PlayerFashionDataLookUp::DisableFlowLight() {
    const uint32_t sparedLayers = GetLayerMask({"TransparentFX", "UI3D", "UI"});
    for (auto* skin : GetSceneObject().GetAllBelow<SkinnedMeshRenderer>()) {
        auto& materials = skin->sharedMaterials;
        if (sparedLayers >> skin->GetSceneObject().GetLayer() & 1 || materials.size() < 2) continue;
        const bool isSilhouette = materials[1] && materials[1]->GetName().find("Hide") != std::string::npos;
        // A second material that is null goes too, while one with "Hide" in its name stays. Later
        // materials move up by one.
        if (!isSilhouette) materials.erase(materials.begin() + 1);
    }
}

}  // namespace game
