#pragma once

#include "core/Names.h"
#include "gamedata/templates/world/MovePlaces.h"

/// Moves, their timed events and the effects that those play.
namespace MoveEditor {
using namespace engine;
}
