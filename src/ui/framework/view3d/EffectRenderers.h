#pragma once

#include "core/Names.h"

#include <vector>

namespace engine {
class Renderer;
class SceneObject;
}  // namespace engine

namespace game {

/// The renderers of an effect in the UI: those of the active particle systems on the object and below it, or else the
/// object's own.
std::vector<Renderer*> FindEffectRenderers(const SceneObject& object, bool isParticle);

}  // namespace game
