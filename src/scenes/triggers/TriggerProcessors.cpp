/*
 * Turns the entry of a locator's box into its effect: a story dialogue or a transfer to another
 * land. Hidden NPCs are revealed on request. InitTrigger reads a scene's entries, ActiveTrigger
 * switches on their boxes, and ProcessTriggerEnter finds the entry whose locator equals the
 * event's. Dialogue and transfer both halt the player and end in a callback, which gives control
 * back or decides whether the portals stay locked. ClearTrigger returns the portals' pooled
 * effects, so it has to run before their entries are replaced.
 */
#include "scenes/triggers/TriggerProcessors.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "core/runtime/Debug.h"
#include "engine/base/text/Text.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "features/story/DialoguePlayUtil.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "render/particles/PSExtensionMethods.h"
#include "render/particles/PSPoolManager.h"
#include "scenes/SceneEvents.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/level/LocatorManager.h"
#include "scenes/paths/AutoPathMove.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

using namespace QZ;

static CharacterTargetingComponent* GetPlayerTargeting() {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    return player ? player->TargetingComponent() : nullptr;
}

static void StopPlayer() {
    if (auto* targeting = GetPlayerTargeting()) targeting->SetMovementTarget(std::nullopt);
}

// An object without a BoxCollider is still returned, so a portal there gets its effect although no
// box was switched on.
SceneObject* SceneTriggerProcessor::Arm(const TriggerEntry& entry) {
    SceneObject* object = LocatorManager::Instance().GetLocator(entry.locator);
    if (auto* box = object ? object->Get<BoxCollider>() : nullptr) box->SetEnabled(true);
    return object;
}

void DialogueTriggerProcessor::InitTrigger(const std::string& scene_name) {
    const bool isCampaign = SceneLogicManager::isCampaign();
    // The list is kept within one campaign. Entries that ProcessTriggerEnter has erased stay gone
    // when the same scene loads again.
    if (isCampaign && scene_name == campaignName) return;
    campaignName = isCampaign ? scene_name : "";
    m_Triggers.clear();
    AttackTarget = nullptr;
    walkTarget.reset();
    const std::string text =
        SceneTemplateManager::GetSceneTriggerDialgue(scene_name, SceneLogicManager::getMultyPlayerSceneType());
    if (text.empty()) return;
    // "Gate:12,Bridge:7" gives two entries. A pair without a colon is logged, while one whose id
    // can't be parsed is left out silently.
    for (const std::string& pair : Split(text, ',')) {
        const std::vector<std::string> pieces = Split(pair, ':');
        if (pieces.size() < 2) Debug::LogError("Dialogue Trigger Format Error for {0}", scene_name);
        else if (const auto id = ParseInt32(pieces[1])) m_Triggers.push_back({{pieces[0]}, *id});
    }
}

void DialogueTriggerProcessor::ActiveTrigger() {
    // On the main land, the last box keeps the state that its level gives it.
    const size_t skipped = campaignName.empty() ? 1 : 0;
    // The sum stands on the left because the size is unsigned: with no entries, size() - 1 would
    // wrap round. Of three entries on the main land, 0 and 1 are armed.
    for (size_t i = 0; i + skipped < m_Triggers.size(); ++i) Arm(m_Triggers[i]);
}

void DialogueTriggerProcessor::ClearTrigger() {
    // InitTrigger needs both the remaining entries and campaignName to recognise a campaign that
    // goes on.
    if (SceneLogicManager::isCampaign() || SceneLogicManager::isCampaignCombat()) return;
    m_Triggers.clear();
    campaignName.clear();
}

bool DialogueTriggerProcessor::ProcessTriggerEnter(const OnLocatorTriggerEnterEvent& evt) {
    const auto entry = std::ranges::find(m_Triggers, evt.locator, &TriggerEntry::locator);
    if (entry == m_Triggers.end()) return false;
    // The id is copied first, since erasing invalidates the iterator. With its entry gone, the
    // place can't start the dialogue again.
    const int32_t dialogue = entry->id;
    m_Triggers.erase(entry);
    if (auto* targeting = GetPlayerTargeting()) {
        AttackTarget = targeting->AttackTarget();
        walkTarget = targeting->MovementTarget();
        targeting->SetMovementTarget(std::nullopt);
        targeting->SetAttackTarget(nullptr);
    }
    PlayerController::LocalPlayerDisableNavigation();
    DialoguePlayUtil::Instance().Play(dialogue, {this, &DialogueTriggerProcessor::DialogueOver});
    return true;
}

