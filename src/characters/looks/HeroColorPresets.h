#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

/// The palette that heroes choose their colours from. Logs a warning and returns white for an index out of range.
class HeroColorPresets : public Component {
    DESCRIBE(HeroColorPresets, Component)
public:
    static constexpr int DEFAULT_COLOR_PRESET_COUNT = 8;

    std::vector<Colour> m_SkinColorPresets;
    std::vector<Colour> m_HairColorPresets;
    std::vector<Colour> m_EyeColorPresets;
    std::vector<Colour> m_EquipmentColorPresets;
    int m_MaxPresetCount = DEFAULT_COLOR_PRESET_COUNT;

    /// Null until the asset has been loaded.
    static HeroColorPresets* Instance();

    int PresetColorCount() const { return m_MaxPresetCount; }
    Colour GetSkinColor(int index) const { return Get(m_SkinColorPresets, index, "Skin"); }
    Colour GetHairColor(int index) const { return Get(m_HairColorPresets, index, "Hair"); }
    Colour GetEyeColor(int index) const { return Get(m_EyeColorPresets, index, "Eye"); }
    Colour GetEquipmentColor(int index) const { return Get(m_EquipmentColorPresets, index, "Equipment"); }

    void OnCreated() override;

private:
    Colour Get(const std::vector<Colour>& presets, int index, std::string_view kind) const;
};

}  // namespace game
