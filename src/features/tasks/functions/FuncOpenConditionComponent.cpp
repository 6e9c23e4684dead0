/*
 * Locks or opens a function's button by comparing two levels. A level change, the start and each
 * later enabling lead to OnLevelChange, which finds the needed level by m_FuncId and passes it on
 * to DoCondition. DoCondition sets everything anew from the two numbers, so it can be repeated
 * freely.
 */
#include "features/tasks/functions/FuncOpenConditionComponent.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/BasicSprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "platform/rewards/LevelRewardsManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FuncOpenConditionComponent, m_FuncId, m_Sprite, m_Label, m_OpenConditionObj, m_OpenTipLabel,
                 m_GrayColor, m_NormalColor, OnLocalize)

void FuncOpenConditionComponent::OnCreated() {
    const auto onChange = [this](const Lumox::LevelRewardsStatus& status) { OnLevelChange(status.Level); };
    Lumox::LevelRewardsManager::Instance().OnLevelChange.Add(this, onChange);
}

void FuncOpenConditionComponent::OnEnabled() {
    // The language may have changed while the menu was hidden.
    if (hasStarted) OnLocalize();
}

void FuncOpenConditionComponent::OnStarted() {
    // Until this is set, OnEnabled does nothing, as the first refresh is made here.
    hasStarted = true;
    OnLocalize();
}

void FuncOpenConditionComponent::OnLocalize() {
    // Takes the level afresh and runs the whole update, which also rebuilds the translated tip.
    OnLevelChange(BalanceResourceUtil::GetUserLevel());
}

void FuncOpenConditionComponent::OnLevelChange(int32_t playerLevel) {
    const auto function = FuncTemplateManager::Instance().GetFunc(m_FuncId);
    // Without a template, the button keeps its last look.
    if (!function) return Debug::LogWarning("Can Not Find Func={0}", m_FuncId);
    DoCondition(function->NeedLevel(), playerLevel);
}

void FuncOpenConditionComponent::DoCondition(int32_t neededLevel, int32_t playerLevel) {
    // Reaching the level is enough: if 10 is needed, level 9 is locked and level 10 is open.
    const bool isLocked = playerLevel < neededLevel;
    m_OpenConditionObj->SetActive(isLocked);
    if (m_Label) m_Label->GetSceneObject().SetActive(!isLocked);
    if (isLocked) m_OpenTipLabel->SetText(ToText(neededLevel) + Localizer::GetString("ID_LEVEL_OPEN"));

    const Colour colour = isLocked ? m_GrayColor : m_NormalColor;
    if (auto* button = m_Sprite->GetSceneObject().GetInParents<Button>()) {
        button->SetEnabled(!isLocked);
        button->SetDefaultColour(colour);
    }
    for (BasicSprite* sprite : m_Sprite->GetSceneObject().GetAllBelow<BasicSprite>(Search::All))
        sprite->SetColour(colour);
}

}  // namespace game
