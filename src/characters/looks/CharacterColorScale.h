#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Keeps a character as bright as the current render settings say, through the materials' "_ColorScale".
class CharacterColorScale : public Component {
    DESCRIBE(CharacterColorScale, Component)
public:
    /// The value that was written last.
    float ColorScale = 1;
    bool IsInCombat = false;
    /// Dimmed, because the character isn't involved in what is highlighted.
    bool IsIrrelevance = false;

    void SetInCombat(bool inCombat) { IsInCombat = inCombat; }
    void SetIrrelevance(bool irrelevance) { IsIrrelevance = irrelevance; }

    /// For new materials.
    void ForceUpdateColorScale() { UpdateColorScale(true); }
    void UpdateColorScale(bool forceUpdate);
    void SetColorScale(float colorScale);

    void OnFrame() override { UpdateColorScale(false); }
};

}  // namespace game
