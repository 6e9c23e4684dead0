#pragma once

#include "characters/cameras/CameraLerp.h"

namespace game {

class CameraParams : public DataAsset {
    DESCRIBE(CameraParams, DataAsset)
public:
    /// A new asset, which lives until it is destroyed.
    virtual CameraParams& Clone() const { return NewAsset<CameraParams>(""); }
};

/// How a camera frames its targets.
class GameCameraParams : public CameraParams {
    DESCRIBE(GameCameraParams, CameraParams)
public:
    static constexpr std::string_view InitialName = "GameCameraParams";

    bool isExpanded = false;
    /// Follows the global tuning and the zoom instead of distance, pitch and offsets.
    bool gameCamera = false;
    /// The yaw is relative to the first target's heading.
    bool useTargetLocalSpace = false;
    float distance = 5;
    /// Added to the angle at which the camera looks down at the target.
    float pitch = 40;
    /// Unless 0, the height of the look-at point.
    float lookAtY = 0;
    float yawOffset = 0;
    float heightOffset = 0;
    /// Mirrors the yaw offset for a fighter who attacks the right-hand side.
    bool yawFlipped = false;

    static GameCameraParams& Create() { return NewAsset<GameCameraParams>(std::string(InitialName)); }
    /// Copies everything except lookAtY.
    GameCameraParams& Clone() const override;
};

class CinematicCameraParams : public CameraParams {
    DESCRIBE(CinematicCameraParams, CameraParams)
public:
    static constexpr std::string_view InitialName = "CinematicCameraParams";

    bool isExpanded = false;
    float somedummyval = 5;

    static CinematicCameraParams& Create() { return NewAsset<CinematicCameraParams>(std::string(InitialName)); }
};

/// A framing and the blend into it, played by the asset's name.
class CameraMotion : public DataAsset {
    DESCRIBE(CameraMotion, DataAsset)
public:
    static constexpr std::string_view InitialName = "Camera Motion";

    bool isExpanded = false;
    Ref<CameraLerp> cameraLerpOverride;
    Ref<CameraParams> camera;

    static CameraMotion& Create() { return NewAsset<CameraMotion>(std::string(InitialName)); }
    /// Null if the parameters are of another kind.
    GameCameraParams* GetGameCameraParams() const { return dynamic_cast<GameCameraParams*>(camera.Get()); }
};

}  // namespace game
