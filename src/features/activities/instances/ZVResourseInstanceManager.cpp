#include "features/activities/instances/ZVResourseInstanceManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "gamedata/templates/progress/EventTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVResourseInstanceManager)

void ZVResourseInstanceManager::StartBattle(int32_t levelId, eBattleType battleType) {
    m_ActivityLevelTbl = EventTemplateManager::Instance().GetSpecialActivityLevel(levelId);
    Api.StartBattle(levelId, battleType);
}

void ZVResourseInstanceManager::GetResourseInstanceTime(int32_t activityId, const Delegate<void()>& onArrived) {
    const auto onReply = [this, activityId, onArrived](const Value& result) {
        if (!result) return Debug::LogWarning("RecourseInstance Data is null");
        ZVResourseInstanceTime = Dot::Integer(Format("special_activity.{0}.progressbar", activityId), result, 0);
        onArrived();
    };
    Api.GetResourseInstanceTime({this, onReply});
}

void ZVResourseInstanceManager::Disconnect(bool) {
    State = Lumox::SubSystemState::Disconnected;
    m_ActivityLevelTbl = nullptr;
    ZVResourseInstanceTime = 0;
}

}  // namespace game
