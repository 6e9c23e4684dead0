/*
 * Keeps a list of enabled roots, whose last entry is the active one, and a list of cuts that all
 * roots share. A root's mesh is built as a whole by Build, from the scene or from cached corners,
 * and patched by UpdateCuts in the frame step of the active root. Both end in PublishMesh, which
 * raises the revision, swaps the simulator's walls and tells subclasses. The applied cuts record
 * what the mesh shows, so that later changes can be found.
 */
#include "engine/navigation/NavigationRoot.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/Simulator.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

DESCRIBE_MEMBERS(NavigationRoot, settings, startsWithGraph, scanOnStartup, cacheStartup, cachedStartup, showGraphs,
                 Scan)

static Global<std::vector<Ref<NavigationRoot>>> enabledRoots;
static Global<std::vector<Ref<INavCut>>> enabledCuts;

NavigationRoot* NavigationRoot::Active() {
    return enabledRoots->empty() ? nullptr : enabledRoots->back().Get();
}

void NavigationRoot::AddCut(INavCut& cut) {
    enabledCuts->push_back(&cut);
}

void NavigationRoot::RemoveCut(INavCut& cut) {
    std::erase(*enabledCuts, &cut);
}

void NavigationRoot::OnCreated() {
    GetSceneObject().GetOrAdd<Simulator>();
    // Added before the first scan, whose listeners already ask for the active root.
    enabledRoots->push_back(this);
    // A cached start needs a graph to build into, even if startsWithGraph is false.
    if (startsWithGraph || HasCachedStartup()) graph = std::make_unique<RecastGraph>(settings);
    if (HasCachedStartup()) {
        Build(NavGeometry::OfCorners(cachedStartup));
    } else if (scanOnStartup && graph) {
        ScanOnStartup();
    }
    // A root that is created disabled was listed just for the scan above.
    if (!IsEnabled()) std::erase(*enabledRoots, this);
}

void NavigationRoot::OnEnabled() {
    // OnCreated may have listed the root already. Erasing first keeps a single entry and moves it
    // to the back, which makes this root the active one.
    std::erase(*enabledRoots, this);
    enabledRoots->push_back(this);
}

// The count is empty after a cached start, a Scan or RemoveGraphs, so a mesh that came about in
// one of these ways isn't replaced here.
void NavigationRoot::OnStarted() {
    // Scenery that the level's other components put up when they are created came too late for the first scan.
    if (startupPieces) ScanOnStartup();
}

void NavigationRoot::ScanOnStartup() {
    NavGeometry geometry = CollectGeometry();
    const size_t pieces = geometry.triangles.size() + geometry.holes.size();
    // On the first call the count is empty, which differs from any number, so even a scene without
    // pieces is built.
    if (pieces == startupPieces) return;
    Build(std::move(geometry));
    // Has to follow Build, which clears the count.
    startupPieces = pieces;
    OnStartupScan();
}

void NavigationRoot::OnFrame() {
    if (Active() == this && graph) UpdateCuts();
}

void NavigationRoot::OnDisabled() {
    std::erase(*enabledRoots, this);
}

RecastGraph& NavigationRoot::AddGraph() {
    // Publishes the empty state first, so the old walls are gone before the new graph is scanned.
    RemoveGraphs();
    graph = std::make_unique<RecastGraph>();
    return *graph;
}

void NavigationRoot::RemoveGraphs() {
    graph.reset();
    startupPieces.reset();
    PublishMesh();
}

static uint32_t ToLayerMask(const std::vector<std::string>& names) {
    uint32_t mask = 0;
    for (const std::string& name : names) mask |= GetLayerMask({name});
    return mask;
}

NavGeometry NavigationRoot::CollectGeometry() const {
    return NavGeometry::OfScene(ToLayerMask(graph->mask), ToLayerMask(graph->excludeMask));
}

void NavigationRoot::Scan() {
    if (graph) Build(CollectGeometry());
}

void NavigationRoot::Build(NavGeometry geometry) {
    startupPieces.reset();
    appliedCuts.clear();
    for (const auto& cut : *enabledCuts) {
        if (auto hole = cut->GetHole()) appliedCuts.push_back({cut, std::move(*hole)});
    }
    graph->Scan(std::move(geometry), GetHoles());
    PublishMesh();
}

void NavigationRoot::UpdateCuts() {
    std::vector<Ref<INavCut>> changed;
    for (const auto& cut : *enabledCuts) {
        cut->PreUpdate();
        if (cut->RequiresUpdate()) changed.push_back(cut);
    }

    std::vector<Bounds> regions;
    // A moved cut needs both places rebuilt, the old one to fill its hole and the new one to open
    // it. A cut that has been removed from the list leaves just its old region.
    std::erase_if(appliedCuts, [&](const AppliedCut& applied) {
        const bool isOutdated =
            std::ranges::count(changed, applied.cut) || !std::ranges::count(*enabledCuts, applied.cut);
        if (isOutdated) regions.push_back(applied.hole.bounds);
        return isOutdated;
    });
    for (const auto& cut : changed) {
        auto hole = cut->GetHole();
        if (!hole) continue;
        regions.push_back(hole->bounds);
        appliedCuts.push_back({cut, std::move(*hole)});
    }

    if (!regions.empty()) {
        // The holes of unchanged cuts go along too, because they may reach into the regions that
        // are built again.
        graph->Recut(regions, GetHoles());
        PublishMesh();
    }
    // Comes last, when the mesh shows the change, and also reaches cuts that have no hole now.
    for (const auto& cut : changed) cut->NotifyUpdated();
}

std::vector<NavHole> NavigationRoot::GetHoles() const {
    std::vector<NavHole> holes;
    for (const AppliedCut& applied : appliedCuts) holes.push_back(applied.hole);
    return holes;
}

void NavigationRoot::PublishMesh() {
    ++revision;
    if (auto* simulator = GetSceneObject().Get<Simulator>()) {
        // The exchange empties the border while the simulator drops the old walls, so they don't
        // pile up. A new wall pushes to the right of its run: one that runs along +x pushes
        // towards -z.
        simulator->RemoveObstacles(std::exchange(border, {}));
        for (const auto& [a, b] : graph ? graph->GetBorder() : std::vector<std::array<Vec3, 2>>())
            border.push_back(simulator->AddObstacle(a, b, GroundPlane::RightOf(b - a), graph->walkableHeight, true));
    }
    OnMeshChanged();
}

// The list counts as in use while it holds something, so a borrower must hand it back through
// StopUsingObstaclesScratchList even when it leaves early.
ObstacleList& NavigationRoot::StartUsingObstaclesScratchList() {
    if (!obstaclesScratchList.empty()) {
        throw std::logic_error(
            "Using obstaclesScratchList should be between matching StartUsingObstaclesScratchList() and "
            "StopUsingObstaclesScratchList()");
    }
    return obstaclesScratchList;
}

std::vector<const NavTriangle*>& NavigationRoot::StartUsingTriangleScratchList() {
    if (!triangleScratchList.empty()) {
        throw std::logic_error(
            "Using trianglesHashSet should be between matching StartUsingTriangleScratchList() and "
            "StopUsingTriangleScratchList()");
    }
    return triangleScratchList;
}

}  // namespace engine
