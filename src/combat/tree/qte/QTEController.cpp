/*
 * Shows one quick-time challenge at a time for a chosen skill and passes its outcome to the combat
 * HUD. CheckAndShowQTE finds the object for the slot's skill type, activates it and remembers the
 * slot, which SetQteResult later uses to end the selection. DisableQteTriggers starts a fade and a
 * delayed task, and that task ends in DisableQteActiveObj, which deactivates the element and
 * raises the closing event.
 */
#include "combat/tree/qte/QTEController.h"

#include "combat/events/ShowQtePanelEvent.h"
#include "combat/tree/hud/CombatHudController.h"
#include "combat/tree/qte/QTEElementController.h"
#include "combat/tree/qte/UIFadeOutOnDisable.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(QteTriggerEntry, triggerType, triggerObj)
DESCRIBE_MEMBERS(QTEController, QteTriggerList, QteSuccessPics)

constexpr float kFadeSeconds = 0.35f;

static Global<Ref<QTEController>> instance;

QTEController* QTEController::Instance() {
    if (!*instance) Debug::LogError("QTEController is not awake yet!");
    return instance->Get();
}

void QTEController::OnCreated() {
    *instance = this;
}

void QTEController::OnStarted() {
    isShown = false;
    for (const QteTriggerEntry& entry : QteTriggerList) {
        if (entry.triggerObj) entry.triggerObj->SetActive(false);
    }
}

SceneObject* QTEController::FindElement(int32_t skillIndex) const {
    std::string type;
    // Slot 2, for example, reads "combat.skillBar[2].skillType".
    DataLookupsCache::Instance().SearchDataByID(Format("combat.skillBar[{0}].skillType", skillIndex), type);
    const auto entry = std::ranges::find(QteTriggerList, type, &QteTriggerEntry::triggerType);
    // Testing for an empty type keeps a skill without one from matching an entry whose triggerType
    // was left blank.
    return type.empty() || entry == QteTriggerList.end() ? nullptr : entry->triggerObj.Get();
}

void QTEController::CheckAndShowQTE(int32_t skillIndex) {
    SceneObject* wanted = isAllowed ? FindElement(skillIndex) : nullptr;
    if (!wanted) {
        if (auto* hud = CombatHudController::Instance()) hud->OnSkillSelectionEnd(skillIndex, false);
        return;
    }
    // A task still waiting from the last challenge would otherwise hide the new one. The old
    // challenge is closed before skill changes, because its closing event carries the old slot.
    hiding.Stop();
    DisableQteActiveObj();
    element = wanted;
    skill = skillIndex;
    isShown = true;
    wanted->SetActive(true);
    if (auto* challenge = wanted->Get<QTEElementController>()) challenge->SetTriggerData(skillIndex);
    EventManager::Raise(ShowQtePanelEvent{.IsQtePanelShown = true, .SkillIndex = skillIndex});
}

void QTEController::SetQteResult(bool isSuccess) {
    if (auto* hud = CombatHudController::Instance()) hud->OnSkillSelectionEnd(skill, isSuccess);
}

void QTEController::DisableQteTriggers() {
    // While a fade is under way, further calls must not start it again or put off its end.
    if (!isShown || hiding.IsRunning()) return;
    if (auto* fade = element ? element->GetBelow<UIFadeOutOnDisable>() : nullptr) fade->StartFade();
    hiding = StartTask(HideAfterFade());
}

Task QTEController::HideAfterFade() {
    co_await Seconds(kFadeSeconds);
    DisableQteActiveObj();
}

void QTEController::DisableQteActiveObj() {
    // Taking the flag and clearing it in one step makes a second call harmless: the closing event
    // goes out once for each challenge shown.
    if (!std::exchange(isShown, false)) return;
    if (const Ref shown = std::exchange(element, nullptr)) shown->SetActive(false);
    EventManager::Raise(ShowQtePanelEvent{.IsQtePanelShown = false, .SkillIndex = skill});
}

void QTEController::ShowQteResult(const std::string& message) {
    // Other messages keep the index of the last call, which is 0 at first.
    if (message == "Damage Bonus!") successPicture = 0;
    if (message == "Shield Extended!") successPicture = 1;
    if (successPicture >= QteSuccessPics.size()) return;
    const Ref picture = QteSuccessPics[successPicture];
    if (!picture) return;
    if (auto* widget = picture->GetBelow<Widget>()) widget->SetAlpha(1);
    picture->SetActive(true);
    RestartTweens(*picture);
}

}  // namespace game
