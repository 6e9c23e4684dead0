#pragma once

#include "shell/audio/CorvaneAudio.h"

#include <optional>

namespace game {

/// The component at the top of a level that is made of zones, which are the children of its child "Zones".
class IZonedLevel {
public:
    /// True if the whole mesh is built from one walkable area.
    virtual bool IsOverworldNavMeshRequired() const = 0;
    /// Scans the navigation mesh. The argument says whether to activate the relevant geometry meanwhile, and deactivate
    /// the rest.
    virtual void ScanNavMesh(bool activateAndDeactivateGeometry) = 0;

protected:
    ~IZonedLevel() = default;
};

/// The component on the object "Level Root" that knows the positions of the zones.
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
