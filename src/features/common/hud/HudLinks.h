#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"

#include <optional>
#include <string>

namespace game {

/// The stage of the online gift that the player is waiting for.
struct OnlineGiftCountdown {
    /// "HH:mm:ss"
    std::string text;
    float secondsLeft = 0;
    float totalSeconds = 0;

    bool IsOver() const { return secondsLeft < 1; }
};

/// What the main screen asks of other features, which fill it in at a HubStart. A link that is unset does nothing and
/// answers false or empty.
struct HudLinks {
    // The rules of the red points
    Delegate<bool()> hasWelfareAward;
    /// Of the grow plan or the liveness chests.
    Delegate<bool()> hasActivityChest;

    Delegate<bool()> hasReceivedFirstChargeGift;
    /// Empty when no stage is left.
    Delegate<std::optional<OnlineGiftCountdown>()> getOnlineGift;
};
HudLinks& GetHudLinks();

}  // namespace game
