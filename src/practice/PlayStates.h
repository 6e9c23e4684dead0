#pragma once

#include "engine/base/Value.h"

#include <string>

// For handlers that move the player. The server only stores the player's position. Each visit resets the scene.

namespace practice {

using namespace engine;

/// The land in which players are after a login.
inline constexpr char kHomeland[] = "Mainland_Harbour";

/// Reads a scene's session table from answers/sessions/NAME.json and its parts; null if the name is unknown.
Value ReadSession(const std::string& name);
/// Adds the player to a session, with the lead hero's equipment and wings. An empty position means the scene's start.
void AddPlayer(Table session, const Table& player, const std::string& position = "");
/// Returns a result that changes the player's "equip" or "wing" in the present scene.
Table ChangeLooks(const Table& player, const Table& changes);

// These return a complete result with the new play state. Without a position, the player is at the scene's start.

Table EnterLand(const Table& player, const std::string& name, const std::string& position = "");
Table EnterCampaign(const Table& player, const std::string& name, const std::string& position = "");
/// Returns to the player's current campaign, without the enemies that were beaten there.
Table ContinueCampaign(const Table& player, const std::string& position = "");
/// Returns to the land that the player has visited last.
Table ReturnToLand(const Table& player);
/// Lets a client that has just been started go on with the player's challenge; null if there is none.
Value ContinueChallenge(const Table& player);
/// Stores the scene and the request's "pos", so that LeaveCombat can return there.
Table EnterCombat(const Table& player, const Table& request, int64_t combatId);
/// Returns to the scene before the battle, without the beaten enemies.
Table LeaveCombat(const Table& player, bool isWon);

}  // namespace practice
