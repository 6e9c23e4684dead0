#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Takes the scale of the UI above away from an effect, once: it is drawn as large as it was made. No screen has it
/// yet: it waits for art.
class FXScaleHelper : public Component {
    DESCRIBE(FXScaleHelper, Component)
public:
    void OnStarted() override;
};

}  // namespace game
