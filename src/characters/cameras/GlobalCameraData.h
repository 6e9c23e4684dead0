#pragma once

#include "characters/cameras/CameraParams.h"

namespace game {

ENUM(GameCameraParameters, close = 0, medium, far, gameCamera)

/// The tuning of the game camera. Each view has an asset of its own, and one of them is current.
class GlobalCameraData : public DataAsset {
    DESCRIBE(GlobalCameraData, DataAsset)
public:
    using GameCameraParameters = game::GameCameraParameters;
    static constexpr std::string_view CAMPAIGN_VIEW_CAMERA = "Bundles/DataModels/Camera/CampaignViewCameraData";
    static constexpr std::string_view CITY_VIEW_CAMERA = "Bundles/DataModels/Camera/CityViewCameraData";
    static constexpr std::string_view MAP_VIEW_CAMERA = "Bundles/DataModels/Camera/MapViewCameraData";
    static constexpr std::string_view COMBAT_VIEW_CAMERA = "Bundles/DataModels/Camera/CombatViewCameraData";

    float gameCameraStartZoomDistance = 1;
    float gameCameraZoomSpeed = 0.5f;
    /// Tilt, height above the target and distance on the ground, at zoom 0 and at zoom 1.
    float gameCameraClosePitch = 40.4f;
    float gameCameraCloseVertical = 6;
    float gameCameraCloseDist = 6;
    float gameCameraFarPitch = 42.9f;
    float gameCameraFarVertical = 17.6f;
    float gameCameraFarDist = 19.3f;
    /// The world yaw of the direction from the target to the camera.
    float gameCameraAngleDegrees = 140;
    float gameCameraFieldsOfView = 45;
    std::vector<Ref<CameraLerp>> cameraLerps;
    std::vector<Ref<GameCameraParams>> gameCameraParams;
    std::vector<Ref<CinematicCameraParams>> cinematicCameraParams;

    /// The city view's until another is loaded; null if that can't be loaded.
    static GlobalCameraData* Instance();
    /// The current asset, or the default tuning if there is none.
    static const GlobalCameraData& InstanceOrDefaults();
    static void LoadCameraData(std::string_view path);
    static const std::string& GetDataPath();

    /// Null if there is none of the name.
    GameCameraParams* FindGameCameraParamsByName(std::string_view name) const;
    CameraLerp* FindGameCameraLerpByName(std::string_view name) const;
};

/// All camera motions that are played by name.
class GlobalCameraMotionData : public DataAsset {
    DESCRIBE(GlobalCameraMotionData, DataAsset)
public:
    std::vector<Ref<CameraMotion>> _motions;

    /// Null if the asset can't be loaded.
    static GlobalCameraMotionData* Instance();
    static std::string_view GetDataPath() { return "Bundles/DataModels/Camera/GlobalCameraMotion"; }
    /// Null if there is none of the name.
    CameraMotion* GetCameraMotion(std::string_view name) const;
};

}  // namespace game
