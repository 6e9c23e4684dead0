#pragma once

#include "characters/moves/events/CombatEvents.h"
#include "engine/stage/Animator.h"

namespace game {

/// Tells the tools of move authors which hit to show on which character.
class HitEventPreview : public Component {
    DESCRIBE(HitEventPreview, Component)
public:
    MoveEditor::HitEventInfo HitEvent;
    Ref<engine::Animator> Animator;
};

}  // namespace game
