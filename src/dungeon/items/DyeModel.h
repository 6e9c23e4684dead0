#pragma once

#include "characters/data/BaseDataModel.h"
#include "engine/base/maths/Colour.h"
#include "engine/stage/looks/Texture.h"
#include "shell/util/objects/ResourcesReference.h"

namespace game {

ENUM(eDyeType, Skin = 0, Hair, Armor)

/// A colour for skin, hair or armour.
class DyeModel : public BaseDataModel {
    DESCRIBE(DyeModel, BaseDataModel)
public:
    using eType = eDyeType;

    std::string dyeName = "New Dye";
    eType type = eType::Skin;
    /// The colour for texts, such as those in the character's chat bubbles.
    Colour displayColor = Colour::clear;
    ResourcesReference gradientMapRef;

    const std::string& GetName() const override { return dyeName; }
    /// Null if the texture is missing.
    Texture* GradientMap() const { return gradientMapRef.Value<Texture>(); }
};

}  // namespace game
