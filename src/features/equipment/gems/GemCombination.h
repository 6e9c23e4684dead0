#pragma once

#include "core/Names.h"

#include <string>
#include <vector>

namespace game {

/// The gems that are to be fed into another one. Each is taken off its stack in the player's data and kept as a copy,
/// until it is returned or the server has used it.
namespace GemCombination {

inline constexpr int kSlots = 6;
inline constexpr char kTarget[] = "blacksmith.combine.target";
inline constexpr char kGems[] = "blacksmith.combine.gemsToCombine";

/// Holds the path of the slot's copy, or nothing.
std::string GetEntry(int slot);
/// Takes one gem from the stack at a path. What the slot held goes back first.
void Put(int slot, const std::string& stack);
/// Gives the path of the stack that the gem went back to; empty if the slot was empty.
std::string Return(int slot);
void ReturnAll();
/// Empties the slots without returning anything.
void Discard();

/// 0, with an error, without a target.
int32_t GetTargetGemLevel();
/// Both tell the player what is wrong.
bool CheckTargetLevel();
bool CheckChosenLevels();
/// Fills the slots anew with the least valuable gems of the target's type and at most its level.
void FindSix();

}  // namespace GemCombination

}  // namespace game
