/*
 * Plays two clients against each other in separate processes, so that what one sees has really
 * crossed the session's transport. TwoClients starts its own program again as a guest, which joins
 * the same session and spawns a Puppet; the test then steers the guest by remote calls and runs
 * frames until the effects come back. Both processes build the same fixture and register the same
 * prefab, so a spawn call from one can be resolved by the other. Both tests kill the guest to see
 * what becomes of the objects it owned.
 */
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "engine/testing/Environment.h"
#include "practice/GameServer.h"
#include "practice/realtime/Sessions.h"
#include "realtime/GameListenerCorvane.h"
#include "realtime/session/GameManager.h"
#include "realtime/testing/SessionTest.h"
#include "realtime/transport/NetworkENet.h"

#include <spawn.h>
#include <sys/wait.h>

namespace game {
namespace {

using practice::Sessions;
using QZ::Lumox::Channel;
using QZ::Lumox::GameManager;
using testing::ElementsAre;
using testing::StartsWith;

constexpr auto kMasterVariable = "REALTIME_MASTER";

/// Does on its owner's client what the other player asks of it.
class Puppet : public Component {
    DESCRIBE(Puppet, Component)
public:
    static constexpr std::string_view kPeerMethods = "WalkRPC, TellRPC, ClaimRPC, BabbleRPC";

    // With Host, Manager::OnPlayerLeft hands an orphaned view to the host rather than destroying
    // its object. The object's view and the one that observes this component both need it, as the
    // first test checks both after the guest's death.
    void OnCreated() override {
        for (auto* view : {&Place(), &ReplicationView::Observe(*this)})
            view->migrationSynchronization = QZ::Replication::NetworkMigrationSynchronization::Host;
    }
    ReplicationView& Place() const { return *GetSceneObject().Get<ReplicationView>(); }

    void WalkRPC(Vec3 goal) { GetSceneObject().SetPosition(goal); }
    void TellRPC(Vec3 position) { seenByOthersAt = position; }
    // Whoever runs this becomes the owner, since the transfer names the local player. Sent with
    // CallOthers, it gives the object away.
    void ClaimRPC() { Replication::TransferOwnership(Place().viewId); }
    void BabbleRPC() {
        QZ::Lumox::Game& session = *GameManager::Instance().Game();
        session.Broadcast(Channel::Manager_Reliable, QZ::Buffer("kick", true));
        // The first byte is 255, and Command knows only the kinds 0 to 2, so decoding it throws.
        session.Broadcast(Channel::Game_Reliable, QZ::Buffer("\xFFrubbish", true));
    }
    void OnFrame() override {
        const Vec3 position = GetSceneObject().GetPosition();
        // The owner doesn't report, only the other side. The exchange runs only when the view
        // isn't mine, so a new position is told once: the host's (4, 5, 6) comes back to it as
        // seenByOthersAt.
        if (!Place().isMine() && position != std::exchange(lastPosition, position))
            CallOthers(*this, "TellRPC", position);
    }

    Vec3 seenByOthersAt{0};

private:
    Vec3 lastPosition{0};
};
DESCRIBE_MEMBERS(Puppet, WalkRPC, TellRPC, ClaimRPC, BabbleRPC)

class SessionClient : public SceneTest {
protected:
    SessionClient() {
        auto& place = prefab.Add<ReplicationView>();
        place.observed = &prefab;
        place.stateSynchronization = QZ::NetworkStateSynchronization::Unreliable;
        prefab.Add<Puppet>();
        Replication::RegisterPrefab(&prefab);
    }

    void JoinSession() {
        GameManager& manager = GameManager::Instance();
        // The search needs the master list, so it waits for the refresh. The first client creates
        // the session and the second finds it; three seats leave one for Intrude.
        manager.RefreshMasterServerList([&] { manager.FindOrCreateGame({.MaxPlayers = 3}); });
        RunFramesUntil(Replication::IsConnected);
    }
    Puppet& Spawn() { return *Replication::Instantiate(&prefab, Vec3(0), Quat(1, 0, 0, 0))->Get<Puppet>(); }

