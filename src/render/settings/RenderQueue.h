#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game {

ENUM(eRenderQueue, Background = 1000, Geometry = 2000, AlphaTest = 2450, Transparent = 3000, Overlay = 4000)

/// Moves the shared material of its object, and so all that is drawn with it, into a drawing queue.
class RenderQueue : public Component {
    DESCRIBE(RenderQueue, Component)
public:
    eRenderQueue BaseQueue = eRenderQueue::Geometry;
    int Offset = 0;

    void UpdateQueue();

    void OnCreated() override { UpdateQueue(); }
};

}  // namespace game
