/*
 * Starts the current step of the forced guide on objects that a screen lists by step id. While the
 * component is enabled, its list is also registered with the GuideManager, which can then trigger
 * those steps itself. Excute looks the step up in the map that OnCreated builds from the list, and
 * leaves the start to a task at the end of the frame.
 */
#include "features/guide/GuideController.h"

#include "combat/tree/GuidedBattle.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "features/guide/GuideManager.h"

namespace game {

DESCRIBE_MEMBERS(GuideMap, guid_id, guid_obj)
DESCRIBE_MEMBERS(GuideController, m_GuideList)

void GuideController::OnCreated() {
    for (const GuideMap& pair : m_GuideList) {
        if (!m_GuideMap.emplace(pair.guid_id, pair.guid_obj).second)
            QZ::Debug::LogError("Key Multiline for {0}", pair.guid_id);
    }
}

void GuideController::Register() const {
    for (const GuideMap& pair : m_GuideList)
        GuideManager::Instance().RegisterGuidStepObj(pair.guid_id, pair.guid_obj.Get());
}

void GuideController::UnRegister() const {
    for (const GuideMap& pair : m_GuideList) GuideManager::Instance().UnRegisterGuidStepObj(pair.guid_id);
}

/// With a parameter "wave,turn", a step only starts in that turn of a battle.
static bool IsDue(const GuideStepData& row) {
    // For "2,3", the defender wave must be 2 and the turn 3. Fewer than two parts mean no limit,
    // and without a battle such a step isn't due.
    const auto parts = Split(row.parameter, ',');
    if (parts.size() < 2) return true;
    const GuidedBattle* battle = GuidedBattle::Current().Get();
    return battle && ParseInt32(parts[0]) == battle->GetDefenderWave() && ParseInt32(parts[1]) == battle->GetTurn();
}

bool GuideController::Excute(const Delegate<void()>& onFinish) {
    const GuideManager& guide = GuideManager::Instance();
    if (!guide.GuideState() || !m_GuideMap.contains(ToText(guide.StepCurrentId()))) return false;
    const GuideRow row = guide.GetStep(guide.StepCurrentId());
    if (row && !IsDue(*row)) return false;
    StartTask(ExcuteAtEndOfFrame(onFinish));
    return true;
}

Task GuideController::ExcuteAtEndOfFrame(Delegate<void()> onFinish) {
    co_await EndOfFrame();
    GuideManager& guide = GuideManager::Instance();
    // Looked up again, because the current step may have changed since Excute checked it.
    const auto found = m_GuideMap.find(ToText(guide.StepCurrentId()));
    if (found != m_GuideMap.end()) guide.ExcuteCurrentStep(found->second.Get(), onFinish);
}

}  // namespace game
