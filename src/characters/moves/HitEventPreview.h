#pragma once

#include "characters/moves/events/CombatEvents.h"
#include "engine/stage/Animator.h"

namespace game {

/// Holds a hit event and the animator to try it on, for the authors of moves.
class HitEventPreview : public Component {
    DESCRIBE(HitEventPreview, Component)
public:
    MoveEditor::HitEventInfo HitEvent;
    Ref<engine::Animator> Animator;
};

}  // namespace game
