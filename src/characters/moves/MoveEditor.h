#pragma once

#include "core/Names.h"
#include "gamedata/templates/MovePlaces.h"

/// Moves, their timed events and the effects that those play.
namespace MoveEditor {
using namespace engine;
}
