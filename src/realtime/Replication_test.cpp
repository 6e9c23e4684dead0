/*
 * Checks replication from one client's side, against a scripted network that records what is sent
 * and delivers packets in the name of other players. The fixture registers a lamp prefab; a test
 * calls Join to open a session, spawns lamps, and compares packets byte by byte or feeds them back
 * through Receive. Without Join, calls run offline. The local player has id 3, and the first id of
 * a roster is the host. Errors of handlers are logged, so tests collect them with TakeErrors.
 */
#include "core/bytes/Hash.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Body.h"
#include "realtime/replication/Command.h"
#include "realtime/replication/RPCDictionary.h"
#include "realtime/testing/SessionTest.h"
#include "shell/events/CharacterEvents.h"

namespace game {
namespace {

using QZ::NetworkStateSynchronization;
using QZ::Lumox::Channel;
using QZ::Replication::Command;
using QZ::Replication::NetworkMigrationSynchronization;
using QZ::Replication::RpcArguments;
using QZ::Replication::RPCDictionary;
using namespace testing;

const Quat kUnturned(1, 0, 0, 0);

class ReplicatedLamp : public Component, public IReplicatedState {
    DESCRIBE(ReplicatedLamp, Component)
public:
    // Peers may call just these two. Break is described below but left out here, so that the tests
    // can try a call that must fail.
    static constexpr std::string_view kPeerMethods = "DimRPC, AimRPC";

    void OnCreated() override { ReplicationView::Observe(*this); }
    void OnSerializeView(QZ::BitStream& stream) override { stream.Serialize(brightness); }

    void DimRPC(int32_t value) { brightness = value; }
    // The list comes before the single id, so {7, 9} and a list of {7, 8} give {7, 8}, then {7,
    // 9}. An empty optional adds nothing.
    void AimRPC(std::optional<ViewId> first, const RPCList<ViewId>& others) {
        targets = others.UnderlyingList();
        if (first) targets.push_back(*first);
    }
    void Break() { heard.push_back("Break"); }
    void OnViewIdAllocated(ReplicationView* view) { heard.push_back(view->viewId.ToString()); }
    void OnTransferedOwnership() { heard.push_back("transferred"); }
    void OnNetworkLoadedLevel() { heard.push_back("loaded"); }

    ReplicationView& View() const { return *ReplicationView::Observing(*this); }

    int32_t brightness = 0;
    std::vector<ViewId> targets;
    std::vector<std::string> heard;
};
DESCRIBE_MEMBERS(ReplicatedLamp, DimRPC, AimRPC, Break, OnViewIdAllocated, OnTransferedOwnership, OnNetworkLoadedLevel)

struct Unregistered {
    void Serialize(QZ::BitStream&) {}
};

std::string Encode(Command command) {
    QZ::BitStream stream(size_t(4096));
    command.Serialize(stream);
    return std::string(stream.Slice().ToArraySegment());
}

std::string Call(const std::string& name, RpcArguments arguments) {
    return Encode({.name = name, .arguments = std::move(arguments)});
}

std::string ViewCall(ViewId id, const std::string& name, RpcArguments arguments = {}) {
    return Encode({.kind = Command::Kind::ViewRpc, .view = id, .name = name, .arguments = std::move(arguments)});
}

class ReplicationTest : public SessionTest {
protected:
    // Members are initialized before this body runs, so the prefab exists although it is declared
    // below.
    ReplicationTest() {
        prefab.Add<ReplicatedLamp>();
        Replication::RegisterPrefab(&prefab);
    }

    ReplicatedLamp& Spawn(uint32_t owner = kLocalId) {
        auto& lamp = *Replication::InstantiateAs(owner, &prefab, {}, kUnturned)->Get<ReplicatedLamp>();
        // Drops the traces of the spawn, its id callback and its packet, so that a test sees just
        // what comes after.
        lamp.heard.clear();
        if (session) TakePackets();
        return lamp;
    }
    std::vector<ScriptedNetwork::Sent> RunUpdate() {
        RunFrame(0.1f);
        return Network().TakeSent();
    }

