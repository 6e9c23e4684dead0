/*
 * Tints skinned meshes through four shader colours, each described by one Tint record, so that the
 * same code serves skin, hair, eyes and equipment. There are two paths. ApplyColor takes the
 * component's own settings and writes to shared materials, while the static methods look up a
 * preset and write to an object's own materials. Presets come from HeroColorPresets in both cases;
 * fixed colours need no palette.
 */
#include "characters/looks/ColorCustomization.h"

#include "characters/looks/HeroColorPresets.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(ColorCustomization, m_UseDefaultColor, m_UseHeroColorPreset, m_SkinColorIndex, m_HairColorIndex,
                 m_EyeColorIndex, m_EquipmentColorIndex, m_TintColor1, m_TintColor2, m_TintColor3, m_TintColor4)

namespace {

// Ties a shader property to its palette getter and to the component's index and colour fields. The
// member pointers are resolved against a palette or component at the time of use.
struct Tint {
    const char* shaderName;
    Colour (HeroColorPresets::*getPreset)(int) const;
    int ColorCustomization::* index;
    Colour ColorCustomization::* colour;
};
using Custom = ColorCustomization;
constexpr Tint kSkin{"_Tint1", &HeroColorPresets::GetSkinColor, &Custom::m_SkinColorIndex, &Custom::m_TintColor1};
constexpr Tint kHair{"_Tint2", &HeroColorPresets::GetHairColor, &Custom::m_HairColorIndex, &Custom::m_TintColor2};
constexpr Tint kEyes{"_Tint3", &HeroColorPresets::GetEyeColor, &Custom::m_EyeColorIndex, &Custom::m_TintColor3};
constexpr Tint kEquipment{"_Tint4", &HeroColorPresets::GetEquipmentColor, &Custom::m_EquipmentColorIndex,
                          &Custom::m_TintColor4};

void ApplyPreset(SceneObject* object, const Tint& tint, int index) {
    const HeroColorPresets* palette = HeroColorPresets::Instance();
    if (!object || !palette) return;
    const Colour colour = (palette->*tint.getPreset)(index);
    // Meshes that wait hidden for the other partitions are tinted, too.
    for (auto* skin : object->GetAllBelow<SkinnedMeshRenderer>(Search::All)) {
        for (Material* material : skin->GetMaterials()) {
            if (material) material->Set(tint.shaderName, colour);
        }
    }
}

void TintSharedMaterials(const SceneObject& object, const Tint& tint, const Colour& colour) {
    for (auto* skin : object.GetAllBelow<SkinnedMeshRenderer>()) {
        for (const Ref<Material>& material : skin->sharedMaterials) {
            if (material) material->Set(tint.shaderName, colour);
        }
    }
}

}  // namespace

void ColorCustomization::SetCharacterColor(int skin, int hair, int eye, int equipment) {
    // m_UseDefaultColor is left as it is, and while it is true ApplyColor still does nothing.
    m_UseHeroColorPreset = true;
    m_SkinColorIndex = skin;
    m_HairColorIndex = hair;
    m_EyeColorIndex = eye;
    m_EquipmentColorIndex = equipment;
}

void ColorCustomization::ApplyColor() {
    if (m_UseDefaultColor) return;
    const HeroColorPresets* palette = HeroColorPresets::Instance();
    for (const Tint& tint : {kSkin, kHair, kEyes, kEquipment}) {
        Colour& colour = this->*tint.colour;
        if (m_UseHeroColorPreset) {
            const int index = this->*tint.index;
            // A skipped tint isn't written at all, so the materials keep what they had. With
            // indices 2, -1, 0, -1 only skin and eyes are written.
            if (!palette || index == -1) continue;
            // The preset replaces the fixed tint in the field, so it stays there if presets are
            // switched off later.
            colour = (palette->*tint.getPreset)(index);
        }
        TintSharedMaterials(GetSceneObject(), tint, colour);
    }
}

void ColorCustomization::ApplyHeroColor(SceneObject* hero, int skin, int hair, int eye) {
    ApplySkinColor(hero, skin);
    ApplyHairColor(hero, hair);
    ApplyEyeColor(hero, eye);
}

void ColorCustomization::ApplySkinColor(SceneObject* hero, int index) {
    ApplyPreset(hero, kSkin, index);
}

void ColorCustomization::ApplyHairColor(SceneObject* hero, int index) {
    ApplyPreset(hero, kHair, index);
}

void ColorCustomization::ApplyEyeColor(SceneObject* hero, int index) {
    ApplyPreset(hero, kEyes, index);
}

void ColorCustomization::ApplyEquipmentColor(SceneObject* equipmentMesh, int index) {
    ApplyPreset(equipmentMesh, kEquipment, index);
}

}  // namespace game
