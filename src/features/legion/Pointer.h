#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/UIEvents.h"

namespace game {

/// True if the last touch was inside the collider, even below something else. False if the collider is disabled.
inline bool IsUnderPointer(const BoxCollider& area) {
    if (!area.IsActiveAndEnabled()) return false;
    const Vec3 offset = area.GetSceneObject().ToLocal(UIEvents::LastWorldPosition()) - area.centre;
    return std::abs(offset.x) <= area.size.x / 2 && std::abs(offset.y) <= area.size.y / 2;
}

}  // namespace game
