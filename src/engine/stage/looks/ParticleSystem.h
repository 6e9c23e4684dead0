#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/stage/animation/Animated.h"
#include "engine/stage/looks/Renderer.h"

#include <vector>

namespace engine {

struct Particle {
    /// Relative to the system's object, or in the world when the system says so.
    Vec3 position{0};
    Vec3 velocity{0};
    /// In degrees, about the line of sight.
    float rotation = 0;
    float size = 1;
    Colour colour = Colour::white;
    float startLifetime = 1;
    float remainingLifetime = 1;
};

/// Which scale applies to the particles: that of the object and all above it, the object's own, or none. With Shape,
/// only the positions where particles start are scaled.
ENUM(ParticleScaling, Hierarchy, Local, Shape)

/// Shows the particles of the system beside it.
class ParticleRenderer : public Renderer {
    DESCRIBE(ParticleRenderer, Renderer)
public:
    /// Stretches each particle along the object's forward direction to so many times its size; 0 leaves it square.
    float lengthScale = 0;
};

/// Gives off particles that live for a while. A system that doesn't loop ends by itself: with the last particle, its
/// own or one of the systems below it, it is no longer playing and no longer alive. One that is hidden while it plays
/// begins anew when it is shown again.
///
/// Most commands can take in the systems below this one. Each brings its renderer along.
class ParticleSystem : public Animated {
    DESCRIBE(ParticleSystem, Animated)
public:
    bool playsWhenShown = true;
    bool loops = true;
    /// Seconds for which it gives off particles, and those before the first.
    float duration = 5;
    float startDelay = 0;

    bool emits = true;
    /// Particles a second.
    float emissionRate = 10;
    /// Particles that come at once at the start.
    int burst = 1;
    int maxParticles = 1000;
    /// How many degrees particles stray from the object's forward direction; 180 is to all sides.
    float spread = 0;

    float startLifetime = 5;
    float startSpeed = 5;
    float startSize = 1;
    float startRotation = 0;
    Colour startColour = Colour::white;
    /// Factors for a particle's size and opacity at the end of its life.
    float endSize = 1;
    float endOpacity = 1;
    float gravity = 0;
    /// Particles stay where they are when the object moves on.
    bool staysInWorld = false;
    ParticleScaling scaling = ParticleScaling::Local;

    /// Begins anew, or goes on after a pause.
    void Play(bool withChildren = true);
    /// Gives off no more; the particles that there are live on.
    void Stop(bool withChildren = true);
    void Pause(bool withChildren = true);
    void Clear(bool withChildren = true);
    /// Goes on by some seconds at once, from the start if need be, and pauses there.
    void Simulate(float seconds, bool withChildren = true, bool restart = true);

    bool IsPlaying() const { return state == State::Playing; }
    bool IsPaused() const { return state == State::Paused; }
    bool IsStopped() const { return state == State::Stopped; }
    /// It has particles or will have some. What isn't shown has none.
    bool IsAlive(bool withChildren = true) const;
    /// Seconds since the start of the present round.
    float GetTime() const { return time; }

    const std::vector<Particle>& GetParticles() const { return particles; }
    std::vector<Particle>& EditParticles() { return particles; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void Advance(float seconds) override;

private:
    enum class State { Stopped, Playing, Paused };

    std::vector<ParticleSystem*> Systems(bool withChildren);
    void Step(float seconds);
    void Produce(float seconds);
    void Emit(float seconds);
    Vec3 NextDirection();
    void EndWhenDead();

    State state = State::Stopped;
    /// Between its start and the end of its duration, or Stop.
    bool isProducing = false;
    int startedIn = 0;
    float time = 0;
    /// Particles that should be there by now; the first comes at once.
    float due = 0;
    int emitted = 0;
    std::vector<Particle> particles;
};

}  // namespace engine
