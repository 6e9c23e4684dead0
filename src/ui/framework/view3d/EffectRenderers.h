#pragma once

#include "core/Names.h"

#include <vector>

namespace engine {
class Renderer;
class SceneObject;
}  // namespace engine

namespace game {

/// What an effect in the UI is drawn by: the renderers of the active particle systems on the object and below it, or
/// else the object's own renderer.
std::vector<Renderer*> FindEffectRenderers(const SceneObject& object, bool isParticle);

}  // namespace game
