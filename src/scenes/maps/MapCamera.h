#pragma once

#include "characters/cameras/CameraBase.h"
#include "core/Names.h"
#include "shell/events/TouchEvents.h"

namespace engine {
class Collider;
}

namespace game {

struct FlickEvent;
struct TapEvent;
struct TouchStartEvent;
struct TouchUpdateEvent;

/// The camera of a map scene. The player drags it, and taps objects of the map.
class MapCamera : public CameraBase {
    DESCRIBE(MapCamera, CameraBase)
public:
    /// The camera starts above the point of this collider that is in the middle of the screen.
    Ref<Collider> m_camera_bounds;

protected:
    void OnComponentStart() override;
    void OnComponentEnable() override;
    void OnComponentDisable() override;
    void UpdateGameCamera() override;

private:
    void OnTap(const TapEvent& event);
    void OnTouchStart(const TouchStartEvent& event) { m_initial_touch = event.screenPosition; }
    void OnTouchUpdate(const TouchUpdateEvent& event);
    void OnFlick(const FlickEvent&);

    Vec3 m_initial_touch{0};
    /// Pixels per touch update.
    Vec3 m_camera_velocity{0};
};

}  // namespace game