void DialogueTriggerProcessor::DialogueOver() {
    PlayerController::LocalPlayerEnableNavigation();
    if (auto* targeting = GetPlayerTargeting()) {
        // Only one target is restored. The attack target takes precedence over the walk.
        if (AttackTarget) targeting->SetAttackTarget(AttackTarget.Get());
        else if (walkTarget) targeting->SetMovementTarget(walkTarget);
    }
    if (SceneObject* root = SceneLogicManager::CurrentSceneLogic().GetSceneRootObject())
        GetGuideHooks().executeStep(*root);
}

void NpcTriggerProcessor::NpcLocatorTriggerEnter(const std::string& locator) {
    const EnemyController* npc = SceneLogicManager::CurrentSceneLogic().GetEnemyController(locator);
    // An NPC that is already visible neither stops the player nor appears again. NpcTriggerAction
    // does without this check.
    if (npc && !npc->IsBodyActive()) NpcTriggerAction(locator);
}

void NpcTriggerProcessor::NpcTriggerAction(const std::string& locator) {
    StopPlayer();
    if (auto* npc = SceneLogicManager::CurrentSceneLogic().GetEnemyController(locator)) npc->DoAppearingWay();
}

void TransferTriggerProcessor::InitTrigger(const std::string& scene_name) {
    m_Triggers = SceneTemplateManager::GetSceneTransferPoints(scene_name, SceneLogicManager::getMultyPlayerSceneType());
    // A granted transfer leaves this set, so the portals of the scene it led to would stay locked
    // without the reset.
    IsTransfering = false;
}

void TransferTriggerProcessor::ActiveTrigger() {
    for (TransferTriggerEntry& portal : m_Triggers) {
        const SceneObject* place = Arm(portal);
        ParticleSystem* effect = place ? PSPoolManager::Instance()->Use("fx_p_CJ_chuansongmen") : nullptr;
        if (!effect) continue;
        effect->GetSceneObject().SetPosition(place->GetPosition());
        PSExtensionMethods::EnableEmission(*effect, true);
        effect->Simulate(0.0001f);
        effect->Play();
        portal.particle = effect;
    }
}

void TransferTriggerProcessor::ClearTrigger() {
    for (TransferTriggerEntry& portal : m_Triggers) {
        // The field is emptied first, so a second call recycles nothing. The entries themselves
        // remain.
        const Ref<ParticleSystem> effect = std::exchange(portal.particle, nullptr);
        if (effect && PSPoolManager::Instance()) PSPoolManager::Instance()->Recycle(*effect);
    }
}

bool TransferTriggerProcessor::ProcessTriggerEnter(const OnLocatorTriggerEnterEvent& evt) {
    if (m_Triggers.empty()) Debug::LogWarning("TransferTriggerProcessor.ProcessTriggerEnter: m_Triggers = null!");
    const auto portal = std::ranges::find(m_Triggers, evt.locator, &TriggerEntry::locator);
    if (portal == m_Triggers.end()) return false;
    // True is returned even if no transfer starts, as the manager would otherwise switch the
    // portal's box off. Outside SceneLoop the exchange isn't evaluated, so a refused entry doesn't
    // lock the portals.
    if (SceneLogic::SceneState() != eSceneState::SceneLoop || std::exchange(IsTransfering, true)) return true;
    StopPlayer();
    AutoPathMove::ShowAutoPathMove(false);
    UIStack::Instance()->ExitStack(false);
    Debug::Log("Transfer!!!");
    // A refusal sets IsTransfering back to false, and the portal can be entered again.
    SceneLogic::Transfer("mapview", SceneLogic::kTransferDeparture, 90, portal->name, portal->pos, 90,
                         {this, [this](bool isGranted) { IsTransfering = isGranted; }});
    return true;
}

}  // namespace game
