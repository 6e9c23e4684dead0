#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <string>

/// Helpers for the equipment, fashion and wing components of a player's character.
namespace game::PlayerLooks {

/// The user's model class without "-Variant"; empty when there is none.
std::string GetModelName(const std::string& userid);
/// The path of something that a player wears, in the data of a shared scene: "mainlands.pl.17.equip".
std::string GetScenePath(const std::string& sceneType, int64_t userid, std::string_view field);
/// 0 if no player is logged in.
int64_t GetLocalUserId();
bool IsSlowDevice();
/// Shows the silhouette of the local player's character behind obstacles, unless the device is slow.
void RequestHideColor(SceneObject& character, int64_t userid);

}  // namespace game::PlayerLooks
