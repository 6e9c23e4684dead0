/*
 * Ties a fighter's body in the scene to a battle, from setup to cleanup. Setup stores the data
 * record and finds the components, and from then on OnFrame drives the action state, the event
 * state, the buffs and the time scale. Action states replace one another through SetActionState,
 * which the entry, launch, death and victory methods share. CleanCombat undoes all this so that
 * the pooled body can serve again.
 */
#include "combat/fighter/Combatant.h"

#include "characters/looks/AvatarComponent.h"
#include "characters/looks/CharacterColorScale.h"
#include "characters/moves/Move.h"
#include "characters/moves/MoveMotion.h"
#include "characters/moves/effects/FXHelper.h"
#include "combat/CombatDriver.h"
#include "combat/CombatLogic.h"
#include "combat/fighter/ICombatCamera.h"
#include "combat/states/CombatEventState.h"
#include "combat/states/DeathStates.h"
#include "combat/states/PoseStates.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "shell/boot/GameStateManager.h"

namespace game {

namespace Debug = QZ::Debug;
using enum CombatantMoveState;

DESCRIBE_MEMBERS(Combatant, DamageTextTarget, healingTextOffset, damageTextOffset, myRotationSCurve, hitOffset,
                 preparePS, targetSelectSenderPS, targetSelectTargetPS, targetSelectTargetHeadPS, targetSelectPS,
                 TryActiveRing, OnInflictHit, PlayTargetHitReaction, OnTriggerFrame, OnPauseEvent, OnCombatTimeScale,
                 OnSwitchRenderSettings, OnSpawnProjectile, OnCameraMotion, OnIdleCamera)

/// The least factor of a move on the time scale. At 0 the move would never get past that point of its own curve.
constexpr float kSlowestMove = 0.02f;

static bool IsInCombatView() {
    const CombatDriver* driver = CombatDriver::Current();
    return driver ? driver->IsInCombatView() : GameStateManager::IsInCombatView();
}

// The components fetched with Get may be absent and need a null check, while those from GetOrAdd
// exist after this call.
void Combatant::FindComponents() {
    SceneObject& body = GetSceneObject();
    m_collider = body.Get<CapsuleCollider>();
    colorScale = body.Get<CharacterColorScale>();
    Avatar = body.Get<AvatarComponent>();
    m_animator = &body.GetOrAdd<Animator>();
    m_moveController = &body.GetOrAdd<MoveController>();
    m_moveController->Initialize();
    m_moveMotion = body.Get<MoveMotion>();
    m_fxHelper = &body.GetOrAdd<MoveEditor::FXHelper>();
    m_fxHelper->Init(this);
}

void Combatant::SetupCombat(std::shared_ptr<CombatCharacterSyncData> data) {
    // Comes first because IsOnOpponentSide, used for the flip at the end, answers false without a
    // record.
    Data = std::move(data);
    SetHP(Data->Hp);
    Attributes.SetIntAttr(CombatantAttributes::MaxHp, Data->MaxHp);
    m_startRotation = GetSceneObject().GetRotation();
    FindComponents();
    if (!IsInCombatView()) return Debug::LogError("!GameStateManager.IsInCombatView()");

    SetupHealthBars();
    if (m_collider) m_collider->SetEnabled(false);
    // An avatar that is still loading leaves Ready false, and OnFrame then measures the radius
    // once it has arrived.
    Ready = !Avatar || Avatar->Ready();
    if (Ready) MeasureMeshRadius();
    for (const auto& move : m_moveController->m_Moves) {
        if (move) move->Init();
    }
    m_fxHelper->Flip(IsOnOpponentSide());
}

// HP and maximum HP come from Attributes, not from the argument, so Attributes must be filled
// before this call. Without an Hp attribute the fighter starts with 1.
void Combatant::SetupCombat(const CombatantData& data) {
    const auto record = std::make_shared<CombatCharacterSyncData>();
    record->ID = data.CharacterId;
    record->TeamId = data.Index.TeamIndex;
    record->TplId = data.TplId;
    record->Model = data.Model;
    record->Portrait = data.Portrait;
    record->Equipments = data.Equipments;
    record->Hp = GetHP();
    record->MaxHp = Attributes.getMaxHP();
    record->Threaten = data.Threaten;
    record->Level = data.Level;
    record->Index = data.Index;
    SetupCombat(record);
}

void Combatant::CleanCombat() {
    // The body may not have been set up, and the calls below dereference these components.
    FindComponents();
    PauseAnimation(-1);
    // May enter the ready pose, which sets an action state, so it has to precede StopStates and
    // ReleaseStates.
    StopLaunch();
    StopStates();
    m_fxHelper->StopAll(true);
    EndRevive();
    EndExile();
    DestroyHealthBars();
    ReleaseStates();

    // Bodies are pooled: no state of this battle may remain for the next.
    Attributes.Clear();
    Info = Table();
    Data = nullptr;
    ZVTargets.clear();
    m_impactContainer.Clear();
    m_praticleLevelHelperDictionary.clear();
    SpecialBuffState = eSpecialBuffState::None;
    Ready = false;
    if (colorScale) colorScale->SetIrrelevance(false);
    if (m_shadowPlane) m_shadowPlane->SetActive(false);
    ResetPosition();
    // Goes straight to the move controller, since EnterReadyPose would give the cleaned body an
    // action state again.
    m_moveController->TransitionTo(kReady);
}

void Combatant::OnFrame() {
    // The same bodies stand in lobbies and walk through towns, where they have no record.
    const CombatDriver* driver = Data ? CombatDriver::Current() : nullptr;
    if (!driver || !driver->IsInCombatView() || !driver->IsCombatInit()) return;
    if (!Ready && Avatar && Avatar->Ready()) {
        MeasureMeshRadius();
        Ready = true;
    }
    UpdateStates();
    m_buffContainer.Update(*this);
    UpdateTimeScale();
    UpdateShadow();
}

void Combatant::OnDisabled() {
    const CombatDriver* driver = CombatDriver::Current();
    if (!driver || !driver->IsCombatInit()) return;
    if (ICombatCamera* camera = ICombatCamera::Find()) camera->CheckUnregisterTarget(&GetSceneObject());
}

void Combatant::UpdateStates() {
    // The local copies keep a state alive until its Update returns, even if it replaces itself
    // meanwhile.
    if (const auto action = ActionState) action->Update();
    if (const auto event = EventState) event->Update();

    // Entry and victory moves play once. A normalizedTime of 1 means that the clip has run
    // through, and the fighter then goes over to the ready pose.
    const bool playsOnce = ActionState && (ActionState->MoveState == kEntry || ActionState->MoveState == kVictoryDance);
    if (!playsOnce || !m_moveController->IsShowingCurrentState()) return;
    if (m_moveController->GetCurrentStateInfo().normalizedTime < 1) return;
    ActionState->End();
    EnterReadyPose(false);
}

void Combatant::UpdateTimeScale() {
    const CombatDriver* driver = CombatDriver::Current();
    if (TimeScale.Keys().empty() || !driver) return;
    // Wraps the time of a looping move, so 2.25 loops read the curve at 0.25. A curve value of 0.5
    // under a driver scale of 2 sets the clock to 1, and a value of 0 sets it to 0.04.
    const float time = Repeat(m_animator->GetCurrentState().normalizedTime, 1);
    GetClock().scale = std::max(TimeScale.Evaluate(time), kSlowestMove) * driver->TimeScale();
}

void Combatant::ClearTimeScale() {
    // Empties the curve in any case. If there was none, this fighter hasn't changed the clock and
    // leaves it alone. During a radial blur the clock isn't reset either.
    if (std::exchange(TimeScale, {}).Keys().empty()) return;
    const CombatDriver* driver = CombatDriver::Current();
    if (driver && !driver->IsRadialBlurEffect()) GetClock().scale = driver->TimeScale();
}

SceneObject& Combatant::GetSlot() const {
    SceneObject* parent = GetSceneObject().GetParent();
    return parent ? *parent : GetSceneObject();
}

bool Combatant::IsOnOpponentSide() const {
    return Data && CombatLogic::Instance().IsOpponentSide(Index().TeamIndex);
}

std::string Combatant::myName() const {
    const SceneObject* slot = GetSceneObject().GetParent();
    return ToText(CombatTeam(Index().TeamIndex)) + "." + (slot ? slot->GetName() + "." : "") + GetName();
}

int Combatant::GetTurn() const {
    const CombatDriver* driver = CombatDriver::Current();
    return driver && driver->IsInCombatView() ? driver->GetTurn() : 0;
}

MoveEditor::Move* Combatant::CurrentMove() const {
    return m_moveController ? m_moveController->CurrentMove() : nullptr;
}

CombatantMoveState Combatant::GetMoveState() const {
    return m_moveController ? m_moveController->CurrentState() : kIdle;
}

int32_t Combatant::GetHP() const {
    return Attributes.HasIntAttr(CombatantAttributes::Hp) ? Attributes.getHp() : 1;
}

// A current state carries out the switch itself. Without one, the new state is stored before
// Start, so that Start already finds it as the current one. The state must be owned by a
// shared_ptr, as shared_from_this requires.
void Combatant::SetActionState(CombatActionState& next) {
    if (const auto current = ActionState) return current->SwitchState(next);
    ActionState = next.shared_from_this();
    next.Start();
}

void Combatant::StashEventState(std::shared_ptr<CombatEventState> state) {
    if (!state) return Debug::LogError("Combatant.StashEventState: state is null");
    // typeid on a reference yields the state's actual class, which is the key of the pool. A class
    // without a list there is logged and its state isn't kept.
    const CombatEventState& stashed = *state;
    const auto idle = m_eventStatePool.find(typeid(stashed));
    if (idle == m_eventStatePool.end())
        return Debug::LogError("Combatant.StashEventState: state list not exists, {0}", NameOfType(typeid(stashed)));
    idle->second.push_back(std::move(state));
}

void Combatant::StopStates() {
    if (const auto event = EventState) event->Stop();
    if (const auto action = ActionState) action->Stop();
}

// Drops the states without calling Stop on them, so StopStates has to run first where they must
// end properly.
void Combatant::ReleaseStates() {
    StopRoutines();
    EventState = nullptr;
    ActionState = nullptr;
    m_eventStatePool.clear();
    m_actionStatePool.clear();
}

void Combatant::EnterReadyPose(bool autoCrossFade) {
    SetActionState(GetActionState<ReadyActionState>().SetAutoCrossFade(autoCrossFade));
}

void Combatant::TryEntryAction() {
    // An entry move replaces whatever is running, but the ready pose is only entered when there is
    // no state yet.
    if (m_moveController->GetMoveByState(kEntry)) SetActionState(GetActionState<EntryActionState>());
    else if (!ActionState) EnterReadyPose(false);
}

void Combatant::StartLaunch(int32_t skill) {
    // Both fields are set before the state begins. If a launch is already running, only they
    // change, and no new state is entered.
    LaunchSkill = skill;
    NeedLaunch = true;
    if (!IsLaunch()) SetActionState(GetActionState<LaunchActionState>());
}

void Combatant::StopLaunch() {
    CleanLaunch();
    if (IsLaunch()) EnterReadyPose(true);
}

void Combatant::CleanLaunch() {
    LaunchSkill = -1;
    NeedLaunch = false;
}

void Combatant::TryDeath() {
    if (IsAlive()) return;
    SetActionState(GetActionState<DeathActionState>());
    if (auto* driver = CombatDriver::Current()) driver->PlayRadialBlurEffect(*this);
}

void Combatant::TryVictoryDance() {
    if (IsAlive()) SetActionState(GetActionState<VictoryActionState>());
}

// Sinks by 20 units a second, 20 times: the first step comes after one second, and the body ends
// 400 units lower.
Task Combatant::FallDown() {
    co_await Seconds(1);
    for (int step = 0; step < 20; ++step) {
        GetSceneObject().Move({0, -20, 0});
        co_await Seconds(1);
    }
}

/// A pause is over as soon as anything else has set the speed, as each new move does.
bool Combatant::IsPaused() const {
    // If the stored speed is 1 and a new move sets 1.2, this is false, and the stored value stays
    // unused until the next pause overwrites it.
    return m_storedAnimatorSpeed && m_animator->speed == 0;
}

// A negative value resumes, 0 pauses until someone resumes, and a positive value pauses for that
// many seconds. A pause during a pause is ignored: 5 seconds requested during a pause of 2 don't
// lengthen it.
void Combatant::PauseAnimation(float seconds) {
    if (seconds < 0) {
        // Speed is restored only if still paused, so a speed set by a newer move survives.
        if (IsPaused()) m_animator->speed = *std::exchange(m_storedAnimatorSpeed, std::nullopt);
        return;
    }
    if (IsPaused()) return;
    // The timer of an earlier pause must not end this one.
    timedPause.Stop();
    m_storedAnimatorSpeed = std::exchange(m_animator->speed, 0);
    if (seconds > 0) timedPause = StartTask(WaitAndRcoverAnimation(seconds));
}

Task Combatant::WaitAndRcoverAnimation(float wait_senconds) {
    co_await Seconds(wait_senconds);
    PauseAnimation(-1);
}

void Combatant::StopRoutines() {
    // Stopping the tasks also stops the timer, and without this the animator would stay at speed
    // 0. A pause without a timer isn't ended here.
    if (timedPause.IsRunning()) PauseAnimation(-1);
    StopTasks();
}

}  // namespace game
