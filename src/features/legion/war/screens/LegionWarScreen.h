#pragma once

#include "features/alliance/screens/AllianceScreen.h"
#include "features/common/items/UIShowItem.h"
#include "features/legion/war/ZVLegionWarManager.h"
#include "features/legion/war/ZVLegionWarTimeLine.h"

namespace game {

/// Base of the legion war's screens, which players without a legion may look at, too.
class LegionWarScreen : public AllianceScreen {
    DESCRIBE(LegionWarScreen, AllianceScreen)
public:
    void OnCreated() override;

protected:
    bool IsForMembersOnly() const override { return false; }
    static ZVLegionWarManager& War() { return ZVLegionWarManager::Instance(); }
    /// Shows items of the bag without amounts, and hides the spare slots.
    static void ShowAwards(const std::vector<Ref<UIShowItem>>& slots, std::span<const char* const> itemIds);

    Ref<ZVLegionWarTimeLine> timeLine;
};

}  // namespace game
