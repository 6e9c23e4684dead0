/*
 * Starts the resource battles and keeps two things between requests: the level of the last start
 * and the progress from the last reply. Each new start or reply replaces its value, and both are
 * reset when the player leaves.
 */
#include "features/activities/instances/ZVResourseInstanceManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "service/login/LoginManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVResourseInstanceManager)

void ZVResourseInstanceManager::Initialize(const Lumox::Config&) {
    // Not at each disconnect: the result of a battle that is resumed after a lost connection shows the level's reward.
    const auto forget = [this] {
        m_ActivityLevelTbl = nullptr;
        ZVResourseInstanceTime = 0;
    };
    Lumox::LoginManager::Instance().OnPlayerLeft.Add({this, forget});
}

void ZVResourseInstanceManager::StartBattle(int32_t levelId, eBattleType battleType) {
    m_ActivityLevelTbl = EventTemplateManager::Instance().GetSpecialActivityLevel(levelId);
    Api.StartBattle(levelId, battleType);
}

void ZVResourseInstanceManager::GetResourseInstanceTime(int32_t activityId, const Delegate<void()>& onArrived) {
    const auto onReply = [this, activityId, onArrived](const Value& result) {
        if (!result) return Debug::LogWarning("RecourseInstance Data is null");
        // For activity 7 this reads special_activity.7.progressbar, and gives 0 if the reply has
        // no such number. It is stored before the callback runs, so the callback can already use
        // the new progress.
        ZVResourseInstanceTime = Dot::Integer(Format("special_activity.{0}.progressbar", activityId), result, 0);
        onArrived();
    };
    Api.GetResourseInstanceTime({this, onReply});
}

}  // namespace game
