#pragma once

#include "core/Names.h"
#include "engine/graph/StateMachine.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

/// Controls the state machine on its object, which leads the running game from view to view
/// (assets/GameFlow.data.json).
class GameFlowControlManager : public Component {
    DESCRIBE(GameFlowControlManager, Component)
public:
    /// Null outside of the running game.
    static GameFlowControlManager* Instance();

    Ref<StateMachine> m_StateMachine;
    /// The active state before the last event.
    std::string m_PrevStateName;

    /// Sends an event such as "GoToMainLandView" to the state machine.
    void SendEvent(const std::string& eventName);

    /// The action of this class in the active state, or null.
    template <class T>
    T* GetActiveAction() const {
        const MachineState* state = m_StateMachine ? m_StateMachine->GetActiveState() : nullptr;
        if (!state) return nullptr;
        for (const auto& action : state->actions) {
            if (auto* found = dynamic_cast<T*>(action.get())) return found;
        }
        return nullptr;
    }

    void OnCreated() override;
    /// Lowers a slow device's resolution again, since it may have been reset while the program was in the background.
    void OnFocusChanged(bool) override;
};

}  // namespace game
