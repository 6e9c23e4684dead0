/*
 * Plays short scenes with a simulated user and checks what the local player does with clicks, keys
 * and the joystick. The input runs through the gesture events into PlayerController, and the tests
 * read the result from the targets, the character state, the outline and the reported walk targets
 * in moveSamples. Some tests skip the gestures and set targets directly, to pin down rules that a
 * click couldn't isolate. Others cover the registry of PlayerManager, including players who leave
 * and a change of scene. Steps within a test build on each other, so their order matters.
 */
#include "characters/control/CombatController.h"
#include "characters/control/ControlEvents.h"
#include "characters/control/PlayerManager.h"
#include "characters/input/JoystickController.h"
#include "characters/interaction/InteractableComponent.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/looks/AvatarComponent.h"
#include "characters/moves/MoveController.h"
#include "characters/stats/StatsComponent.h"
#include "characters/testing/WorldTest.h"
#include "engine/base/Describe.h"
#include "shell/boot/Outline.h"

namespace game {
namespace {

using namespace testing;
using engine::Ref;

class PlayerTest : public WorldTest {
protected:
    // The marker is recognised by the name of its clone in the scene, so renaming its prefab
    // breaks the tests that ask for it.
    static bool IsMarkerShown() { return SceneObject::FindInScene("Reticle_TargetLocation(Clone)") != nullptr; }
    CombatantMoveState Animation() const { return player.SkinnedRigPrefab()->Get<MoveController>()->CurrentState(); }
    /// How far the hero has come along a direction of the camera.
    float Along(const Vec3& direction) const {
        // Measured from the world origin, so it equals the distance walked only for a hero who
        // started there.
        return glm::dot(hero.GetPosition(), Normalize(GameUtils::SubXZ(direction, Vec3(0))));
    }
};

// Gives the object above the joystick the IMainMenuHud interface and adds no behaviour.
class TestHud : public Component, public IMainMenuHud {
    DESCRIBE(TestHud, Component)
public:
};
DESCRIBE_MEMBERS(TestHud)

TEST_F(PlayerTest, WalksAroundTheWallToAClickAndTheCameraFollows) {
    // The straight line from the origin to here crosses x = 4 at z = 4/7, about 0.57, which is
    // inside the wall, so the hero has to go around.
    const Vec3 goal(7, 0, 1);
    // The hero starts at the origin, so the camera's position is also its offset from him.
    const Vec3 cameraOffset = eye.GetPosition();
    Click(goal);
    EXPECT_TRUE(character.IsMoving());
    EXPECT_EQ(Animation(), CombatantMoveState::kLocomotion);
    EXPECT_TRUE(IsMarkerShown());
    ASSERT_THAT(moveSamples, SizeIs(1));
    EXPECT_LT(glm::distance(moveSamples[0], goal), 0.1f);

    user.WaitUntil([&] {
        const Vec3 position = hero.GetPosition();
        // Checked on each poll, not just at the end, so a path that cuts through the wall is
        // noticed on the way.
        EXPECT_FALSE(std::abs(position.x - 4) < 0.5f && std::abs(position.z) < 3) << "in the wall";
        return character.IsIdle();
    });
    // Leaves the camera time to settle behind the hero before its offset is compared.
    user.Wait(1);
    EXPECT_LT(DistanceTo(goal), 0.6f);
    EXPECT_LT(glm::distance(eye.GetPosition() - hero.GetPosition(), cameraOffset), 0.3f);
    EXPECT_EQ(Animation(), CombatantMoveState::kIdle);
    EXPECT_FALSE(IsMarkerShown());
    EXPECT_THAT(moveSamples, SizeIs(1)) << "arriving isn't reported";
}

TEST_F(PlayerTest, KeysWalkAsTheCameraSeesItUnlessNavigationIsOff) {
    GetInput().PressKey(Key::A);
    user.Wait(1.5f);
    // More than 7 units in 1.5 seconds asks for a pace above about 4.7 units per second.
    EXPECT_GT(Along(-eye.GetRight()), 7);
    EXPECT_NEAR(Along(eye.GetForward()), 0, 0.5f);
    EXPECT_FALSE(IsMarkerShown());

    // The key is never released, so from here on neither it nor the click below may move the hero.
    PlayerController::LocalPlayerDisableNavigation();
    // Lets the hero come to rest before his position is taken as the reference.
    user.Wait(0.5f);
    const Vec3 held = hero.GetPosition();
    Click(held + Vec3(0, 0, 5));
    user.Wait(1);
    EXPECT_LT(DistanceTo(held), 0.05f);
}

TEST_F(PlayerTest, TheJoystickSteersAloneAndItsAreaLetsTapsThrough) {
    auto& hud = SceneObject::Create("Hud", ui.GetSceneObject().FindPath("HUD_Static"));
    hud.Add<TestHud>();
    SceneObject& area = Clone(*LoadAsset<SceneObject>("Joystick"), &hud);
    area.SetName("Joystick");
    area.SetLocalPosition({0, -350, 0});
    const auto& joystick = *area.Get<JoystickController>();

    // The finger stays below the hero, where a plain drag would lead towards the camera.
    user.Press("Joystick");
    user.MoveBy({0, 30});
    // The finger has moved 30 + 120 = 150 upwards, yet the knob is expected at 70: it stops at its
    // limit while the finger goes on.
    user.MoveBy({0, 120});
    user.Wait(1.5f);
    EXPECT_NEAR(joystick.MoveNavObject->GetLocalPosition().y, 70, 0.5f);
    EXPECT_GT(Along(eye.GetForward()), 7);
    user.Release();
    EXPECT_EQ(joystick.BGSprites.at(0)->GetAlpha(), 0);
    // The last target lies up to 2.5 ahead, so the hero still walks a little after the release.
    user.WaitUntil([&] { return character.IsIdle(); }, 2);

    user.Click("Joystick");
    // The joystick never asks for a marker, so one can only come from the click that passed
    // through its area to the ground.
    EXPECT_TRUE(IsMarkerShown());
}

TEST_F(PlayerTest, ATapOnAMonsterChasesItUntilATapOnTheGround) {
    SceneObject& monster = SpawnNpc("M001-Variant", {-3, 0, 7}).GetSceneObject();
    // Aims above the feet, so that the click meets the body and not the ground.
    Click(monster.GetPosition() + worldUp);
    EXPECT_EQ(targeting.AttackTarget(), &monster);
    EXPECT_EQ(character.State(), eCampaignCharacterState::ChaseTarget);
    // The monster stands about 7.6 units away, the root of 9 + 49, so the outline must have its
    // far colour right after the tap.
    EXPECT_EQ(GetOutlineColor(), eOutlineColor::EnemyOutOfRange);
    EXPECT_EQ(monster.Get<CombatController>()->EnemiesAttackingMe(), 1);

    user.WaitUntil([&] { return character.IsIdle(); });
    // The outline follows the range only in SlowUpdate, which may run a little after the hero has
    // stopped.
    user.Wait(0.5f);
    EXPECT_TRUE(player.IsTargetInCombatRange(monster));
    EXPECT_EQ(GetOutlineColor(), eOutlineColor::EnemyInRange);

    Click(hero.GetPosition() + Vec3(0, 0, -4));
    EXPECT_EQ(targeting.AttackTarget(), nullptr);
    EXPECT_EQ(monster.Get<CombatController>()->EnemiesAttackingMe(), 0);
}

// OnAttackTargetDeath doesn't look at who died, so this holds only if the subscription moves along
// with the target.
TEST_F(PlayerTest, OnlyTheDeathOfTheCurrentTargetEndsTheAttack) {
    SceneObject& former = SpawnNpc("M001-Variant", {-3, 0, 7}).GetSceneObject();
    SceneObject& current = SpawnNpc("M001-Variant", {-6, 0, 7}).GetSceneObject();
    targeting.SetAttackTarget(&former);
    targeting.SetAttackTarget(&current);
    former.Get<StatsComponent>()->ForceKill();
    EXPECT_EQ(targeting.AttackTarget(), &current);

    current.Get<StatsComponent>()->ForceKill();
    EXPECT_EQ(targeting.AttackTarget(), nullptr);
    EXPECT_EQ(current.Get<CombatController>()->EnemiesAttackingMe(), 0);
    // The character leaves the chase when its state is next updated, so one frame has to pass.
    RunFrame(kFrame);
    EXPECT_TRUE(character.IsIdle());
}

TEST_F(PlayerTest, AnNpcIsUsedByWalkingToItOrByATapFromNearby) {
    SceneObject& npc = SpawnNpc("N001-Variant", {-3, 0, 7}).GetSceneObject();
    std::vector<SceneObject*> users;
    npc.Get<InteractableComponent>()->onInteract.Add([&](SceneObject* who) { users.push_back(who); });
    Click(npc.GetPosition() + worldUp);
    EXPECT_THAT(users, IsEmpty()) << "too far";

    // For an interactable object this sets an attack target, and reaching it counts as use without
    // another tap.
    PlayerController::LocalPlayerWalkTo(&npc);
    user.WaitUntil([&] { return character.IsIdle(); });
    EXPECT_THAT(users, ElementsAre(&hero));
    // Once used, the figure is let go, or the hero would stay bound to it.
    EXPECT_EQ(targeting.AttackTarget(), nullptr);

    user.Wait(1);
    Click(npc.GetPosition() + worldUp * 2.f);
    EXPECT_THAT(users, SizeIs(2));
}

TEST_F(PlayerTest, AChestIsOpenedByATapFromNearby) {
    // A plain block has no CharacterComponent, so a tap on it takes the branch of SelectTarget for
    // chests and switches.
    SceneObject& chest = AddBlock("Interactable", {-8, 0.5f, 2}, {1, 1, 1});
    int uses = 0;
    chest.Add<InteractableComponent>().onInteract.Add([&](SceneObject*) { ++uses; });
    Click(chest.GetPosition());
    EXPECT_EQ(uses, 0) << "too far";
    // The first tap only walked. The second is made from nearby, where TryInteract no longer
    // refuses.
    user.WaitUntil([&] { return DistanceTo(chest.GetPosition()) < 2; });
    user.Wait(1);
    Click(chest.GetPosition());
    EXPECT_EQ(uses, 1);
}

TEST_F(PlayerTest, WalkTargetsNearTheCurrentOneOnlyMoveTheMarker) {
    int requests = 0;
    targeting.OnMovementTargetChangeRequest.Add([&](auto&) { ++requests; });
    // The second target is 1.4 from the first and isn't reported. The third is, being 1.6 from the
    // first though only 0.2 from the second, so the distance counts from the last reported target
    // and not from the last requested one.
    for (float z : {10.f, 11.4f, 11.6f}) targeting.SetMovementTarget(Vec3(0, 0, z));
    EXPECT_THAT(moveSamples, ElementsAre(Vec3(0, 0, 10), Vec3(0, 0, 11.6f)));
    EXPECT_EQ(requests, 3);

    targeting.SetMovementTarget(std::nullopt);
    EXPECT_TRUE(character.IsIdle());
    // Clearing the target reports the hero's own position, which tells the receivers where he
    // stopped.
    EXPECT_EQ(moveSamples.back(), hero.GetPosition());
}

TEST_F(PlayerTest, FacingTheOwnPlaceTurnsNowhere) {
    character.FaceToward(hero.GetPosition() + Vec3(5, 0, 0), true);
    // Neither height gives a horizontal direction to face, so the angle of 90 from the first turn
    // must remain.
    for (float height : {0.f, 2.f}) {
        character.FaceToward(hero.GetPosition() + worldUp * height, true);
        EXPECT_NEAR(hero.GetAngles().y, 90, 0.1f);
    }
}

TEST_F(PlayerTest, OtherPlayersAreRegisteredTappedAndHandTheirBodyOn) {
    PlayerController& other = SpawnOtherPlayer(17, {-2, 0, 4});
    EXPECT_EQ(PlayerManager::LocalPlayerController(), &player);
    EXPECT_EQ(PlayerManager::GetPlayerController(int64_t{17}), &other);
    // A miner with the same id is no player.
    other.UserId = 5;
    EXPECT_FALSE(PlayerManager::GetPlayerController(int64_t{17}));
    other.UserId = 0;

    Ref<SceneObject> tapped;
    EventManager::AddListener<OnImmediatelyInteractEvent>([&](auto& event) { tapped = event.interactable; });
    Click({-2, 1, 4});
    EXPECT_EQ(tapped, &other.GetSceneObject());

    const Ref<SceneObject> body = other.SkinnedRigPrefab();
    auto& avatar = *body->Get<AvatarComponent>();
    // Dresses the body differently, so that the check below can tell whether the next owner gets
    // the standard hat back.
    avatar.LoadEquipment("Hat", "P001_Model_Hat");
    other.Destroy();
    PlayerController& next = SpawnOtherPlayer(18, {-5, 0, 0});
    // The same body object is handed on, so whatever the former owner changed on it has to be
    // undone.
    EXPECT_EQ(body, next.SkinnedRigPrefab());
    EXPECT_TRUE(body->IsActiveInTree());
    EXPECT_EQ(avatar.GetPartition("Hat")->AssetName, "CombineMiner_Model_Hat");
    EXPECT_LT(glm::distance(body->GetPosition(), Vec3(-5, 0, 0)), 0.2f);
    EXPECT_THAT(PlayerManager::sPlayerControllers(), ElementsAre(&player, &next));

    // An unknown model name must end in a logged error and not in a crash.
    Spawn("OtherPlayer", Vec3(0)).Get<PlayerController>()->CreateOtherPlayer("Nobody", 19);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no character model Nobody")));
}

TEST_F(PlayerTest, TheNextScenesPlayerTakesOverWithinTheSameFrame) {
    PlayerManager::DestroyPlayerControllers();
    PlayerManager::UnregsiterLocalPlayer();
    // The old player object still exists at this point, as destruction is completed only at the
    // end of the frame.
    SceneObject& next = Spawn("Player", {-5, 0, 0});
    next.Add<SelectionLogic>();
    // The new body stays hidden at first; the frames run below let the takeover finish.
    EXPECT_FALSE(next.Get<PlayerController>()->SkinnedRigPrefab()->IsActive());
    RunFrames(3, kFrame);
    EXPECT_EQ(PlayerManager::LocalPlayerGameObject(), &next);
    Click({0, 0, 3});
    EXPECT_TRUE(next.Get<CharacterComponent>()->IsMoving());
}

}  // namespace
}  // namespace game
