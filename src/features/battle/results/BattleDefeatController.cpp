/*
 * Plays the defeat effect and shows the buttons in quick campaign battles alone. It all happens
 * once, whenever the panel is enabled.
 */
#include "features/battle/results/BattleDefeatController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/guide/GuideManager.h"
#include "scenes/SceneLogic.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BattleDefeatController, m_Buttons, m_ReviveBtn, m_EnchantBtn, m_PromoteBtn, m_ReviveCostLabel,
                 DefeatFX)

void BattleDefeatController::OnEnabled() {
    DefeatFX->SetActive(true);
    m_Buttons->SetActive(SceneLogic::BattleType() == eBattleType::FastCampaignBattle);
    if (!m_Buttons->IsActive()) return;
    m_ReviveCostLabel->SetText(Localizer::GetString("ID_REVIVE"));
    for (const Ref<Button>& button : {m_ReviveBtn, m_EnchantBtn, m_PromoteBtn}) {
        // The guide state is read at this moment alone, so a guide that starts or ends later
        // doesn't change the buttons.
        if (button) button->SetClickable(!GuideManager::Instance().GuideState());
    }
}

}  // namespace game
