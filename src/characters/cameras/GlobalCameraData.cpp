/*
 * Keeps one shared camera tuning asset with the path it came from, and a separate shared asset of
 * camera motions. Both are loaded on first use and then kept in globals, so callers need no setup.
 * Loading another view replaces the shared tuning for all later readers. Lookups by name go
 * through one linear search that returns null when nothing matches.
 */
#include "characters/cameras/GlobalCameraData.h"

#include "content/assets/Assets.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"

namespace game {

DESCRIBE_MEMBERS(GlobalCameraData, gameCameraStartZoomDistance, gameCameraZoomSpeed, gameCameraClosePitch,
                 gameCameraCloseVertical, gameCameraCloseDist, gameCameraFarPitch, gameCameraFarVertical,
                 gameCameraFarDist, gameCameraAngleDegrees, gameCameraFieldsOfView, cameraLerps, gameCameraParams,
                 cinematicCameraParams)
DESCRIBE_MEMBERS(GlobalCameraMotionData, _motions)

static Global<Ref<GlobalCameraData>> currentData;
static Global<std::string> currentPath;

template <class T>
static T* FindByName(const std::vector<Ref<T>>& assets, std::string_view name) {
    // An empty name finds nothing, even if an asset in the list has an empty name itself.
    if (name.empty()) return nullptr;
    for (const Ref<T>& asset : assets) {
        if (asset && asset->GetName() == name) return asset.Get();
    }
    return nullptr;
}

GlobalCameraData* GlobalCameraData::Instance() {
    // Falls back to the city view also after a failed load of another view, because the data is
    // null then; the path changes to the city view's with it.
    if (!*currentData) LoadCameraData(CITY_VIEW_CAMERA);
    return currentData->Get();
}

const GlobalCameraData& GlobalCameraData::InstanceOrDefaults() {
    static Global<GlobalCameraData> defaults;
    const GlobalCameraData* data = Instance();
    return data ? *data : *defaults;
}

void GlobalCameraData::LoadCameraData(std::string_view path) {
    // Loading the current view again does nothing. The data is tested as well as the path, so a
    // load that gave null is tried again.
    if (*currentData && *currentPath == path) return;
    *currentData = QZ::Assets::Load<GlobalCameraData>(path);
    *currentPath = path;
}

const std::string& GlobalCameraData::GetDataPath() {
    return *currentPath;
}

GameCameraParams* GlobalCameraData::FindGameCameraParamsByName(std::string_view name) const {
    return FindByName(gameCameraParams, name);
}

CameraLerp* GlobalCameraData::FindGameCameraLerpByName(std::string_view name) const {
    return FindByName(cameraLerps, name);
}

GlobalCameraMotionData* GlobalCameraMotionData::Instance() {
    static Global<Ref<GlobalCameraMotionData>> instance;
    if (!*instance) *instance = QZ::Assets::Load<GlobalCameraMotionData>(GetDataPath());
    return instance->Get();
}

CameraMotion* GlobalCameraMotionData::GetCameraMotion(std::string_view name) const {
    return FindByName(_motions, name);
}

}  // namespace game
