#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The kinds of bars over characters and buildings. Each has a HeadBarPool.
ENUM(eHeadBarHud, PlayerHeadBarHud = 1, TaskBarHud, LockBarHud, FightStateHud, TransferOrRob)

/// Base of the bars that HeadBars2D keeps over an object of the world.
class HeadBarHud : public Component {
    DESCRIBE(HeadBarHud, Component)
public:
    /// Relative to the head point, in UI units.
    Vec2 m_Offset{0};
    /// Returns the bar to its pool. Empty while it is there.
    Delegate<void()> recycleCallback;

    /// Shows the data, whose keys depend on the kind. `state` is false if the bar is about to return to its pool.
    virtual void SetBarState(const Value& /*data*/, bool /*state*/) {}
    /// Neither of these moves an inactive bar.
    virtual void UpdatePosition(const Vec3& pos, const Vec3& scale);
    /// The bar gets smaller with the distance from the camera.
    virtual void UpdatePositionEx(const Vec3& screenPos, const Vec3& cameraPos, const Vec3& worldPos);
    virtual void Recycle() { recycleCallback(); }

protected:
    /// Moves an active bar without scaling it.
    void PlaceAt(const Vec3& pos, const Vec2& offset) const;
};

}  // namespace game
