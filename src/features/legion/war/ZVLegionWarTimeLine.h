#pragma once

#include "engine/base/system/DateTime.h"
#include "engine/scene/Component.h"
#include "features/legion/war/LegionWarData.h"

namespace game {

/// Determines the current stage from the week's time table.
class ZVLegionWarTimeLine : public Component {
    DESCRIBE(ZVLegionWarTimeLine, Component)
public:
    /// The current stage, as last updated by any of these components.
    static LegionWarTimeLine TimeNow();
    /// Local midnight on Monday, based on the server's time.
    static DateTime GetWeekFirstDayMon();
    /// The end of the current stage, in server seconds; 0 after the final.
    int64_t TimeNowBeginTime() const;

    void Tick();

    void OnCreated() override { Tick(); }
    void OnFrame() override;

private:
    std::vector<int64_t> LegionWarTimeStamps;
    int32_t lastTick = 0;
};

}  // namespace game
