#include "ui/framework/widgets/ParallaxRotation.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(ParallaxRotation, fakeXParallax, fakeYParallax, parallaxScale)

Delegate<Vec2()>& GetPhoneTilt() {
    static Global<Delegate<Vec2()>> tilt;
    return *tilt;
}

void ParallaxRotation::OnCreated() {
    startRotation = GetSceneObject().GetLocalRotation();
}

void ParallaxRotation::OnFrame() {
    const Vec2 tilt = GetPhoneTilt()();
    const float up = fakeXParallax != 0 ? fakeXParallax : tilt.y;
    const float aside = fakeYParallax != 0 ? fakeYParallax : tilt.x;
    GetSceneObject().SetLocalRotation(startRotation * FromEuler(up * parallaxScale.x, aside * parallaxScale.y, 0));
}

}  // namespace game
