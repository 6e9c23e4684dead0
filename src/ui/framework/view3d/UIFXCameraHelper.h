#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/Component.h"

#include <optional>

namespace engine {
class Camera;
}

namespace game {

class IStackableUI;

/// Where an effect camera stands, and how much it sees.
struct UICameraParams {
    DESCRIBE_RECORD(UICameraParams)

    /// Half of the height that it sees.
    float size = 0;
    Vec3 localPosition{0};
    /// In degrees.
    Vec3 localRotation{0};
    Vec3 localScale{1};
};

/// Moves the camera beside a screen while a screen of that class is open. No screen has it yet: it waits for art.
class UIFXCameraHelper : public Component {
    DESCRIBE(UIFXCameraHelper, Component)
public:
    /// With a size of 0 the camera stays as it is.
    UICameraParams relicRevealCameraParams;

    static UICameraParams GetCameraParams(const Camera& camera);
    static void SetCameraParams(Camera& camera, const UICameraParams& params);

    void OnEnstack(IStackableUI& screen);
    void OnBackstack(IStackableUI& screen);

    void OnCreated() override;

private:
    /// The camera, when the screen is of the class that it belongs to.
    Camera* FindCamera(const IStackableUI& screen) const;

    /// The camera's settings before the first of these screens opened.
    std::optional<UICameraParams> _previousParams;
};

}  // namespace game
