/*
 * Moves one miner through a loop of four walking legs and two timed chores, with curMoveState as
 * the state. Arrivals come in through OnMinerMoveToTarget, and Update ends digging, unloading and
 * idling by one shared timer. A dig or unload spot is reserved when the miner reaches the waypoint
 * before it and stays reserved until the chore ends, so OnDestory must run before a miner is
 * dropped in mid-round. A single coroutine handle serves both the delay before idling and the
 * scare.
 */
#include "mining/scene/JQMinerMoveBaseLogic.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/moves/MoveController.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "features/tasks/TaskSystem.h"
#include "mining/MineEvents.h"
#include "mining/MineUtil.h"
#include "scenes/SceneManager.h"
#include "scenes/environment/EnvirFXManager.h"
#include "scenes/level/LocatorManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/events/EventManager.h"

namespace game {

using enum JQMinerMoveBaseLogic::MoveState;

namespace {

constexpr float kDigSeconds = 20;
constexpr float kUnloadSeconds = 1;
constexpr float kLazySeconds = 5;
constexpr float kScareSeconds = 1;
constexpr std::array LazyMoveNameList{"SKILL_lazy1", "SKILL_lazy2", "SKILL_lazy3"};
/// The state of the guide's task in which the player must scare a miner.
constexpr char kScareTaskState[] = "tasks.9003.state";

}  // namespace

// Keeps the route by reference, so it must outlive this object, as the static table in
// MineRoute::Find does.
JQMinerMoveBaseLogic::JQMinerMoveBaseLogic(const MineRoute& route, PlayerController& character, MoveController& moves,
                                           int64_t playerId)
    : route(route), playerController(&character), moveController(&moves), PlayerId(playerId) {}

void JQMinerMoveBaseLogic::Init() {
    // Must be set before BeginLeg, which looks up the destination at once.
    curNpcLocator = route.outward;
    BeginLeg(BOTTOM_RIGHT);
}

void JQMinerMoveBaseLogic::OnDestory() {
    lazyCoroutine.Stop();
    ReleaseSpots();
}

int32_t JQMinerMoveBaseLogic::GetMinerId() const {
    return static_cast<int32_t>(playerController->playerUid());
}

bool JQMinerMoveBaseLogic::IsWalking() const {
    return curMoveState != INIT && curMoveState != ON_DUG && curMoveState != ON_UNLOAD;
}

void JQMinerMoveBaseLogic::Update() {
    // Also runs on during walks, where nothing reads it. BeginChore and OnPauseMove set it to zero
    // before it counts.
    timer += GetClock().delta;
    if (isLazy) {
        if (timer > kLazySeconds) OnResumeMove(false);
    } else if (isWaiting) {
        // Repeats the arrival in each frame until a spot is free. This also completes legs on
        // which no walk started.
        OnMinerMoveToTarget();
    } else if (curMoveState == ON_DUG && timer > kDigSeconds) {
        OnDugEnd();
    } else if (curMoveState == ON_UNLOAD && timer > kUnloadSeconds) {
        OnUnloadEnd();
    }
}

// The work loop

void JQMinerMoveBaseLogic::OnMinerMoveToTarget() {
    auto& locators = LocatorManager::Instance();
    // Must be cleared before the switch, because BeginLeg can set it again through ResumeMove.
    isWaiting = false;
    switch (curMoveState) {
        case BOTTOM_RIGHT:
            curMineLocator = locators.GetVaildMineLocator(route.roadNum);
            isWaiting = curMineLocator.empty();
            if (!isWaiting) BeginLeg(TOP_RIGHT);
            return;
        case TOP_RIGHT: EnvirFXManager::Instance().PlayeFX(curMineLocator); return BeginChore(ON_DUG, "SKILL_dug");
        case TOP_LEFT:
            curWareHouseLocator = locators.GetVaildWareHourseLocator(route.roadNum);
            isWaiting = curWareHouseLocator.empty();
            if (!isWaiting) BeginLeg(BOTTOM_LEFT);
            return;
        case BOTTOM_LEFT: return BeginChore(ON_UNLOAD, "SKILL_unload");
        // An arrival reported during a chore changes nothing.
        default: return;
    }
}

void JQMinerMoveBaseLogic::BeginLeg(MoveState leg) {
    // Set first, because ResumeMove picks both the destination and the animation by the state.
    curMoveState = leg;
    ResumeMove();
    if (IfLazy()) Slack();
}

const std::string& JQMinerMoveBaseLogic::GetDestination() const {
    if (curMoveState == TOP_RIGHT) return curMineLocator;
    return curMoveState == BOTTOM_LEFT ? curWareHouseLocator : curNpcLocator;
}

void JQMinerMoveBaseLogic::ResumeMove() {
    const SceneObject* destination = IsWalking() ? LocatorManager::Instance().GetLocator(GetDestination()) : nullptr;
    if (!destination) return;
    // SetMovementTarget would send this walk to the server as a walk of the player.
    playerController->TargetingComponent()->SetMovementTargetNoRPC(destination->GetPosition(), true);
    // If the destination is only a few steps away, no walk starts, so OnMinerMoveToTarget isn't called.
    isWaiting = !playerController->Character()->IsMoving();
    // After digging, the miner walks slowly until it has unloaded.
    if (curMoveState == TOP_LEFT || curMoveState == BOTTOM_LEFT) TransitionToSkillMove("SKILL_slowwalk");
    else TransitionToNormalMove();
}

void JQMinerMoveBaseLogic::BeginChore(MoveState chore, const std::string& move) {
    // Faces the ore or the cart, whatever direction the miner has come from.
    if (const SceneObject* spot = LocatorManager::Instance().FindLocator(GetDestination()))
        playerController->GetSceneObject().SetRotation(spot->GetRotation());
    // Changed only after the turn, because GetDestination would return the waypoint instead of the
    // spot during a chore.
    curMoveState = chore;
    timer = 0;
    TransitionToSkillMove(move);
}

void JQMinerMoveBaseLogic::OnDugEnd() {
    ReleaseSpots();
    curNpcLocator = route.homeward;
    BeginLeg(TOP_LEFT);
}

void JQMinerMoveBaseLogic::OnUnloadEnd() {
    ReleaseSpots();
    curNpcLocator = route.outward;
    // Resetting lazyTimes lets the miner idle again in the new round, though not on this first
    // leg, which skips the roll in BeginLeg. On other roads the count stays, so IfLazy refuses
    // after the first idling.
    if (route.slacksInEachRound) {
        lazyTimes = 0;
        curMoveState = BOTTOM_RIGHT;
        ResumeMove();
    } else {
        BeginLeg(BOTTOM_RIGHT);
    }
    EventManager::Raise(OnUnloadEndEvent{.MinerId = GetMinerId()});
}

void JQMinerMoveBaseLogic::ReleaseSpots() {
    if (!curMineLocator.empty()) EnvirFXManager::Instance().CloseFX(curMineLocator);
    // The exchange empties the name as it is handed over, so a later call doesn't release the same
    // spot twice. The effect above needs the name and must be closed first.
    LocatorManager::Instance().ReleaseMineLocator(route.roadNum, std::exchange(curMineLocator, ""));
    LocatorManager::Instance().ReleaseWareHourseLocator(route.roadNum, std::exchange(curWareHouseLocator, ""));
}

// Idling

bool JQMinerMoveBaseLogic::IfLazy() const {
    // Only rolls from 96 up count, so roughly one leg in twenty turns lazy.
    return lazyTimes <= 0 && GetRandom().Range(1, 100) > 95;
}

void JQMinerMoveBaseLogic::Slack() {
    if (isLazy || PlayerId != MineUtil::GetLocalUserId()) return;
    lazyCoroutine.Stop();
    lazyCoroutine = QZ::Coroutines::Run(OnPauseMove());
}

Task JQMinerMoveBaseLogic::OnPauseMove() {
    co_await Seconds(static_cast<float>(GetRandom().Range(0, 2)));
    // The miner may have arrived and begun a chore during the delay. Then it doesn't idle, and
    // lazyTimes stays unchanged.
    if (!IsWalking()) co_return;
    playerController->TargetingComponent()->StopMoveInDestination(true);
    TransitionToSkillMove(LazyMoveNameList[GetRandom().Range(0, int(LazyMoveNameList.size()))]);
    timer = 0;
    // A wait for a free spot isn't lost: ResumeMove heads for the same destination again and sets
    // the flag if the miner is already there.
    isWaiting = false;
    isLazy = true;
    ++lazyTimes;
    const Vec3 position = playerController->GetSceneObject().GetPosition();
    EventManager::Raise(OnMovePauseEvent{.MinerId = GetMinerId(), .Pos = position});
}

void JQMinerMoveBaseLogic::OnResumeMove(bool needScare) {
    // Ends an idling only once, whether the timer or a tap comes first. Taps on a working miner
    // have no effect.
    if (!std::exchange(isLazy, false)) return;
    if (!needScare) return ResumeMove();
    // The handle can be replaced without a Stop, since OnPauseMove sets isLazy after its last
    // wait.
    lazyCoroutine = QZ::Coroutines::Run(Scare());
    if (!TaskSystem::IsDone(MineUtil::Read<std::string>(kScareTaskState)))
        QZ::Lumox::SceneManager::Instance().MinerInteraction();
    CorvaneAudio::PostEvent("UI_Beat_Miner_" + ToText(GetRandom().Range(1, 4)));
}

Task JQMinerMoveBaseLogic::Scare() {
    TransitionToSkillMove("SKILL_scare");
    const Vec3 position = playerController->GetSceneObject().GetPosition();
    EventManager::Raise(OnMinerScareEvent{.MinerId = GetMinerId(), .Pos = position});
    // Update does nothing meanwhile: isLazy and isWaiting are both false, and the state is still a
    // walking leg.
    co_await Seconds(kScareSeconds);
    ResumeMove();
}

// Animations

void JQMinerMoveBaseLogic::TransitionToNormalMove() {
    moveController->TransitionTo(CombatantMoveState::kLocomotion);
    moveController->SetMove("Locomation");
    moveController->CrossFade(MoveController::m_locomotion_hash, 0, 0, 0);
}

void JQMinerMoveBaseLogic::TransitionToSkillMove(const std::string& name) {
    moveController->TransitionTo(CombatantMoveState::kAttackTarget);
    moveController->SetMove(name);
    // The hash is made from the full path of the state, such as "Base Layer.Moves.SKILL_dug".
    moveController->m_attack_hash = AnimatorHash("Base Layer.Moves." + name);
    moveController->CrossFade(moveController->m_attack_hash, 0, 0, 0);
}

}  // namespace game
