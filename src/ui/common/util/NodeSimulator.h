#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "service/EndPointSimulator.h"

#include <deque>
#include <string>

namespace QZ::Lumox {
class Manager;
}

namespace game {

/// Base of simulated servers: delivers scripted push messages to a manager, at most one a frame.
class NodeSimulator : public Component, public QZ::Lumox::SimulatorListener {
    DESCRIBE(NodeSimulator, Component)
public:
    void SetSubsystem(QZ::Lumox::Manager* subsystem);
    /// The delay counts from when the messages before it have been delivered.
    void SetNextAsyncCall(float delay, std::string message, Value payload);

    void OnCreated() override { RegisterEndpointListener(); }
    void OnStarted() override { Initialize(); }
    void OnFrame() override;
    void OnDestroyed() override { UnRegisterEndpointListener(); }

protected:
    virtual void Initialize() {}
    virtual void OnAsyncCalled() {}
    virtual bool CanCallAsync() { return true; }
    virtual void RegisterEndpointListener() {}
    virtual void UnRegisterEndpointListener() {}

private:
    struct SimulatedMessage {
        float m_timer = 0;
        std::string m_message;
        Value m_payload;
    };

    Ref<QZ::Lumox::Manager> m_subsystem;
    std::deque<SimulatedMessage> m_messages;
};

}  // namespace game
