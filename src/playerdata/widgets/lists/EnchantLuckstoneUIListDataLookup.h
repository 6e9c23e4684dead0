#pragma once

#include "playerdata/widgets/lists/UICarouselDataLookup.h"

namespace game {

/// The luckstones of the enchanting screen, a slot for each level, whether the player has any or not.
class EnchantLuckstoneUIListDataLookup : public UICarouselDataLookup {
    DESCRIBE(EnchantLuckstoneUIListDataLookup, UICarouselDataLookup)
public:
    int MaxLevel = 0;
    /// What the items' ids begin with; the level follows.
    std::string LuckstoneEconomyId;

    void OnStarted() override;

private:
    Table MakeLevel(int level, const Table& inventory, const List& luckstones) const;
    int FindFirstOwnedLevel() const;
};

}  // namespace game
