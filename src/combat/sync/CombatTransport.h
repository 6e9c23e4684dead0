#pragma once

#include "engine/scene/SceneObject.h"
#include "service/EndPointSimulator.h"
#include "service/Manager.h"

#include <memory>

namespace game {

/// Base of the managers of both combat protocols. It has the requests under "/combat/", one listener object whose
/// methods are called by name for pushes and pauses, and an optional simulator that answers instead of the server.
class CombatTransport : public QZ::Lumox::SubSystem {
    DESCRIBE(CombatTransport, QZ::Lumox::SubSystem)
public:
    using Callback = QZ::Action<QZ::Lumox::Response&>;

    /// Replaces the listener and registers this client with the battle.
    void RegisterListener(SceneObject& go, bool isFTE, int32_t combat_id);
    void UnRegisterListener() { listener = nullptr; }
    void ClientCombatReady(int32_t combat_id);
    void LastEventPlayed(int32_t combat_id);
    /// Calls back with the reply, also after a failure.
    void RequestExitCombat(int64_t combat_id, const Callback& callback = {});
    /// Leaves a battle that has ended without this client, and returns to the scene.
    void LeaveEndedCombat(int64_t combat_id);
    /// Calls back unless the failure is fatal.
    void ResumeCombat(int32_t combat_id, int32_t turn, float delay, const Callback& callback);
    void DoDebugAction(const std::string& action, const Table& myHash = {});

    /// False while the connection for push messages is down.
    static bool IsServerInReach();

    /// Exit, resume and debug requests still go to the server. Pushes are only accepted with the prefix "sim.".
    void RegisterSimulatorEndpointListener(QZ::Lumox::SimulatorListener& simulatorListener);
    void UnRegisterSimulatorEndpoint();
    bool IsSim() const { return simulator != nullptr; }

    void Async(const std::string& message, const Value& payload) override;
    void Disconnect(bool isLogout) override;
    void OnEnteredBackground() override;
    void OnEnteredForeground() override;

protected:
    /// Handles a push by its lower-case name; false if the name is unknown.
    virtual bool Route(const std::string& /*message*/, const Value& /*payload*/) { return false; }
    virtual void OnReadyRefused(int32_t combat_id, QZ::Lumox::Response& response);

    QZ::Lumox::EndPoint& Server();
    QZ::Lumox::EndPoint& ServerOrSimulator() { return simulator ? *simulator : Server(); }
    void Post(QZ::Lumox::EndPoint& to, std::string_view path, const Table& fields, const Callback& onReply);
    /// Reply handlers that report a failure under a name such as "SetSkill - /combat/setSkill", and else call back.
    Callback OnSuccess(std::string request, Callback callback = {});
    Callback UnlessFatal(std::string request, Callback callback);
    void Tell(std::string_view method, const Value& argument = {});

private:
    void ReportFailure(const std::string& request, QZ::Lumox::Response& response);
    void OnNetworkError(QZ::Lumox::Response& response);

    Ref<SceneObject> listener;
    std::unique_ptr<QZ::Lumox::EndPointSimulator> simulator;
    /// Used instead of the server if there is no hub. It never answers.
    std::unique_ptr<QZ::Lumox::EndPointSimulator> deadEnd;
};

}  // namespace game
