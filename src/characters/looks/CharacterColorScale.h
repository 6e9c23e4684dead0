#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Applies the brightness of the current render settings to a character, through the materials' "_ColorScale".
class CharacterColorScale : public Component {
    DESCRIBE(CharacterColorScale, Component)
public:
    /// The value that was written last.
    float ColorScale = 1;
    bool IsInCombat = false;
    /// Dims the character, because it isn't involved in the highlighted action.
    bool IsIrrelevance = false;

    void SetInCombat(bool inCombat) { IsInCombat = inCombat; }
    void SetIrrelevance(bool irrelevance) { IsIrrelevance = irrelevance; }

    /// Call this when the character has new materials.
    void ForceUpdateColorScale() { UpdateColorScale(true); }
    void UpdateColorScale(bool forceUpdate);
    void SetColorScale(float colorScale);

    void OnFrame() override { UpdateColorScale(false); }
};

}  // namespace game
