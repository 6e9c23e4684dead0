#pragma once

#include "core/Names.h"
#include "engine/ui/widgets/Rectangle.h"

namespace game {

/// Lifts the effects below its object over all open screens. They can't fade with their screen, so they are hidden
/// until it is fully there.
class UILayeredFX : public Component {
    DESCRIBE(UILayeredFX, Component)
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<Rectangle> parentRect;
    bool isShown = true;
};

}  // namespace game
