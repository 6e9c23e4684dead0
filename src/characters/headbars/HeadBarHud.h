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
    /// From the head point, in the UI's units.
    Vec2 m_Offset{0};
    /// Set while the bar is lent.
    Delegate<void()> recycleCallback;

    /// Shows the data, whose keys the kind defines. With false, the bar is about to go back to its pool.
    virtual void SetBarState(const Value& /*data*/, bool /*state*/) {}
    /// These two leave an inactive bar where it is.
    virtual void UpdatePosition(const Vec3& pos, const Vec3& scale);
    /// The bar gets smaller with the distance from the camera.
    virtual void UpdatePositionEx(const Vec3& screenPos, const Vec3& cameraPos, const Vec3& worldPos);
    virtual void Recycle() { recycleCallback(); }

protected:
    /// Moves an active bar without scaling it.
    void PlaceAt(const Vec3& pos, const Vec2& offset) const;
};

}  // namespace game
