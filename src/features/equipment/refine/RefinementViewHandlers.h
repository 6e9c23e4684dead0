#pragma once

#include "engine/scene/SceneObject.h"
#include "features/equipment/upgrade/UIUpgradeController.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

/// Keeps the list of locked indexes, at its second path, in step with the lock flags at its first.
class RefinementViewLocksDataHandler : public DataLookup {
    DESCRIBE(RefinementViewLocksDataHandler, DataLookup)
public:
    static List MakeUnlocked() { return {false, false, false, false, false}; }
    /// One for each line; shown while the line is locked.
    std::vector<Ref<SceneObject>> marks;

    void OnLockClick(int index);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
};

/// Shows the cost of the locks. Its paths: the total, the cost of one lock, then a flag for each lock.
class RefinementViewLocksCostDataLookup : public UILabelDataLookup {
    DESCRIBE(RefinementViewLocksCostDataLookup, UILabelDataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Counts the selected crystals. Its paths: the piece, the crystal's economy id, the inventory, the result.
class RefinementViewSelectedCrystalsBalanceHandler : public DataLookup {
    DESCRIBE(RefinementViewSelectedCrystalsBalanceHandler, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

class RefinementViewRefineButtonHandler : public UpradeViewUpgradeButtonHandler {
    DESCRIBE(RefinementViewRefineButtonHandler, UpradeViewUpgradeButtonHandler)
};

}  // namespace game
