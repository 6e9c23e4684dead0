#pragma once

#include "core/Names.h"

#include <string>
#include <vector>

namespace game {

/// The gems that will be used up to improve another gem. Each is removed from its stack in the player's data and stored
/// as a copy, until it is returned or the server has used it.
namespace GemCombination {

inline constexpr int kSlots = 6;
inline constexpr char kTarget[] = "blacksmith.combine.target";
inline constexpr char kGems[] = "blacksmith.combine.gemsToCombine";

/// The path at which the path of the slot's gem is stored.
std::string GetEntry(int slot);
/// Moves one gem from the stack at this path to the slot. If the slot already has a gem, that is returned first.
void Put(int slot, const std::string& stack);
/// Returns the slot's gem to its stack. The result is the stack's path; empty if the slot was empty.
std::string Return(int slot);
void ReturnAll();
/// Clears the slots without returning the gems.
void Discard();

/// Logs an error and returns 0 if there is no target.
int32_t GetTargetGemLevel();
/// If the check fails, both show a message and return false.
bool CheckTargetLevel();
bool CheckChosenLevels();
/// Replaces the slots' gems by up to six gems of the target's type, whose level isn't higher than the target's. Gems
/// with low quality are used first.
void FindSix();

}  // namespace GemCombination

}  // namespace game
