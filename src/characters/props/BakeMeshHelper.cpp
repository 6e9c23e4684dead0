/*
 * Checks a level's baked lighting cell by cell. ValidateGroup takes the renderers below the
 * geometry root, sorts them by the grid cell that FindCell gives for the centre of their bounds,
 * and compares the lightmap indices within each cell. Renderers outside of the grid or without a
 * usable lightmap take no part.
 */
#include "characters/props/BakeMeshHelper.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Rect.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Format.h"

#include <algorithm>
#include <map>

namespace game {

DESCRIBE_MEMBERS(BakeMeshHelper, m_GeometryRoot, m_ZoneStart, m_ZoneEnd, m_SplitUnitsX, m_SplitUnitsY, m_DrawSplitGrids)

constexpr int kLastLightmap = 254;

std::vector<MeshRenderer*> BakeMeshHelper::CollectMeshes() const {
    if (m_GeometryRoot) return m_GeometryRoot->GetAllBelow<MeshRenderer>();
    LogError("CollectMeshs: Geometry root is not assigned yet!");
    return {};
}

// Cells are numbered column by column. With a zone from (0, 0) to (100, 64) and units of 64 there
// are 2 by 1 cells, as partial cells are rounded up; x = 70, z = 5 gives cell (1, 0) and so key 1
// * 1 + 0 = 1.
std::optional<int64_t> BakeMeshHelper::FindCell(const Vec3& point) const {
    // A size of zero would make the divisions below meaningless.
    if (m_SplitUnitsX <= 0 || m_SplitUnitsY <= 0) return {};
    const Vec2 cellSize(m_SplitUnitsX, m_SplitUnitsY);
    const Vec2 counts = glm::ceil(glm::abs(m_ZoneEnd - m_ZoneStart) / cellSize);
    const Vec2 cell = glm::floor((Vec2(point.x, point.z) - m_ZoneStart) / cellSize);
    if (!Rect{0, 0, counts.x, counts.y}.Contains(cell)) return {};
    return int64_t(cell.x) * int64_t(counts.y) + int64_t(cell.y);
}

bool BakeMeshHelper::ValidateGroup() const {
    if (!m_GeometryRoot) {
        LogError("ValidateGroup: Geometry root is not assigned yet!");
        return false;
    }
    std::map<int64_t, std::vector<const MeshRenderer*>> cells;
    for (const MeshRenderer* renderer : CollectMeshes()) {
        const auto cell = FindCell(renderer->GetBounds().centre);
        const bool hasLightmap = renderer->lightmapIndex >= 0 && renderer->lightmapIndex <= kLastLightmap;
        if (cell && hasLightmap) cells[*cell].push_back(renderer);
    }

    bool isValid = true;
    for (const auto& [key, renderers] : cells) {
        // A cell's list is created by its first push_back, so it has at least one entry.
        const int first = renderers[0]->lightmapIndex;
        if (std::ranges::all_of(renderers, [&](auto* renderer) { return renderer->lightmapIndex == first; })) continue;
        isValid = false;
        for (const MeshRenderer* renderer : renderers) {
            LogWarning(Format("ValidateGroup: tag = {2}, {0}.lightmapIndex = {1}", renderer->GetName(),
                              renderer->lightmapIndex, key));
        }
    }
    if (isValid) {
        LogInfo(Format("ValidateGroup: {0} bake check ok.", m_GeometryRoot->GetName()));
    } else {
        LogError(
            Format("ValidateGroup: {0} bake check failed, please adjust Scale In Lightmap of each MeshRenderer to keep "
                   "all lightmap in one atlas!",
                   m_GeometryRoot->GetName()));
    }
    return isValid;
}

}  // namespace game
