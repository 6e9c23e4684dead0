#pragma once

#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

/// Fades the markers on the stage in and out, by the colour of their materials.
class StageIndicators {
public:
    using Objects = std::vector<Ref<SceneObject>>;

    void Show(const Objects& indicators);
    void Hide(const Objects& indicators);
    /// Call this every frame.
    void Update(const Objects& indicators, float seconds);
    void Stop() { direction = 0; }

private:
    /// 1 while they appear, -1 while they fade.
    float direction = 0;
};

}  // namespace game
