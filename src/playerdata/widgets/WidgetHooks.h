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

class UIBindableItemDataLookup;

/// The reasons for which touches are blocked.
ENUM(InputBlockReason, UI_SERVER_REQUEST = 0, SET_BLOCK_PANEL_ON, BINDABLE_ITEM_FLY_ANIM, SOCKET_ITEM_FLY_ANIM,
     CONVERT_FLY_ANIM, CORVANE_BLOCK_UI_INTERACTION, SCREEN_TRANSITION_MASK, UI_GUIDE_FOBIDDEN)

/// Callbacks that higher folders set when the hub starts (see HubStart). A callback that isn't set does nothing.
struct WidgetHooks {
    /// Blocks touches for this many seconds, or until unblockInput is called with the same reason.
    Delegate<void(InputBlockReason, float)> blockInput;
    Delegate<void(InputBlockReason)> unblockInput;
    Delegate<bool()> isInputBlocked;
    /// Plays a UI sound, unless the player has switched these off.
    Delegate<void(const std::string&)> postSound;
    /// Opens the tooltip of a slot's item. Its load button raises OnLoadClick.
    Delegate<void(UIBindableItemDataLookup&)> showItemTooltip;
    /// Let an object float gently around its position, and stop that.
    Delegate<void(SceneObject&)> startFloating;
    Delegate<void(SceneObject&)> stopFloating;
    /// True if the screen for setting gems into sockets is open and no equipment is chosen.
    Delegate<bool()> lacksEquipmentToSocket;
    /// True if the player's VIP level includes a privilege.
    Delegate<bool(const std::string&)> isPrivilegeOpen;
    /// Tells the player how much of a resource was received.
    Delegate<void(const std::string&, int64_t)> showAward;
    /// Tells the forge what the next piece costs.
    Delegate<void(int32_t)> setForgeCost;
};

WidgetHooks& GetWidgetHooks();

}  // namespace game
