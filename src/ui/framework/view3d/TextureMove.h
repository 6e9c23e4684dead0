#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Scrolls the picture of the TextureWidget on its object sideways, round and round. No screen has it yet: it waits for
/// art.
class TextureMove : public Component {
    DESCRIBE(TextureMove, Component)
public:
    /// Widths of the picture a second.
    float speed = 0.05f;

    void OnFrame() override;
};

}  // namespace game
