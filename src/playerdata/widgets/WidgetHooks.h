#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

#include <cstdint>
#include <string>

namespace engine {
class SceneObject;
}

namespace game {

/// The reasons for which touches are blocked.
ENUM(InputBlockReason, UI_SERVER_REQUEST = 0, SET_BLOCK_PANEL_ON, BINDABLE_ITEM_FLY_ANIM, SOCKET_ITEM_FLY_ANIM,
     CONVERT_FLY_ANIM, CORVANE_BLOCK_UI_INTERACTION, SCREEN_TRANSITION_MASK, UI_GUIDE_FOBIDDEN)

/// Callbacks from item slots and other widgets to the screens and the sound, set by WidgetLinks. A callback that isn't
/// set does nothing.
struct WidgetHooks {
    /// Blocks touches for this many seconds, or until unblockInput is called with the same reason.
    Delegate<void(InputBlockReason, float)> blockInput;
    Delegate<void(InputBlockReason)> unblockInput;
    Delegate<bool()> isInputBlocked;
    /// Plays a UI sound, unless the player has switched these off.
    Delegate<void(const std::string&)> postSound;
    /// Let an object float gently around its position, and stop that.
    Delegate<void(SceneObject&)> startFloating;
    Delegate<void(SceneObject&)> stopFloating;
    /// Tells the player how much of a resource was received.
    Delegate<void(const std::string&, int64_t)> showAward;
};

WidgetHooks& GetWidgetHooks();

}  // namespace game
