#pragma once

#include "characters/cameras/CameraBase.h"

namespace game {

struct TapEvent;
struct TouchStartEvent;
struct TouchUpdateEvent;

/// An overview that the player drags over the ground; a tap clicks the mesh below it.
class MainLandCamera : public CameraBase {
    DESCRIBE(MainLandCamera, CameraBase)
protected:
    void OnComponentEnable() override;
    void OnComponentDisable() override;
    void UpdateGameCamera() override;

private:
    void OnTap(const TapEvent& event);
    void OnTouchStart(const TouchStartEvent& event);
    void OnTouchUpdate(const TouchUpdateEvent& event);

    /// The finger at the last camera update, and now.
    Vec3 m_initial_touch{0};
    Vec3 m_next_touch{0};
};

}  // namespace game
