#pragma once

#include "characters/headbars/HeadBarPool.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

ENUM(eCityBuildingState, Active = 0, UnActive, Lock)

/// The lock over a building of the city. Its data's "LockState" is an eCityBuildingState.
class LockBarHud : public HeadBarHud {
    DESCRIBE(LockBarHud, HeadBarHud)
public:
    Ref<SceneObject> m_Container;
    Ref<Sprite> m_Lock;
    /// The colour for a building that only waits for its activation, and for all others.
    std::vector<Colour> m_Colors;

    void SetBarState(const Value& data, bool state) override;
    /// Without offset or scale.
    void UpdatePosition(const Vec3& pos, const Vec3&) override { PlaceAt(pos, Vec2(0)); }
};

class LockBarHUDController : public HeadBarPool {
    DESCRIBE(LockBarHUDController, HeadBarPool)
public:
    LockBarHUDController() : HeadBarPool({eHeadBarHud::LockBarHud, 10}) {}
    static LockBarHUDController* Instance() {
        return static_cast<LockBarHUDController*>(Find(eHeadBarHud::LockBarHud));
    }

    /// Show and hide all locks.
    void Display() { GetSceneObject().SetActive(true); }
    void Disappear() { GetSceneObject().SetActive(false); }
};

}  // namespace game
