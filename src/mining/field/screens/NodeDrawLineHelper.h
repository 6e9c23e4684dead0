#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "engine/stage/looks/Texture.h"

#include <vector>

namespace game {

/// Draws a line chart into a texture.
class NodeDrawLineHelper : public Component {
    DESCRIBE(NodeDrawLineHelper, Component)
public:
    static constexpr int kPictureSize = 512;

    Colour lineColor = Colour::white;
    Colour backgroundColor{0, 0, 0, 0};

    /// All lengths are in the chart's own units, with y pointing up. The texture belongs to this component: the next
    /// call draws it again, and it is destroyed with the component.
    void Set(float width, float height, float midDistance, const std::vector<Vec2>& nodeArray,
             const Delegate<void(Texture*)>& callback);

    void OnDestroyed() override;

private:
    Ref<Texture> picture;
};

}  // namespace game
