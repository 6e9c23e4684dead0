#pragma once

#include "engine/draw/Surface.h"
#include "engine/stage/looks/Mesh.h"

#include <memory>
#include <vector>

namespace engine {

class Camera;

/// One part of a mesh with its place and surface.
struct Drawing {
    /// Null once the mesh is destroyed.
    const MeshArrays* GetArrays() const { return ownArrays ? ownArrays.get() : mesh.Get(); }

    Ref<Mesh> mesh;
    /// Replaces the mesh for particles, trails and the like, which are rebuilt for each picture.
    std::shared_ptr<const MeshArrays> ownArrays;
    size_t subMesh = 0;
    /// From the mesh to the world: one matrix, or one for each bone.
    std::vector<Mat4> places{Mat4(1)};
    bool isSkinned = false;
    /// Shows the back of its triangles instead of their front.
    bool showsBacks = false;
    Surface surface;

    int sortingOrder = 0;
    int renderQueue = 3000;
    /// The distance in front of the eye.
    float distance = 0;
};

/// A component beside a camera that prepares each of the camera's shots.
class ShotPreparer {
public:
    virtual void OnBeforeShot(const Camera& camera) = 0;

protected:
    ~ShotPreparer() = default;
};

/// All that a camera sees at one moment, as a list of drawings. It can be made without a graphics driver, and drawn
/// later in any size.
struct Shot {
    static Shot Take(const Camera& camera);
    /// The renderers below a UIRoot, by sorting order and queue, for a screen with this width by height.
    static Shot TakeOfScreenTrees(float aspect);

    Mat4 worldToClip{1};
    std::vector<Drawing> drawings;
};

}  // namespace engine
