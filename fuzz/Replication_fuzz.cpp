/*
 * Feeds one frame of arbitrary bytes to a session of two players and aborts if it runs a method
 * that peers may not call. The prefab and the registrations are made once, while the session and
 * its listener are new for each input and the world is cleared after it. Messages go straight to
 * the session's OnReceive, since the network here does nothing.
 */
#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Frame.h"
#include "engine/scene/World.h"
#include "engine/stage/contacts/Body.h"
#include "realtime/Replication.h"
#include "realtime/replication/GameListener.h"
#include "realtime/session/Game.h"
#include "realtime/transport/Framing.h"
#include "realtime/transport/NetworkFactory.h"

#include <cstdlib>

namespace game {
namespace {

using namespace QZ::Lumox;

class Victim : public Component {
    DESCRIBE(Victim, Component)
public:
    // B is described below just as A is but not named here, so its abort shows when a peer's call
    // gets past this list.
    static constexpr std::string_view kPeerMethods = "A";

    void OnCreated() override {
        SceneObject& object = GetSceneObject();
        ReplicationView::Observe(*this);
        ReplicationView::Observe(object.Add<Body>());
        object.Add<ReplicationView>().observed = &object;
    }
    void A(int, const std::string&, std::optional<ViewId>, const RPCList<ViewId>&) {}
    /// Not for peers.
    void B() { std::abort(); }
};
DESCRIBE_MEMBERS(Victim, A, B)

class SilentNetwork : public Network {
public:
    void Connect(const std::string&, uint32_t) override {}
    void Disconnect(bool) override {}
    void SendTo(uint32_t, const Packet&) override {}
    void Broadcast(const Packet&) override {}
};

/// Once for all inputs: resetting the program for each would take most of the time.
SceneObject& SetUp() {
    LogListeners().Add([](LogLevel, std::string_view) {});
    InitializeReplication();
    Replication::InstantiateMethod() = nullptr;
    NetworkFactory::Register<SilentNetwork>("silent");
    SceneObject& prefab = SceneObject::CreateTemplate("Victim");
    prefab.Add<Victim>();
    Replication::RegisterPrefab(&prefab);
    return prefab;
}

void Play(const std::string& bytes) {
    static SceneObject& prefab = SetUp();
    QZ::Replication::GameListener listener;
    Game session({.ConnId = 1, .Url = "silent://", .Listener = &listener});
    const auto& receive = session.Network().OnReceive;
    // The roster comes before player 2's object is made, so that its owner is already announced.
    // The local player has ConnId 1.
    receive(0, {Channel::Manager_Reliable, R"(roster:[{"id":1},{"id":2}])"});

    Replication::InstantiateAs(2, &prefab, Vec3(0), Quat(1, 0, 0, 0));

    // Bytes that make no frame end here. The three frames below run in either case, while the
    // session still lives, for work that a message may have put off.
    if (const auto frame = Framing::Read(QZ::Buffer(bytes, false)))
        receive(frame->senderId, {Channel(frame->channelBits), frame->payload});
    RunFrames(3);
}

}  // namespace
}  // namespace game

/// Whatever frame arrives in a session is obeyed or dropped: no error escapes, and no unmarked method runs.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    game::Play({data, size});
    engine::World::Get().Clear();
    return 0;
}
