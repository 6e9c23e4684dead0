/*
 * Sends the combat requests, and passes pushes and pauses on to one listener object. Register,
 * ready and last-event requests go to the simulator while there is one, the others to the server,
 * so a simulator has to be registered before the requests that it should answer. Replies come back
 * through small wrappers that decide whether the caller hears of a failure or it is reported here.
 * A push passes the checks in Async and then goes by its lower-case name to the derived manager's
 * Route.
 */
#include "combat/sync/CombatTransport.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "platform/push/PushManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;
using namespace QZ::Lumox;

DESCRIBE_MEMBERS(CombatTransport)

void CombatTransport::RegisterListener(SceneObject& go, bool isFTE, int32_t combat_id) {
    // Set before the request goes out, so a failed registration is already reported to the new
    // listener.
    listener = &go;
    Post(ServerOrSimulator(), "/combat/registerCombatant", {{"fte", isFTE}, {"combat_id", combat_id}},
         OnSuccess("RegisterListener - /combat/registerCombatant"));
}

void CombatTransport::ClientCombatReady(int32_t combat_id) {
    // Handled here and not by OnSuccess, so that a derived manager can override what a refusal
    // does, such as leaving a battle that is over.
    const auto onReply = [this, combat_id](Response& response) {
        if (!response.sucessful) OnReadyRefused(combat_id, response);
    };
    Post(ServerOrSimulator(), "/combat/clientCombatReady", {{"combat_id", combat_id}}, {this, onReply});
}

void CombatTransport::OnReadyRefused(int32_t, Response& response) {
    ReportFailure("clientCombatReady - /combat/clientCombatReady", response);
}

void CombatTransport::LastEventPlayed(int32_t combat_id) {
    Post(ServerOrSimulator(), "/combat/lastEventPlayed", {{"combat_id", combat_id}},
         OnSuccess("LastEventPlayed - /combat/lastEventPlayed"));
}

// A dropped request isn't reported, but the callback still runs, so callers have to check the
// response themselves.
void CombatTransport::RequestExitCombat(int64_t combat_id, const Callback& callback) {
    const auto onReply = [this, callback](Response& response) {
        if (!response.sucessful) ReportFailure("RequestExitCombat - /combat/exit", response);
        callback(response);
    };
    Post(Server(), "/combat/exit", {{"combat_id", combat_id}}, {this, onReply});
}

void CombatTransport::LeaveEndedCombat(int64_t combat_id) {
    RequestExitCombat(combat_id, [](Response& response) {
        // After a fatal error or a dropped request the scene stays as it is. An ordinary refusal
        // goes on below, without data to cache.
        if (response.fatal || response.dropped) return;
        if (response.sucessful) DataLookupsCache::Instance().CacheData(response.hashtable());
        // No push will end the battle. If the server refuses the exit, too, the scene tells the player.
        GetSceneHooks().returnToScene();
    });
}

void CombatTransport::ResumeCombat(int32_t combat_id, int32_t turn, float delay, const Callback& callback) {
    Post(Server(), "/combat/resume", {{"combat_id", combat_id}, {"turn", turn}, {"delay", delay}},
         UnlessFatal("ResumeCombat - /combat/resume", callback));
}

void CombatTransport::DoDebugAction(const std::string& action, const Table& myHash) {
    auto request = Server().Post("/combat/doDebugAction");
    request->AddData("myDebugAction", action);
    request->AddData(myHash);
    Server().Service(std::move(request), OnSuccess("DoDebugAction - /combat/DoDebugAction"));
}

// Without a hub or a push manager there is no connection that could be down, so the answer is
// true.
bool CombatTransport::IsServerInReach() {
    const auto* push = Hub::Exists() ? Hub::Instance().GetManager<PushManager>() : nullptr;
    return !push || push->IsConnected();
}

void CombatTransport::RegisterSimulatorEndpointListener(SimulatorListener& simulatorListener) {
    simulator = std::make_unique<EndPointSimulator>(Server().Url, EndPointOptions());
    simulator->RegisterListener(&simulatorListener);
}

