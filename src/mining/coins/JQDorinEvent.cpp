/*
 * Gives all callers the same set of events.
 */
#include "mining/coins/JQDorinEvent.h"

#include "engine/base/Global.h"

namespace game {

JQDorinEvent& JQDorinEvent::Get() {
    static Global<JQDorinEvent> events;
    return *events;
}

}  // namespace game
