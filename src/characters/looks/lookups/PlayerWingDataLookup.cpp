/*
 * Keeps a player's wings in step with the model id at the bound path. SetUserId binds the path for
 * the user and scene, and OnLookupUpdate loads or removes the partition named by wingName. Set
 * SceneType before the user id, since the path depends on both. Install bypasses the data and
 * shows a given model directly.
 */
#include "characters/looks/lookups/PlayerWingDataLookup.h"

#include "characters/looks/AvatarComponent.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"

namespace game {

DESCRIBE_MEMBERS(PlayerWingDataLookup, wingName, SceneType)

std::string PlayerWingDataLookup::GetDataId() const {
    if (SceneType.empty()) return "buddyinventory.pos0.wing.modelId";
    return PlayerLooks::GetScenePath(SceneType, userid, "wing.modelId");
}

void PlayerWingDataLookup::SetUserId(int64_t value) {
    userid = value;
    const std::string path = GetDataId();
    const std::string oldPath = std::exchange(boundPath, path);
    const Value modelId = GetLookupData<Value>(path);
    // A pooled body must keep neither its last user's wings nor those that this user has taken off since.
    if (!oldPath.empty() && (oldPath != path || modelId.IsNone())) Remove();
    if (oldPath != path) UnregisterDataID(oldPath);
    // If the path is still bound, the value is replayed to show the wings again.
    if (IsDataIDRegistered(path)) OnLookupUpdate(path, modelId);
    else RegisterDataID(path);
}

void PlayerWingDataLookup::ForgetUser() {
    userid = 0;
    // Clearing the path makes the next SetUserId bind again, even for the same user.
    UnregisterDataID(std::exchange(boundPath, ""));
    Remove();
}

void PlayerWingDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    // A missing value changes nothing, unlike an id of 0 or text that isn't a number, which takes
    // the wings off below.
    if (dataID.empty() || value.IsNone()) return;
    const int modelId = ParseInt32(value.ToText()).value_or(0);
    if (modelId < 1) return Remove();
    const auto info = EconemyTemplateManager::Instance().GetWingModelInfo(modelId);
    // An unknown id leaves the present wings on.
    if (!info) return QZ::Debug::LogError("wingModelInfo cannot find modelId={0}", modelId);
    UpdateModel(info->Model);
}

void PlayerWingDataLookup::UpdateModel(const std::string& modelName) {
    if (auto* avatar = GetSceneObject().Get<AvatarComponent>()) avatar->LoadEquipment(wingName, modelName);
    PlayerLooks::RequestHideColor(GetSceneObject(), userid);
}

void PlayerWingDataLookup::Remove() {
    if (auto* avatar = GetSceneObject().Get<AvatarComponent>()) avatar->RemovePartition(wingName);
}

void PlayerWingDataLookup::Install(const std::string& modelName) {
    Remove();
    if (auto* avatar = GetSceneObject().Get<AvatarComponent>()) avatar->LoadEquipment(wingName, modelName);
}

}  // namespace game
