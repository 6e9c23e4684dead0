#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"
#include "engine/base/Colour.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class Material;
}

/// Lets characters and buildings stand out from the scene.
namespace game {

/// What is selected.
ENUM(eOutlineColor, None, EnemyInRange, EnemyOutOfRange, Friendly, Building)

struct OutlineShaderSettings {
    DESCRIBE_RECORD(OutlineShaderSettings)

    eOutlineColor OutlineType = eOutlineColor::None;
    float OutlineWidth = 0;
    Colour OutlineColor = Colour::white;
};

/// How lines around things look; the packaged "Outline" is one.
class OutlineStyle : public DataAsset {
    DESCRIBE(OutlineStyle, DataAsset)
public:
    Ref<Material> material;
    /// The first one also stands for kinds that aren't there.
    std::vector<OutlineShaderSettings> OutlineSettings;
};

/// Draws a line around the object, and around nothing else any more. None takes the line away.
void SetOutlineTarget(SceneObject* target, eOutlineColor colour);
/// Changes the colour of the line that is there.
void SetOutlineColor(eOutlineColor colour);
eOutlineColor GetOutlineColor();

/// Shows a character's shape where something hides it. Call it again when the character has got other meshes.
void SetHideColorTarget(SceneObject* target);

}  // namespace game
