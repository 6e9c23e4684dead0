/*
 * Describes the hit event and the animator as the preview's members.
 */
#include "characters/moves/HitEventPreview.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(HitEventPreview, HitEvent, Animator)

}  // namespace game
