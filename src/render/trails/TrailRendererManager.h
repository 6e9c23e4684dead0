#pragma once

#include "render/trails/TrailRenderer.h"

namespace game {

/// How many vertices a trail may need.
ENUM(eTRAIL_LENGTH, Short = 0, Medium = 1, Long = 2)

/// Lends trail renderers, and keeps a few of each length between uses.
class TrailRendererManager : public Component {
    DESCRIBE(TrailRendererManager, Component)
public:
    /// Null when the program ends.
    static TrailRendererManager* Instance();
    /// Calling it makes the manager and its pools before the first trail needs them.
    void FakeInit() {}

    std::shared_ptr<TrailRenderer> GetTrailRenderer(eTRAIL_LENGTH length);
    /// Ignores a renderer that isn't lent.
    void ReturnTrailRenderer(const std::shared_ptr<TrailRenderer>& renderer);

    void OnCreated() override;

private:
    std::shared_ptr<TrailRenderer> MakeRenderer(size_t length) const;

    Ref<SceneObject> parent;
    /// Indexed by eTRAIL_LENGTH.
    std::array<std::vector<std::shared_ptr<TrailRenderer>>, 3> _TrailPool;
    std::map<std::shared_ptr<TrailRenderer>, size_t> _ActiveTrails;
};

}  // namespace game
