#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"

namespace engine {
class SceneObject;
}

namespace game {

/// How an item flies from one slot to another.
struct ItemFlight {
    /// Templates of the effect behind the item and of its trail, which only long flights have.
    Ref<SceneObject> backgroundVFX;
    Ref<SceneObject> trailVFX;
    /// The duration of a long flight. Flights between neighbours are always short.
    float seconds = 0.3f;
    /// Called when the item has arrived, or was destroyed on its way.
    Delegate<void()> onArrived;
};

/// Moves a picture of an item to another object, where it fades out. Touches are blocked meanwhile.
void FlyItem(SceneObject& picture, SceneObject& destination, const ItemFlight& flight);

/// While set, pictures that have arrived stay visible, since the server hasn't replied yet. Clearing it destroys the
/// last one.
void SetNeedPendingDestroy(bool value);
bool NeedPendingDestroy();

/// Adds an effect to an object of the UI, drawn above everything else. Null if the template is null.
SceneObject* SpawnUIVFX(const SceneObject* effect, SceneObject& parent);
/// The same with the parent's position, scale and sorting order.
SceneObject* SpawnUIVFX_NOScale(const SceneObject* effect, SceneObject& parent);

}  // namespace game