    practice::GameServer server{{"GameManager"}};
    SceneObject& prefab = SceneObject::CreateTemplate("Puppet");
};

/// The second player, whom TwoClients runs as a process of its own.
TEST_F(SessionClient, DISABLED_PlaysAsGuest) {
    const Value masters = QZ::JSON::Parse(std::getenv(kMasterVariable));
    // The guest's own server passes on the parent's master record, so the search ends in the
    // parent's sessions.
    server.Answer("/master/list", [masters](const practice::ApiRequest&) { return masters; });
    const pid_t parent = getppid();
    JoinSession();
    Spawn();
    // A process whose parent has died gets another parent, so the guest doesn't outlive a crashed
    // test.
    while (Replication::IsConnected() && getppid() == parent) {
        RunFrame(0.002f);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

class TwoClients : public SessionClient, public testing::WithParamInterface<Sessions::Transport> {
protected:
    ~TwoClients() override { KillGuest(); }

    void StartGuest() {
        const std::string program = std::filesystem::read_symlink("/proc/self/exe");
        const Environment master(kMasterVariable, QZ::JSON::Stringify(List{sessions.GetMasterRecord()})->c_str());
        // The filter matches only the disabled test above, as the names of the parameterized tests
        // start with Transports/TwoClients.
        const char* arguments[] = {program.c_str(), "--gtest_also_run_disabled_tests", "--gtest_brief=1",
                                   "--gtest_filter=SessionClient.*", nullptr};
        ASSERT_EQ(posix_spawn(&guest, program.c_str(), nullptr, nullptr, const_cast<char**>(arguments), environ), 0);
    }
    // SIGKILL leaves the guest no time to say goodbye, so the session must notice the loss itself.
    // Waiting reaps the process, and guest becomes 0, so the destructor may call this again.
    void KillGuest() {
        if (guest == 0) return;
        kill(guest, SIGKILL);
        waitpid(std::exchange(guest, 0), nullptr, 0);
    }

    /// A third client, with a seat but without the key, says hello.
    void Intrude() {
        const Table seat = sessions.Join(GameManager::Instance().Game()->Id(), {});
        const auto params = QZ::Lumox::GameParams::FromResult(seat);
        QZ::Lumox::NetworkENet intruder;
        intruder.OnConnect = [&] { intruder.SendTo(0, {Channel::Manager_Reliable, "hello0123456789abcdef"}); };
        intruder.Connect(params.Url.substr(0, params.Url.find("&signed")), params.ConnId);
        RunFramesUntil([&] {
            intruder.Update();
            return sessions.CountForged() == 1;
        });
    }

    Sessions sessions{server};
    pid_t guest = 0;
};

TEST_P(TwoClients, PlayTogetherAndTheHostOutlastsTheGuest) {
    sessions.transport = GetParam();
    JoinSession();
    StartGuest();
    // Waiting before the own Spawn means that the only puppet found is the guest's.
    RunFramesUntil([] { return World::Get().GetAll<Puppet>().size() == 1; });
    Puppet& theirs = *World::Get().GetAll<Puppet>().at(0);
    Puppet& mine = Spawn();
    EXPECT_FALSE(theirs.Place().isMine());

    // Each sees the other's object move.
    CallOthers(theirs, "WalkRPC", Vec3(1, 2, 3));
    mine.WalkRPC({4, 5, 6});
    RunFramesUntil([&] { return theirs.GetSceneObject().GetPosition() == Vec3(1, 2, 3); });
    RunFramesUntil([&] { return mine.seenByOthersAt == Vec3(4, 5, 6); });

    CallOthers(theirs, "BabbleRPC");
    std::vector<std::string> errors;
    RunFramesUntil([&] {
        errors = TakeErrors();
        return !errors.empty();
    });
    EXPECT_THAT(errors, ElementsAre(StartsWith("Invalid packet: ")));
    // Intrude speaks ENet, so it fits the Udp sessions only.
    if (GetParam() == Sessions::Transport::Udp) Intrude();
    EXPECT_EQ(Replication::Players().size(), 2u);

    // The objects change hands, and their state then flows the other way.
    theirs.ClaimRPC();
    CallOthers(mine, "ClaimRPC");
    RunFramesUntil([&] { return !mine.Place().isMine(); });
    CallOthers(mine, "WalkRPC", Vec3(7, 8, 9));
    theirs.WalkRPC({3, 2, 1});
    RunFramesUntil([&] { return mine.GetSceneObject().GetPosition() == Vec3(7, 8, 9); });
    RunFramesUntil([&] { return theirs.seenByOthersAt == Vec3(3, 2, 1); });

    KillGuest();
    RunFramesUntil([] { return Replication::Players().size() == 1; });
    EXPECT_TRUE(mine.Place().isMine());
    EXPECT_TRUE(ReplicationView::Observing(theirs)->isMine());

    GameManager::Instance().Game()->Start();
    RunFramesUntil([] { return GameManager::Instance().Game()->Started(); });
}

TEST_P(TwoClients, TheGuestTakesOverFromAHostThatIsKilled) {
    sessions.transport = GetParam();
    JoinSession();
    StartGuest();
    RunFramesUntil([] { return Replication::Players().size() == 2; });
    // A player who joins again is the last in the roster.
    GameManager::Instance().LeaveGame();
    // JoinSession waits for IsConnected, which would be true at once while the old session still
    // lasts.
    RunFramesUntil([] { return !Replication::IsConnected(); });
    JoinSession();
    EXPECT_FALSE(Replication::IsHost());

    Puppet& puppet = Spawn();
    // The guest is then both the host and the owner, so its death tests both successions at once.
    CallOthers(puppet, "ClaimRPC");
    RunFramesUntil([&] { return !puppet.Place().isMine(); });
    KillGuest();
    RunFramesUntil(Replication::IsHost);
    EXPECT_TRUE(puppet.Place().isMine());
    GameManager::Instance().Game()->Start();
    RunFramesUntil([] { return GameManager::Instance().Game()->Started(); });
}

INSTANTIATE_TEST_SUITE_P(Transports, TwoClients,
                         testing::Values(Sessions::Transport::Udp, Sessions::Transport::WebSocket),
                         [](const auto& info) { return info.param == Sessions::Transport::Udp ? "Udp" : "WebSocket"; });

}  // namespace
}  // namespace game
