#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace engine {

ENUM(ScreenSide, BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center)

/// Keeps its object at a side, a corner or the middle of the screen, whatever the screen's size.
class SideAnchor : public Component {
    DESCRIBE(SideAnchor, Component)
public:
    ScreenSide side = ScreenSide::Center;

    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;
};

}  // namespace engine
