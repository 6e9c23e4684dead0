/*
 * Fits the object's box collider to the final clip region of its panel, adding either if it is
 * missing: once in OnEnabled, then at each onClipMove.
 */
#include "engine/ui/events/PanelCollider.h"

#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Panel.h"

namespace engine {

DESCRIBE_MEMBERS(PanelCollider)

void PanelCollider::OnEnabled() {
    auto& panel = GetSceneObject().GetOrAdd<Panel>();
    // Removed first, so that enabling again doesn't add Follow twice.
    panel.onClipMove.Remove(this, &PanelCollider::Follow);
    panel.onClipMove.Add(this, &PanelCollider::Follow);
    Follow(panel);
}

void PanelCollider::Follow(Panel& panel) {
    auto& collider = GetSceneObject().GetOrAdd<BoxCollider>();
    const ClipRegion region = panel.GetFinalClipRegion();
    collider.centre = Vec3(region.centre, 0);
    collider.size = Vec3(region.size, 0);
}

}  // namespace engine
