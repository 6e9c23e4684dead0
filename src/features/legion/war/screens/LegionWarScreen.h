#pragma once

#include "features/alliance/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"
#include "features/legion/war/ZVLegionWarManager.h"
#include "features/legion/war/ZVLegionWarTimeLine.h"

namespace game {

/// Base of the legion war's screens, which can also be opened by players without a legion.
class LegionWarScreen : public AllianceScreen {
    DESCRIBE(LegionWarScreen, AllianceScreen)
public:
    void OnCreated() override;

protected:
    bool IsForMembersOnly() const override { return false; }
    static ZVLegionWarManager& War() { return ZVLegionWarManager::Instance(); }
    /// Shows items without their amounts, and hides the remaining slots.
    static void ShowAwards(const std::vector<Ref<UIShowItem>>& slots, std::span<const char* const> itemIds);

    Ref<ZVLegionWarTimeLine> timeLine;
};

}  // namespace game
