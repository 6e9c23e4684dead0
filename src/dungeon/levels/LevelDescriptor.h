#pragma once

#include "characters/navigation/LevelInterfaces.h"
#include "dungeon/levels/ZoneDescriptor.h"

namespace engine {
class Texture;
}
namespace QZ::Lumox {
class SocketData;
}

namespace game {

/// One baked lightmap of a level.
struct LightMapTextures {
    DESCRIBE_RECORD(LightMapTextures)
    Ref<Texture> lightmapLight;
};

/// The top of a dungeon level, "Level Root". Its child "Zones" has the zones, one for each cell of a grid.
class LevelDescriptor : public Component, public IZoneMap {
    DESCRIBE(LevelDescriptor, Component)
public:
    /// Indexed by the renderers' lightmap index.
    std::vector<LightMapTextures> levelLightMaps;

    /// The zone whose corner is that of the position's grid cell; null if there is none.
    ZoneDescriptor* GetZoneForPosition(const Vec3& position) const;
    std::optional<Zone> FindZone(const Vec3& position) const override;

    /// Passes the contents that the server has chosen to the zone's spawners, treasures and interactions.
    static void PopulateSpawners(ZoneDescriptor& zone, const QZ::Lumox::SocketData& socketData);

    /// Raises the event for populating the zones, and sets the level's lightmaps.
    void PopulateZones();
    void SetupLightmaps() const;
    /// Restores the lightmap settings of the renderers below its object.
    void RestoreLightmapData() const;

    void OnStarted() override;
};

}  // namespace game
