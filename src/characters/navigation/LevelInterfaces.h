#pragma once

#include "shell/audio/CorvaneAudio.h"

#include <optional>

namespace game {

/// The component at the top of a level that is made of zones, which are the children of its child "Zones".
class IZonedLevel {
public:
    /// True if one walkable area makes the whole mesh.
    virtual bool IsOverworldNavMeshRequired() const = 0;
    /// Scans the navigation mesh; may show the geometry that counts for it meanwhile, and hide the rest.
    virtual void ScanNavMesh(bool activateAndDeactivateGeometry) = 0;

protected:
    ~IZonedLevel() = default;
};

/// The component on the object "Level Root" that knows which zone lies where.
class IZoneMap {
public:
    struct Zone {
        Ref<SceneObject> object;
        eEnvironmentType environment = eEnvironmentType::Unknown;
    };
    virtual std::optional<Zone> FindZone(const Vec3& position) const = 0;

protected:
    ~IZoneMap() = default;
};

}  // namespace game
