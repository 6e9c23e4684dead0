#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Ref.h"

namespace engine {
class SceneObject;
}

namespace game {

class UIBindableItemDataLookup;

ENUM(InteractionTypeValue, PRESS = 0, RELEASE, CLICK, DOUBLE_CLICK, START_DRAG, STOP_DRAG)
ENUM(SelectionTypeValue, DO_SELECTION = 0, CLEAR_SELECTION)

/// What the player has done with an item slot.
struct UIUserInteractionEventArgs {
    InteractionTypeValue InteractionType;
    /// The copy that follows the finger during a drag.
    Ref<UIBindableItemDataLookup> ItemDragClone = {};
    /// The object below the finger at the end of a drag, or null.
    Ref<SceneObject> DropTarget = {};
};

}  // namespace game
