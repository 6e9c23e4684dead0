#pragma once

#include "engine/base/Ref.h"
#include "scenes/npcs/GroupCellManager.h"
#include "scenes/npcs/Placements.h"

#include <deque>

namespace game {

class SceneLogic;

/// One NPC that the scene should have, whether or not its model is there.
struct NpcDelegate {
    NpcDelegate(std::string locator, const Vec3& pos, const Quat& quater, std::string sceneid, std::string modelname,
                std::string role, bool isfighting);
    NpcDelegate(const DungeonPlacement& placement, std::string sceneid);

    std::string locator;
    /// Only used for ghosts; all others stand at their locators.
    Vec3 pos;
    Quat quater;
    /// The scene's type followed by its id: "mainlands12".
    std::string sceneid;
    std::string modelname;
    std::string role;
    bool isfighting;
    std::optional<GroupCellKey> key;
    bool created = false;
    bool preloaded = false;
};

/// Knows the NPCs of the scene, and spawns those near the local player: one a frame, and only while nothing is loading.
class NpcManager : public Tracked {
public:
    NpcManager();
    static NpcManager& Instance();
    /// Called every frame of the running game.
    static void Process();
    static void Dispose();
    /// Both switch the spawning of NPCs and miners, and the other players.
    static void BeginShowFigures();
    static void StopShowFigures();

    void BeginShowNpc();
    void StopShowNpc();
    void StopShowNpcForGoToCombat();
    /// Forgets all NPCs; their models stay.
    void Clear();
    /// Forgets the NPCs whose models are destroyed with their level. Those that the server has announced for the next
    /// scene stay.
    void ForgetSpawned();

    /// Registers an NPC whose model exists already.
    void RegisterNpc(const std::string& id, NpcDelegate npc);
    bool IsNpcManaged(const std::string& id) const { return m_ManagedNpcs.contains(id); }
    /// Queues it for spawning, unless its locator is registered.
    void NpcCommIn(NpcDelegate npc);
    /// The same from an entry of the server's list. Ignores function NPCs, which the scene logic spawns.
    void NpcCommIn(const std::string& locator, const Value& data, const std::string& scenename,
                   const std::string& scenetype);
    /// Removes an NPC, and also its model if a logic is given.
    void NpcLeave(const std::string& locator, SceneLogic* currentlogic);
    void ShowForGroupCell(const std::string& locator, bool state);

    // The pushes "newNpc", "leaveNpc" and "updateNpc"
    void ProcessNpcCommInSync(const Value& payload);
    void ProcessNpcLeaveSync(const Value& payload);
    void ProcessNpcUpdateSync(const Value& payload);
    /// Adds and removes NPCs so that they match a scene's whole table. The monsters of the player's tasks stay, since
    /// the server doesn't know them.
    void MergeNpc(const std::string& scenetype, const Value& scenedata);

private:
    void Update();
    void FreshQueue();
    void Advance(NpcDelegate& npc);
    void Spawn(NpcDelegate& npc, const Vec3& position, const Quat& rotation);
    NpcDelegate* Find(const std::string& locator);

    std::map<std::string, NpcDelegate> m_ManagedNpcs;
    /// The locators that wait for their next step. May contain duplicates.
    std::deque<std::string> m_NpcQueue;
    GroupCellManager m_GroupCellManager;
    std::string m_CurrentSceneID;
    /// Null while NPCs aren't shown. Their records change all the same.
    Ref<SceneLogic> m_CurrentSceneLogic;
};

}  // namespace game
