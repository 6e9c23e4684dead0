#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

/// What other screens tell the mine's main menu, and ask of it.
struct MainMenuState {
    /// The menu's avatar, for the screen that changes it.
    Ref<engine::Sprite> _HeadIcon;
    /// The menu has been shown. The node guide waits for this.
    bool isGetIncome = false;
    /// The income dialog has closed and its effect hasn't played yet.
    bool isPlayGetIncome = false;
    /// The mine has gained a level and its effect hasn't played yet.
    bool isMineUplevel = false;
    /// The activities have popped up. Kept here because the menu is built anew after each battle.
    bool PopupActivity = false;
    /// The notice of the running events has popped up over the heroes' HUD.
    bool hasShownEvents = false;
    /// World-chat messages since the chat was last closed.
    int32_t chatNum = 0;
};

/// Begins anew with each account.
MainMenuState& GetMainMenuState();

}  // namespace game
