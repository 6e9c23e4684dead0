#pragma clang diagnostic ignored "-Wunused-parameter"
#include "dungeon/inventory/Equipment.h"

namespace game {
std::shared_ptr<Equipment> Equipment::CreateEquipment(SceneObject& parent, std::shared_ptr<ItemInstance> item, eGender gender) { throw std::logic_error("not written yet"); }
std::shared_ptr<Equipment> Equipment::CreateEquipment(SceneObject& parent, EquipmentModel& model, eGender gender) { throw std::logic_error("not written yet"); }
std::shared_ptr<Equipment> Equipment::CreateWeapon(SceneObject& parent, EquipmentModel& model) { throw std::logic_error("not written yet"); }
std::shared_ptr<Equipment> Equipment::CreateArmor(SceneObject& parent, EquipmentModel& model, eGender gender) { throw std::logic_error("not written yet"); }
std::shared_ptr<Equipment> Equipment::CreateArmor(SceneObject& parent, std::string_view modelName, eGender gender) { throw std::logic_error("not written yet"); }
std::string Equipment::IconName() const { throw std::logic_error("not written yet"); }
Equipment::eSlot Equipment::Slot() const { throw std::logic_error("not written yet"); }
eClass Equipment::Class() const { throw std::logic_error("not written yet"); }
bool Equipment::IsHair() const { throw std::logic_error("not written yet"); }
void Equipment::SetCurrentSkin(DyeModel* dye) { throw std::logic_error("not written yet"); }
void Equipment::SetCurrentPrimary(DyeModel* dye) { throw std::logic_error("not written yet"); }
bool Equipment::AssignBones(SceneObject* root) { throw std::logic_error("not written yet"); }
void Equipment::Attach(SceneObject* parent, SceneObject* rightHand, SceneObject* leftHand, bool isVisible) { throw std::logic_error("not written yet"); }
std::vector<SceneObject*> Equipment::GetGameObjects() const { throw std::logic_error("not written yet"); }
void Equipment::SetGameObjectLayer(int layer) { throw std::logic_error("not written yet"); }
std::vector<StatModifier> Equipment::GetCombinedModifiers() const { throw std::logic_error("not written yet"); }
void Equipment::ApplyBonuses(SceneObject& player) { throw std::logic_error("not written yet"); }
void Equipment::RemoveBonuses(SceneObject& player) { throw std::logic_error("not written yet"); }
void Equipment::Destroy() { throw std::logic_error("not written yet"); }
std::string Equipment::ToString() const { throw std::logic_error("not written yet"); }
}
namespace game {
Equipment::Equipment(SceneObject& parent, EquipmentModel&, eGender gender) : parent(&parent), gender(gender) {}
Equipment::~Equipment() = default;
}
