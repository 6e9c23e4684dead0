#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/graph/GraphEventData.h"
#include "shell/events/GameEvent.h"

#include <concepts>
#include <exception>
#include <typeinfo>
#include <vector>

namespace game {

struct ReplicatedEvent;

/// The event bus: features raise events here, and others add listeners for them.
///
///     EventManager::Raise(GoldChangedEvent{.newGold = gold});
///     EventManager::AddListener(this, &GoldLabel::OnGoldChanged);    // void OnGoldChanged(const GoldChangedEvent&)
///
/// Raise returns after all listeners have run. A listener gets events of exactly its class, not of derived ones.
class EventManager {
public:
    /// Calls the listeners in the order in which they were added, after the scripts of levels and before the commands.
    /// An error in a listener reaches the raiser after the other listeners have run. A replicated event is raised on
    /// the session's host alone, which sends it to the others.
    template <std::derived_from<GameEvent> Event>
    static void Raise(const Event& event) {
        if constexpr (std::derived_from<Event, ReplicatedEvent>) {
            if (!Event::IsHost()) return;
            RaiseHere(event);
            // Serialize isn't const, since it both reads and writes.
            Event copy = event;
            copy.SendToOthers();
        } else {
            RaiseHere(event);
        }
    }

    /// Calls the method for events of its parameter's class, from the next Raise on. Adding it twice has no effect, and
    /// listeners of destroyed objects are skipped.
    template <class Object, class Owner, class Event>
    static void AddListener(Object* object, void (Owner::*method)(const Event&)) {
        AddListener<Event>({object, method});
    }
    template <class Object, class Owner, class Event>
    static void RemoveListener(Object* object, void (Owner::*method)(const Event&)) {
        RemoveListener<Event>({object, method});
    }

    /// For functions: AddListener<LevelStartEvent>({this, [this](auto&) { … }}).
    template <std::derived_from<GameEvent> Event>
    static void AddListener(const Delegate<void(const Event&)>& listener) {
        if (!Listeners<Event>().Contains(listener)) Listeners<Event>().Add(listener);
    }
    template <std::derived_from<GameEvent> Event>
    static void RemoveListener(const Delegate<void(const Event&)>& listener) {
        Listeners<Event>().Remove(listener);
    }

    /// From now on, each event of the class makes a new Command and calls its Execute(event).
    template <std::derived_from<GameEvent> Event, class Command>
    static void RegisterCommand() {
        if (!Commands<Event>().Contains(&Execute<Event, Command>)) Commands<Event>().Add(&Execute<Event, Command>);
        else LogWarning("Events::RegisterCommand command already registered; ignoring");
    }
    template <std::derived_from<GameEvent> Event, class Command>
    static void UnregisterCommand() {
        if (Commands<Event>().Contains(&Execute<Event, Command>)) Commands<Event>().Remove(&Execute<Event, Command>);
        else LogWarning("Events::UnregisterCommand command not found");
    }

    /// An event that the session's host has raised and sent to us.
    static void OnReplicatedEventRPC(const ReplicatedEvent& event);

private:
    template <class>
    friend struct Replicated;

    template <class Event>
    struct ListenerList : Delegate<void(const Event&)> {
        /// Calls every listener, then throws the first error; further errors are logged.
        void CallAll(const Event& event) const {
            const auto listeners = this->Snapshot();
            if (!listeners) return;
            std::exception_ptr firstError;
            for (auto& listener : *listeners) {
                try {
                    if (listener->Lives()) static_cast<const ListenerList::Target&>(*listener).Call(event);
                } catch (...) {
                    if (firstError) LogCaught("an event's listener");
                    else firstError = std::current_exception();
                }
            }
            if (firstError) std::rethrow_exception(firstError);
        }
    };

    template <class Event>
    static void RaiseHere(const Event& event) {
        if constexpr (std::derived_from<Event, VisibleAtDesignLevel<Event>>) BroadcastToStateMachines(event);
        Listeners<Event>().CallAll(event);
        if (auto& commands = Commands<Event>()) Guarded("a command", [&] { commands(event); });
    }

    template <class Event>
    static void BroadcastToStateMachines(const Event& event) {
        if constexpr (requires { &Event::UpdateFsmEventData; }) event.UpdateFsmEventData(GetGraphEventData());
        if constexpr (requires { &Event::GetRelevantGameObjects; }) {
            SendToStateMachines(typeid(Event), event.GetRelevantGameObjects());
        } else {
            SendToStateMachines(typeid(Event));
        }
    }
    static void SendToStateMachines(const std::type_info& event);
    static void SendToStateMachines(const std::type_info& event, const std::vector<Ref<SceneObject>>& objects);

    template <class Event>
    static ListenerList<Event>& Listeners() {
        static Global<ListenerList<Event>> listeners;
        return *listeners;
    }
    template <class Event>
    static Delegate<void(const Event&)>& Commands() {
        static Global<Delegate<void(const Event&)>> commands;
        return *commands;
    }
    template <class Event, class Command>
    static void Execute(const Event& event) {
        Command().Execute(event);
    }
};

}  // namespace game
