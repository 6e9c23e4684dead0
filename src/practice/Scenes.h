#pragma once

#include "engine/base/Value.h"

#include <string>

// For handlers that move the player. The server keeps where the player is; each visit finds a scene as new.

namespace practice {

using namespace engine;

/// The land in which every login begins.
inline constexpr char kHomeland[] = "Mainland_Harbour";

/// The session table of a scene, from answers/sessions/NAME.json and its parts; none for an unknown name.
Value ReadSession(const std::string& name);
/// Adds the player to the session of a scene, in what the lead hero wears. Without a position, that's at its start.
void AddPlayer(Table session, const Table& player, const std::string& position = "");

// Each of these is a whole result, with the new play state. Without a position, the player stands at the scene's start.

Table EnterLand(const Table& player, const std::string& name, const std::string& position = "");
Table EnterCampaign(const Table& player, const std::string& name, const std::string& position = "");
/// The campaign that the player is in, without the enemies that were beaten there.
Table ContinueCampaign(const Table& player, const std::string& position = "");
/// The land that the player was last in.
Table ReturnToLand(const Table& player);
/// Remembers the scene and the request's "pos" to come back to.
Table EnterCombat(const Table& player, const Table& request, int64_t combatId);
/// The scene that the battle was entered from, without the enemies that were beaten.
Table LeaveCombat(const Table& player, bool isWon);

}  // namespace practice
