/*
 * Goes through a list of activities, shows the message of each one that is open, and then sleeps.
 * The first round runs as soon as the component is enabled, without waiting for m_Delta.
 */
#include "features/activities/UIActivityScrollTipMessage.h"

#include "engine/base/Describe.h"
#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/data/AllianceBattleConfig.h"
#include "features/common/ActivityUtil.h"
#include "gamedata/Messages.h"

namespace game {

DESCRIBE_MEMBERS(ActivityTipEntry, id, messageid)
DESCRIBE_MEMBERS(UIActivityScrollTipMessage, m_Delta, m_Activitys)

static bool IsOpen(int32_t activityId) {
    constexpr int32_t kAllianceBattle = 9004;
    // This activity's times come from the battle's own configuration, not from the schedule.
    if (activityId == kAllianceBattle) return AllianceRaceBattle::Instance().BattleConfig->GetIsAtEnterFieldTime();
    return ActivityUtil::IsTimeOk(activityId);
}

// The loop has no end of its own; StopTasks in OnDisabled ends it.
Task UIActivityScrollTipMessage::Announce() {
    while (true) {
        for (const ActivityTipEntry& entry : m_Activitys) {
            if (IsOpen(entry.id)) ShowMessage(entry.messageid);
        }
        co_await Seconds(m_Delta);
    }
}

}  // namespace game
