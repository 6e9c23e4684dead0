/*
 * Starts the effects that a move's events ask for, and ends them by rules recorded at their start.
 * The handlers unpack an event and call a Play method, which creates the effect and adds an entry
 * with its StopRules to the list of its kind. OnFrame then ends entries by time and turn,
 * OnLateFrame ends them by a change of clip and forgets those that have finished. Effects that
 * depend on the attack's outcome wait in two caches until ReportAttackResult. Targets and turns
 * come from the fighter bound by Init, so it should be bound before effects that need them.
 */
#include "characters/moves/effects/FXHelper.h"

#include "characters/looks/AvatarComponent.h"
#include "characters/moves/MoveController.h"
#include "characters/moves/effects/MoveCameraShakeHelper.h"
#include "characters/moves/effects/MoveUtils.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "render/lights/DynamicPointLightInstance.h"
#include "render/particles/PSExtensionMethods.h"
#include "render/settings/RenderGlobals.h"
#include "render/trails/TrailRendererInstance.h"
#include "shell/audio/CorvaneAudio.h"

#include <algorithm>

namespace MoveEditor {

using namespace game;

DESCRIBE_MEMBERS(FXHelper, m_DefaultFXAttachment, m_HeadFXAttachment, m_ChestFXAttachment, m_FootFXAttahment,
                 m_HealthBarFXAttachment, m_MinerMoveController, OnPlayParticle, OnStopParticle, OnClearParticle,
                 OnPlayAudio, OnPlayCameraShake, OnPlayTrailRenderer, OnStopTrailRenderer, OnPlayDynamicLight,
                 OnStopDynamicLight, OnPostFxBloomEvent, OnPostFxVignetteEvent, OnPostFxWarpEvent,
                 OnModifyEnvironmentLighting)

namespace {

/// The earliest entry of a name. Anonymous entries are never found.
template <class Entries>
auto FindNamed(Entries& entries, std::string_view name) {
    // An empty name gives end(), so any number of anonymous effects can run side by side, and none
    // of them can be stopped by name.
    return std::ranges::find_if(entries, [&](const auto& entry) { return !name.empty() && entry.name == name; });
}

/// Removes the entries that the predicate picks, and returns them, the latest first.
template <class Entry, class Predicate>
std::vector<Entry> TakeWhere(std::vector<Entry>& entries, Predicate picks) {
    std::vector<Entry> taken;
    // Going backwards keeps the indices still to be visited valid after an erase. From a, b, c
    // with a and c picked, the result is c, a and the list keeps b. Entries are moved, so lists of
    // unique_ptr work as well.
    for (size_t i = entries.size(); i-- > 0;) {
        if (!picks(entries[i])) continue;
        taken.push_back(std::move(entries[i]));
        entries.erase(entries.begin() + i);
    }
    return taken;
}

// Joins a flag and its value into one optional, so that HasExpired needs no separate flags. The
// value is ignored when the flag is off.
template <class T>
std::optional<T> OnlyIf(bool condition, T value) {
    return condition ? std::optional(value) : std::nullopt;
}

bool FitsOutcome(AttackResult result, bool cancelIfHit, bool cancelIfBlocked, bool cancelIfMissed) {
    switch (result) {
        case AttackResult::Hit: return !cancelIfHit;
        case AttackResult::Blocked: return !cancelIfBlocked;
        case AttackResult::Missed: return !cancelIfMissed;
        // An outcome of None fits nothing, so reporting it drops everything that waits.
        default: return false;
    }
}

// Accepts null, because the object behind an entry's Ref may be gone by now. The same holds for
// the two overloads below.
void StopEffect(ParticleSystem* system, bool clear) {
    if (!system) return;
    SceneObject& effect = system->GetSceneObject();
    // An effect attached to a parent is cleared even if the caller didn't ask for it. The choice
    // is left to the caller only for effects that stand free in the scene.
    const bool clears = clear || effect.GetParent();
    PSExtensionMethods::EnableEmission(*system, false);
    PSExtensionMethods::StopAll(*system, clears);
    // Animators and clip players below the effect don't depend on the particles, so their objects
    // are switched off separately.
    for (auto* animator : effect.GetAllBelow<Animator>()) animator->GetSceneObject().SetActive(false);
    for (auto* player : effect.GetAllBelow<ClipPlayer>()) player->GetSceneObject().SetActive(false);
    // After a clear nothing should play any more, so a system that still does is logged with its
    // state.
    if (clears && system->IsPlaying()) {
        QZ::Debug::LogWarning(
            "FXHelper.StopParticleInternal: {0} isAlive={1} isPlaying={2} isStopped={3} isPaused={4} emission={5}",
            effect.GetName(), system->IsAlive(), system->IsPlaying(), system->IsStopped(), system->IsPaused(),
            system->emits);
    }
}

void StopEffect(TrailRendererInstance* trail) {
    if (!trail) return;
    trail->Stop();
    auto* pools = GenericPoolSingleton::Instance();
    if (!pools) return;
    // The scale is reset before recycling, or the next user of the pooled trail would inherit it.
    // Without the pools the trail is stopped but not handed back.
    trail->GetSceneObject().SetLocalScale(Vec3(1));
    pools->GetTrailPool().Recycle(trail->GetSceneObject());
}

void StopEffect(DynamicPointLightInstance* light) {
    if (!light) return;
    light->Stop();
    light->GetSceneObject().SetActive(false);
}

}  // namespace

// Durations use real time, so slow motion doesn't stretch them. An effect begun in turn 1 with 2
// turns survives turn 2, as 2 - 1 is less than 2, and ends in turn 3. With stopOnEndTurn, a
// different turn is enough.
bool FXHelper::StopRules::HasExpired(int turn) const {
    if (duration && GetClock().RealTime() - activeTime > *duration) return true;
    if (turns && turn - activeTurn >= *turns) return true;
    return stopOnEndTurn && turn != activeTurn;
}

// Records the clip, time and turn of the start. The rules not given here stay off until the caller
// sets them, so trails and lights have neither a duration nor a limit of turns. The turn is at
// least 1: an effect begun in turn 0 counts its turns as if begun in turn 1.
FXHelper::StopRules FXHelper::Begin(const std::string& name, bool interruptable, bool stopOnExitAnim) const {
    return {.name = name,
            .interruptable = interruptable,
            .stopOnExitAnim = stopOnExitAnim,
            .clipHash = GetCurrentAnimHash(),
            .activeTime = GetClock().RealTime(),
            .activeTurn = std::max(1, GetCurrentTurn())};
}

// Shared by new and reused particles. It leaves the start time, duration and clip alone, so a
// reused effect with a duration of 2 s still ends 2 s after its first start, while its turns are
// counted anew.
void FXHelper::Renew(StopRules& rules, const ParticleEventProperties& properties) const {
    rules.stopOnOverride = properties._stopOnOverride;
    rules.stopOnEndTurn = properties._stopOnEndTurn;
    rules.turns = OnlyIf(properties._stopAfterTurns, properties._turns);
    rules.activeTurn = std::max(1, GetCurrentTurn());
}

AnimatorHash FXHelper::GetCurrentAnimHash() const {
    // The fighter's MoveController is asked first. Without one, this object's own Animator
    // decides, and -1 stands for no animator.
    if (const auto* moves = _player ? GetCharacter().Get<MoveController>() : nullptr)
        return moves->GetCurrentAnimHash();
    auto* animator = GetSceneObject().Get<Animator>();
    if (!animator) return -1;
    // During a transition the next state counts already, so effects tied to a clip end when the
    // fade begins and not when it is over.
    return animator->IsInTransition() ? animator->GetNextState().path : animator->GetCurrentState().path;
}

std::vector<FXHelper*> FXHelper::GetTargetPlayers() const {
    if (!_player) return {};
    std::vector<FXHelper*> players;
    for (const SceneObject* target : _player->GetCurrentTargetObjects()) {
        // Targets that are null or have no FXHelper are left out.
        if (auto* player = target ? target->Get<FXHelper>() : nullptr) players.push_back(player);
    }
    return players;
}

// The checks run in a fixed order: pass on to targets, test the miner's parts, block or postpone,
// reuse, and only then create. A null result can therefore also mean that the effect plays on
// targets or waits for the outcome.
ParticleSystem* FXHelper::PlayParticle(const ParticleEventProperties& properties, float time, bool forcePlay) {
    if (properties._applyOnTargetList) {
        PlayParticleOnTargetList(ParticleEventProperties::Deserialize(properties.Serialize()));
        return nullptr;
    }
    if (!FitsMiner(properties)) return nullptr;
    if (!forcePlay) {
        const auto running = FindNamed(_activeParticles, properties._eventName);
        if (running != _activeParticles.end()) {
            // A running effect that may be overridden lets the new one go on at once, without
            // waiting for the outcome even if it has such conditions.
            if (!running->stopOnOverride) return nullptr;
        } else if (properties._killIfBlocked || properties._cancelIfMissed || properties._cancelIfHit) {
            _cachedConditionalParticles.push_back(properties);
            return nullptr;
        }
    }
    // A reused loop simply runs on: it isn't started again, and the time argument has no effect on
    // it.
    if (ParticleSystem* reused = OverrideParticles(properties)) return reused;

    ParticleSystem* system = PlaceParticle(properties);
    // Nothing is recorded when no instance could be made, so each new entry begins with a live
    // system.
    if (!system) return nullptr;
    ParticleInfo info{Begin(properties._eventName, properties._interruptable, properties._stopOnExit), system};
    info.duration = OnlyIf(properties._stopOnDuration, properties._duration);
    Renew(info, properties);
    _activeParticles.push_back(std::move(info));
    MoveUtils::StartParticle(*system, time);
    return system;
}

// Lets an event through only if it suits the miner's equipment. Events with neither an engine nor
// a partition requirement pass on every character.
bool FXHelper::FitsMiner(const ParticleEventProperties& properties) const {
    if (properties._isNeedEngine && !(m_MinerMoveController && m_MinerMoveController->NeedsEngine())) return false;
    if (properties._partition.empty()) return true;

    const auto* avatar = GetCharacter().Get<AvatarComponent>();
    const auto* equipment = GetCharacter().Get<IMinerEquipment>();
    if (!avatar || !avatar->GetPartition(properties._partition) || !equipment) return false;
    const std::optional<int> title = equipment->GetMinerTitle();
    if (!title) return false;
    // With partition "Arm" and title 3 the suffix is "Arm_3": "Dust_Arm_3" passes and "Dust_Arm_2"
    // rejects the event. Each name that is set must match, and empty ones are skipped.
    const std::string suffix = properties._partition + "_" + ToText(*title);
    for (const std::string& name : {properties._particleReference.Name(), properties._flippedParticleReference.Name(),
                                    properties.ParticleName, properties.FlippedParticleName}) {
        if (!name.empty() && !name.ends_with(suffix)) return false;
    }
    return true;
}

ParticleSystem* FXHelper::OverrideParticles(const ParticleEventProperties& properties) {
    if (properties._eventName.empty()) return nullptr;
    const auto isOverridden = [&](const ParticleInfo& info) {
        return info.name == properties._eventName && info.stopOnOverride;
    };
    ParticleSystem* reused = nullptr;
    for (ParticleInfo& info : _activeParticles) {
        // Only the first looping effect of the name is kept. Others of that name that may be
        // overridden are stopped below, as are effects that don't loop.
        if (reused || !isOverridden(info) || !info.system || !info.system->loops) continue;
        reused = info.system.Get();
        Renew(info, properties);
    }
    // Renew may just have changed stopOnOverride of the kept entry, so the comparison with reused
    // is what protects it for certain. Entries whose system is gone are left for OnLateFrame.
    const auto mustStop = [&](const ParticleInfo& info) { return isOverridden(info) && info.system != reused; };
    for (const ParticleInfo& info : TakeWhere(_activeParticles, mustStop)) StopEffect(info.system.Get(), false);
    return reused;
}

ParticleSystem* FXHelper::PlaceParticle(const ParticleEventProperties& properties) const {
    // An object with an Animator is passed on itself. For other objects, such as a projectile,
    // only the current position is used.
    const auto placeOn = [&](SceneObject& object, bool flipped) {
        if (object.Get<Animator>()) return MoveUtils::InstantiateParticle(properties, object, flipped);
        return MoveUtils::InstantiateParticle(properties, object.GetPosition(), flipped);
    };
    if (!properties._spawnAtOpponent || !_player) return placeOn(GetSceneObject(), _flipped);

    const IFighter* target = _player->GetAttackTarget();
    // Without a target the effect appears at the character instead of being dropped.
    if (!target) return MoveUtils::InstantiateParticle(properties, GetCharacter().GetPosition(), _flipped);
    // The flip is reversed here, since the effect is placed on the opponent's body and not on this
    // character's. Attaching takes precedence over both target points below.
    if (properties._attachToOpponent) return placeOn(target->GetFighterObject(), !_flipped);
    Vec3 position = target->GetFighterObject().GetPosition();
    // If both flags are set, the base wins over the hit point. With neither, the target's own
    // position is used.
    if (properties._spawnAtTargetBase) position = target->OriginPosition();
    else if (properties._spawnAtHitPoint) position = target->HitPoint();
    return MoveUtils::InstantiateParticle(properties, position, _flipped);
}

void FXHelper::PlayParticleOnTargetList(ParticleEventProperties properties) {
    // The flag must be cleared before the targets play the effect. Otherwise each would pass it on
    // to its own targets, and two fighters aiming at each other would never finish.
    if (!std::exchange(properties._applyOnTargetList, false)) return;
    // Without forcePlay, an effect with outcome conditions waits in the target's own cache, for a
    // result reported to the target.
    for (FXHelper* target : GetTargetPlayers()) target->PlayParticle(properties, 0, false);
}

void FXHelper::StopParticle(std::string_view name, bool clear) {
    const auto found = FindNamed(_activeParticles, name);
    if (found == _activeParticles.end()) return;
    // The Ref is copied first because erase invalidates found.
    const Ref system = found->system;
    _activeParticles.erase(found);
    StopEffect(system.Get(), clear);
}

// Looks at the entries only, so an effect that has just finished still counts until the next
// OnLateFrame.
bool FXHelper::IsPlaying(std::string_view name) const {
    return FindNamed(_activeParticles, name) != _activeParticles.end();
}

// Follows the same order as PlayParticle, with the sound's event as its name. An overridden sound
// is stopped and posted again, where a looping particle would be kept.
void FXHelper::PlayAudio(const AudioEventProperties& audioPropes, bool forcePlay) {
    if (audioPropes._applyOnTargetList) return PlayAudioOnTargetList(audioPropes);
    if (!forcePlay) {
        const auto running = FindNamed(_activePersistentAudioEvents, audioPropes._event);
        if (running != _activePersistentAudioEvents.end()) {
            if (!running->stopOnOverride) return;
        } else if (audioPropes._cancelIfBlocked || audioPropes._cancelIfHit || audioPropes._cancelIfMissed) {
            return _cachedConditionalAudioes.push_back(audioPropes);
        }
    }
    const auto isOverridden = [&](const StopRules& sound) {
        return sound.name == audioPropes._event && sound.stopOnOverride;
    };
    // The second argument of PostEvent selects between start and stop: true starts the event,
    // false ends it.
    for (const StopRules& sound : TakeWhere(_activePersistentAudioEvents, isOverridden))
        CorvaneAudio::PostEvent(sound.name, false, &GetSceneObject());

    const bool isPosted = CorvaneAudio::PostEvent(audioPropes._event, true, &GetSceneObject());
    // Sounds that aren't persistent get no entry, so no rule or stop call here can end them.
    if (!isPosted || !audioPropes._isPersistent) return;
    StopRules sound = Begin(audioPropes._event, audioPropes._interruptable, audioPropes._stopOnExitAnim);
    sound.stopOnOverride = audioPropes._stopOnOverride;
    sound.stopOnEndTurn = audioPropes._stopOnEndTurn;
    sound.duration = OnlyIf(audioPropes._stopOnDuration, audioPropes._duration);
    sound.turns = OnlyIf(audioPropes._stopAfterTurns, audioPropes._turns);
    _activePersistentAudioEvents.push_back(std::move(sound));
}

void FXHelper::PlayAudioOnTargetList(AudioEventProperties audioPropes) {
    audioPropes._applyOnTargetList = false;
    for (FXHelper* target : GetTargetPlayers()) target->PlayAudio(audioPropes, false);
}

void FXHelper::StopPersistentAudio(std::string_view eventId) {
    const auto found = FindNamed(_activePersistentAudioEvents, eventId);
    if (found == _activePersistentAudioEvents.end()) return;
    // The name belongs to the entry, so it has to be used before the erase.
    CorvaneAudio::PostEvent(found->name, false, &GetSceneObject());
    _activePersistentAudioEvents.erase(found);
}

void FXHelper::ReportAttackResult(AttackResult result) {
    // The cache is emptied before anything plays, so each waiting effect is decided once, by the
    // first outcome reported. Playing must be forced, or the effect would go straight back into
    // the cache.
    for (const auto& particle : std::exchange(_cachedConditionalParticles, {})) {
        if (FitsOutcome(result, particle._cancelIfHit, particle._killIfBlocked, particle._cancelIfMissed))
            PlayParticle(particle, 0, true);
    }
    for (const auto& sound : std::exchange(_cachedConditionalAudioes, {})) {
        if (FitsOutcome(result, sound._cancelIfHit, sound._cancelIfBlocked, sound._cancelIfMissed))
            PlayAudio(sound, true);
    }
}

void FXHelper::PlayTrailRenderer(const TrailRendererEventProperties& properties) {
    // The critical state is read from a fighter on this same object, not from the one bound by
    // Init.
    const auto* fighter = GetSceneObject().Get<IFighter>();
    const bool isCrit = fighter && fighter->IsCurrentAttackCritical();
    SceneObject* object = MoveUtils::InstantiateTrailInstance(properties, GetSceneObject(), _flipped, isCrit);
    auto* trail = object ? object->Get<TrailRendererInstance>() : nullptr;
    if (!trail) return;
    // Trails never end with the clip, hence the false. They stop by name, by interruption, through
    // StopAll or when they finish.
    _activeTrailRenderers.push_back({Begin(properties._eventName, properties._isInterruptible, false), trail});
    object->SetActive(true);
    trail->Play(GetClock().time);

    const std::string rigClip = properties.GetRigClipName();
    // The rig animation is optional: without a clip name, the child "anim_root" or its player, the
    // trail plays alone.
    const SceneObject* rig = rigClip.empty() ? nullptr : object->FindPath("anim_root");
    if (auto* player = rig ? rig->Get<ClipPlayer>() : nullptr) player->Play(rigClip);
}

void FXHelper::StopTrailRenderer(std::string_view name) {
    if (name.empty()) return;
    const auto found = FindNamed(_activeTrailRenderers, name);
    // An unknown name is logged here, while the other stop methods ignore it silently.
    if (found == _activeTrailRenderers.end() || !found->trail)
        return QZ::Debug::LogWarning("Trying to stop a trail that does not exist: {0}", name);
    StopEffect(found->trail.Get());
    _activeTrailRenderers.erase(found);
}

void FXHelper::PlayDynamicLight(const DynamicLightEventProperties& properties) {
    // A named light that is already running is left as it is, neither restarted nor replaced.
    if (FindNamed(_activeDynamicLights, properties._eventName) != _activeDynamicLights.end()) return;
    SceneObject* object = MoveUtils::InstantiateDynamicLight(properties, GetSceneObject(), false);
    auto* light = object ? object->Get<DynamicPointLightInstance>() : nullptr;
    if (!light) return;
    object->SetActive(true);
    _activeDynamicLights.push_back(
        {Begin(properties._eventName, properties._interruptable, properties._stopOnExit), light});
    light->Play();
}

void FXHelper::StopDynamicLight(std::string_view name) {
    const auto found = FindNamed(_activeDynamicLights, name);
    if (found == _activeDynamicLights.end()) return;
    StopEffect(found->light.Get());
    _activeDynamicLights.erase(found);
}

// One predicate serves all four lists, since every entry is or derives from StopRules. Screen
// effects and environment lighting have no such rules and aren't touched. The clear flag matters
// to particles only.
template <class Predicate>
void FXHelper::StopWhere(Predicate picks, bool clearParticles) {
    for (const auto& info : TakeWhere(_activeParticles, picks)) StopEffect(info.system.Get(), clearParticles);
    for (const auto& info : TakeWhere(_activeTrailRenderers, picks)) StopEffect(info.trail.Get());
    for (const auto& info : TakeWhere(_activeDynamicLights, picks)) StopEffect(info.light.Get());
    for (const auto& info : TakeWhere(_activePersistentAudioEvents, picks))
        CorvaneAudio::PostEvent(info.name, false, &GetSceneObject());
}

void FXHelper::InterruptFX() {
    StopWhere([](const StopRules& rules) { return rules.interruptable; });
}

void FXHelper::StopAll(bool clearParticles) {
    StopWhere([](const StopRules&) { return true; }, clearParticles);
}

void FXHelper::FreezeFX(bool freeze) {
    for (const TrailInfo& info : _activeTrailRenderers) {
        if (info.trail) info.trail->Pause(freeze);
    }
}

void FXHelper::OnPlayParticle(const MoveMessage& event) {
    // As gives null for a message of another kind, which is then ignored. The other handlers rely
    // on this too.
    if (const auto* info = event->As<ParticleEventInfo>()) PlayParticle(info->_particleProperties, 0, false);
}

void FXHelper::OnPlayAudio(const MoveMessage& event) {
    if (const auto* info = event->As<AudioEventInfo>()) PlayAudio(info->_audioProperties, false);
}

void FXHelper::OnPlayCameraShake(const MoveMessage& event) {
    const auto* info = event->As<CameraShakeEventInfo>();
    if (!info) return;
    // Finds the fighter on this object if Init hasn't bound one. It stays bound, so later effects
    // get its turns and targets as well.
    if (!_player) _player = GetSceneObject().Get<IFighter>();
    MoveCameraShakeHelper::Shake(*info, _player && _player->IsCurrentAttackCritical());
}

void FXHelper::OnPlayTrailRenderer(const MoveMessage& event) {
    if (const auto* info = event->As<TrailRendererEventInfo>()) PlayTrailRenderer(info->_trailRendererProperties);
}

void FXHelper::OnPlayDynamicLight(const MoveMessage& event) {
    if (const auto* info = event->As<DynamicLightEventInfo>()) PlayDynamicLight(info->_dynamicLightProperties);
}

template <class Kind>
void FXHelper::StartPostEffect(const MoveMessage& event) {
    // A copy runs, so that the move's own event begins at 0 every time.
    if (const auto* info = event->As<Kind>()) _activePostFxEvents.push_back(std::make_unique<Kind>(*info));
}

void FXHelper::OnPostFxBloomEvent(const MoveMessage& event) {
    StartPostEffect<PostBloomEventInfo>(event);
}

void FXHelper::OnPostFxVignetteEvent(const MoveMessage& event) {
    StartPostEffect<PostVignetteEventInfo>(event);
}

void FXHelper::OnPostFxWarpEvent(const MoveMessage& event) {
    StartPostEffect<PostWarpEventInfo>(event);
}

void FXHelper::OnModifyEnvironmentLighting(const MoveMessage& event) {
    // A new event replaces a running one and begins at time 0, so two of them never blend.
    if (const auto* info = event->As<EnvironmentLightingEventInfo>())
        _activeEnvLightingInfo = EnvLightingInfo{info->_properties, 0};
}

void FXHelper::UpdateEnvironmentLighting() {
    auto& [properties, time] = *_activeEnvLightingInfo;
    // Time passes at the event's own speed: with speed 2 and a duration of 4, one second gives
    // time 2 and progress 0.5.
    time += properties._speed * GetClock().delta;
    // A duration of 0 counts as finished, which avoids the division and selects the gradient at 1.
    // The shorter of two durations gives a progress above 1 until the longer one is over.
    const auto progress = [elapsed = time](float duration) { return duration > 0 ? elapsed / duration : 1; };
    RenderGlobals::SetEnvironmentAdjustments(
        properties._multiplyGradient.Evaluate(progress(properties._multiplyDuration)),
        properties._addGradient.Evaluate(progress(properties._addDuration)));
    // Must come last, since properties and time refer into the optional that is reset. The final
    // values have been applied by then.
    if (time >= std::max(properties._multiplyDuration, properties._addDuration)) _activeEnvLightingInfo.reset();
}

void FXHelper::OnFrame() {
    if (_activeEnvLightingInfo) UpdateEnvironmentLighting();
    // Called for its side effect: Update advances each effect and returns true when it is done,
    // and the discarded result destroys those taken out.
    TakeWhere(_activePostFxEvents, [](const auto& effect) { return effect->Update(GetClock().delta); });
    StopWhere([this](const StopRules& rules) { return rules.HasExpired(GetCurrentTurn()); });
}

void FXHelper::OnLateFrame() {
    // The clip is looked up only while something could depend on it, and trails don't. The stored
    // hash may therefore be old when an effect starts, which at worst causes one extra pass.
    if (!_activeParticles.empty() || !_activeDynamicLights.empty() || !_activePersistentAudioEvents.empty()) {
        const AnimatorHash hash = GetCurrentAnimHash();
        const bool hasChanged = std::exchange(_currentAnimHash, hash) != hash;
        // Each entry is compared by the clip it began in. When clip A gives way to B, effects from
        // A end, while those already begun in B stay.
        if (hasChanged)
            StopWhere([&](const StopRules& rules) { return rules.stopOnExitAnim && rules.clipHash != hash; });
    }
    // Effects that have ended return to their pool, and may soon be used by another character.
    std::erase_if(_activeParticles, [](const ParticleInfo& info) { return !info.system || !info.system->IsPlaying(); });
    // Persistent sounds aren't removed in this way, as their entries hold no object to ask. They
    // stay until a rule or a stop call takes them out.
    std::erase_if(_activeTrailRenderers, [](const TrailInfo& info) { return !info.trail || !info.trail->IsPlaying(); });
    std::erase_if(_activeDynamicLights, [](const LightInfo& info) { return !info.light || !info.light->IsPlaying(); });
}

// Only logs what is still active and stops nothing. The entry's name stands in when the system
// itself is gone.
void FXHelper::OnDisabled() {
    for (const ParticleInfo& info : _activeParticles)
        QZ::Debug::LogWarning("FXHelper.OnDisable: active particle = {0}",
                              info.system ? info.system->GetName() : info.name);
}

}  // namespace MoveEditor
