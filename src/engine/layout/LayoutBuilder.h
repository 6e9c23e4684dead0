#pragma once

#include "engine/layout/LayoutNode.h"

namespace engine {

class AssetSource;
class SceneObject;

/// The hidden child that holds the parts made for members which a layout doesn't mention.
inline constexpr std::string_view kLeftOut = "(left out)";

/// Makes the objects of an expanded layout, outside the scene, gives them to their members and lays them out.
SceneObject& BuildLayout(const LayoutNode& root, const std::string& name, const std::string& file, AssetSource* source);

}  // namespace engine
