#pragma once

#include "playerdata/widgets/lists/UICarouselDataLookup.h"

namespace game {

/// The luckstones of the enchanting screen: one slot for each level, even if the player has none of that level. No
/// screen has it yet. The page for luckstones has a carousel of its own, which writes "enchant.luckstoneTypes" with
/// other ids: both must never be on one screen.
class EnchantLuckstoneUIListDataLookup : public UICarouselDataLookup {
    DESCRIBE(EnchantLuckstoneUIListDataLookup, UICarouselDataLookup)
public:
    int MaxLevel = 0;
    /// The items' ids without the level at their end.
    std::string LuckstoneEconomyId;

    void OnStarted() override;

private:
    Table MakeLevel(int level, const Table& inventory, const List& luckstones) const;
    int FindFirstOwnedLevel() const;
};

}  // namespace game
