#pragma once

#include "core/Names.h"
#include "engine/assets/DataAsset.h"
#include "engine/base/Enum.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace engine {
class Material;
}

/// Outlines of selected characters and buildings.
namespace game {

/// The kind of the selected object, which chooses the outline's colour.
ENUM(eOutlineColor, None, EnemyInRange, EnemyOutOfRange, Friendly, Building)

struct OutlineShaderSettings {
    DESCRIBE_RECORD(OutlineShaderSettings)

    eOutlineColor OutlineType = eOutlineColor::None;
    float OutlineWidth = 0;
    Colour OutlineColor = Colour::white;
};

/// The look of outlines. The game uses the packaged asset "Outline".
class OutlineStyle : public DataAsset {
    DESCRIBE(OutlineStyle, DataAsset)
public:
    Ref<Material> material;
    /// The first entry is also used for kinds without an entry.
    std::vector<OutlineShaderSettings> OutlineSettings;
};

/// Outlines this object instead of the previous one. Null removes the outline, the colour None doesn't.
void SetOutlineTarget(SceneObject* target, eOutlineColor colour);
/// Changes the colour of the current outline.
void SetOutlineColor(eOutlineColor colour);
/// The outlined object, or null.
SceneObject* GetOutlineTarget();
eOutlineColor GetOutlineColor();

/// Draws the character's silhouette where something hides it. Call this again when the character's meshes have changed.
void SetHideColorTarget(SceneObject* target);

}  // namespace game
