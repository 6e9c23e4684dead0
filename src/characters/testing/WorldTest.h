/*
 * Builds a small playable world for tests: a replicated player, a walled level, touch input and a
 * following camera. The member initializers create the world and look up the player's components,
 * then the constructor wires the camera and records queued moves in moveSamples. Tests spawn
 * others and click on world points, with frames run in between to let the effects happen.
 */
#pragma once

#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/control/CharacterComponent.h"
#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/data/Catalogs.h"
#include "characters/input/SelectionLogic.h"
#include "characters/input/TouchController.h"
#include "characters/navigation/testing/TestLevel.h"
#include "engine/stage/cameras/Camera.h"
#include "realtime/Replication.h"
#include "shell/events/CharacterEvents.h"
#include "shell/hooks/SceneHooks.h"
#include "shell/util/geometry/GeometryUtils.h"
#include "ui/testing/ScreenTest.h"

namespace game {

/// The local player at the origin of a square with a wall from (4, -3) to (4, 3), and a camera that follows.
class WorldTest : public ScreenTest {
protected:
    static constexpr float kFrame = 0.05f;

    WorldTest() {
        hero.Add<SelectionLogic>();
        player.SetInstantiatedParents();
        player.SkinnedRigPrefab()->SetActive(true);
        eye.SetTag("MainCamera");
        eye.Add<Camera>();
        eye.Add<PlayerCameraComponent>().SetTargetNormal(&hero);
        // Replaces the hook that would pass moves on, so a test can inspect them without a server.
        GetSceneHooks().queueMove = [this](const Vec3& position) { moveSamples.push_back(position); };
        RunFrames(3, kFrame);
    }

    static SceneObject& Spawn(const char* prefab, const Vec3& position) {
        return *Replication::Instantiate(LoadAsset<SceneObject>(prefab), position, Quat(1, 0, 0, 0));
    }
    /// "M001-Variant" is a monster, "N001-Variant" an NPC to talk to.
    static EnemyController& SpawnNpc(const std::string& model, const Vec3& position) {
        // One prefab serves all models; OnSpawn gives it the model from the catalog. The event
        // then announces the end of the spawn, before two frames let the character start.
        auto& npc = *Spawn("EnemyCharacter", position).Get<EnemyController>();
        npc.OnSpawn(CharacterCatalog::Instance().GetModel(model));
        EventManager::Raise(SpawnEndedEvent{.instigator = &npc.GetSceneObject()});
        RunFrames(2, kFrame);
        return npc;
    }
    static PlayerController& SpawnOtherPlayer(int64_t userid, const Vec3& position) {
        auto& other = *Spawn("OtherPlayer", position).Get<PlayerController>();
        other.CreateOtherPlayer("CombineMiner-Variant", userid);
        other.SetPlayerUid(userid);
        RunFrames(2, kFrame);
        return other;
    }

    static Vec2 OnScreen(const Vec3& point) { return Vec2(Camera::GetMain()->WorldToScreen(point)); }
    /// Holds the mouse button on a point of the world for some frames.
    static void Click(const Vec3& point, int frames = 1) {
        // The point has to be in the main camera's view. After the release another frame runs,
        // since the input is handled only within a frame.
        GetInput().PressMouse(OnScreen(point));
        RunFrames(frames, kFrame);
        GetInput().Release(Input::kMouse);
        RunFrame(kFrame);
    }
    // Height is ignored, so a point above the hero counts as near.
    float DistanceTo(const Vec3& point) const { return GameUtils::GetDistXZ(hero.GetPosition(), point); }

    // Members are initialized in this order, and the references below are looked up on the hero,
    // so it has to stay first.
    SceneObject& hero = MakeWorld();
    PlayerController& player = *hero.Get<PlayerController>();
    CharacterComponent& character = *player.Character();
    CharacterTargetingComponent& targeting = *player.TargetingComponent();
    SceneObject& eye = SceneObject::Create("Main Camera");
    /// The moves that would have been sent to the server.
    std::vector<Vec3> moveSamples;

private:
    static SceneObject& MakeWorld() {
        // Has to come before Spawn, which instantiates through Replication.
        InitializeReplication();
        // Centered at x = 4 and 6 long in z, which gives the wall from -3 to 3.
        AddBlock("Obstacle", {4, 1, 0}, {1, 2, 6});
        AddTestLevel(60);
        SceneObject::Create("Touches").Add<TouchController>();
        return Spawn("Player", Vec3(0));
    }
};

}  // namespace game
