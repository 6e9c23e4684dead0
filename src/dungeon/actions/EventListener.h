#pragma once

#include "engine/graph/StateMachine.h"
#include "shell/events/EventManager.h"

#include <algorithm>

namespace game {

/// Base of the actions that wait for a game event.
class EventListenerAction : public GraphAction {
    DESCRIBE(EventListenerAction, GraphAction)
public:
    /// Hears events of all objects, not only those that concern the machine's owner.
    bool ignoreRelevance = false;
};

/// Listens to one class of events for as long as its state is active, also after it has finished. The event only lives
/// during the call.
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
    /// An event that names no objects concerns all.
    bool ConcernsOwner(const Event& evt) const {
        if constexpr (requires { evt.GetRelevantGameObjects(); }) {
            const auto objects = evt.GetRelevantGameObjects();
            return objects.empty() || std::ranges::count(objects, &GetOwner()) > 0;
        }
        return true;
    }
};

}  // namespace game
