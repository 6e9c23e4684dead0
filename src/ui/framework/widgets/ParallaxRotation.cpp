/*
 * Each frame the rotation is built anew from the one the object had at its creation, so tilts
 * don't add up over time.
 */
#include "ui/framework/widgets/ParallaxRotation.h"

#include "engine/base/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(ParallaxRotation, fakeXParallax, fakeYParallax, parallaxScale)

void ParallaxRotation::OnCreated() {
    startRotation = GetSceneObject().GetLocalRotation();
}

void ParallaxRotation::OnFrame() {
    tilt.Update();
    // ValueY comes from the pitch and so turns the object about x; ValueX comes from the yaw and
    // turns it about y.
    const float up = fakeXParallax != 0 ? fakeXParallax : tilt.ValueY();
    const float aside = fakeYParallax != 0 ? fakeYParallax : tilt.ValueX();
    GetSceneObject().SetLocalRotation(startRotation * FromEuler(up * parallaxScale.x, aside * parallaxScale.y, 0));
}

}  // namespace game
