#pragma once

#include "core/Names.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

/// For level authors: checks that the geometry in each grid cell of a zone shares one lightmap.
class BakeMeshHelper : public Component {
    DESCRIBE(BakeMeshHelper, Component)
public:
    Ref<SceneObject> m_GeometryRoot;
    /// The zone's corners and the size of its cells, along the world's x and z.
    Vec2 m_ZoneStart{0};
    Vec2 m_ZoneEnd{64};
    int32_t m_SplitUnitsX = 64;
    int32_t m_SplitUnitsY = 64;
    bool m_DrawSplitGrids = false;

    std::vector<MeshRenderer*> CollectMeshes() const;
    /// Logs the renderers of each cell that mixes lightmaps; true if there is no such cell.
    bool ValidateGroup() const;

private:
    /// None outside of the zone.
    std::optional<int64_t> FindCell(const Vec3& point) const;
};

}  // namespace game
