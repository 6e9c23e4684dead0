#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// Marks the object of a story sequence's command.
class SequencerCommand : public Component {
    DESCRIBE(SequencerCommand, Component)
};

/// Marks geometry that the level editor splits.
class SplitMeshHelper : public Component {
    DESCRIBE(SplitMeshHelper, Component)
};

}  // namespace game
