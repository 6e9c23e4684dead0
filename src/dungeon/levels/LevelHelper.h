#pragma once

#include "characters/navigation/LevelInterfaces.h"
#include "dungeon/levels/ZoneDescriptor.h"
#include "engine/base/maths/Colour.h"

namespace game {

/// The settings of the grid that the level editor draws over the zones.
class GridHelper : public Component {
    DESCRIBE(GridHelper, Component)
public:
    Colour gridBorderColor{1, 1, 1, 0.95f};
    Colour gridColor{1, 1, 1, 0.45f};
    float activeGridThickness = 0.7f;
    Colour activeGridColor{1, 0.56f, 0, 0.49f};
    bool showExits = true;
    Colour exitColor{0, 1, 0, 1};
};

/// A component of a level's top object for building the navigation mesh: activates the relevant geometry meanwhile, and
/// deactivates the rest.
class LevelHelper : public GridHelper, public IZonedLevel {
    DESCRIBE(LevelHelper, GridHelper)
public:
    float navBoundsOffset = 0;
    bool isOverworldNavMeshRequired = false;
    /// The names of the zones' objects.
    std::vector<std::string> zonesExcludedFromNavMesh;

    SceneObject* GetZonesRoot() const { return GetSceneObject().FindPath("Zones"); }
    /// Without zones, the minimum is above the maximum.
    ZoneDescriptor::Bounds CalculateAllZonesMinMax() const;
    bool IsZoneExcludedFromNavMesh(const SceneObject& zone) const;

    bool IsOverworldNavMeshRequired() const override { return isOverworldNavMeshRequired; }
    void ScanNavMesh(bool activateAndDeactivateGeometry) override;

    void OnCreated() override;

private:
    /// The objects that were activated and deactivated for a scan.
    struct ScanChanges {
        std::vector<Ref<SceneObject>> shown;
        std::vector<Ref<SceneObject>> hidden;
    };
    ScanChanges PrepareForScan() const;
};

/// The settings with which the level editor snaps zones to the grid.
class ZoneHelper : public Component {
    DESCRIBE(ZoneHelper, Component)
public:
    static constexpr std::string_view ZonesRootName = "Zones";

    bool showGrid = true;
    bool useGridSnapping = true;
    float snapUnitsX = 64;
    float snapUnitsY = 1;
    float snapUnitsZ = 64;
    float rotateUnits = 90;
    bool rotateAroundCenter = false;
    bool allowRegenerationOfNavMesh = true;
};

/// The settings with which the level editor snaps an object to the grid. Disabled in the running game.
class SnapHelper : public Component {
    DESCRIBE(SnapHelper, Component)
public:
    bool useGridSnapping = true;
    bool useRotationSnapping = true;
    float snapUnitsX = 1;
    float snapUnitsY = 1;
    float snapUnitsZ = 1;
    float snapYRotationDegrees = 90;
    bool clampZoneArea = false;

    void OnCreated() override { SetEnabled(false); }
};

}  // namespace game
