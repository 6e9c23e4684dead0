#pragma once

#include "engine/navigation/Avoidance.h"
#include "engine/navigation/RecastGraph.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Owns the navigation mesh of a scene, keeps it in step with the cuts, and gives its border to the Simulator beside
/// it.
class NavigationRoot : public Component {
    DESCRIBE(NavigationRoot, Component)
public:
    /// The graph that the root starts with, if it has one.
    RecastSettings settings;
    bool startsWithGraph = true;
    bool scanOnStartup = true;
    /// With cacheStartup the root starts from the ground that is stored with the level, three corners for each
    /// triangle, instead of looking at the scene.
    bool cacheStartup = false;
    std::vector<Vec3> cachedStartup;
    /// For tools that draw the mesh.
    bool showGraphs = false;

    /// The root that was enabled last and still is, or null.
    static NavigationRoot* Active();

    /// Null while there is none.
    RecastGraph* GetGraph() const { return graph.get(); }
    /// Replaces the graph by an empty one with default settings.
    RecastGraph& AddGraph();
    void RemoveGraphs();
    /// Builds the graph's mesh from the scene as it is now.
    void Scan();
    NearestNode GetNearest(const Vec3& point) const { return graph ? graph->GetNearest(point) : NearestNode(); }
    /// Grows whenever the mesh changes.
    int GetRevision() const { return revision; }

    /// Cuts count for whichever root is active, so they may come before it.
    static void AddCut(INavCut& cut);
    static void RemoveCut(INavCut& cut);

    /// Lists that queries borrow so as not to allocate. Starting throws while the list is in use.
    ObstacleList& StartUsingObstaclesScratchList();
    void StopUsingObstaclesScratchList() { obstaclesScratchList.clear(); }
    std::vector<const NavTriangle*>& StartUsingTriangleScratchList();
    void StopUsingTriangleScratchList() { triangleScratchList.clear(); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

protected:
    bool HasCachedStartup() const { return cacheStartup && !cachedStartup.empty(); }
    virtual NavGeometry CollectGeometry() const;
    /// Called after the scan on start-up.
    virtual void OnStartupScan() {}
    /// Called after a scan, and after cuts have changed tiles.
    virtual void OnMeshChanged() {}

private:
    void ScanOnStartup();
    void Build(NavGeometry geometry);
    void UpdateCuts();
    std::vector<NavHole> GetHoles() const;
    void PublishMesh();

    std::unique_ptr<RecastGraph> graph;
    /// The cuts as the mesh shows them.
    struct AppliedCut {
        Ref<INavCut> cut;
        NavHole hole;
    };
    std::vector<AppliedCut> appliedCuts;
    std::vector<Obstacle> border;
    int revision = 0;
    /// How many triangles and holes the scan on start-up has seen; none once the mesh was built otherwise.
    std::optional<size_t> startupPieces;
    ObstacleList obstaclesScratchList;
    std::vector<const NavTriangle*> triangleScratchList;
};

}  // namespace engine
