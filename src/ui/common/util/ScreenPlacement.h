#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <optional>

/// Puts widgets over points of the stage. Places are local positions of the widget, in design units.
namespace game::ScreenPlacement {

struct Margins {
    DESCRIBE_RECORD(Margins)
    float Left = 0;
    float Right = 0;
    float Top = 0;
    float Bottom = 0;
};

Vec3 FromPixels(const SceneObject& widget, const Vec2& pixels);
/// None without a main camera, and for a point behind it.
std::optional<Vec3> FromWorld(const SceneObject& widget, const Vec3& point, const Vec2& pixelOffset = Vec2(0));
/// The nearest place at which all of the widget is on the screen and outside of the margins.
Vec3 KeepOnScreen(const SceneObject& widget, const Vec3& place, const Margins& margins = {});

}  // namespace game::ScreenPlacement