    SceneObject& prefab = SceneObject::CreateTemplate("Lamp");
};

TEST_F(ReplicationTest, WithoutASessionCallsRunAtOnceOrAreDropped) {
    std::vector<std::string> heard;
    Replication::RegisterRPC("say", [&](const std::string& text, RPCMode) { heard.push_back(text); });
    // Each call sends its mode's number as text. The numbers heard, 0, 2 and 6, are Server, All
    // and AllBuffered, the modes that include a caller who is its own host.
    for (const RPCMode mode :
         {RPCMode::Server, RPCMode::Others, RPCMode::All, RPCMode::OthersBuffered, RPCMode::AllBuffered})
        Replication::RPC("say", mode, std::to_string(int(mode)), mode);
    EXPECT_THAT(heard, ElementsAre("0", "2", "6"));

    EXPECT_TRUE(Replication::IsHost() && Replication::IsLocalGame() && !Replication::IsConnected());
    EXPECT_THAT(Replication::Players(), ElementsAre(Pointee(testing::Field(&QZ::Lumox::Player::PlayerId, 0u))));
}

TEST_F(ReplicationTest, WithoutASessionSpawnedObjectsAreMineAndHaveNoId) {
    SceneObject* object = Replication::Instantiate(&prefab, {1, 2, 3}, kUnturned);
    ASSERT_TRUE(object);
    auto& lamp = *object->Get<ReplicatedLamp>();
    EXPECT_EQ(object->GetPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(lamp.View().viewId, ViewId());
    EXPECT_TRUE(lamp.View().isMine());
    EXPECT_FALSE(Replication::IsMine({0, 5}));
    CallOthers(lamp, "DimRPC", 5);
    EXPECT_EQ(lamp.brightness, 0);

    // Only the player part changes, so the empty id becomes {11, 0}, and the object can then be
    // found by it.
    lamp.View().viewId = Replication::TransferOwnershipTo(lamp.View(), 11);
    EXPECT_EQ(Replication::GetObject({11, 0}), object);

    EXPECT_FALSE(Replication::Instantiate(&SceneObject::CreateTemplate("Stranger"), {}, kUnturned));
    EXPECT_THAT(TakeErrors(),
                ElementsAre(StartsWith("Cant find object for hash "), "Instantiate: Prefab not registered Stranger"));
}

TEST_F(ReplicationTest, FailedCallsAreLoggedAndNeverReachTheCaller) {
    Replication::RegisterRPC("count", [](uint32_t) { FAIL(); });
    Replication::RegisterRPC("greedy", [] {
        for (int i = 0; i < 11; ++i) Replication::AllocateViewId();
    });
    // Argument types must match exactly: 1 is an int32_t and isn't converted to the handler's
    // uint32_t.
    Replication::RPC("count", RPCMode::All, 1);
    Replication::RPC("count", RPCMode::All, 1u, 2u);
    // Eleven allocations are more than the numbers left offline; n has then reached m, both at 30.
    Replication::RPC("greedy", RPCMode::All);
    Replication::RPC("nobody", RPCMode::All);
    EXPECT_THAT(TakeErrors(),
                ElementsAre(StartsWith("Exception calling delegate RPC: count"), EndsWith("2 arguments instead of 1"),
                            EndsWith("Ran out of view ids: [AllocationInfo: p0, n30, m30, sFalse]"),
                            "Failed to call RPC : nobody"));
    EXPECT_THROW(Replication::AllocateViewId(), std::runtime_error);
}

// After the name and four zero bytes come the number of arguments and, booleans aside, a type code
// and the value for each. For {-1, 1u} that is 02, then 05 with FF FF FF FF, then 06 with 01 00 00
// 00.
TEST_F(ReplicationTest, ArgumentsHaveTheirExactBytes) {
    RPCDictionary dictionary;
    dictionary.Set("a", 5);
    // Up to eight booleans share one byte, which stands after the code of the first. So true,
    // false, true give 05 in the first row. In the second, FF holds eight values, seven bare codes
    // follow, and the ninth starts a new byte. A view id is the player in four bytes, lowest
    // first, and the number in three, highest first.
    const std::vector<std::pair<RpcArguments, std::string>> cases = {
        {{true, uint8_t(5), false, true}, "04 01 05 02 05 01 01"},
        {RpcArguments(9, true), "09 01 FF 01 01 01 01 01 01 01 01 01"},
        {{nullptr, int16_t(-2), uint16_t(258)}, "03 00 03 FE FF 04 02 01"},
        {{-1, 1u}, "02 05 FF FF FF FF 06 01 00 00 00"},
        {{int64_t(1), uint64_t(2)}, "02 07 01 00 00 00 00 00 00 00 08 02 00 00 00 00 00 00 00"},
        {{1.0f, 2.0}, "02 09 00 00 80 3F 0A 00 00 00 00 00 00 00 40"},
        {{"ab", Vec2(1, 2)}, "02 0C 61 62 00 0D 00 00 80 3F 00 00 00 40"},
        {{Vec3(0, 0, 1)}, "01 0E 00 00 00 00 00 00 00 00 00 00 80 3F"},
        {{ViewId{1, 0x020304, true}}, "01 11 01 00 00 00 02 03 04"},
        {{dictionary}, "01 12 01 00 00 00 02 0C 61 00 05 05 00 00 00"},
        {{RPCList<ViewId>({{1, 2}, {3, 4}})}, "01 14 02 00 00 00 01 00 00 00 00 00 02 03 00 00 00 00 00 04"},
        {{OnGoldGainedEvent(nullptr, 0)}, "01 1E 00"},
    };
    for (const auto& [arguments, hex] : cases) {
        const std::string bytes = FromHex("01 78 00 00 00 00 00 " + hex);
        EXPECT_EQ(Call("x", arguments), bytes) << hex;
        QZ::BitStream stream(bytes);
        Command decoded;
        decoded.Serialize(stream);
        // Encoding the decoded command again shows that reading kept what was written, without a
        // comparison for each type.
        EXPECT_EQ(Encode(decoded), bytes) << hex;
    }
}

TEST_F(ReplicationTest, CallsThatCannotBeEncodedQueueNothing) {
    Join();
    EXPECT_THROW(Replication::RPC("x", RPCMode::Others, Unregistered()), std::invalid_argument);
    // The limits come from the format: a view's number has three bytes, so 0x1000000 is one too
    // many, and the count of arguments has one byte, so 256 don't fit.
    EXPECT_THROW(Replication::RPC("x", RPCMode::Others, ViewId{1, 0x1000000}), std::out_of_range);
    EXPECT_THROW(Replication::SendRPC("x", RPCMode::Others, RpcArguments(256)), std::length_error);
    EXPECT_THROW(Replication::RPC("x", RPCMode::Others, std::string(0x10000, 'a')), std::length_error);
    Replication::RPC("6", RPCMode::Others, 3u, 25u);
    EXPECT_THAT(TakePackets(), ElementsAre(FromHex("01 36 00 29 00 00 00 02 06 03 00 00 00 06 19 00 00 00")));
}

TEST_F(ReplicationTest, ModesChooseTargetsAndUrgency) {
    Join({7, kLocalId});
    int calls = 0;
    Replication::RegisterRPC("x", [&] { ++calls; });

    // AllBuffered runs here at once but is still queued after a short frame. When a Server call
    // has joined it, the next frame sends both: first the Server call to the host, player 7, then
    // the older one, addressed to 0xFFFFFFFF instead of one player.
    Replication::RPC("x", RPCMode::AllBuffered);
    RunFrame(0.01f);
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(Network().TakeSent(), IsEmpty());

    Replication::RPC("x", RPCMode::Server);
    RunFrame(0.01f);
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(Network().TakeSent(),
                ElementsAre(FieldsAre(7u, Channel::Game_Reliable, FromHex("01 78 00 0B 00 00 00 00")),
                            FieldsAre(0xFFFFFFFF, Channel::Game_Reliable, FromHex("01 78 00 01 00 00 00 00"))));

    Network().SayRoster({kLocalId});
    Replication::RPC("x", RPCMode::Server);
    EXPECT_EQ(calls, 2);
    EXPECT_THAT(TakePackets(), IsEmpty());
}

TEST_F(ReplicationTest, CommandsAreBatchedIntoPacketsOf512Bytes) {
    Join();
    // Two commands of 300 bytes would exceed 512, while two of 256 just fit. A command of 600
    // travels alone, ahead of the 100 before it, which waits and shares a packet with the last.
    const std::vector<std::pair<std::vector<size_t>, std::vector<size_t>>> cases = {
        {{300, 300, 300}, {300, 300, 300}}, {{256, 256, 100}, {512, 100}}, {{100, 600, 100}, {600, 200}}};
    for (const auto& [commands, expected] : cases) {
        // The rest of the command takes 10 bytes: the kind, the name with its end, four bytes, the
        // count, the type code and the end of the string.
        for (const size_t size : commands) Replication::RPC("x", RPCMode::Others, std::string(size - 10, 'a'));
        std::vector<size_t> sizes;
        for (const std::string& packet : TakePackets()) sizes.push_back(packet.size());
        EXPECT_EQ(sizes, expected);
    }
}

TEST_F(ReplicationTest, ASpawnGetsTheSameIdsOnEveryClient) {
    Join();
    auto& mine = *Replication::Instantiate(&prefab, {1, 2, 3}, kUnturned)->Get<ReplicatedLamp>();
    EXPECT_THAT(mine.heard, ElementsAre("[ViewId] p:3, n:1"));
    const std::string spawn = TakePackets().at(0);
    // Gone at once, so that the id {3, 1} is free when the packet comes back as another client
    // would get it.
    DestroyNow(&mine.GetSceneObject());
    EXPECT_FALSE(Replication::GetView({3, 1}));

    Receive(kLocalId, spawn);
    ASSERT_TRUE(Replication::GetObject({3, 1}));
    EXPECT_EQ(Replication::GetObject({3, 1})->GetPosition(), Vec3(1, 2, 3));

    Replication::Destroy(Replication::GetObject({3, 1}));
    RunFrames(1);
    EXPECT_FALSE(Replication::GetView({3, 1}));
    // The local player is the host, so the ids of players 10 and 20 count as its own. 21 is no
    // longer among them, and 7 is a peer.
    EXPECT_TRUE(Replication::IsMine({10, 1}) && Replication::IsMine({20, 1}));
    EXPECT_FALSE(Replication::IsMine({21, 1}) || Replication::IsMine({7, 1}));
}

TEST_F(ReplicationTest, OnlyItsOwnerAndTheHostDestroyAnObject) {
    Join({9, kLocalId, 7});
    const engine::Ref<ReplicatedLamp> mine = &Spawn(), another = &Spawn(), computers = &Spawn(10);
    const auto destroy = [](uint32_t caller, const ReplicatedLamp& lamp) {
        Receive(caller, Call("6", {lamp.View().viewId.p, lamp.View().viewId.n}));
        RunFrame(0.1f);
    };
    destroy(7, *mine);
    EXPECT_TRUE(mine);
    EXPECT_THAT(TakeErrors(), ElementsAre(EndsWith("player 7 can't speak for player 3")));
    destroy(9, *mine);
    destroy(kLocalId, *another);
    // Player 7 is neither the host nor player 10, yet this succeeds: 10 is the id of a
    // computer-controlled player, and peers may speak for it.
    destroy(7, *computers);
    EXPECT_FALSE(mine || another || computers);

    EXPECT_FALSE(Replication::InstantiateAs(7, &prefab, {}, kUnturned)) << "the others would refuse it";
    EXPECT_THAT(TakeErrors(), ElementsAre("Only the host can spawn objects for player 7"));
}

TEST_F(ReplicationTest, APeerCannotSpawnInTheNameOfAnotherOrBeyondTheNumbersThatTravel) {
    Join({9, kLocalId, 7});
    const SceneObject& mine = Spawn().GetSceneObject();
    const auto spawn = [&](uint32_t owner, uint32_t nextId) {
        return Call("2", {owner, nextId, &prefab, Vec3(0), kUnturned});
    };
    Receive(7, spawn(kLocalId, 1));
    EXPECT_THAT(TakeErrors(), ElementsAre(EndsWith("player 7 can't speak for player 3")));
    EXPECT_EQ(Replication::GetObject({kLocalId, 1}), &mine);

    // The first number needs more than three bytes, so that spawn is dropped, but the second
    // command in the same packet still runs.
    Receive(7, spawn(7, 0x1000000) + spawn(10, 5));
    Receive(9, spawn(7, 5));
    EXPECT_FALSE(Replication::GetView({7, 0x1000000}));
    EXPECT_TRUE(Replication::GetView({10, 5}) && Replication::GetView({7, 5}));
}

TEST_F(ReplicationTest, PeersReachOnlyMarkedMethodsAndRegisteredMessages) {
    Join();
    auto& lamp = Spawn();
    CallOthers(lamp, "Break");
    CallOthers(lamp, "DimRPC", 5);
    const auto packets = TakePackets();
    // The kind 02, the name DimRPC, the view id {3, 1}, four more bytes, and one int32_t with the
    // value 5. Break isn't in kPeerMethods, so nothing was sent for it.
    ASSERT_THAT(packets,
                ElementsAre(FromHex("02 44 69 6D 52 50 43 00 03 00 00 00 00 00 01 15 00 00 00 01 05 05 00 00 00")));
    Receive(7, packets[0]);
    EXPECT_EQ(lamp.brightness, 5);

    Receive(7, ViewCall({3, 1}, "AimRPC", {ViewId{7, 9}, RPCList<ViewId>({{7, 8}})}));
    EXPECT_THAT(lamp.targets, ElementsAre(ViewId{7, 8}, ViewId{7, 9}));
    Receive(7, ViewCall({3, 1}, "AimRPC", {std::optional<ViewId>(), RPCList<ViewId>()}));
    EXPECT_THAT(lamp.targets, IsEmpty());

    // Four commands in one packet: the last still gets its own error, so a refused call doesn't
    // stop those behind it, unlike broken encoding.
    Receive(7, ViewCall({3, 1}, "Break") + Call("7", {"Break"}) + ViewCall({3, 1}, "DimRPC") +
                   Call("5", {ViewId{3, 1}, 9u, 1u}));
    EXPECT_THAT(lamp.heard, IsEmpty());
    EXPECT_EQ(lamp.brightness, 5);
    EXPECT_THAT(TakeErrors(), ElementsAre(EndsWith("isn't registered: Break"), StartsWith("Exception: on Lamp"),
                                          EndsWith("player 7 can't speak for player 9")));
}

TEST_F(ReplicationTest, ABadPacketIsDroppedFromItsFaultOn) {
    Join();
    int calls = 0;
    Replication::RegisterRPC("x", [&] { ++calls; });
    std::string nested;
    // Containers nested 100,000 deep; reading them by recursion without a limit could exhaust the
    // stack.
    for (int i = 0; i < 100'000; ++i) nested += "01 12 00 00 00 00 ";
    // The list claims 0x7FFFFFFF ids, and the last case claims 9 bytes of state but brings one.
    const std::vector<std::pair<std::string, std::string>> cases = {
        {"03", "Unknow command 3"},
        {"01 78 00 00 00 00 00 01 63", "Unknown var arg type: 99"},
        {"01 78 00 00 00 00 00 01 14 FF FF FF 7F", "An RPCList is longer than its packet"},
        {"01 78 00 00 00 00 00 01 12 00 00 00 00 02 00 00", "is no std::"},
        {"01 78 00 00 00 00 00 " + nested, "nested too deeply"},
        {"00 00 00 01 09 00", ""},
    };
    for (const auto& [hex, error] : cases) {
        calls = 0;
        // A good call leads each packet. It still runs once, which shows that what precedes the
        // fault takes effect.
        Receive(7, Call("x", {}) + FromHex(hex));
        EXPECT_EQ(calls, 1);
        EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(StartsWith("Invalid packet: "), HasSubstr(error))));
    }
}

TEST_F(ReplicationTest, ReliableStateIsSentOnChangeAndUnreliableStateAlways) {
    Join();
    auto& lamp = Spawn();
    lamp.View().stateSynchronization = NetworkStateSynchronization::ReliableDeltaCompressed;
    Spawn(7).View().stateSynchronization = NetworkStateSynchronization::Unreliable;
    const auto update = [](Channel channel, const char* hex) {
        return ElementsAre(FieldsAre(_, channel, FromHex(hex)));
    };

    // 00, the view's number in three bytes, the length 4 and the brightness. The lamp of player 7
    // sends nothing, since that is up to its owner.
    EXPECT_THAT(RunUpdate(), update(Channel::Game_Reliable, "00 00 00 01 04 00 00 00 00"));
    EXPECT_THAT(RunUpdate(), IsEmpty());
    lamp.brightness = 9;
    EXPECT_THAT(RunUpdate(), update(Channel::Game_Reliable, "00 00 00 01 04 09 00 00 00"));

    lamp.View().stateSynchronization = NetworkStateSynchronization::Unreliable;
    // Frames last 0.1 seconds, so with 0.15 the first is too early and the second, at 0.2, sends,
    // even though the value is unchanged.
    lamp.View().updateInterval = 0.15f;
    EXPECT_THAT(RunUpdate(), IsEmpty());
    EXPECT_THAT(RunUpdate(), update(Channel::Game_UnReliable, "00 00 00 01 04 09 00 00 00"));
    Replication::PauseViewUpdates(true);
    RunFrames(5);
    EXPECT_THAT(RunUpdate(), IsEmpty());
}

TEST_F(ReplicationTest, TransformsAndBodiesTravelAsFloats) {
    Join();
    auto& view = Spawn(7).View();
    SceneObject& object = view.GetSceneObject();
    const auto write = [&] {
        QZ::BitStream stream(size_t(64));
        view.Serialize(stream);
        return std::string(stream.Slice().ToArraySegment());
    };
    view.observed = &object;
    EXPECT_EQ(write(), FromHex("00"));

    // Only the owner's updates reach the view.
    const std::string update = FromHex("00 00 00 01 09 12 00 00 00 40 00 00 B4 42");
    // The update has nine bytes: the mask 0x12, with bits 1 and 4 for the y of the position and of
    // the angles, then the floats 2.0 and 90.0.
    Receive(9, update);
    EXPECT_EQ(object.GetPosition(), Vec3(0));
    Receive(7, update);
    EXPECT_EQ(object.GetPosition(), Vec3(0, 2, 0));
    EXPECT_NEAR(object.GetAngles().y, 90, 0.01);

    // The mask announces the x of the position, but the float is NaN, so the update is refused and
    // the object stays where it is.
    Receive(7, FromHex("00 00 00 01 05 01 00 00 C0 7F"));
    EXPECT_THAT(TakeErrors(),
                ElementsAre(StartsWith("Exception while deserializing view [ViewId] p:7, n:1, buffer 5")));
    EXPECT_EQ(object.GetPosition(), Vec3(0, 2, 0));

    auto& body = object.Add<Body>();
    view.observed = &body;
    object.SetRotation(kUnturned);
    body.velocity.x = 1;
    body.angularVelocity.y = 2;
    body.constraints = 0x20;
    // A body has no mask: three floats of position, three of velocity and, with these constraints,
    // two more, the last being the angular velocity of 2.
    EXPECT_EQ(write(), FromHex("00 00 00 00 00 00 00 40 00 00 00 00 00 00 80 3F 00 00 00 00 00 00 00 00 "
                               "00 00 00 00 00 00 00 40"));
}

TEST_F(ReplicationTest, ViewsOfAPlayerWhoLeavesMigrateAsTheySay) {
    Join();
    const engine::Ref<ReplicatedLamp> kept = &Spawn(7), destroyed = &Spawn(7), adopted = &Spawn(7);
    Network().SayRoster({9, kLocalId, 7});
    destroyed->View().migrationSynchronization = NetworkMigrationSynchronization::Destroy;
    adopted->View().migrationSynchronization = NetworkMigrationSynchronization::Host;
    const QZ::Lumox::Player gone(1007, 7);

    // Player 9 is the host now, so this client destroys the view marked Destroy but doesn't adopt
    // the one marked Host.
    Replication::OnPlayerLeft(*session, gone);
    RunFrames(1);
    EXPECT_FALSE(destroyed);
    EXPECT_EQ(adopted->View().ownerId(), 7u);

    // As the host, this client takes over the view, tells the others with the call "5", and keeps
    // 7 as the instantiator. The view whose setting was left alone stays with player 7.
    Network().SayRoster({kLocalId});
    Replication::OnPlayerLeft(*session, gone);
    EXPECT_THAT(Network().TakeBytes(), ElementsAre(StartsWith(FromHex("01 35 00"))));
    EXPECT_TRUE(adopted->View().isMine());
    EXPECT_EQ(adopted->View().instantiatorId, 7u);
    EXPECT_THAT(adopted->heard, ElementsAre("transferred"));
    EXPECT_FALSE(Replication::GetView({7, 41}));
    EXPECT_EQ(kept->View().ownerId(), 7u);
}

TEST_F(ReplicationTest, ALevelLoadsInStepAndItsViewsCanChangeOwner) {
    AddAssetFolder(TESTDATA);
    Join();
    LoadLevelReplicated("LampHall");
    RunFrames(10);
    const auto lamps = World::Get().GetAll<ReplicatedLamp>();
    ASSERT_THAT(lamps, SizeIs(2));
    // Player 7 hasn't reported yet, so the load isn't over though the lamps are there.
    EXPECT_TRUE(Replication::IsLoadingLevel());
    EXPECT_THAT(lamps[1]->heard, ElementsAre("[ViewId] p:3, n:2"));

    // Nobody waits for a player who came too late to be told of the level.
    Network().SayRoster({kLocalId, 7, 9});
    RunFrames(3);
    EXPECT_TRUE(Replication::IsLoadingLevel());
    Receive(7, Call("1", {7u}));
    RunFrames(3);
    EXPECT_FALSE(Replication::IsLoadingLevel());
    EXPECT_THAT(lamps[1]->heard, ElementsAre(_, "loaded"));

    // Changing hands alone doesn't take a view out of the scene's.
    Replication::TransferOwnership(lamps[0]->View().viewId);
    auto& spawned = Spawn();
    // Player 7 gives the scene's views new ids from 100 on. The spawned lamp isn't one of them and
    // keeps its owner.
    Receive(7, Call("4", {7u, 100u}));
    EXPECT_EQ(lamps[1]->View().viewId, (ViewId{7, 100}));
    EXPECT_EQ(lamps[0]->View().viewId, (ViewId{7, 101}));
    EXPECT_TRUE(spawned.View().isMine());
}

TEST_F(ReplicationTest, ALevelLoadWaitsForReportsOfItsOwnLevelAndSession) {
    AddAssetFolder(TESTDATA);
    const auto load = [] { Replication::LoadLevel("LampHall", false, true); };
    const auto awaitEnd = [] { RunFramesUntil([] { return !Replication::IsLoadingLevel(); }); };
    Join();
    load();
    RunFrames(10);
    // The other player has the next level before this one is through with the first.
    Receive(7, Call("1", {7u}) + Call("1", {7u}));
    // Of the two reports, the first ends this load, and the second must be kept for the next; if
    // it were lost, the second wait would not end.
    awaitEnd();
    load();
    awaitEnd();

    load();
    RunFrames(1);
    // A new session opens while the old load is still running, and that load must not use up the
    // report that comes next.
    Join();
    // In the new session, the other player has loaded the level before the load of the old one ends.
    Receive(7, Call("1", {7u}));
    awaitEnd();
    load();
    awaitEnd();
}

TEST_F(ReplicationTest, OnlyTheHostsEventsReachTheOthersWithTheirObjects) {
    Join();
    SceneObject& victim = Spawn().GetSceneObject();
    std::vector<SceneObject*> victims;
    EventManager::AddListener<OnDeathEvent>([&](auto& event) { victims.push_back(event.target.Get()); });

    EventManager::Raise(OnDeathEvent(nullptr, &victim));
    const auto packets = TakePackets();
    // The bytes end with the victim's view id, {3, 1}, which each client turns back into its own
    // copy of the object.
    ASSERT_THAT(packets, ElementsAre(EndsWith(FromHex("01 19 02 03 00 00 00 00 00 01"))));

    Network().SayRoster({7, kLocalId, 9});
    // A guest's own event isn't heard here. The two victims are from the first Raise and from the
    // packet of player 7, now the host; the same packet from player 9 is refused.
    EventManager::Raise(OnDeathEvent(nullptr, &victim));
    Receive(7, packets[0]);
    Receive(9, packets[0]);
    EXPECT_THAT(victims, ElementsAre(&victim, &victim));
    EXPECT_THAT(TakeErrors(), ElementsAre(EndsWith("only the host raises events for all players")));
}

}  // namespace
}  // namespace game
