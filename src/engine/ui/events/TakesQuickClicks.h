#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// A mark for objects that lie on each other and are meant to be clicked quickly, one after the other.
class TakesQuickClicks : public Component {
    DESCRIBE(TakesQuickClicks, Component)
};

}  // namespace engine
