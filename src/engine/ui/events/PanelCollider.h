#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

class Panel;

/// Keeps the object's BoxCollider over the region of its Panel, so that a list can also be dragged between its rows.
class PanelCollider : public Component {
    DESCRIBE(PanelCollider, Component)
public:
    void OnEnabled() override;

private:
    void Follow(Panel& panel);
};

}  // namespace engine
