#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"

namespace engine {
class ParticleSystem;
}

/// Operations on a particle system and all systems below it, hidden ones included.
namespace game::PSExtensionMethods {

/// Systems that the device's quality level switches off stay off.
void EnableEmission(ParticleSystem& system, bool enable);
/// True when all of them emit.
bool IsEmissionEnabled(const ParticleSystem& system);
/// Stops emitting, and may also remove the live particles.
void StopAll(ParticleSystem& system, bool clear = false);
/// Stops emitting and lets no particle live longer than the limit, in seconds.
void FadeOut(ParticleSystem& system, float timeLimit);
void TintColor(ParticleSystem& system, const Colour& colour);

}  // namespace game::PSExtensionMethods
