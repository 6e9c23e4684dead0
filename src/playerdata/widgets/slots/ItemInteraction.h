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

/// What a person has done with an item slot.
struct UIUserInteractionEventArgs {
    InteractionTypeValue InteractionType;
    /// Of a drag: the copy that the finger takes along.
    Ref<UIBindableItemDataLookup> ItemDragClone = {};
    /// Of a drag's end: what lies below the finger, or none.
    Ref<SceneObject> DropTarget = {};
};

}  // namespace game
