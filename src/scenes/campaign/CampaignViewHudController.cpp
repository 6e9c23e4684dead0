/*
 * Keeps the switch for the automatic walk in step with CampaignLogic, and sets up the exit button
 * and the boss's health for the current scene. OnAutoPathfindingChanged carries the toggle's value
 * to CampaignLogic, while AutoPathEvent carries a state back to the toggle. Both event listeners
 * live only from OnEnabled to OnDisabled.
 */
#include "scenes/campaign/CampaignViewHudController.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "features/guide/GuideManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "scenes/CampaignLogic.h"
#include "scenes/SceneEvents.h"
#include "scenes/city/FlyingComponent.h"
#include "shell/events/EventManager.h"

namespace game {

DESCRIBE_MEMBERS(CampaignViewHudController, ExtBtn, AutoPathButton, BossHealth, m_FlyingComponent,
                 OnAutoPathfindingChanged)

bool CampaignViewHudController::AutoPathMode() const {
    return AutoPathButton->GetValue();
}

void CampaignViewHudController::SetAutoPathMode(bool on) {
    AutoPathButton->SetValue(on, false);
}

void CampaignViewHudController::OnEnabled() {
    ExtBtn->SetClickable(!GuideManager::Instance().IsNeedToDisableExitButtonInCampaign());
    const CampaignLogic& campaign = CampaignLogic::GetInstance();
    // Events raised while the HUD was disabled didn't reach it, so the state is fetched afresh.
    SetAutoPathMode(campaign.CampaignAutoPathFind());
    const auto dungeon = SceneTemplateManager::Instance().GetAllianceCampaign(campaign.CurrentSceneName);
    BossHealth->SetActive(dungeon != nullptr);
    EventManager::AddListener(this, &CampaignViewHudController::OnAutoPathEvent);
    EventManager::AddListener(this, &CampaignViewHudController::OnFlyingEvent);
}

void CampaignViewHudController::OnDisabled() {
    // Has to mirror OnEnabled, or enabling the HUD again would register the listeners on top of
    // the old ones.
    EventManager::RemoveListener(this, &CampaignViewHudController::OnAutoPathEvent);
    EventManager::RemoveListener(this, &CampaignViewHudController::OnFlyingEvent);
}

void CampaignViewHudController::OnAutoPathfindingChanged() {
    // The value is read from the toggle, which must therefore have changed before this is called.
    if (AutoPathMode()) CampaignLogic::GetInstance().StartCampaignAutoPathFind(true);
    else CampaignLogic::GetInstance().StopCampaignAutoPathFind(true);
}

void CampaignViewHudController::OnAutoPathEvent(const AutoPathEvent& evt) {
    SetAutoPathMode(evt.state);
}

void CampaignViewHudController::OnFlyingEvent(const FlyingEvent& evt) {
    // Replaces the start of an earlier flight before the new one is prepared.
    m_FlyingComponent->startItem = evt.startItem;
    m_FlyingComponent->PrepareFlying();
    m_FlyingComponent->StartFlying(false);
}

}  // namespace game
