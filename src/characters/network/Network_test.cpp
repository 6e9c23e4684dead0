/*
 * Tests how updates, orders and ownership behave when another player controls an NPC. The fixture
 * starts with an NPC that is simulated here; GiveAway then joins a scripted session and makes the
 * other player its owner. Hear stands in for the network by storing updates directly, while the
 * target test replays recorded packets under different senders.
 */
#include "characters/network/LevelOwnerComponent.h"
#include "characters/network/NetworkLocomotionComponent.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "characters/testing/WorldTest.h"
#include "realtime/testing/SessionTest.h"

namespace game {
namespace {

using namespace testing;

class NetworkTest : public WorldTest {
protected:
    /// Joins a session that this client hosts, and gives the NPC to the other player.
    void GiveAway() {
        QZ::Lumox::NetworkFactory::Register<ScriptedNetwork>("scripted");
        session = std::make_unique<QZ::Lumox::Game>(QZ::Lumox::GameParams{.ConnId = 3, .Url = "scripted://x"});
        static_cast<ScriptedNetwork&>(session->Network()).SayRoster({3, 7});
        Replication::SetGame(*session);
        // Writing the ids makes player 7 the owner without a transfer, so the component has to be
        // notified by hand.
        for (auto* view : body.GetAll<ReplicationView>()) view->viewId = {7, 1};
        movement.OnTransferedOwnership();
    }
    void Hear(const Vec2& position, const Vec2& velocity, double second) {
        // The distance of -10 is DistanceUnlimited, so the velocity alone drives the
        // extrapolation.
        movement.SetTransformInterpolated(position, velocity, Quat(1, 0, 0, 0), -10, second);
    }

    // Members are initialised in the order of their declaration: the body needs the NPC, and the
    // movement needs the body.
    EnemyController& npc = SpawnNpc("M001-Variant", {-10, 0, -10});
    SceneObject& body = npc.GetSceneObject();
    NetworkLocomotionComponent& movement = *body.Get<NetworkLocomotionComponent>();
    std::unique_ptr<QZ::Lumox::Game> session;
};

TEST_F(NetworkTest, TheOwnerSendsADistanceOnlyCloseToItsDestination) {
    EXPECT_EQ(movement.CalculatePositionAndVelocityToSend().velocity, Vec2(0));
    npc.MoveToPosition({-10, 0, 0});
    user.Wait(1);
    const auto sent = movement.CalculatePositionAndVelocityToSend();
    EXPECT_LT(glm::distance(sent.velocity, Vec2(0, 3)), 0.2f);
    // After one second at about 3 m/s, most of the 10 m is left, far more than four update
    // intervals cover.
    EXPECT_EQ(sent.distToDestination, NetworkTransform::DistanceUnlimited);
    user.WaitUntil([&] { return movement.CalculatePositionAndVelocityToSend().distToDestination > 0; });
    EXPECT_GT(body.GetPosition().z, -1);
}

TEST_F(NetworkTest, AnotherPlayersCharacterFollowsUpdatesAndTakesNoOrders) {
    GiveAway();
    npc.MoveToPosition(Vec3(0));
    npc.SetBestTarget(&hero);
    // The NPC belongs to the other player now, so both orders above must have no effect.
    EXPECT_TRUE(npc.Character()->IsIdle());
    EXPECT_EQ(npc.BestTarget(), nullptr);

    for (int i = 0; i < 20; ++i) {
        // The sender's second is 59 for the first ten updates and 0 for the rest, which checks
        // that a new minute doesn't make them outdated. The last one is at x = -6.2.
        Hear({-10 + 0.2f * float(i), -10}, {2, 0}, (59 + i / 10) % 60);
        RunFrames(2, kFrame);
        EXPECT_EQ(movement.CalculateHostVelocity().y, 0);
    }
    EXPECT_NEAR(body.GetPosition().x, -6, 0.4f);
    EXPECT_NEAR(body.GetAngles().y, 90, 45);
    // A standing update has to stop the extrapolation and bring the character to exactly this
    // point.
    Hear({-6, -10}, Vec2(0), 1);
    user.Wait(2);
    EXPECT_LT(GameUtils::GetDistXZ(body.GetPosition(), {-6, 0, -10}), 0.02f);

    const NetworkTransform* newest = movement.GetMostRecentUpdate();
    // Second 59 is two seconds before the newest one, 1, so the update is dropped. The next two
    // fail because of values that aren't finite, and the newest entry stays the same object.
    Hear(Vec2(0), Vec2(0), 59);
    Hear(Vec2(NAN), Vec2(0), 2);
    Hear(Vec2(0), Vec2(INFINITY), 2);
    EXPECT_EQ(movement.GetMostRecentUpdate(), newest);

    // A rotation of length 5 has to be stored with length 1.
    movement.SetTransformInterpolated({-6, -10}, Vec2(0), Quat(0, 0, 5, 0), 0, 2);
    EXPECT_NEAR(glm::length(movement.GetMostRecentUpdate()->rotation), 1, 0.01f);
}

TEST_F(NetworkTest, OnlyItsOwnerAndTheHostChooseAnEnemysTarget) {
    GiveAway();
    auto& network = static_cast<ScriptedNetwork&>(session->Network());
    // Player 9 is neither the owner, 7, nor the host, 3.
    network.SayRoster({3, 7, 9});
    const auto giveIds = [](const SceneObject& object, uint32_t owner) {
        Replication::Push(owner, 1, 100, false);
        for (auto* view : object.GetAll<ReplicationView>()) view->AllocateId();
        Replication::Pop();
    };
    giveIds(body, 7);
    giveIds(hero, 3);
    Replication::Flush();
    // Discards what the setup has sent, so that the packets taken below hold just the call.
    network.TakeSent();
    ReplicationView::Observing(npc)->RPC("SetBestTargetRPC", RPCMode::Others, Replication::GetViewId(&hero));
    Replication::Flush();
    const std::vector<std::string> packets = network.TakeBytes();
    const auto receive = [&](uint32_t sender) {
        for (const std::string& packet : packets) Replication::Receive(sender, QZ::Buffer(packet, false));
    };

    // The same bytes are ignored from player 9 and obeyed from the owner; the sender makes the
    // difference.
    receive(9);
    EXPECT_EQ(npc.BestTarget(), nullptr);
    receive(7);
    EXPECT_EQ(npc.BestTarget(), &hero);
}

TEST_F(NetworkTest, AnEnemyGoesToWhoeverFightsIt) {
    // Two metres from the NPC, and nearer than the hero.
    PlayerController& other = SpawnOtherPlayer(17, {-8, 0, -10});
    const auto& ownership = *body.Get<NetworkOwnershipComponent>();
    EXPECT_NE(hero.Get<LevelOwnerComponent>(), nullptr);
    EXPECT_EQ(LevelOwnerComponent::CalculateBestOwner(npc, ownership), &other) << "the nearest, without an owner";
    // The enemy's own target outweighs the distance, and below, a player who attacks the enemy
    // outweighs its target.
    npc.SetAttackTarget(&hero);
    EXPECT_EQ(LevelOwnerComponent::CalculateBestOwner(npc, ownership), &player);
    other.TargetingComponent()->SetAttackTarget(&body);
    EXPECT_EQ(LevelOwnerComponent::CalculateBestOwner(npc, ownership), &other);
}

}  // namespace
}  // namespace game
