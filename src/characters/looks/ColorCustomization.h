#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The tints of a model's skinned meshes: "_Tint1" to "_Tint4" are skin, hair, eyes and equipment.
class ColorCustomization : public Component {
    DESCRIBE(ColorCustomization, Component)
public:
    /// The materials keep their original colours.
    bool m_UseDefaultColor = true;
    /// Uses the indices into HeroColorPresets instead of the fixed tints; -1 leaves a tint unchanged.
    bool m_UseHeroColorPreset = false;
    int m_SkinColorIndex = -1;
    int m_HairColorIndex = -1;
    int m_EyeColorIndex = -1;
    int m_EquipmentColorIndex = -1;
    Colour m_TintColor1 = Colour::white;
    Colour m_TintColor2 = Colour::white;
    Colour m_TintColor3 = Colour::white;
    Colour m_TintColor4 = Colour::white;

    bool UseHeroColorPreset() const { return m_UseHeroColorPreset; }
    /// Switches to presets; nothing changes before ApplyColor.
    void SetCharacterColor(int skin, int hair, int eye, int equipment);
    /// Writes to the shared materials, so everything that uses them changes.
    void ApplyColor();

    // These write a preset to the object's own materials. They do nothing without an object or a palette.

    static void ApplyHeroColor(SceneObject* hero, int skin, int hair, int eye);
    static void ApplySkinColor(SceneObject* hero, int index);
    static void ApplyHairColor(SceneObject* hero, int index);
    static void ApplyEyeColor(SceneObject* hero, int index);
    static void ApplyEquipmentColor(SceneObject* equipmentMesh, int index);
};

}  // namespace game
