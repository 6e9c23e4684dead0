/*
 * Reads a world from its table in the login reply; missing fields get defaults, such as Smooth for
 * the state.
 */
#include "service/login/GameWorld.h"

#include "core/json/Dot.h"

namespace QZ::Lumox {

GameWorld::GameWorld(const Value& data)
    : Id(Dot::Integer("WID", data, 0)),
      State(Dot::Enum("State", data, eState::Smooth)),
      Name(Dot::String("WName", data, "")),
      Default(Dot::Bool("Default", data, false)),
      P1(Dot::Integer("P1", data, 0)) {}

}  // namespace QZ::Lumox
