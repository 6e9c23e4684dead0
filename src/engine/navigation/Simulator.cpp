/*
 * Steers agents around each other and along walls, once per frame in OnFrame. It indexes the
 * agents in a grid, gathers the neighbours and walls of each and chooses its velocity, then moves
 * them all, and last pushes overlapping ones apart. No position or velocity changes until every
 * agent has chosen, so their order doesn't affect the choice. What surroundings[i] holds for
 * agents[i] is found once and serves the whole frame. Static walls have a grid of their own, which
 * the first search after a change rebuilds.
 */
#include "engine/navigation/Simulator.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/navigation/GroundPlane.h"
#include "engine/navigation/NavigationRoot.h"

#include <algorithm>
#include <recastnavigation/DetourObstacleAvoidance.h>
#include <stdexcept>

namespace engine {

using namespace GroundPlane;

DESCRIBE_MEMBERS(Simulator, desiredStepTime, UseHeliakTimeDelta)

constexpr size_t kMaxNeighbours = 8;
// The solver ignores segments beyond this number. Slide still tests every wall that FindWalls
// returns.
constexpr int kMaxWalls = 8;
/// Agents stay this far from walls: a line of sight that only touches a wall counts as blocked.
constexpr float kWallGap = 0.03f;

Simulator::Simulator() : solver(std::make_unique<dtObstacleAvoidanceQuery>()) {
    solver->init(kMaxNeighbours, kMaxWalls);
}

// Defined here because the header only declares the solver's type, and deleting it needs the full
// definition.
Simulator::~Simulator() = default;

Simulator* Simulator::Find() {
    const NavigationRoot* root = NavigationRoot::Active();
    return root ? root->GetSceneObject().Get<Simulator>() : nullptr;
}

void Simulator::AddAgent(std::shared_ptr<AvoidanceAgent> agent) {
    agents.push_back(std::move(agent));
}

void Simulator::RemoveAgent(const AvoidanceAgent& agent) {
    std::erase_if(agents, [&](const auto& other) { return other.get() == &agent; });
}

Obstacle Simulator::CreateObstacle(const Vec3& a, const Vec3& b, const Vec3& pushAwayDir, float height, bool isActive) {
    return std::make_shared<ObstacleEdge>(ObstacleEdge{a, b, pushAwayDir, height, isActive});
}

void Simulator::AddObstacle(Obstacle obstacle) {
    if (!obstacle) throw std::invalid_argument("Obstacle must not be null");
    staticObstacles.push_back(std::move(obstacle));
    isObstacleGridStale = true;
}

Obstacle Simulator::AddObstacle(const Vec3& a, const Vec3& b, const Vec3& pushAwayDir, float height, bool isActive) {
    AddObstacle(CreateObstacle(a, b, pushAwayDir, height, isActive));
    return staticObstacles.back();
}

void Simulator::RemoveObstacle(const Obstacle& obstacle) {
    if (!obstacle) throw std::invalid_argument("Vertex must not be null");
    RemoveObstacles({obstacle});
}

// Takes a copy so that it can be sorted: each static edge is then looked up by its pointer in a
// binary search.
void Simulator::RemoveObstacles(std::vector<Obstacle> obstacles) {
    std::ranges::sort(obstacles);
    std::erase_if(staticObstacles, [&](const Obstacle& edge) { return std::ranges::binary_search(obstacles, edge); });
    isObstacleGridStale = true;
}

void Simulator::GetStaticAndDynamicObstacles(ObstacleList& result, const Vec3& position, float rangeSq) const {
    // The grid stores indices into staticObstacles, so adding or removing an edge makes it stale.
    // Switching an edge on or off doesn't, as isActive is read in each search.
    if (std::exchange(isObstacleGridStale, false)) {
        obstacleGrid.Clear();
        for (size_t i = 0; i < staticObstacles.size(); ++i)
            obstacleGrid.Add(int(i), staticObstacles[i]->start, staticObstacles[i]->end);
    }
    const auto addIfNear = [&](const ObstacleEdge& edge) {
        if (edge.isActive && DistanceSq(position, ClosestOnSegment(position, edge.start, edge.end)) < rangeSq)
            result.push_back(&edge);
    };
    // The grid also returns edges that are out of range, so addIfNear measures each one.
    for (const int index : obstacleGrid.FindNear(position, std::sqrt(rangeSq))) addIfNear(*staticObstacles[index]);
    for (const Obstacle& edge : dynamicObstacles) addIfNear(*edge);
}

/// How far the end of a move must be pushed out of the wall; none if the wall isn't in the way.
static std::optional<Vec3> FindPushOut(const Vec3& from, const Vec3& to, const ObstacleEdge& wall) {
    const Vec3 away = Normalize(Flatten(wall.pushAwayDir));
    // Both are distances from the wall's line, positive on the side to which it pushes.
    const float before = glm::dot(from - wall.start, away);
    const float after = glm::dot(to - wall.start, away);
    // A wall stops agents from its front only; one that starts behind it passes. An agent already
    // within the gap may move along the wall or away from it, but no closer.
    if (before < -0.001f || after >= std::min(before, kWallGap) - 1e-4f) return {};

    // From 0.2 in front to 0.3 behind, the move crosses the line at 0.2 / 0.5 = 0.4 of its way,
    // and the push is 0.03 + 0.3 = 0.33. The test above ensures that before exceeds after, so this
    // never divides by zero.
    const Vec3 touch = after < 0 ? Lerp(from, to, before / (before - after)) : to;
    const Vec3 along = Flatten(wall.end - wall.start);
    const float length = glm::length(along);
    const float place = glm::dot(touch - wall.start, Normalize(along));
    // The small overlap at both ends keeps agents from slipping through where two walls meet.
    if (place < -0.01f || place > length + 0.01f) return {};
    return away * (kWallGap - after);
}

/// Where a move ends that slides along the walls in its way; in a tight corner, at its start.
static Vec3 Slide(const Vec3& from, Vec3 to, const ObstacleList& walls) {
    // A push out of one wall can lead into another, so the walls are tested again until none of
    // them objects.
    for (int pass = 0; pass < 4; ++pass) {
        bool isFree = true;
        for (const ObstacleEdge* wall : walls) {
            const auto push = FindPushOut(from, to, *wall);
            if (!push) continue;
            to += *push;
            isFree = false;
        }
        if (isFree) return to;
    }
    return from;
}

void Simulator::OnFrame() {
    const float seconds = GetClock().delta;
    // Without this, a frame of no length would divide by zero below.
    if (seconds <= 0) return;
    sinceStep += seconds;
    // With the default step of 1/30 and frames of 0.02 seconds, every second frame takes a step.
    // The time beyond the step is dropped, not carried over.
    const bool isStepDue = UseHeliakTimeDelta || sinceStep > desiredStepTime;
    if (isStepDue) sinceStep = 0;

    agentGrid.Clear();
    for (size_t i = 0; i < agents.size(); ++i) agentGrid.Add(int(i), agents[i]->position, agents[i]->position);
    surroundings.resize(agents.size());
    for (size_t i = 0; i < agents.size(); ++i) {
        FindNeighbours(*agents[i], surroundings[i].neighbours);
        FindWalls(*agents[i], seconds, surroundings[i].walls);
        agents[i]->newVelocity = ChooseVelocity(*agents[i], surroundings[i], isStepDue);
    }
    for (size_t i = 0; i < agents.size(); ++i) {
        AvoidanceAgent& agent = *agents[i];
        const Vec3 reached = Slide(agent.position, agent.position + agent.newVelocity * seconds, surroundings[i].walls);
        // Takes the way really covered, so an agent held up by a wall shows its neighbours its
        // true speed in the next frame. PushApart moves agents later without changing this.
        agent.velocity = (reached - agent.position) / seconds;
        agent.position = reached;
    }
    // The solver only makes collisions unlikely. A few passes resolve the overlaps that are left.
    for (int pass = 0; pass < 4; ++pass) PushApart();
}

void Simulator::FindNeighbours(const AvoidanceAgent& agent, std::vector<const AvoidanceAgent*>& neighbours) const {
    neighbours.clear();
    // With no neighbours, a locked agent is never pushed, while others still find it and go around
    // it.
    if (agent.locked || agent.neighbourDist <= 0) return;
    const auto distanceSq = [&](const AvoidanceAgent* other) { return DistanceSq(agent.position, other->position); };
    for (const int index : agentGrid.FindNear(agent.position, agent.neighbourDist)) {
        const AvoidanceAgent* other = agents[index].get();
        // The test goes one way: an agent can avoid another that takes no notice of it.
        if (other == &agent || !(other->agentCollisionType & agent.agentsToCollideWith)) continue;
        const float above = other->position.y - agent.position.y;
        // Skips agents on other floors: with a height of 2, one that stands 3 above is ignored.
        if (above > agent.height || -above > other->height) continue;
        if (distanceSq(other) < agent.neighbourDist * agent.neighbourDist) neighbours.push_back(other);
    }
    if (neighbours.size() <= kMaxNeighbours) return;
    // Brings the nearest eight to the front without sorting the rest.
    std::ranges::nth_element(neighbours, neighbours.begin() + kMaxNeighbours, {}, distanceSq);
    neighbours.resize(kMaxNeighbours);
}

void Simulator::FindWalls(const AvoidanceAgent& agent, float seconds, ObstacleList& walls) const {
    // The search appends to the list, so last frame's walls must go first.
    walls.clear();
    if (agent.locked || agent.radiusAgainstObstacles <= 0) return;
    // Includes how far others may push the agent in this frame.
    const float range = agent.maxSpeed * std::max(seconds, agent.obstacleTimeHorizon) +
                        std::min(agent.radiusAgainstObstacles, agent.radius) + 2 * agent.radius;
    GetStaticAndDynamicObstacles(walls, agent.position, range * range);
    std::erase_if(walls, [&](const ObstacleEdge* wall) {
        // On a sloping wall the base is taken at the point nearest to the agent. Walls wholly
        // below its feet or above its head are dropped.
        const float base = ClosestOnSegment(agent.position, wall->start, wall->end).y;
        return agent.position.y > base + wall->height || agent.position.y + agent.height < base;
    });
}

Vec3 Simulator::ChooseVelocity(const AvoidanceAgent& agent, const Surroundings& near, bool isStepDue) {
    if (agent.locked) return Vec3(0);
    const Vec3 desired = MoveTowards(Vec3(0), Flatten(agent.desiredVelocity), std::max(agent.maxSpeed, 0.f));
    // With nobody near there is nothing to solve; Slide alone deals with the walls.
    if (near.neighbours.empty() || desired == Vec3(0)) return desired;
    // Still holds the choice of an earlier frame, as OnFrame overwrites it only with what this
    // returns.
    if (!isStepDue) return agent.newVelocity;

    // All agents share one solver, which would otherwise keep the obstacles of the one before.
    solver->reset();
    for (const AvoidanceAgent* other : near.neighbours)
        solver->addCircle(&other->position.x, other->radius, &other->velocity.x, &other->desiredVelocity.x);
    for (const ObstacleEdge* wall : near.walls) {
        // Leaves out walls seen from behind, which don't stop the agent in Slide either.
        if (glm::dot(agent.position - wall->start, wall->pushAwayDir) >= 0)
            solver->addSegment(&wall->start.x, &wall->end.x);
    }
    const dtObstacleAvoidanceParams params{.velBias = 0.5f,
                                           .weightDesVel = 2,
                                           .weightCurVel = 0.75f,
                                           .weightSide = 0.75f,
                                           .weightToi = 2.5f,
                                           .horizTime = std::max(agent.agentTimeHorizon, 0.1f),
                                           .adaptiveDivs = 7,
                                           .adaptiveRings = 2,
                                           .adaptiveDepth = 3};
    // Limited to the desired speed, an agent that slows down before its goal doesn't dart off to the side.
    Vec3 chosen;
    solver->sampleVelocityAdaptive(&agent.position.x, agent.radius, glm::length(desired), &agent.velocity.x, &desired.x,
                                   &chosen.x, &params);
    return chosen;
}

void Simulator::PushApart() {
    for (size_t i = 0; i < agents.size(); ++i) {
        AvoidanceAgent& agent = *agents[i];
        Vec3 push(0);
        for (const AvoidanceAgent* other : surroundings[i].neighbours) {
            const float room = agent.radius + other->radius;
            const float distanceSq = DistanceSq(agent.position, other->position);
            if (distanceSq >= room * room) continue;
            Vec3 away = Normalize(Flatten(agent.position - other->position));
            // Agents on the very same spot part in directions of their own.
            if (away == Vec3(0)) away = AngleAxis(137.f * float(i), worldUp) * worldForward;
            // Each of two free agents takes half of the overlap in its own turn. With radii of 0.5
            // at a distance of 0.8 the first moves by 0.1; the second then finds 0.1 left and
            // moves by 0.05. A locked agent won't move, so the other takes it all.
            push += away * ((room - std::sqrt(distanceSq)) * (other->locked ? 1 : 0.5f));
        }
        if (push == Vec3(0)) continue;
        // At most half a radius in each of the four passes makes two radii, the amount that
        // FindWalls adds to its range. More passes or longer pushes could reach walls that aren't
        // in the list.
        const Vec3 goal = MoveTowards(agent.position, agent.position + push, agent.radius / 2);
        agent.position = Slide(agent.position, goal, surroundings[i].walls);
    }
}

}  // namespace engine