void CombatTransport::UnRegisterSimulatorEndpoint() {
    if (!simulator) return Debug::LogError("UnRegisterSimulatorEndpoint: s_simEndpoint is null");
    simulator.reset();
}

void CombatTransport::Async(const std::string& message, const Value& payload) {
    // After Disconnect, late pushes end here and no longer reach Route.
    if (State != SubSystemState::Connected) {
        return Debug::LogWarning("LumoxCombatEventManager.Async: not connected, message {0}", message);
    }
    std::string name = message;
    if (IsSim()) {
        constexpr std::string_view prefix = "sim.";
        if (!name.starts_with(prefix)) {
            return Debug::LogWarning("LumoxCombatEventManager.Async: received message {0}", message);
        }
        // "sim.BattleOver.x" becomes "BattleOver.x" and then "BattleOver", which Route gets as
        // "battleover". A name without a second dot is kept whole, since find then returns npos.
        name.erase(0, prefix.size());
        name = name.substr(0, name.find('.'));
        Debug::Log("LumoxCombatEventManager.Async: received simulate message {0}", name);
    }
    if (Route(ToLower(name), payload)) return;
    Debug::LogError("CombatEventManager: No response defined for async message {0}", name);
}

void CombatTransport::Disconnect(bool) {
    State = SubSystemState::Disconnected;
    simulator.reset();
    listener = nullptr;
}

void CombatTransport::OnEnteredBackground() {
    // A simulated battle isn't paused, as the listener isn't told.
    if (!IsSim()) Tell("PauseCombat");
}

void CombatTransport::OnEnteredForeground() {
    if (!IsSim()) Tell("ResumeCombat");
}

EndPoint& CombatTransport::Server() {
    if (Hub::Exists()) return Hub::Instance().ApiEndPoint();
    // Created on first use and then kept, so the returned reference stays valid as long as this
    // object.
    if (!deadEnd) deadEnd = std::make_unique<EndPointSimulator>("", EndPointOptions());
    return *deadEnd;
}

void CombatTransport::Post(EndPoint& to, std::string_view path, const Table& fields, const Callback& onReply) {
    auto request = to.Post(path);
    request->AddData(fields);
    request->numRetries = 1;
    request->suspendMethod = eSuspendMethod::Finish;
    to.Service(std::move(request), onReply);
}

CombatTransport::Callback CombatTransport::OnSuccess(std::string request, Callback callback) {
    // The name and the callback are captured by value, because the reply can arrive after this
    // call has returned.
    return {this, [this, request, callback](Response& response) {
                if (response.sucessful) callback(response);
                else ReportFailure(request, response);
            }};
}

CombatTransport::Callback CombatTransport::UnlessFatal(std::string request, Callback callback) {
    return {this, [this, request, callback](Response& response) {
                // A failure that isn't fatal goes to the callback unreported, so the callback must
                // look at the response.
                if (response.sucessful || !response.fatal) callback(response);
                else ReportFailure(request, response);
            }};
}

void CombatTransport::Tell(std::string_view method, const Value& argument) {
    if (listener) listener->Broadcast(method, argument);
}

void CombatTransport::ReportFailure(const std::string& request, Response& response) {
    // A dropped request gives no log entry, no tip and no call to the listener.
    if (response.dropped) return;
    // The name comes from the object's own class, so the log shows the derived manager, as in
    // "CombatEventManager.RequestExitCombat - /combat/exit failed: refused".
    Debug::LogError("{0}.{1} failed: {2}", GetClass().name, request, response.error);
    OnNetworkError(response);
}

void CombatTransport::OnNetworkError(Response& response) {
    // A fatal error ends here, so the listener's NetworkError is only called for the others.
    if (response.fatal) return FatalError(response.localizedError());
    // No dialog, since the battle goes on.
    ShowTip(response.localizedError());
    Tell("NetworkError", Value::Of(response));
}

}  // namespace game
