#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <string_view>

/// The stand-in for every character: a small person of simple shapes, about 1.8 high, who looks along +z.
///
/// Colours, build and gear follow from a name; "P001-Variant" and "P001_Model_V1_Head" belong to the same person. A
/// name that mentions "miner" gives a miner; "monster", "enemy", "boss", or an M, E or B before a number give a
/// monster. The functions return new template trees, to be completed and handed to an ObjectTemplate (see AssetRule.h).
namespace engine {

/// Head, Armor and Weapon make a whole figure. Every part fits every body.
ENUM(FigurePart, Head, Armor, Weapon, Hat, Wing, Pendant)

/// The part that an asset's name mentions, as Weapon for "P001_Model_V1_Weapon". "Face" is a Head, "Body" an Armor.
std::optional<FigurePart> FindFigurePart(std::string_view assetName);

/// A skeleton with an Animator and a shadow, but nothing else to see. The Animator's graph is "StandIns/Figure" (see
/// FigureClips.h). Below "Bip001" are all HumanBones by their names, "LeftProp", "RightProp", "muzzle", "HeadNub",
/// "ChestNub" and "FootNub"; beside it are "FXRoot" and "HealthBarTarget".
SceneObject& MakeFigureBody(std::string_view name);

/// One part: a child with a SkinnedMeshRenderer, and bones of its own that are named like a body's. Its material takes
/// the colours "_Tint1" to "_Tint4" for skin, hair, eyes and equipment.
SceneObject& MakeFigurePartition(FigurePart part, std::string_view name);

/// Binds a part directly to a body, for figures that never change their clothes.
void DressFigure(SceneObject& body, FigurePart part, std::string_view name);

/// A body with all its parts. Also the template "StandIns/Figures/<name>".
SceneObject& MakeFigure(std::string_view name);

}  // namespace engine
