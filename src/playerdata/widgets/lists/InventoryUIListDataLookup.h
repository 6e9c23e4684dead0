#pragma once

#include "playerdata/widgets/lists/UIListDataLookup.h"

namespace game {

/// The order of the items in a bag: by their kind, then the best first.
class SortingComparisonHandler {
public:
    /// Negative if x comes first.
    static int32_t Comparison(const Table& x, const Table& y);
    /// The position of a kind of items. Unknown kinds come last, in the order in which they first appeared.
    static int32_t GetSystemOrderIndex(const std::string& system);
};

/// The player's bag. On the screen where gems are set into sockets, it also fills or empties all sockets at once.
class InventoryUIListDataLookup : public UIListDataLookup {
    DESCRIBE(InventoryUIListDataLookup, UIListDataLookup)
public:
    void ReDrawList() { DrawList(); }
    void OnAutoInsetClick();
    void OnAutoUninstallClick();
    /// For each reply to a request that sets a gem.
    void OnSocketResponse();

    /// The sockets without a gem.
    int GetEmptySlotNum() const;
    /// The paths of the best gems. The path of a stack is repeated for each gem that is taken from it.
    std::vector<std::string> FindHighLevelGems(int needed) const;

    void OnStarted() override;

private:
    void ReDrawLater();

    /// The number of gems that are being set, and of replies so far.
    int m_MaxInsetNum = 0;
    int m_InsetResponseSuccessNum = 0;
};

}  // namespace game
