/*
 * Gives another player in the overworld a body, a name label and changeable looks. Init remembers
 * the player's info, recycles a former character and looks up the model of the class;
 * BuildCharacter then assembles the rig from that model and finds the equipment system below it.
 * The setters for equipment, hair and dyes work through that system, so they change nothing until
 * a rig that has one is built.
 */
#include "dungeon/overworld/PlayerProxyController.h"

#include "characters/control/CharacterComponent.h"
#include "characters/data/Catalogs.h"
#include "characters/looks/CharacterVariant.h"
#include "core/runtime/Debug.h"
#include "dungeon/inventory/EquipmentSwapSystem.h"
#include "dungeon/overworld/OverworldPlayerInfo.h"
#include "engine/base/Describe.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/development/DebugSystem.h"
#include "ui/framework/richtext/UIObjectText.h"

namespace game {

DESCRIBE_MEMBERS(PlayerProxyController)

constexpr std::string_view kSystem = "PlayerProxyController";

void PlayerProxyController::Init(const OverworldPlayerInfo& info) {
    playerInfo = &info;
    // An existing rig means that Init has run before. It is recycled before the new model is
    // looked up, so a player whose class turns out to be unknown doesn't keep the old body.
    if (SkinnedRigPrefab()) RecycleCharacter();
    DebugSystem::Log(Format("Setting model to {0}_{1}", info.Class(), info.Gender()), kSystem);
    // The class comes from the other player, whose game may be a newer one.
    _characterModel = CharacterCatalog::Instance().GetModel(ToText(info.Class()));
    if (!_characterModel) {
        return QZ::Debug::LogWarning("Player {0} has the unknown class {1} and stays without a body", info.Id().Value(),
                                     info.Class());
    }
    Guarded("building a player of the overworld", [&] { BuildCharacter(info); });
}

void PlayerProxyController::BuildCharacter(const OverworldPlayerInfo& info) {
    _characterModel->PreloadWithGender(info.Gender());
    const std::string templateName = _characterModel->PrefabNameFromGender(info.Gender());
    SceneObject* body = ObjectManager::GetNext(templateName, GetSceneObject().GetPosition());
    // The order matters: the variant creates the character, the rig is taken from the variant, and
    // OnSpawn and the search for the equipment system both need the rig.
    CharacterVariant& variant = AdoptVariant(body, templateName);
    variant.InstantiateCharacter();
    SceneObject& rig = AdoptRig(variant, templateName);
    _characterComponent->OnSpawn(*_characterModel, rig, -1, false);

    _equipmentSwapSystem = rig.GetBelow<EquipmentSwapSystem>();
    if (_equipmentSwapSystem) _equipmentSwapSystem->InitBaseEquipment(info.Gender(), info.Class(), false);
    ShowName(info.Name());
}

void PlayerProxyController::ShowName(const std::string& name) {
    // The label is fetched once and reused when Init runs again; only its text and colour are then
    // set anew.
    if (!_playerText) {
        _playerText = ObjectManager::GetNext("UI/GlobalUI_Elements/UI_ObjectText");
        if (!_playerText) return;
        _playerText->SetParent(&GetSceneObject());
    }
    if (auto* text = _playerText->Get<UIObjectText>()) text->Init(SymbolText::Escape(name), Colour::white);
}

// Changes only the text of a label that ShowName has already made. Before that, the new name is
// dropped.
void PlayerProxyController::SetName(const std::string& name) {
    auto* text = _playerText ? _playerText->Get<UIObjectText>() : nullptr;
    if (text) text->SetText(SymbolText::Escape(name));
}

// A failed swap is only logged, so the caller doesn't learn of it.
void PlayerProxyController::SetEquipment(int32_t id, eEquipmentSlot slot) {
    if (!_equipmentSwapSystem) return DebugSystem::Log("EquipmentSwapSystem is invalid", kSystem);
    const eSwapResult result = _equipmentSwapSystem->SwapEquipment(id, slot);
    if (result != eSwapResult::Success)
        DebugSystem::Log(Format("Failed to set Equipment ({0}) in slot {1}: {2}", id, slot, result), kSystem);
}

void PlayerProxyController::SetHair(int32_t id) {
    if (!_equipmentSwapSystem) return DebugSystem::Log("EquipmentSwapSystem is invalid", kSystem);
    const eSwapResult result = _equipmentSwapSystem->SwapHair(id);
    if (result != eSwapResult::Success) DebugSystem::Log(Format("Failed to set Hair ({0}): {1}", id, result), kSystem);
}

// Unlike SetEquipment and SetHair, the dye setters ignore a missing equipment system without
// logging it.
void PlayerProxyController::SetSkinDye(int32_t id) {
    if (_equipmentSwapSystem) _equipmentSwapSystem->SetSkin(id);
}

void PlayerProxyController::SetHairDye(int32_t id) {
    if (_equipmentSwapSystem) _equipmentSwapSystem->SetHairDye(id);
}

void PlayerProxyController::SetArmorDye(int32_t id) {
    if (_equipmentSwapSystem) _equipmentSwapSystem->SetArmorDye(id);
}

}  // namespace game
