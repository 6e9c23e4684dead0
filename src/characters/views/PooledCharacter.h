#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Maths.h"

#include <optional>

namespace engine {
class SceneObject;
}

// How screens show characters that they take from the object pool.
namespace game {

class CharacterVariant;

/// How a character stands below its parent.
struct Stance {
    Vec3 position{0};
    Vec3 angles{0};
    Vec3 scale{1};
};

/// Creates a variant's character below the parent, with these partitions or with the variant's own. Null if the variant
/// has no body.
SceneObject* PlaceCharacter(CharacterVariant& variant, SceneObject& parent, const Stance& stance,
                            const std::optional<Table>& partitions = {});

/// Draws a model that stands in a screen above the screen's panel. To be called every frame: a character's parts arrive
/// one by one, and the screen stack reorders the panels.
void DrawAbovePanel(SceneObject& model);

/// Returns a variant and its character to the pool, with the original scale, and visible to the scene's cameras.
void ReturnCharacter(CharacterVariant& variant);

}  // namespace game
