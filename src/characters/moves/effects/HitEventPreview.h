#pragma once

#include "characters/moves/events/CombatEvents.h"
#include "engine/stage/animation/Animator.h"

namespace game {

/// For the tools of move authors: the hit to preview, and the character to show it on.
class HitEventPreview : public Component {
    DESCRIBE(HitEventPreview, Component)
public:
    MoveEditor::HitEventInfo HitEvent;
    Ref<engine::Animator> Animator;
};

}  // namespace game
