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
    /// In the order in which the renderers count them.
    std::vector<LightMapTextures> levelLightMaps;

    /// The zone whose corner is that of the position's grid cell; null if there is none.
    ZoneDescriptor* GetZoneForPosition(const Vec3& position) const;
    std::optional<Zone> FindZone(const Vec3& position) const override;

    /// Gives the zone's spawners, treasures and interactions what the server has chosen for them.
    static void PopulateSpawners(ZoneDescriptor& zone, const QZ::Lumox::SocketData& socketData);

    /// Announces the zones and installs the level's lightmaps.
    void PopulateZones();
    void SetupLightmaps() const;
    /// Lets the renderers below it use their lightmaps again.
    void RestoreLightmapData() const;

    void OnStarted() override;
};

}  // namespace game
