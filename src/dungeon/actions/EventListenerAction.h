#pragma once

#include "engine/graph/StateMachine.h"
#include "shell/events/EventManager.h"

#include <algorithm>

namespace game {

/// Base of the actions that wait for a game event.
class EventListenerAction : public GraphAction {
    DESCRIBE(EventListenerAction, GraphAction)
public:
    /// Reacts to events of all objects, not only to those that concern the state machine's owner.
    bool ignoreRelevance = false;
};

/// Listens to one class of events while its state is active, even after the action has finished. The event is only
/// valid during the call.
template <class Event>
class CORVANE_EventListener : public EventListenerAction {
public:
    void OnEnter() override { EventManager::AddListener(this, &CORVANE_EventListener::OnEvent); }
    void OnExit() override { EventManager::RemoveListener(this, &CORVANE_EventListener::OnEvent); }

protected:
    virtual void OnEventReceived(const Event& evt) = 0;

private:
    void OnEvent(const Event& evt) {
        if (ignoreRelevance || ConcernsOwner(evt)) OnEventReceived(evt);
    }
    /// Events without relevant objects concern all owners.
    bool ConcernsOwner(const Event& evt) const {
        if constexpr (requires { evt.GetRelevantGameObjects(); }) {
            const auto objects = evt.GetRelevantGameObjects();
            return objects.empty() || std::ranges::count(objects, &GetOwner()) > 0;
        }
        return true;
    }
};

}  // namespace game
