/*
 * Dresses a player's character from either the local inventory or the data of a shared scene, and
 * runs its lobby idles. SetUserId binds the path for the user and scene, and OnLookupUpdate turns
 * changed entries into economy ids, which UpdateEquipment resolves to assets for the user's model
 * class. While the fashion component on the same object claims the character, updates are ignored.
 * That component calls SetUserId again to bring the equipment back.
 */
#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"

#include "characters/looks/EconomyConstants.h"
#include "characters/looks/lookups/PlayerFashionDataLookUp.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "characters/moves/Move.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/base/text/Text.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(PlayerEquipmentDataLookup, SceneType)

std::string PlayerEquipmentDataLookup::GetDataId() const {
    return SceneType.empty() ? "buddyinventory.pos0.equippedItems"
                             : PlayerLooks::GetScenePath(SceneType, userid, "equip");
}

void PlayerEquipmentDataLookup::SetUserId(int64_t value) {
    userid = value;
    const std::string path = GetDataId();
    const std::string oldPath = std::exchange(boundPath, path);
    std::map<std::string, std::string> wornBefore;
    if (oldPath != path || FirstOnLoad) {
        UnregisterDataID(oldPath);
        OnEnabled();
        // Emptying the map makes the slots that the new data fills stand out from those that only
        // the previous look had.
        wornBefore = std::exchange(preEquipmentDic, {});
    }
    // A path that is still bound is replayed from the present data, so calling this again for the
    // same user also refreshes the look.
    if (IsDataIDRegistered(path)) OnLookupUpdate(path, GetLookupData<Value>(path));
    else RegisterDataID(path);
    // The slots that are empty now still have to be emptied when the costume is taken off.
    if (IsInCostume()) return preEquipmentDic.merge(wornBefore);
    // A pooled body must not keep what it wore before in slots that are empty now.
    for (const auto& [slot, id] : wornBefore) {
        // If Head and Weapon were worn and the new data fills only Weapon, Head gets its default.
        // No sound plays, because the slot has no recorded id by now.
        if (!preEquipmentDic.contains(slot)) UpdateEquipment(slot, "");
    }
}

void PlayerEquipmentDataLookup::ForgetUser() {
    userid = 0;
    // Clearing the path makes the next SetUserId start afresh, even for the same user.
    // preEquipmentDic is kept, since it tells that call what the body still wears.
    UnregisterDataID(std::exchange(boundPath, ""));
}

bool PlayerEquipmentDataLookup::IsInCostume() const {
    const auto* fashion = GetSceneObject().Get<PlayerFashionDataLookUp>();
    // Also true after enabling while the fashion component still waits for its data, so that
    // equipment isn't loaded just to be replaced.
    return fashion && fashion->IsLoadFashion();
}

void PlayerEquipmentDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    const Table* items = value.As<Table>();
    // Leaving before the snapshot matters in a costume: the skipped changes still count as changes
    // later.
    if (dataID.empty() || !HasStarted() || !items || IsInCostume()) return;

    for (const auto& [key, item] : *items) {
        if (!HasChanged(key, item)) continue;
        // Local data gives the path of an inventory item, so the economy id is looked up there. A
        // shared scene gives the economy id itself, but under short slot keys. Either way,
        // ShowSlot receives a slot name and an economy id.
        if (SceneType.empty()) ShowSlot(key, GetLookupData<Value>(item.ToText() + ".economy_id").ToText());
        else ShowSlot(EconomyConstants::AbToEquipmentType(key), item.ToText());
    }
    TakeSnapshot(*items);
}

void PlayerEquipmentDataLookup::UpdateEquipment(const std::string& equipmentType, const std::string& ecomomy_id) {
    const std::string user = ToText(userid);
    const std::string modelKey = GetModeAtributeName(user);
    std::string asset;
    if (!ecomomy_id.empty() && !modelKey.empty())
        asset = EconemyTemplateManager::GetPartitionName(modelKey, ecomomy_id);
    // Covers an empty slot, a user without a model class and an item for which no partition name
    // was found.
    if (asset.empty()) asset = GetDefaultAsset(equipmentType);
    LoadSlot(equipmentType, ecomomy_id, asset);
    PlayerLooks::RequestHideColor(GetSceneObject(), userid);
}

std::string PlayerEquipmentDataLookup::GetDefaultAsset(const std::string& slot) const {
    const auto own = std::ranges::find(DefaultParts, slot, &PartitionInfo::Name);
    // For the model "Lieyan" and the slot Head, the fallback is "Lieyan_Model_Head".
    return own != DefaultParts.end() ? own->AssetName : GetDefaltEquipAssetName(ToText(userid), slot);
}

std::string PlayerEquipmentDataLookup::GetDefaltEquipAssetName(const std::string& userid,
                                                               const std::string& equipmentType) {
    const std::string model = PlayerLooks::GetModelName(userid);
    if (!model.empty()) return model + "_Model_" + equipmentType;
    QZ::Debug::LogError("Can not Find equipe model for {0} equip {1}", userid, equipmentType);
    return "Dodurer_Model_" + equipmentType;
}

std::string PlayerEquipmentDataLookup::GetModeAtributeName(const std::string& userid) {
    const std::string model = PlayerLooks::GetModelName(userid);
    if (model.empty()) return "";
    for (const char* race : {"Lieyan", "Yuanhao", "Linglong", "Huanggang"}) {
        if (model == race) return "model_" + ToLower(model);
    }
    // Any other model class uses this column. Only a user without one gets an empty name, which
    // makes UpdateEquipment take the default part.
    return "model_dodurer";
}

void PlayerEquipmentDataLookup::TransitionToMove(MoveEditor::Move* theMove) {
    if (theMove) PlayLobbyMove(*theMove, "Base Layer.LobbyIdle.");
}

void PlayerEquipmentDataLookup::StartIdleCycle(MoveController& moves) {
    MoveEditor::Move* mainIdle = moves.GetMoveByState(CombatantMoveState::kLobby);
    // The flag stays set, so OnFrame tries again until the move is available.
    if (!mainIdle) return;
    needToTransitionToIdle = false;
    TransitionToMove(mainIdle);
    // PlayLobbyMove has just stored this state, so it can be read only after the transition.
    // OnFrame needs it to recognise the main idle.
    kLobbyIdleHash = moves.m_lobby_hash;
    DrawIdleTime();
}

void PlayerEquipmentDataLookup::PlayNextIdle(MoveController& moves, bool isInMainIdle) {
    if (!isInMainIdle) return TransitionToMove(moves.GetMoveByState(CombatantMoveState::kLobby));
    const auto idles = moves.GetMovesByState(CombatantMoveState::kLobby);
    // Entry 0 is never drawn. With fewer than two moves nothing is played, and the main idle goes
    // on.
    if (idles.size() > 1) TransitionToMove(idles[GetRandom().Range(1, static_cast<int>(idles.size()))]);
}

void PlayerEquipmentDataLookup::ForceTransitionToAlternateIdle() {
    MoveController* moves = moveController();
    // Compares the state that was last requested, so a second call does nothing once an alternate
    // idle has begun.
    if (moves && moves->m_lobby_hash == kLobbyIdleHash) PlayNextIdle(*moves, true);
}

}  // namespace game
