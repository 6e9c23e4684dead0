#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

struct ActivityTipEntry {
    DESCRIBE_RECORD(ActivityTipEntry)
    /// The activity's id.
    int32_t id = 0;
    int32_t messageid = 0;
};

/// While enabled, regularly announces the activities that are open.
class UIActivityScrollTipMessage : public Component {
    DESCRIBE(UIActivityScrollTipMessage, Component)
public:
    /// Seconds between the announcements.
    float m_Delta = 300;
    std::vector<ActivityTipEntry> m_Activitys;

    void OnEnabled() override { StartTask(Announce()); }
    void OnDisabled() override { StopTasks(); }

private:
    Task Announce();
};

}  // namespace game
