#pragma once

#include "characters/props/MeshClick.h"
#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "gamedata/BattleType.h"
#include "ui/framework/stack/IBackKeyHandler.h"

#include <string>

namespace game {

class EnemyController;
struct InteractOverEvent;
struct OnImmediatelyInteractEvent;
struct OnInteractEvent;

/// Decides what happens when the local player has reached an NPC or taps another player.
class NpcIntactUI : public Component, public IBackKeyHandler {
    DESCRIBE(NpcIntactUI, Component)
public:
    void OnIntactFunc(const OnInteractEvent& evt);
    void OnIntactOverFunc(const InteractOverEvent&);
    /// Offers to attack a player with a red name.
    void OnImmediatelyIntactFunc(const OnImmediatelyInteractEvent& evt);

    /// Closes the functions of an NPC that the HUD shows. False if there are none.
    static bool StopTalking();
    /// Does nothing unless the view of that kind of battle is active.
    static void AttackNpc(EnemyController* ec, eBattleType battletype);
    /// Walks on from a point of the fixed round through the mine.
    Task GotoNextPoint(std::string pointName);
    // For dialogues and guides
    void SetCameraNpcDialogueCameraView(SceneObject* target);
    void ResetPlayerCameraState();

    /// True if the player has at least this level.
    static bool IsLevelOk(int32_t level);
    static bool IsWorldBossNeedRevive();
    static bool GetIsTargetInFightState(int64_t uid);
    static bool GetIsTargetInDartState(int64_t uid);
    static bool GetIsRedName(int64_t uid);

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;
    bool OnBackKey() override { return StopTalking(); }

private:
    void TalkTo(const std::string& npc);
    void PostAudioMessage(const SceneObject& npc);
    void PopFuncitonIntactMenu(SceneObject& npc);

    /// The character whose greeting is playing.
    std::string mCurrentCharacterAudioName;
};

/// Raises OnNpcClick.
class NPCMeshClick : public MeshClick {
    DESCRIBE(NPCMeshClick, MeshClick)
public:
    void OnMeshClick(SceneObject& go) override;
};

}  // namespace game
