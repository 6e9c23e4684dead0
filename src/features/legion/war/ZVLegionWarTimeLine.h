#pragma once

#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"
#include "features/legion/war/LegionWarData.h"

namespace game {

/// Tells from the week's time table which stage is running. It stays with the week in which it was created.
class ZVLegionWarTimeLine : public Component {
    DESCRIBE(ZVLegionWarTimeLine, Component)
public:
    /// The stage at the last tick of any time line.
    static LegionWarTimeLine TimeNow();
    /// Local midnight on Monday, by the server's clock.
    static DateTime GetWeekFirstDayMon();
    /// When the current stage ends and the next begins, in server seconds; 0 after the final.
    int64_t TimeNowBeginTime() const;

    void Tick();

    void OnCreated() override;
    void OnFrame() override;

private:
    DateTime Monday;
    std::vector<int64_t> LegionWarTimeStamps;
    int32_t lastTick = 0;
};

}  // namespace game
