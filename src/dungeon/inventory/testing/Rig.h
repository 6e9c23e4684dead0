#pragma once

#include "characters/stats/StatsComponent.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "dungeon/inventory/EquipmentSwapSystem.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "engine/assets/AssetRule.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

/// A dyeable body part. Skinned ones follow the bone "spine".
inline SceneObject& AddBodyPart(SceneObject& parent, const std::string& name, bool isSkinned = false) {
    SceneObject& part = SceneObject::Create(name, &parent);
    Renderer& renderer = isSkinned ? static_cast<Renderer&>(part.Add<SkinnedMeshRenderer>()) : part.Add<MeshRenderer>();
    auto& material = engine::NewAsset<Material>(name);
    material.Set(EquipmentSwapSystem::SkinProperty, 0);
    material.Set(EquipmentSwapSystem::PrimaryDyeProperty, 0);
    renderer.sharedMaterials = {&material};
    return part;
}

/// A hero's figure with a rig that can be dressed: bones, hands, a base part for each slot and a base weapon.
inline EquipmentSwapSystem& AddRig(SceneObject& hero) {
    SceneObject& rig = SceneObject::Create("rig", &hero);
    auto& swap = rig.Add<EquipmentSwapSystem>();
    SceneObject& root = SceneObject::Create("h_male_rr", &rig);
    SceneObject::Create("spine", &root);
    swap.rightHand = &SceneObject::Create("right hand", &root);
    swap.leftHand = &SceneObject::Create("left hand", &root);
    swap.baseChest = {&AddBodyPart(rig, "bare chest")};
    swap.baseHelm = {&AddBodyPart(rig, "bald head")};
    swap.baseHead = {&AddBodyPart(rig, "plain face")};
    swap.baseRightWeaponPrefab = {&SceneObject::CreateTemplate("fist")};
    return swap;
}

}  // namespace game
