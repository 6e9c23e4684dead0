/*
 * Opens treasure boxes: an optional wait with a progress bar, then an animation, and in a campaign
 * also a request for permission or a battle. StartProgress stores whether this is a campaign and
 * how likely a guard is, and ProgressFinish relies on both. In a campaign the animation and the
 * request run side by side and meet in OpenInCampaign, which removes the box or closes it again.
 * Reward chests only pass on their click as an event, and a separate graph action shows a message
 * once its target is near.
 */
#include "scenes/campaign/Box.h"

#include "characters/control/EnemyController.h"
#include "characters/data/CharacterModel.h"
#include "characters/interaction/AnimatedInteractableComponent.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "gamedata/BattleType.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "render/particles/PSPoolManager.h"
#include "scenes/CampaignLogic.h"
#include "scenes/SceneEvents.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneManager.h"
#include "scenes/npcs/NpcManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/events/EventManager.h"
#include "ui/common/progress/UIActionProgressBarManager.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(BoxController)
DESCRIBE_MEMBERS(BoxInteractableComponent)
DESCRIBE_MEMBERS(RewardChest, Index)
DESCRIBE_MEMBERS(YQ_ShowBoxReward, target)

constexpr float kOpenAnimationSeconds = 1.5f;
constexpr float kRewardRange = 2;
constexpr int32_t kBoxRewardMessage = 902041;

void BoxController::OnSpawn(CharacterModel* characterModel, ISpawnerLocation* parentSpawnerLoc, int spawnAnimationIndex,
                            bool playEffect) {
    // A box that already has the component keeps it, so spawning again doesn't add a second one.
    GetSceneObject().GetOrAdd<BoxInteractableComponent>();
    Super::OnSpawn(characterModel, parentSpawnerLoc, spawnAnimationIndex, playEffect);
}

// Text that isn't a number counts as 0, which means no wait in param1 and no guard in param2.
static float ReadNumber(const std::string& text) {
    return static_cast<float>(ParseDouble(text).value_or(0));
}

void BoxInteractableComponent::StartProgress() {
    m_IsCampaign = SceneLogicManager::isCampaign();
    const auto row = m_IsCampaign ? SceneTemplateManager::Instance().GetEncounter(
                                        CampaignLogic::GetInstance().CurrentSceneName, GetName())
                                  : nullptr;
    // A param1 of "3" waits 3 seconds and "25" is cut to 10. Without a row, as outside a campaign,
    // the box opens at once and unguarded.
    const float seconds = std::min(row ? ReadNumber(row->param1) : 0, MaxProgressTime);
    m_MonsterRate = row ? ReadNumber(row->param2) : 0;
    // The negated test lets a NaN skip the bar as well, along with 0 and negative times.
    if (!(seconds > 0)) return OnProgressFinish();
    SceneObject* anchor = GetSceneObject().FindName("Anchor");
    UIActionProgressBarManager::StartActionProgress(anchor ? anchor : &GetSceneObject(), 0, 100, seconds,
                                                    {this, [this] { OnProgressFinish(); }});
}

void BoxInteractableComponent::ProgressFinish() {
    if (!m_IsCampaign) {
        StartTask(PlayAnimation());
        return;
    }
    // The task and the request share this answer, so it has to be given on each path below.
    // Otherwise OpenInCampaign would wait for ever and the box would stay disabled.
    const Answer<bool> isGranted;
    StartTask(OpenInCampaign(isGranted));
    CampaignLogic& campaign = CampaignLogic::GetInstance();
    // The draw runs from 0 to 99, so a rate of 30 is met by the 30 draws from 0 to 29. A rate of 0
    // never gives a guard, and 100 always does.
    const bool isGuarded = m_MonsterRate > static_cast<float>(GetRandom().Range(0, 100));
    // A battle needs the player's position and rotation, so without a player even a guarded box is
    // requested like a plain one.
    const SceneObject* player = currentPlayer();
    if (!isGuarded || !player)
        return Lumox::SceneManager::Instance().RequestOpenCampaignBox(campaign.CurrentSceneName, GetName(),
                                                                      isGranted.Callback());
    // A battle that begins takes the whole scene away, and a refused one leaves the box as it was.
    isGranted.Callback()(false);
    UIStack::Instance()->ShowLoadingScreen({}, false, false, false);
    campaign.RequestCombatTransition(eBattleType::CampaignBattle, player->GetPosition(), player->GetRotation(),
                                     {GetSceneObject().Get<EnemyController>()});
}

Task BoxInteractableComponent::OpenInCampaign(Answer<bool> isGranted) {
    // Stops a second opening while the animation and the answer are pending. Only a refusal lifts
    // this, as a granted box leaves the scene.
    disableInteraction = true;
    co_await PlayAnimation();
    // The answer may come before the animation ends, as the refusal for a battle does, but it is
    // acted on only afterwards.
    if (co_await isGranted) co_return NpcManager::Instance().NpcLeave(GetName(), &CampaignLogic::GetInstance());
    if (auto* animator = GetSceneObject().GetBelow<Animator>()) animator->SetInteger("State", 0);
    disableInteraction = false;
}

Task BoxInteractableComponent::PlayAnimation() {
    SceneObject& box = GetSceneObject();
    if (auto* animator = box.GetBelow<Animator>()) animator->SetInteger("State", 1);
    PSPoolManager::Instance()->PlayAt("fx_p_CJ_box", box.GetPosition());
    CorvaneAudio::PostEvent("SFX/CampaignView/ChangjingBox", true, &box);
    EventManager::Raise(FlyingEvent{.itemName = "Box", .startItem = &box});
    // The wait is a fixed time and doesn't ask the animator, so a longer opening animation needs a
    // larger constant.
    co_await Seconds(kOpenAnimationSeconds);
}

void RewardChest::OnMeshClick(SceneObject& go) {
    Super::OnMeshClick(go);
    EventManager::Raise(RewardChestClickEvent{.Index = Index});
}

void YQ_ShowBoxReward::OnEnter() {
    hadTarget = false;
    // A target that is set but has no object yet doesn't end the action, since OnUpdate waits for
    // it to appear.
    if (target.IsNone()) Finish();
}

void YQ_ShowBoxReward::OnUpdate() {
    const SceneObject* watched = target.Get();
    // This stores whether there is a target now and yields whether there was one at the last
    // update. The update in which a target appears is thus skipped, and a target that vanishes
    // finishes the action without a message.
    if (!std::exchange(hadTarget, watched != nullptr)) return;
    if (!watched) return Finish();
    if (glm::distance(watched->GetPosition(), GetOwner().GetPosition()) > kRewardRange) return;
    ShowMessage(kBoxRewardMessage, {{"0", 1000}});
    Finish();
}

}  // namespace game
