/*
 * Holds three separate tools for editing a level's objects: one shifts and rounds local positions,
 * one puts regrouped objects back under their parents, and one mends negative scales. The last
 * works in two steps, as ReverNegativeMeshes only touches what ListInvalidMeshes has collected
 * before.
 */
#include "characters/props/PlacementTools.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(SnapPositionHelper, m_FixedPoints, SetPos2Zero, RoundPos2Fixed)
DESCRIBE_MEMBERS(MergeMeshHelper, m_GeometryRoot, m_ZoneStart, m_ZoneEnd, m_SplitUnitsX, m_SplitUnitsY,
                 m_DrawSplitGrids, ResetGroup)
DESCRIBE_MEMBERS(MeshScaleChecker, m_InvalidMeshes, ListInvalidMeshes, ReverNegativeMeshes)

void SnapPositionHelper::SetPos2Zero() {
    SceneObject& object = GetSceneObject();
    for (SceneObject* child : object.GetChildren())
        child->SetLocalPosition(child->GetLocalPosition() + object.GetLocalPosition());
    // Must follow the loop, because each child adds the old position.
    object.SetLocalPosition(Vec3(0));
}

// A factor of 1000 turns -1.23456 into -1234.56, then -1235, then -1.235. Inactive children keep
// their positions, as does all below them.
static void RoundPositions(SceneObject& object, float factor) {
    const Vec3 scaled = object.GetLocalPosition() * factor;
    object.SetLocalPosition(Vec3(RoundToEven(scaled.x), RoundToEven(scaled.y), RoundToEven(scaled.z)) / factor);
    for (SceneObject* child : object.GetChildren()) {
        if (child->IsActive()) RoundPositions(*child, factor);
    }
}

void SnapPositionHelper::RoundPos2Fixed() {
    RoundPositions(GetSceneObject(), std::pow(10.f, float(std::clamp(m_FixedPoints, 0, 9))));
}

void MergeMeshHelper::ResetGroup() {
    // The exchange empties the map first, so a second call does nothing.
    for (const auto& [object, parent] : std::exchange(m_GeometryParents, {})) {
        if (object) object->SetParent(parent.Get());
    }
}

void MeshScaleChecker::ListInvalidMeshes() {
    m_InvalidMeshes.clear();
    for (const auto* renderer : GetSceneObject().GetAllBelow<MeshRenderer>()) {
        const Vec3 scale = renderer->GetSceneObject().GetLocalScale();
        // One negative axis is enough to list the object.
        if (std::min({scale.x, scale.y, scale.z}) < 0) m_InvalidMeshes.push_back(&renderer->GetSceneObject());
    }
    std::ranges::reverse(m_InvalidMeshes);
}

void MeshScaleChecker::ReverNegativeMeshes() {
    for (const auto& object : m_InvalidMeshes) {
        if (object) object->SetLocalScale(glm::abs(object->GetLocalScale()));
    }
}

}  // namespace game
