#pragma once

#include "core/Names.h"

namespace game {

/// Base of all events on the event bus. An event only exists during the call of Raise: listeners copy what they need
/// later.
struct GameEvent {};

/// Second base of events that the scripts of levels and cinematics hear, too: their state machines get "CORVANE_" and
/// the name of the class. It applies to the class that names itself here, not to derived ones.
///
///     struct OnInteractEvent : GameEvent, VisibleAtDesignLevel<OnInteractEvent>
///
/// The event may say more by two functions:
/// - std::vector<Ref<SceneObject>> GetRelevantGameObjects() const: only machines on or below these hear it.
/// - void UpdateFsmEventData(GraphEventData& data) const: writes down what actions can read when it comes.
template <class Event>
struct VisibleAtDesignLevel {};

}  // namespace game
