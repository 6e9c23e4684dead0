/*
 * Holds one action for the tooltip's load button until the next answer uses it up.
 */
#include "playerdata/widgets/LoadClick.h"

#include "engine/base/Global.h"

#include <utility>

namespace game {

static Global<Delegate<void()>> loadAction;

void SetLoadAction(const Delegate<void()>& action) {
    *loadAction = action;
}

void AnswerTooltip(eLoadType type) {
    // Emptied before the call, so the action can set a new one.
    const Delegate<void()> action = std::exchange(*loadAction, {});
    if (type != eLoadType::Default) action();
}

}  // namespace game
