#pragma clang diagnostic ignored "-Wunused-parameter"
#include "dungeon/inventory/EquipmentSwapSystem.h"
#include "dungeon/items/DyeModel.h"
#include "engine/base/Describe.h"
namespace game { DESCRIBE_MEMBERS(EquipmentSwapSystem, rootBone, leftHand, rightHand, baseChest, baseLeg, baseGlove, baseHelm, baseHead, baseRightWeaponPrefab, baseLeftWeaponPrefab) }
namespace game {
float EquipmentSwapSystem::GetWeaponScaleForClassAndGender(eClass classId, eGender gender) { throw std::logic_error("not written yet"); }
void EquipmentSwapSystem::InitBaseEquipment(eGender gender, eClass classId, bool belongToInventoryComponent) { throw std::logic_error("not written yet"); }
eSwapResult EquipmentSwapSystem::SwapEquipment(int32_t id, eEquipmentSlot slot) { throw std::logic_error("not written yet"); }
eSwapResult EquipmentSwapSystem::SwapEquipment(std::shared_ptr<Equipment> piece, eEquipmentSlot slot) { throw std::logic_error("not written yet"); }
eSwapResult EquipmentSwapSystem::SwapHair(int32_t id) { throw std::logic_error("not written yet"); }
eSwapResult EquipmentSwapSystem::SwapHair(std::shared_ptr<Equipment> newHair) { throw std::logic_error("not written yet"); }
void EquipmentSwapSystem::SetSkin(int32_t id) { throw std::logic_error("not written yet"); }
void EquipmentSwapSystem::SetSkin(DyeModel* dye) { throw std::logic_error("not written yet"); }
void EquipmentSwapSystem::SetHairDye(int32_t id) { throw std::logic_error("not written yet"); }
void EquipmentSwapSystem::SetHairDye(DyeModel* dye) { throw std::logic_error("not written yet"); }
void EquipmentSwapSystem::SetArmorDye(int32_t id) { throw std::logic_error("not written yet"); }
void EquipmentSwapSystem::SetArmorDye(DyeModel* dye) { throw std::logic_error("not written yet"); }
std::shared_ptr<Equipment> EquipmentSwapSystem::GetEquipment(eEquipmentSlot slot) const { throw std::logic_error("not written yet"); }
}
