#pragma once

#include "characters/headbars/LockBarHud.h"
#include "characters/props/MeshClick.h"
#include "core/Names.h"
#include "engine/base/Ref.h"
#include "playerdata/widgets/DataLookup.h"
#include "scenes/city/CityBuildingData.h"

#include <memory>
#include <string>

namespace game {

class BuildingLevelUpAnimation;

/// The model of a building at one level.
class CityBuilding : public MeshClick {
    DESCRIBE(CityBuilding, MeshClick)
public:
    /// Optional, like the next two: what the close-up camera looks at.
    Ref<SceneObject> cameraTarget;
    Ref<SceneObject> iconsMenuPos;
    Ref<BuildingLevelUpAnimation> levelUpAni;

    const std::shared_ptr<CityBuildingData>& buildingData() const { return _buildingData; }
    void SetBuildingData(std::shared_ptr<CityBuildingData> data);

    /// Darkens the model while the building isn't built.
    void SetLockState();
    eCityBuildingState IsBuildingLock(int32_t playerlevel, int32_t halllevel) const;
    /// Replaces this model by that of the next level.
    void Upgrade();
    void OnLeveAnimationOver();
    /// Hides it, and destroys it once the camera no longer needs it.
    void Retire();

    void OnMeshClick(SceneObject& go) override;
    void OnStarted() override;

private:
    std::shared_ptr<CityBuildingData> _buildingData;
};

/// Shows the lock over an unbuilt building. It is bound to the player's level, and then to the town hall's.
class BuildingStateDataLookup : public DataLookup {
    DESCRIBE(BuildingStateDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
