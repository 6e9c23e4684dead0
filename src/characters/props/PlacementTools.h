#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <map>

namespace game {

/// For level authors: tidies up the positions of an object and what is below it.
class SnapPositionHelper : public Component {
    DESCRIBE(SnapPositionHelper, Component)
public:
    /// The number of decimals to keep.
    int32_t m_FixedPoints = 3;

    /// Moves the object's local position to its children, and sets its own to zero.
    void SetPos2Zero();
    void RoundPos2Fixed();
};

/// For level authors: merges geometry by the cells of a grid, and can undo the regrouping.
class MergeMeshHelper : public Component {
    DESCRIBE(MergeMeshHelper, Component)
public:
    Ref<SceneObject> m_GeometryRoot;
    Vec2 m_ZoneStart{0};
    Vec2 m_ZoneEnd{0};
    int32_t m_SplitUnitsX = 8;
    int32_t m_SplitUnitsY = 8;
    bool m_DrawSplitGrids = false;
    /// Each regrouped object, and its earlier parent.
    std::map<Ref<SceneObject>, Ref<SceneObject>> m_GeometryParents;

    void ResetGroup();
};

/// For level authors: finds and mends meshes that a negative scale mirrors.
class MeshScaleChecker : public Component {
    DESCRIBE(MeshScaleChecker, Component)
public:
    std::vector<Ref<SceneObject>> m_InvalidMeshes;

    void ListInvalidMeshes();
    void ReverNegativeMeshes();
};

}  // namespace game
