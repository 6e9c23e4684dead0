/*
 * Turns remote calls into commands, and commands back into calls. SendRPC and ViewRPC fill in a
 * Command and hand it to Send, which runs it here, queues it in the outbox, or both. Receive goes
 * the other way: it decodes a packet and passes each command to RunCall or, for a view's state, to
 * ApplyState. Update, the frame step, queues the states that are due and flushes the outbox.
 * Nothing is sent until SetGame has stored a session in the shared state.
 */
#include "core/bytes/BitStream.h"
#include "core/bytes/Encoding.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "realtime/replication/Command.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "realtime/replication/ManagerState.h"

// What the manager sends and receives: remote calls and the state of views.
namespace QZ::Replication {

using Lumox::Channel;
using Lumox::Network;

static const FramePart step(Phase::LateStep, "replication", [] {
    if (state.Exists()) Manager::Update();
});

// The game must already have its local player. View numbers start again at 1, and myIds gets the
// player and the whole computer-controlled range, both ends included.
void Manager::SetGame(Lumox::Game& game) {
    state->game = &game;
    state->localP = game.LocalPlayer()->PlayerId;
    state->localN = 1;
    state->lastUpdate = GetClock().RealTime();
    state->myIds = {state->localP};
    for (uint32_t id = Network::NpcId; id <= Network::NpcIdLast; ++id) state->myIds.insert(id);
    // What the last session left unsent or unfinished means nothing in this one.
    state->outbox.Clear();
    state->doneLoading.clear();
}

void Manager::ClearGame() {
    state->game = nullptr;
}

void Manager::PauseViewUpdates(bool pause) {
    state->pauseViewUpdates = pause;
}

int32_t& Manager::UpdateRate() {
    return state->updateRate;
}

uint32_t Manager::CallerId() {
    return state->callerId;
}

// Without a game everybody counts as the host; in a game that has no host at the moment, nobody
// does.
bool ManagerState::IsHost(uint32_t playerId) const {
    if (!game) return true;
    const Lumox::Player* host = game->HostPlayer();
    return host && host->PlayerId == playerId;
}

bool ManagerState::MayActFor(uint32_t playerId, uint32_t ownerId) const {
    const bool isComputer = ownerId >= Network::NpcId && ownerId <= Network::NpcIdLast;
    return playerId == ownerId || isComputer || IsHost(playerId);
}

bool Manager::IsCallerHost() {
    return state->IsHost(state->callerId);
}

bool Manager::MayCallerActFor(uint32_t ownerId) {
    return state->MayActFor(state->callerId, ownerId);
}

static void CallRPC(const Command& call) {
    const auto found = state->handlers.find(call.name);
    if (found == state->handlers.end()) return LogError("Failed to call RPC : " + call.name);
    try {
        // Caught here and not left to Receive, where an exception would also drop the commands
        // that follow in the packet.
        found->second(call.arguments);
    } catch (const std::exception& error) {
        Debug::LogError("Exception calling delegate RPC: {0} {1}", call.name, error.what());
    }
}

// Objects that don't implement IOwnerCallsOnly take calls from everybody. For the others, player 3
// calling view {5, 12} must be the host, unless 5 is computer-controlled or the method is open to
// all.
static bool IsAllowed(const Command& call, const Object* observed) {
    const auto* guarded = dynamic_cast<const IOwnerCallsOnly*>(observed);
    return !guarded || Manager::MayCallerActFor(call.view.p) || guarded->IsOpenToAll(call.name);
}

static void CallViewRPC(const Command& call) {
    const View* view = Manager::GetView(call.view);
    if (!view) return Debug::LogError("Failed to call RPC : {0} on view {1}", call.name, call.view.ToString());
    if (!view->observed) return;

    // Copied before the call, because the method may destroy the view and the error line below
    // still needs the name.
    const std::string objectName = view->GetName();
    const Method* method = view->FindPeerMethod(call.name);
    if (!method) return Debug::LogWarning("Missing method {0} on {1}", call.name, objectName);
    if (!IsAllowed(call, view->observed.Get())) {
        return Debug::LogWarning("Player {0} doesn't own {1}; refusing the call {2}", state->callerId, objectName,
                                 call.name);
    }
    try {
        CheckArgumentCount(call.arguments.size(), method->parameters);
        std::vector<Value> values;
        for (const RpcArgument& argument : call.arguments) values.push_back(argument.ToValue());
        method->call(view->observed.Get(), values);
    } catch (const std::exception& error) {
        Debug::LogError("Exception: on {0} {1}", objectName, error.what());
    }
}

// The pushed range gives spawned views the same ids on every client: with callerId 3 and nextId
// 21, they come from numbers 21 to 30 of player 3. Handlers can make calls themselves, so the
// outer caller is put back at the end.
void RunCall(uint32_t callerId, const Command& call) {
    const AllocationScope ids(callerId, call.nextId);
    const uint32_t outerCaller = std::exchange(state->callerId, callerId);
    if (call.kind == Command::Kind::Rpc) CallRPC(call);
    else CallViewRPC(call);
    state->callerId = outerCaller;
}

static void SendToHost(Command& call) {
    const Lumox::Player* host = state->game->HostPlayer();
    if (!host) Debug::LogWarning("The session has no host; dropping the call {0}", call.name);
    else if (host->PlayerId == state->localP) RunCall(state->localP, call);
    else state->outbox.Add(Channel::Game_Reliable, host->PlayerId, call);
}

/// Offline, the call runs as if offlineCaller had made it.
static void Send(Command call, RPCMode mode, uint32_t offlineCaller) {
    // A call takes ten numbers even if it spawns nothing, so no two calls share an id: the first
    // in a session gets 1 to 10, the second 11 to 20.
    call.nextId = state->Reserve(Manager::MaxNetworkViewsPerObject);
    const bool isForOthers = mode == RPCMode::Others || mode == RPCMode::OthersBuffered;
    if (Manager::IsLocalGame()) {
        if (!isForOthers) RunCall(offlineCaller, call);
        return;
    }

    // Makes the next Update flush even if no periodic update is due. At the default rate, a
    // buffered call can wait about 0.067 seconds.
    if (mode != RPCMode::OthersBuffered && mode != RPCMode::AllBuffered) state->needsFlush = true;
    if (mode == RPCMode::Server) return SendToHost(call);
    // Queued before it runs here, so that calls made by its handler land behind it and reach the
    // others in the same order.
    const Buffer bytes = state->outbox.Add(Channel::Game_Reliable, Network::BroadcastId, call);
    // Decoding its own call gives the caller exactly the arguments that the others get.
    if (!isForOthers) Manager::Receive(state->localP, bytes.Clone());
}

void Manager::SendRPC(std::string_view name, RPCMode mode, RpcArguments arguments) {
    Command call{.kind = Command::Kind::Rpc, .name = std::string(name), .arguments = std::move(arguments)};
    Send(std::move(call), mode, state->localP);
}

void Manager::ViewRPC(std::string_view name, ViewId id, RPCMode mode, RpcArguments arguments) {
    Command call{
        .kind = Command::Kind::ViewRpc, .view = id, .name = std::string(name), .arguments = std::move(arguments)};
    // Offline, the view's owner counts as the caller, so IsAllowed accepts the call.
    Send(std::move(call), mode, id.p);
}

static void ApplyState(ViewId id, const std::string& payload) {
    // Unreliable updates can overtake the spawn, or follow the destruction.
    View* view = Manager::GetView(id);
    if (!view) return;
    try {
        // The state has a stream of its own, so a component that fails or reads too much loses
        // this one update, and the rest of the packet still runs.
        BitStream stream(payload);
        view->Serialize(stream);
    } catch (const std::exception& error) {
        Debug::LogError("Exception while deserializing view {0}, buffer {1}, {2}, ex: {3}", id.ToString(),
                        payload.size(), Encoding::ToHexString(payload), error.what());
    }
}

void Manager::Receive(uint32_t fromId, Buffer packet) {
    BitStream stream(packet, false);
    try {
        while (stream.DataAvailable()) {
            Command command;
            command.Serialize(stream);
            // The owner is the sender, whatever the command says, so players update only views of
            // their own: view {5, 12} from player 3 is looked up as {3, 12}.
            if (command.kind == Command::Kind::ViewUpdate) ApplyState({fromId, command.view.n}, command.state);
            else RunCall(fromId, command);
        }
    } catch (const std::exception& error) {
        Debug::LogError("Invalid packet: {0} from player {1}, dropped: {2}",
                        Encoding::ToHexString(packet.ToArraySegment(true)), fromId, error.what());
    }
}

static bool SendsState(const View& view) {
    return view.IsEnabled() && view.GetSceneObject().IsActive() && view.observed &&
           view.stateSynchronization != NetworkStateSynchronization::Off;
}

static void QueueState(ViewId id, View& view) {
    Buffer& payload = state->viewState;
    payload.Reset();
    BitStream stream(payload, true);
    view.Serialize(stream);
    if (payload.Length() == 0) return;

    const bool isReliable = view.stateSynchronization == NetworkStateSynchronization::ReliableDeltaCompressed;
    if (isReliable && payload.Digest() == view.lastHash) return;
    Command update{.kind = Command::Kind::ViewUpdate, .view = id, .state = std::string(payload.ToArraySegment())};
    state->outbox.Add(isReliable ? Channel::Game_Reliable : Channel::Game_UnReliable, Network::BroadcastId, update);
    // Stored only after Add has succeeded. If it throws, the old digest stays, and the state is
    // tried again at the next update.
    if (isReliable) view.lastHash = payload.Digest();
}

static void SerializeViews() {
    // A copy, since a component may spawn or destroy objects while it writes.
    const std::vector<std::pair<ViewId, Ref<View>>> views(state->views.begin(), state->views.end());
    for (const auto& entry : views) {
        if (entry.first.p != state->localP || !entry.second || !SendsState(*entry.second)) continue;
        Guarded("sending a view's state", [&] { QueueState(entry.first, *entry.second); });
    }
}

void Manager::Update() {
    if (!state->game) return;
    const double now = GetClock().RealTime();
    const float interval = 1.0f / static_cast<float>(std::max(state->updateRate, 1));
    const bool isDue = now - state->lastUpdate >= interval;
    if (isDue) {
        if (!IsLocalGame() && !state->pauseViewUpdates) SerializeViews();
        // Set to now instead of advanced by one interval, so a stall of a second is followed by
        // one update and not by fifteen.
        state->lastUpdate = now;
    }
    if (isDue || state->needsFlush) Flush();
}

void Manager::Flush() {
    if (state->game) state->outbox.Flush(*state->game);
    state->needsFlush = false;
}

}  // namespace QZ::Replication
