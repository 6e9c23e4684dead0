/*
 * Runs a step of the open guide by putting a click effect on the target and ending with the
 * target's button, event trigger or toggle. The effect is found again by its name below the
 * target, both to reuse it and to remove it at the end.
 */
#include "features/guide/steps/OpenGuideStep.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Panel.h"
#include "features/guide/MengBanController.h"
#include "features/guide/OpenGuideManager.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

namespace game {

DESCRIBE_MEMBERS(OpenGuideStep)
DESCRIBE_MEMBERS(OpenGuidePanelClipStep)
DESCRIBE_MEMBERS(OpenGuideConversationStep)
DESCRIBE_MEMBERS(OpenGuideStepHelper)

static constexpr char kFxName[] = "GuidFx";

void OpenGuideStep::ExcuteReal(const GuideStepData&) {
    if (!m_StepObj) return;
    AddFx();
    // Only the first component found gets the callback, so one press can't finish the step through
    // two of them.
    if (FinishOnClick() || FinishOnPress()) return;
    FinishOnToggle();
}

void OpenGuideStep::AddFx() {
    if (SceneObject* present = m_StepObj->FindPath(kFxName)) return present->SetActive(true);

    SceneObject& fx = Clone(GetFxTemplate(), m_StepObj.Get());
    if (auto* particles = fx.Get<ParticleSystemUIComponent>()) {
        Panel* named = m_Panel ? m_Panel->Get<Panel>() : nullptr;
        particles->panel = named ? named : m_StepObj->GetInParents<Panel>();
    }
    // FindPath in AddFx and FinishReal depends on this name.
    fx.SetName(kFxName);
    fx.SetLocalPosition(Vec3(0));
    fx.SetActive(true);
    OpenGuideManager::Instance().AddFx(fx, *this);
}

void OpenGuideStep::FinishReal() {
    // Comes before the early return, so the callbacks go even if there is no effect.
    RemoveDelegate();
    SceneObject* fx = m_StepObj ? m_StepObj->FindPath(kFxName) : nullptr;
    if (!fx) return;
    fx->SetActive(false);
    Destroy(fx);
}

void OpenGuideStep::ReportFinish() {
    OpenGuideManager::Instance().FinishStep();
}

const SceneObject& OpenGuideStep::GetFxTemplate() const {
    return *MengBanController::Instance().m_GuideClickPrefab;
}

const SceneObject& OpenGuidePanelClipStep::GetFxTemplate() const {
    return *MengBanController::Instance().m_GuideClickClipPrefab;
}

}  // namespace game
