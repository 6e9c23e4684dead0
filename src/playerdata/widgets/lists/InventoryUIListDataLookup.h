#pragma once

#include "playerdata/widgets/lists/UIListDataLookup.h"

namespace game {

/// The order of the items in a bag: by their kind, then the best first.
class SortingComparisonHandler {
public:
    /// Below 0 when x comes first.
    static int32_t Comparison(const Table& x, const Table& y);
    /// The place of a kind of items. Unknown ones come last, in the order in which they were first met.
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
    /// The paths of the best gems, a stack's as often as gems are taken from it.
    std::vector<std::string> FindHighLevelGems(int needed) const;

    void OnStarted() override;

private:
    void ReDrawLater();

    /// Of the gems that are being set, how many there are and how many have got their reply.
    int m_MaxInsetNum = 0;
    int m_InsetResponseSuccessNum = 0;
};

}  // namespace game
