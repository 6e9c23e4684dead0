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

/// Why the player's fingers are kept from the screens.
ENUM(InputBlockReason, UI_SERVER_REQUEST = 0, SET_BLOCK_PANEL_ON, BINDABLE_ITEM_FLY_ANIM, SOCKET_ITEM_FLY_ANIM,
     CONVERT_FLY_ANIM, CORVANE_BLOCK_UI_INTERACTION, SCREEN_TRANSITION_MASK, UI_GUIDE_FOBIDDEN)

/// What widgets here ask of higher folders, which fill it in when the hub starts (see HubStart). What nobody has filled
/// in does nothing.
struct WidgetHooks {
    /// Keeps fingers out for so many seconds at most, or until the reason is taken back.
    Delegate<void(InputBlockReason, float)> blockInput;
    Delegate<void(InputBlockReason)> unblockInput;
    Delegate<bool()> isInputBlocked;
    /// Sounds of the UI, which the player can switch off.
    Delegate<void(const std::string&)> postSound;
    /// Opens the tooltip of a slot's item. Its load button raises OnLoadClick.
    Delegate<void(UIBindableItemDataLookup&)> showItemTooltip;
    /// Let an object float gently about its place, and put it back there.
    Delegate<void(SceneObject&)> startFloating;
    Delegate<void(SceneObject&)> stopFloating;
    /// Whether the screen that sets gems into sockets is open without an equipment.
    Delegate<bool()> lacksEquipmentToSocket;
    /// Whether the player's VIP level opens a privilege. Without an answer, none is open.
    Delegate<bool(const std::string&)> isPrivilegeOpen;
    /// Tells the player how much of a resource was received.
    Delegate<void(const std::string&, int64_t)> showAward;
    /// Tells the forge what the next piece costs.
    Delegate<void(int32_t)> setForgeCost;
};

WidgetHooks& GetWidgetHooks();

}  // namespace game
