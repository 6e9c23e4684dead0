#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// Callbacks between screens and the tutorial guide, which the guide and the player's movement set. While they are
/// unset, no guide is running.
struct GuideHooks {
    /// The name of the view in front, for the conditions of guides.
    std::string FocusViewName;

    Delegate<bool()> isRunning;
    /// The guide's mask keeps the player from everything, so also from walking.
    Delegate<bool()> isMaskForbidding;
    /// Lets the player's character walk, or not.
    Delegate<void(bool)> setNavigation;
    /// The guide's step forbids steering by a held finger.
    Delegate<bool()> stopLongPressInMove;
    /// While there are any, only touches on these objects of the world count.
    Delegate<std::vector<SceneObject*>()> getHighlightedMeshes;
    /// Goes on with the guide on the screen that has the focus now.
    Delegate<void(SceneObject&)> executeStep;
    /// The same for a part of the HUD that a guide may point at while it is folded away.
    Delegate<void(SceneObject&)> executeSpecialStep;

    // For battles
    /// Starts the current step through the GuideControllers of a screen; false if it isn't theirs, and then the
    /// callback never runs.
    Delegate<bool(SceneObject&, const Delegate<void()>& onFinish)> executeControllers;
    Delegate<int32_t()> getCurrentStepId;
    /// Plays a dialogue of the story. Nobody calls back while this is unset.
    Delegate<void(int32_t id, const Delegate<void()>& onFinish)> playDialogue;
};
GuideHooks& GetGuideHooks();

/// While one exists, changes of the focus don't reach the guides: they treat a player who answers a dialog as still
/// being in the screen below.
struct FocusViewKeeper {
    const std::string below = GetGuideHooks().FocusViewName;
    ~FocusViewKeeper();
};

}  // namespace game
