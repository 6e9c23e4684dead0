/*
 * Moves particles on and gives off new ones. Advance runs Step, which ages and moves the particles
 * in small steps and calls Produce for the clock of the round; that calls Emit for new particles.
 * Whether a system still gives off particles (isProducing) is kept apart from its state, since it
 * goes on playing until the last particle is dead. Play, Stop, Pause and Clear change both, for
 * one system or for all below it too.
 */
#include "engine/stage/looks/ParticleSystem.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(ParticleSystem, playsWhenShown, loops, duration, startDelay, emits, emissionRate, burst, maxParticles,
                 spread, startLifetime, startSpeed, startSize, startRotation, startColour, endSize, endOpacity, gravity,
                 staysInWorld, scaling)

DESCRIBE_MEMBERS(ParticleRenderer, lengthScale)

void ParticleSystem::OnCreated() {
    // An object that already has a renderer, as a clone does, must not get a second.
    GetSceneObject().GetOrAdd<ParticleRenderer>();
}

std::vector<ParticleSystem*> ParticleSystem::Systems(bool withChildren) {
    return withChildren ? GetSceneObject().GetAllBelow<ParticleSystem>(Search::All) : std::vector{this};
}

void ParticleSystem::Play(bool withChildren) {
    for (ParticleSystem* system : Systems(withChildren)) {
        // A paused system goes on where it was, and one that still produces is left alone. One
        // that only waits for its last particles begins anew.
        if (system->state != State::Paused && !system->isProducing) {
            // Below zero while the delay lasts; Produce gives off nothing until it is above.
            system->time = -system->startDelay;
            system->due = float(std::min(system->burst, system->maxParticles));
            system->isProducing = true;
            system->startedIn = GetClock().frame;
        }
        system->state = State::Playing;
    }
}

void ParticleSystem::Stop(bool withChildren) {
    const auto systems = Systems(withChildren);
    for (ParticleSystem* system : systems) {
        system->isProducing = false;
        // Also ends a pause, so that the particles left can live out their time.
        system->state = State::Playing;
    }
    // A second pass, since EndWhenDead also asks the systems below, which must all have been
    // stopped by then.
    for (ParticleSystem* system : systems) system->EndWhenDead();
}

void ParticleSystem::Pause(bool withChildren) {
    for (ParticleSystem* system : Systems(withChildren)) {
        // A stopped system stays stopped; if it were paused, Play would take it for one to resume
        // and not start it.
        if (system->IsPlaying()) system->state = State::Paused;
    }
}

void ParticleSystem::Clear(bool withChildren) {
    const auto systems = Systems(withChildren);
    for (ParticleSystem* system : systems) system->particles.clear();
    for (ParticleSystem* system : systems) system->EndWhenDead();
}

void ParticleSystem::EndWhenDead() {
    if (!isProducing && !IsAlive()) state = State::Stopped;
}

void ParticleSystem::Simulate(float seconds, bool withChildren, bool restart) {
    if (restart) {
        // Stop also lifts a pause, without which Play would go on from the old time.
        Stop(withChildren);
        Clear(withChildren);
    }
    Play(withChildren);
    for (ParticleSystem* system : Systems(withChildren)) {
        // Calls Step directly, as Advance would skip a system that started in this frame.
        system->Step(seconds);
        system->state = State::Paused;
    }
}

bool ParticleSystem::IsAlive(bool withChildren) const {
    if (!IsActiveAndEnabled()) return false;
    if (isProducing || !particles.empty()) return true;
    if (!withChildren) return false;
    return std::ranges::any_of(GetSceneObject().GetAllBelow<ParticleSystem>(),
                               [](const ParticleSystem* system) { return system->IsAlive(false); });
}

void ParticleSystem::OnEnabled() {
    Super::OnEnabled();
    // A paused system waits for Play, and a stopped one starts only with playsWhenShown. One that
    // was playing when it was hidden starts again in either case.
    if (IsPaused() || (IsStopped() && !playsWhenShown)) return;
    // Nothing is left of what it showed before, so it doesn't go on in the middle.
    isProducing = false;
    Play(false);
}

void ParticleSystem::OnDisabled() {
    Super::OnDisabled();
    // A system that still produces keeps its state here, by which OnEnabled knows that it was
    // playing.
    Clear(false);
}

void ParticleSystem::Advance(float seconds) {
    // A long frame before its start, as when a scene was loaded, takes nothing from it.
    if (!IsPlaying() || startedIn == GetClock().frame) return;
    Step(seconds);
    // Checked in each frame, since the last particle may have died in a system below.
    EndWhenDead();
}

void ParticleSystem::Step(float seconds) {
    // In small steps, so that particles that start in the middle of a long one have their right age at its end.
    constexpr float kLongestStep = 0.05f;
    // A frame of 0.125 seconds becomes steps of 0.05, 0.05 and 0.025.
    for (; seconds > 0; seconds -= kLongestStep) {
        const float step = std::min(seconds, kLongestStep);
        for (Particle& particle : particles) {
            particle.remainingLifetime -= step;
            particle.velocity.y -= 9.81f * gravity * step;
            particle.position += particle.velocity * step;
        }
        std::erase_if(particles, [](const Particle& particle) { return particle.remainingLifetime <= 0; });
        // Comes last: new particles have age 0 at the end of their step, and the dead have already
        // made room under maxParticles.
        if (isProducing) Produce(step);
    }
}

void ParticleSystem::Produce(float seconds) {
    time += seconds;
    // Only the part after the delay counts: a step of 0.05 that brings the time from -0.02 to 0.03
    // emits for 0.03.
    if (time > 0 && emits && (emissionRate > 0 || burst > 1)) Emit(std::min(seconds, time));
    if (time < duration) return;
    // The rest carries over: with a duration of 5, 5.02 becomes 0.02. Since due isn't set again,
    // the burst belongs to the first round alone.
    if (loops && duration > 0) time = Repeat(time, duration);
    else isProducing = loops;
}

Vec3 ParticleSystem::NextDirection() {
    if (spread <= 0) return worldForward;
    // A random source of its own, so that effects don't change the game's random results.
    Random random(++emitted);
    // Equal ranges of height cover equal areas of a sphere, so directions are spread evenly. With
    // 90 degrees the height lies between 0 and 1, with 180 between -1 and 1.
    const float height = random.Range(std::cos(glm::radians(spread)), 1.0f);
    return FromEuler(0, 0, random.Range(0.0f, 360.0f)) * Vec3(std::sqrt(1 - height * height), 0, height);
}

void ParticleSystem::Emit(float seconds) {
    const SceneObject& object = GetSceneObject();
    // The fraction left over stays for the next step: at 10 a second, each 0.05 adds 0.5, so every
    // second step gives one.
    for (due += seconds * emissionRate; due >= 1; --due) {
        // Still lowers due, so particles that found no room are dropped and don't come in a rush
        // later. A negative maxParticles counts as 0; as a size_t it would be huge.
        if (particles.size() >= static_cast<size_t>(std::max(maxParticles, 0))) continue;
        const Vec3 direction = NextDirection();
        particles.push_back({.position = staysInWorld ? object.GetPosition() : Vec3(0),
                             .velocity = (staysInWorld ? object.GetRotation() * direction : direction) * startSpeed,
                             .rotation = startRotation,
                             .size = startSize,
                             .colour = startColour,
                             .startLifetime = startLifetime,
                             .remainingLifetime = startLifetime});
    }
}

}  // namespace engine
