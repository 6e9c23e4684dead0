/*
 * Turns a preview model by dragging, makes it play another idle at a tap, and separately runs
 * actions when bound equipment changes. OnStarted or SwitchPreviewAvatar chooses the model that
 * OnDrag and OnClick act on; without one, both do nothing.
 */
#include "features/partners/view3d/EquipmentViewCharacterRotator.h"

#include "characters/looks/lookups/PlayerEquipmentDataLookup.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

DESCRIBE_MEMBERS(EquipmentViewCharacterRotator, previewAvatar, previewAvatarGOName, smoothSpeed, m_previewAvatarGOName)
DESCRIBE_MEMBERS(InventoryViewEquipmentChangeDataLookup, m_EquipmentUnLoad, m_EquipmentLoad)

void EquipmentViewCharacterRotator::OnStarted() {
    // An object that is already assigned takes priority over the name.
    if (!previewAvatar) previewAvatar = SceneObject::FindInScene(previewAvatarGOName);
}

void EquipmentViewCharacterRotator::SwitchPreviewAvatar(int32_t index) {
    // An index outside the list keeps the current model.
    if (index >= 0 && index < std::ssize(m_previewAvatarGOName))
        previewAvatar = SceneObject::FindInScene(m_previewAvatarGOName[index]);
}

void EquipmentViewCharacterRotator::OnDrag(Vec2 delta) {
    if (!previewAvatar) return;
    // Dragging 10 pixels to the right in a frame of 0.02 s gives -20 * 10 * 0.02 = -4 degrees.
    const float degrees = -smoothSpeed * delta.x * GetClock().delta;
    previewAvatar->SetLocalRotation(previewAvatar->GetLocalRotation() * AngleAxis(degrees, worldUp));
}

void EquipmentViewCharacterRotator::OnClick() {
    if (!previewAvatar) return;
    for (auto* idles : previewAvatar->GetAllBelow<PlayerEquipmentDataLookup>()) idles->ForceTransitionToAlternateIdle();
}

void InventoryViewEquipmentChangeDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (dataID.empty()) return;
    // A value of none means that the slot is now empty.
    if (value.IsNone()) m_EquipmentUnLoad();
    else m_EquipmentLoad();
}

}  // namespace game
