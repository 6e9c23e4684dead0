#pragma once

#include "playerdata/widgets/lists/UICarouselDataLookup.h"

namespace game {

/// The luckstones of the enchanting screen: one slot for each level, even if the player has none of that level.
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
