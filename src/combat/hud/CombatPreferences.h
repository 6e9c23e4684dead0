#pragma once

#include <cstddef>
#include <optional>

/// What the player has chosen for battles. It is kept on the device, for each account.
namespace game::CombatPreferences {

// Both log an error and return an empty result if the stored value is invalid.
std::optional<bool> LoadSpeedMode();
std::optional<bool> LoadAutoMode();
void SaveSpeedMode(bool speedMode);
void SaveAutoMode(bool autoMode);

/// True if auto mode uses the special skill of the fighter at this position of the team.
bool UsesSpecialSkill(size_t position);
void SetUsesSpecialSkill(size_t position, bool special);

void Reset();

}  // namespace game::CombatPreferences
