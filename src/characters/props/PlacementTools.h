#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <map>

namespace game {

/// For level authors: tidies up the positions of an object and what is below it.
class SnapPositionHelper : public Component {
    DESCRIBE(SnapPositionHelper, Component)
public:
    /// How many decimals are kept.
    int32_t m_FixedPoints = 3;

    /// Hands the object's local position down to its children.
    void SetPos2Zero();
    void RoundPos2Fixed();
};

/// For level authors: the grid by which geometry is merged, and the way back from a regrouping.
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
