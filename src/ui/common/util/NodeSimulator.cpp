/*
 * Queues scripted messages and hands them to the manager in order. Only the front timer runs:
 * delays of 1 and 2 seconds deliver after about 1 and 3.
 */
#include "ui/common/util/NodeSimulator.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "service/Manager.h"

namespace game {

DESCRIBE_MEMBERS(NodeSimulator)

void NodeSimulator::SetSubsystem(QZ::Lumox::Manager* subsystem) {
    m_subsystem = subsystem;
}

void NodeSimulator::SetNextAsyncCall(float delay, std::string message, Value payload) {
    m_messages.push_back({delay, std::move(message), std::move(payload)});
}

void NodeSimulator::OnFrame() {
    if (m_messages.empty()) return;
    m_messages.front().m_timer -= GetClock().delta;
    // A message that is due waits here until there is a manager and CanCallAsync agrees.
    if (!m_subsystem || m_messages.front().m_timer > 0 || !CanCallAsync()) return;
    const SimulatedMessage due = m_messages.front();
    m_messages.pop_front();
    m_subsystem->Async(due.m_message, due.m_payload);
    OnAsyncCalled();
}

}  // namespace game
