#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// Callbacks from screens and battles to the tutorial guide, set by GuideManager. While they are unset, no guide is
/// running.
struct GuideHooks {
    /// The name of the view in front, for the conditions of guides.
    std::string FocusViewName;

    Delegate<bool()> isRunning;
    /// The guide's mask keeps the player from everything, so also from walking.
    Delegate<bool()> isMaskForbidding;
    /// The guide's step forbids steering by a held finger.
    Delegate<bool()> stopLongPressInMove;
    /// Goes on with the guide on the screen that has the focus now.
    Delegate<void(SceneObject&)> executeStep;
    /// The same for a part of the HUD that a guide may point at while it is folded away.
    Delegate<void(SceneObject&)> executeSpecialStep;

    // For battles
    /// Starts the current step through the GuideControllers of a screen; false if it isn't theirs, and then the
    /// callback never runs.
    Delegate<bool(SceneObject&, const Delegate<void()>& onFinish)> executeControllers;
    Delegate<int32_t()> getCurrentStepId;
};
GuideHooks& GetGuideHooks();

/// While one exists, changes of the focus don't reach the guides: they treat a player who answers a dialog as still
/// being in the screen below.
struct FocusViewKeeper {
    const std::string below = GetGuideHooks().FocusViewName;
    ~FocusViewKeeper();
};

}  // namespace game
