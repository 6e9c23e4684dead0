/*
 * Empties a trail by turning its lifetime negative until the end of the frame, and restores it
 * even if the object is hidden before that.
 */
#include "render/trails/TrailRendererHelper.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Trail.h"

namespace game {

DESCRIBE_MEMBERS(TrailRendererHelper, Cleanup)

void TrailRendererHelper::OnCreated() {
    mTrail = GetSceneObject().Get<Trail>();
    if (!mTrail) QZ::Debug::LogError("TrailRendererHelper: the trail component of {0} is invalid", GetName());
}

void TrailRendererHelper::Cleanup() {
    // A lifetime that is already negative is left alone, since another flip would undo the
    // clearing.
    if (mTrail && mTrail->lifetime > 0) StartTask(ResetTrails());
}

Task TrailRendererHelper::ResetTrails() {
    // With a negative lifetime all points expire.
    mTrail->lifetime = -mTrail->lifetime;
    isClearing = true;
    co_await EndOfFrame();
    RestoreLifetime();
}

void TrailRendererHelper::RestoreLifetime() {
    // The flag keeps a second restore from flipping the sign again.
    if (isClearing && mTrail) mTrail->lifetime = -mTrail->lifetime;
    isClearing = false;
}

}  // namespace game
