#pragma once

#include <deque>
#include <optional>
#include <string>

namespace game {

/// Leads the player to an NPC in any land: one step each time that a scene is ready.
class WorldMapPathManager {
public:
    static WorldMapPathManager& Instance();

    /// Walks from `scene`, the current one, over the transfer points.
    void StartPathFindToNpc(const std::string& scene, const std::string& target_scene, const std::string& npcid);
    /// Transfers straight to the NPC's land, and walks from there.
    void StartPathFindToNpcFly(const std::string& scene, const std::string& target_scene, const std::string& npcid);
    /// Leads the player there from the current scene, in the faster way if possible.
    void TravelToNpc(const std::string& scene, const std::string& npcid);
    /// Runs the next step, if there is one.
    void Process();
    /// ClearPath, and hides the indicator.
    void StopPath();
    void ClearPath();
    /// Keeps the current step, so that it is repeated after the battle.
    void SaveBeforePullIntoCombat();
    /// Changes with each step and each new way, so that whoever waits to call Process() sees whether it is too late.
    int GetStepCount() const { return m_StepCount; }
    /// False, with empty texts, unless the next step is the walk to the NPC.
    bool GetCurrentNodeTargetNPC(std::string& scene, std::string& npc) const;

private:
    struct PathProcessNode {
        enum class Kind { ToTransferPoint, Transfer, ToNpc };
        Kind kind;
        /// The scene in which the step begins.
        std::string scene;
        /// The locator to walk to, or the land to transfer to.
        std::string goal;
    };

    std::deque<PathProcessNode> m_Queue;
    std::optional<PathProcessNode> m_CurrentNode;
    int m_StepCount = 0;
};

}  // namespace game
