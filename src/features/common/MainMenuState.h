#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

/// The state that the mine's main menu shares with other screens.
struct MainMenuState {
    /// The avatar in the menu. The avatar picker updates it.
    Ref<engine::Sprite> _HeadIcon;
    /// True once the menu was shown. The node guide waits for this.
    bool isGetIncome = false;
    /// The income dialog was closed, but its effect hasn't been played yet.
    bool isPlayGetIncome = false;
    /// The mine has gained a level, but the effect hasn't been played yet.
    bool isMineUplevel = false;
    /// The activities were shown once. Kept here because the menu is recreated after each battle.
    bool PopupActivity = false;
    /// The notice about current events was shown once over the heroes' HUD.
    bool hasShownEvents = false;
    /// The number of world-chat messages since the chat was last closed.
    int32_t chatNum = 0;
};

/// Reset for each account.
MainMenuState& GetMainMenuState();

}  // namespace game
