/*
 * Measures path searches and walking figures in a town of blocks on a navigation mesh. Two of the
 * benchmarks plan trips the same way and search them once through RecastGraph and once through
 * bare Detour calls, so their difference is what the wrapper adds. The third lets figures with
 * avoidance walk and times whole frames. The town has to be built before any point is drawn,
 * because points are moved onto its mesh, and the globals are reset before and after each
 * benchmark.
 */
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/RVOController.h"
#include "characters/navigation/testing/TestLevel.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Random.h"
#include "engine/frame/Frame.h"

#include <benchmark/benchmark.h>
#include <recastnavigation/DetourNavMeshQuery.h>

namespace game {
namespace {

Vec3 Anywhere() {
    return {GetRandom().Range(-60.f, 60.f), 0, GetRandom().Range(-60.f, 60.f)};
}

Vec3 AnywhereOnTheMesh() {
    return AStarPathfindingUtils::CalculatePointOnNavMeshOptimized(Anywhere(), 0.2f);
}

/// A square of 128 units with 150 houses.
const RecastGraph& BuildTown() {
    ResetGlobals();
    // The seed comes after the reset and before the first block. PlanTrips draws from the same
    // generator afterwards, so the trips repeat from run to run like the town does.
    GetRandom() = Random(1);
    for (int i = 0; i < 150; ++i) AddBlock("Obstacle", Anywhere(), {5, 4, 3}).SetAngles({0, i * 37, 0});
    return *AddTestLevel(128).GetGraph();
}

std::vector<std::pair<Vec3, Vec3>> PlanTrips() {
    // Planned before the timed loop, so that neither the random numbers nor the search for points
    // on the mesh count as path finding.
    std::vector<std::pair<Vec3, Vec3>> trips(256);
    for (auto& trip : trips) trip = {AnywhereOnTheMesh(), AnywhereOnTheMesh()};
    return trips;
}

/// May take twice as long as PathByTheLibraryAlone.
void Path(benchmark::State& state) {
    const RecastGraph& graph = BuildTown();
    const auto trips = PlanTrips();
    size_t next = 0;
    for (auto _ : state) {
        // Starts over after the last trip: iteration 256 takes trip 0 again.
        const auto& [from, to] = trips[next++ % trips.size()];
        benchmark::DoNotOptimize(graph.FindPath(from, to, 1));
    }
    ResetGlobals();
}
BENCHMARK(Path);

void PathByTheLibraryAlone(benchmark::State& state) {
    const dtNavMeshQuery& query = *BuildTown().GetQuery();
    const auto trips = PlanTrips();
    const dtQueryFilter filter;
    // Detour takes half extents, so the box searched around a point measures 1 by 4 by 1. That is
    // enough because both ends already lie on the mesh.
    const float extents[] = {0.5f, 2, 0.5f};
    size_t next = 0;
    for (auto _ : state) {
        const auto& [from, to] = trips[next++ % trips.size()];
        // A reference of 0 means "no polygon" to Detour. If no polygon is near, findPath fails and
        // length stays 0.
        dtPolyRef start = 0, end = 0, corridor[2048];
        // Three floats for each of 256 corners. The limits passed below, 2048 polygons and 256
        // corners, must match these arrays, or Detour writes past their ends.
        float corners[3 * 256];
        int length = 0, count = 0;
        query.findNearestPoly(&from.x, extents, &filter, &start, nullptr);
        query.findNearestPoly(&to.x, extents, &filter, &end, nullptr);
        query.findPath(start, end, &from.x, &to.x, &filter, corridor, &length, 2048);
        query.findStraightPath(&from.x, &to.x, corridor, length, corners, nullptr, nullptr, &count, 256);
        benchmark::DoNotOptimize(corners);
    }
    ResetGlobals();
}
BENCHMARK(PathByTheLibraryAlone);

/// A frame of 200 figures may take six times as long as one of 40.
void FrameOfWalkingFigures(benchmark::State& state) {
    BuildTown();
    std::vector<LocomotionComponentAPP*> walkers;
    for (int i = 0; i < state.range(0); ++i) {
        auto& figure = SceneObject::Create("figure");
        figure.SetPosition(AnywhereOnTheMesh());
        figure.Add<CapsuleCollider>();
        figure.Add<RVOController>();
        walkers.push_back(&figure.Add<LocomotionComponentAPP>());
        walkers.back()->Initialize();
    }
    for (auto _ : state) {
        for (auto* walker : walkers) {
            // A figure gets a new goal when it has arrived or has none yet. While a path is still
            // pending the distance says nothing about arrival, so such a figure is left alone.
            if (!walker->PathPending() && walker->RemainingDistance() == 0) walker->SetDestination(Anywhere());
        }
        RunFrame(1.f / 60);
    }
    ResetGlobals();
}
// The fixed count gives both sizes the same stretch of game time: 1200 frames of 1/60 second are
// 20 seconds.
BENCHMARK(FrameOfWalkingFigures)->Arg(40)->Arg(200)->Iterations(1200)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
