#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "gamedata/templates/tables/TemplateId.h"

#include <algorithm>
#include <array>

namespace game {

/// Functions and constants that the blacksmith's pages share.
namespace Blacksmith {

inline constexpr int kPositions = 4;
inline constexpr int kSockets = 5;
inline constexpr int32_t kNoPieceChosen = 902081;
inline constexpr std::array<const char*, 5> kSlots{"Head", "Armor", "Weapon", "Brooch", "Medal"};
/// The path at which the selected hero's position is stored, such as "buddyinventory.pos0".
inline constexpr char kSelectedPosition[] = "NewBB.buddyinventory.target";
/// The path at which the piece in that hero's selected slot is stored.
inline constexpr char kSelectedPiece[] = "{NewBB.buddyinventory.target}.{NewBB.equippos.target}";

/// A flag for each equipment slot of each position.
struct SlotFlags {
    std::array<std::array<bool, kSlots.size()>, kPositions> flags{};

    bool Any(int position) const { return std::ranges::any_of(flags.at(position), std::identity()); }
    bool Any() const { return flags != SlotFlags().flags; }
};

struct WornPiece {
    int position = 0;
    std::string slot;
    /// The piece's path in the player's data.
    std::string path;
};

/// The equipment of all heroes in the team.
std::vector<WornPiece> GetWornPieces();
/// The slot's index in kSlots. Logs an error and returns 0 if there is no such slot.
int GetEquipmentIndex(std::string_view slot);
bool GetMaterialIsEnough(const TemplateId& equipEconomyId);
bool CanUpgrade(const std::string& piece);
/// True if the player has enough gold to enchant, or enough materials to upgrade, any worn piece.
bool GetIsCanStrengthenOrUpgrade();

/// Sets a value in the player's data. The widgets that are bound to it are updated.
void Store(const std::string& path, const Value& value);
/// Formats the amounts as "3/5". The first number is red if it is less than the second.
std::string FormatOwned(int32_t owned, int32_t needed);
void OpenStore();
void OfferStore(const std::string& missingItemName);
void OfferDiamonds();
void ShowWarning(const std::string& textId);

}  // namespace Blacksmith

}  // namespace game
