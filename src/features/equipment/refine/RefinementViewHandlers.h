#pragma once

#include "engine/scene/SceneObject.h"
#include "features/equipment/upgrade/UIUpgradeController.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"

namespace game {

/// Its first data path is that of the lock flags. Updates the list of locked indexes at its second data path.
class RefinementViewLocksDataHandler : public DataLookup {
    DESCRIBE(RefinementViewLocksDataHandler, DataLookup)
public:
    static List MakeUnlocked() { return {false, false, false, false, false}; }
    /// One object per attribute line, shown if the line is locked.
    std::vector<Ref<SceneObject>> marks;

    void OnLockClick(int index);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
};

/// Calculates and shows the cost of the locks. Its data paths are the total cost, the cost of one lock, and the flags
/// of the locks. No screen has it yet.
class RefinementViewLocksCostDataLookup : public UILabelDataLookup {
    DESCRIBE(RefinementViewLocksCostDataLookup, UILabelDataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Counts the selected crystals. Its data paths are the piece, the crystal's economy id, the inventory, and the result.
/// No screen has it yet.
class RefinementViewSelectedCrystalsBalanceHandler : public DataLookup {
    DESCRIBE(RefinementViewSelectedCrystalsBalanceHandler, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// No screen has it yet.
class RefinementViewRefineButtonHandler : public UpradeViewUpgradeButtonHandler {
    DESCRIBE(RefinementViewRefineButtonHandler, UpradeViewUpgradeButtonHandler)
};

}  // namespace game
