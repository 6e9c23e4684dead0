#pragma once

#include "features/inventory/HeroParts.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Rotates a model when the player drags over this object. A tap makes the model play another idle animation.
class EquipmentViewCharacterRotator : public Component, public ICharacterRotator {
    DESCRIBE(EquipmentViewCharacterRotator, Component)
public:
    /// If null, the object with the name below is rotated.
    Ref<SceneObject> previewAvatar;
    std::string previewAvatarGOName = "EquipmentView3DScene 0";
    /// In degrees per pixel and second of frame time.
    float smoothSpeed = 20;
    /// The names of the models for SwitchPreviewAvatar.
    std::vector<std::string> m_previewAvatarGOName;

    void SwitchPreviewAvatar(int32_t index) override;

    void OnStarted() override;
    void OnDrag(Vec2 delta) override;
    void OnClick() override;
};

/// Runs one list of actions when the bound equipment is put on, and the other when it is taken off. No screen has it
/// yet.
class InventoryViewEquipmentChangeDataLookup : public DataLookup {
    DESCRIBE(InventoryViewEquipmentChangeDataLookup, DataLookup)
public:
    Handlers m_EquipmentUnLoad;
    Handlers m_EquipmentLoad;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
