#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

class CityBuilding;

/// The icon over a producing building, while there is something to collect.
class BuildingResAnim : public Component {
    DESCRIBE(BuildingResAnim, Component)
public:
    Ref<SceneObject> resProductAni;
    /// Relative to the building's "ResBarTarget" or, without that, to its origin.
    Vec3 m_offset{0};
    /// In pixels.
    Vec3 m_screenOffset{0, 20, 0};

    void SetBuilding(CityBuilding* building);
    bool IsResProductNeedShow() const;
    void OnResProductAniClick();

    void OnLateFrame() override;

private:
    Ref<CityBuilding> m_building;
    Ref<SceneObject> m_locator;
};

/// The parent of the three icons.
class BuildingResAnimController : public Component {
    DESCRIBE(BuildingResAnimController, Component)
public:
    Ref<BuildingResAnim> m_GoldRes;
    Ref<BuildingResAnim> m_MineRes;
    Ref<BuildingResAnim> m_GrainRes;

    /// Null outside of the city.
    static BuildingResAnimController* Instance();
    /// Shows or hides all that floats over the buildings: these icons and the locks.
    static void ShowOverlays(bool areShown);

    /// Null for a building that produces nothing.
    BuildingResAnim* GetBuildingResAnim(const std::string& buildtype) const;
    void OnCreated() override;
};

}  // namespace game
