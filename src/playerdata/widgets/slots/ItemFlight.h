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
    /// Templates of the effects behind the item and, on a longer way, of the trail.
    Ref<SceneObject> backgroundVFX;
    Ref<SceneObject> trailVFX;
    /// For a longer way; between neighbours it is a short hop.
    float seconds = 0.3f;
    /// Called when the item is there, and also when it got lost on its way.
    Delegate<void()> onArrived;
};

/// Sends a picture of an item to another object while fingers are kept out, and lets it vanish there.
void FlyItem(SceneObject& picture, SceneObject& destination, const ItemFlight& flight);

/// While it is set, what arrives stays to be seen: the server hasn't answered yet. The last one vanishes with the flag.
void SetNeedPendingDestroy(bool value);
bool NeedPendingDestroy();

/// Puts an effect below an object of the UI, over everything else; null when there is no template.
SceneObject* SpawnUIVFX(const SceneObject* effect, SceneObject& parent);
/// The same at the parent's own place, size and sorting order.
SceneObject* SpawnUIVFX_NOScale(const SceneObject* effect, SceneObject& parent);

}  // namespace game
