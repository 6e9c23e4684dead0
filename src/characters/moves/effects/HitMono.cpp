/*
 * Turns a hit message into a particle and a sound, on its own object or on the targets of its
 * fighter. A particle starts at once and is listed with the time it has left, while a sound waits
 * in a second list until OnFrame posts it. When the event asks for the target list, the work goes
 * to each target's HitMono with that flag off, so it is passed on just once. Cleanup stops the
 * listed particles and drops sounds that haven't been posted.
 */
#include "characters/moves/effects/HitMono.h"

#include "characters/moves/IFighter.h"
#include "characters/moves/effects/MoveUtils.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "shell/audio/CorvaneAudio.h"

namespace game {

using namespace MoveEditor;

DESCRIBE_MEMBERS(HitMono)

void HitMono::OnInflictHit(const MoveMessage& event) {
    if (const auto* hit = event->As<HitEventInfo>()) SpawnHit(hit->_particleProperties, hit->_audioProperties);
}

void HitMono::SpawnHit(const ParticleEventProperties& particleProperties, const AudioEventProperties& audioProperties) {
    if (!particleProperties.GetEffectName().empty())
        SpawnParitcle(particleProperties, particleProperties._applyOnTargetList);
    if (!audioProperties._event.empty()) SpawnAudio(audioProperties, audioProperties._applyOnTargetList);
}

void HitMono::SpawnParitcle(const ParticleEventProperties& properties, bool applyOnTargetList) {
    if (applyOnTargetList) return SpawnParticleOnTargetList(properties);
    ParticleSystem* ps = MoveUtils::InstantiateParticle(properties, GetSceneObject(), false);
    if (!ps) return QZ::Debug::LogWarning("ps==null {0}", properties.GetEffectName());
    // An event duration of 0 or less means the effect's own: 0 with an effect of 2 seconds gives a
    // timeLeft of 2.
    listPC.push_back({ps, properties._duration > 0 ? properties._duration : ps->duration});
    MoveUtils::StartParticle(*ps);
}

void HitMono::SpawnAudio(const AudioEventProperties& properties, bool applyOnTargetList) {
    if (applyOnTargetList) SpawnAudioOnTargetList(properties);
    else listAC.push_back(properties);
}

/// Those of the present hit, for sounds as well as for effects: the last effect's targets may have left.
std::vector<HitMono*> HitMono::GetTargets() const {
    const auto* fighter = GetSceneObject().Get<IFighter>();
    if (!fighter) return {};
    std::vector<HitMono*> targets;
    for (SceneObject* target : fighter->GetZVTargetObjects()) {
        // Targets need no HitMono beforehand, since one is added at their first hit.
        if (target) targets.push_back(&target->GetOrAdd<HitMono>());
    }
    return targets;
}

void HitMono::SpawnParticleOnTargetList(const ParticleEventProperties& properties) {
    for (HitMono* target : GetTargets()) target->SpawnParitcle(properties, false);
}

void HitMono::SpawnAudioOnTargetList(const AudioEventProperties& properties) {
    for (HitMono* target : GetTargets()) target->SpawnAudio(properties, false);
}

void HitMono::PlayAudio(const AudioEventProperties& audioProperties) {
    CorvaneAudio::PostEvent(audioProperties._event, true, &GetSceneObject());
}

void HitMono::OnFrame() {
    for (ParticleCell& cell : listPC) {
        // With 0.01 left and a delta of 0.02, timeLeft becomes -0.01 and the effect stops in this
        // step.
        cell.timeLeft -= GetClock().delta;
        if (cell.timeLeft < 0 && cell.ps) cell.ps->Stop();
    }
    // An effect that has ended early has returned to its pool, and must not be stopped for its next user.
    std::erase_if(listPC,
                  [](const ParticleCell& cell) { return cell.timeLeft < 0 || !cell.ps || !cell.ps->IsAlive(); });
    // The list is emptied before the loop, so a sound added during playback waits for the next
    // step and can't disturb the iteration.
    for (const AudioEventProperties& sound : std::exchange(listAC, {})) PlayAudio(sound);
}

void HitMono::Cleanup() {
    for (const ParticleCell& cell : std::exchange(listPC, {})) {
        if (cell.ps) cell.ps->Stop();
    }
    listAC.clear();
}

}  // namespace game
