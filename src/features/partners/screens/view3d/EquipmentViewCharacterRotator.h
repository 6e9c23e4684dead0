#pragma once

#include "features/inventory/HeroParts.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

/// Turns a model under a finger that drags over this object, and lets it play another idle at a tap.
class EquipmentViewCharacterRotator : public Component, public ICharacterRotator {
    DESCRIBE(EquipmentViewCharacterRotator, Component)
public:
    /// Without it, the object of the following name is turned.
    Ref<SceneObject> previewAvatar;
    std::string previewAvatarGOName = "EquipmentView3DScene 0";
    /// Degrees for each pixel and second of the frame.
    float smoothSpeed = 20;
    /// The names of the models to switch between.
    std::vector<std::string> m_previewAvatarGOName;

    void SwitchPreviewAvatar(int32_t index) override;

    void OnStarted() override;
    void OnDrag(Vec2 delta) override;
    void OnClick() override;
};

/// Runs one list of actions when the bound equipment is put on, and another when it is taken off.
class InventoryViewEquipmentChangeDataLookup : public DataLookup {
    DESCRIBE(InventoryViewEquipmentChangeDataLookup, DataLookup)
public:
    Handlers m_EquipmentUnLoad;
    Handlers m_EquipmentLoad;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
