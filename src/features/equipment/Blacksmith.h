#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "gamedata/templates/TemplateId.h"

#include <algorithm>
#include <array>

namespace game {

/// What the pages of the blacksmith share.
namespace Blacksmith {

inline constexpr int kPositions = 4;
inline constexpr int kSockets = 5;
inline constexpr int32_t kNoPieceChosen = 902081;
inline constexpr std::array<const char*, 5> kSlots{"Head", "Armor", "Weapon", "Brooch", "Medal"};
/// Holds the path of the selected position, such as "buddyinventory.pos0".
inline constexpr char kSelectedPosition[] = "NewBB.buddyinventory.target";
/// Holds the path of the piece in the selected slot of that position.
inline constexpr char kSelectedPiece[] = "{NewBB.buddyinventory.target}.{NewBB.equippos.target}";

/// A flag for each slot of each position.
struct SlotFlags {
    std::array<std::array<bool, kSlots.size()>, kPositions> flags{};

    bool Any(int position) const { return std::ranges::any_of(flags.at(position), std::identity()); }
    bool Any() const { return flags != SlotFlags().flags; }
};

struct WornPiece {
    int position = 0;
    std::string slot;
    /// Its path in the player's data.
    std::string path;
};

/// What the heroes of the occupied positions wear.
std::vector<WornPiece> GetWornPieces();
/// The place in kSlots; 0, with an error, for any other name.
int GetEquipmentIndex(std::string_view slot);
bool GetMaterialIsEnough(const TemplateId& equipEconomyId);
bool CanUpgrade(const std::string& piece);
/// Whether any worn piece can be enchanted with the player's gold or upgraded with the materials in the bag.
bool GetIsCanStrengthenOrUpgrade();

/// Replaces a value of the player's data, and tells the widgets.
void Store(const std::string& path, const Value& value);
/// "3/5", with the 3 in red when it isn't enough.
std::string FormatOwned(int32_t owned, int32_t needed);
void OpenStore();
void OfferStore(const std::string& missingItemName);
void OfferDiamonds();
/// Shows a message, and goes on if the player answers OK.
void Confirm(int32_t messageId, const Table& arguments, const Delegate<void()>& onConfirmed);
/// The same with a ready text. Without a callback there is only an OK button.
void ShowNotice(const std::string& titleId, const std::string& text, const Delegate<void()>& onConfirmed = {});
void ShowWarning(const std::string& textId);

}  // namespace Blacksmith

}  // namespace game
