/*
 * Keeps the way to an NPC as a queue of steps and hands them one by one to the current scene's
 * logic. Starting a way replaces the old one and runs its first step at once; the rest wait for
 * further calls of Process. The step last handed out is remembered apart from the queue, so that
 * it can be put back in front when a battle interrupts it.
 */
#include "scenes/paths/WorldMapPathManager.h"

#include "engine/base/Global.h"
#include "features/alliance/AllianceUtil.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/paths/AutoPathMove.h"
#include "scenes/paths/WorldMapPathFinder.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

WorldMapPathManager& WorldMapPathManager::Instance() {
    static Global<WorldMapPathManager> instance(Lifetime::Account);
    return *instance;
}

void WorldMapPathManager::StartPathFindToNpc(const std::string& scene, const std::string& target_scene,
                                             const std::string& npcid) {
    ClearPath();
    if (scene != target_scene) {
        // There are few lands, and a graph that is built for each route can't lag behind the tables.
        WorldMapPathFinder finder;
        finder.InitMap();
        // A way over lands A, B and C queues two walks to transfer points, in A and in B. If there
        // is no route, only the walk to the NPC is queued.
        for (const WorldPathNode& node : finder.GetPath(scene, target_scene).value_or(std::vector<WorldPathNode>()))
            m_Queue.push_back({PathProcessNode::Kind::ToTransferPoint, node.scene, node.locator});
    }
    m_Queue.push_back({PathProcessNode::Kind::ToNpc, target_scene, npcid});
    Process();
}

void WorldMapPathManager::StartPathFindToNpcFly(const std::string& scene, const std::string& target_scene,
                                                const std::string& npcid) {
    ClearPath();
    // For a transfer, the goal is a land and not a locator.
    if (scene != target_scene) m_Queue.push_back({PathProcessNode::Kind::Transfer, scene, target_scene});
    m_Queue.push_back({PathProcessNode::Kind::ToNpc, target_scene, npcid});
    Process();
}

void WorldMapPathManager::TravelToNpc(const std::string& scene, const std::string& npcid) {
    const std::string here = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    // The player can't fly with the escorted cart.
    if (AllianceUtil::IsInTransferDart()) StartPathFindToNpc(here, scene, npcid);
    else StartPathFindToNpcFly(here, scene, npcid);
}

void WorldMapPathManager::Process() {
    // An empty queue changes nothing, not even m_CurrentNode, so the final walk can still be saved
    // when a battle begins.
    if (m_Queue.empty()) return;
    ++m_StepCount;
    // A copy, since pop_front destroys the element. Queue, count and current step are all up to
    // date before the scene logic is called.
    const PathProcessNode step = m_Queue.front();
    m_Queue.pop_front();
    m_CurrentNode = step;
    SceneLogic& logic = SceneLogicManager::CurrentSceneLogic();
    switch (step.kind) {
        case PathProcessNode::Kind::ToTransferPoint: return logic.LocatorPathFinding(step.scene, step.goal);
        case PathProcessNode::Kind::ToNpc: return logic.NpcPathFinding(step.scene, step.goal);
        case PathProcessNode::Kind::Transfer:
            UIStack::Instance()->ExitStack(true);
            return SceneLogic::Transfer(step.scene, SceneLogic::kTransferDeparture, 90, step.goal, Vec3(0), 90);
    }
}

void WorldMapPathManager::StopPath() {
    AutoPathMove::ShowAutoPathMove(false);
    ClearPath();
}

void WorldMapPathManager::ClearPath() {
    // Counts even if nothing was queued, so that a waiting caller notices the cancellation. A new
    // way raises the count by two, here and in Process: from 5 to 7.
    ++m_StepCount;
    m_Queue.clear();
    // Otherwise SaveBeforePullIntoCombat could bring back a step of an abandoned way.
    m_CurrentNode.reset();
}

void WorldMapPathManager::SaveBeforePullIntoCombat() {
    // A second battle before the scene is back mustn't queue the step twice.
    if (const auto step = std::exchange(m_CurrentNode, std::nullopt)) m_Queue.push_front(*step);
}

bool WorldMapPathManager::GetCurrentNodeTargetNPC(std::string& scene, std::string& npc) const {
    // Looks at the waiting step, not at m_CurrentNode: once Process has started the walk to the
    // NPC, the answer is false.
    const bool isNext = !m_Queue.empty() && m_Queue.front().kind == PathProcessNode::Kind::ToNpc;
    scene = isNext ? m_Queue.front().scene : "";
    npc = isNext ? m_Queue.front().goal : "";
    return isNext;
}

}  // namespace game
