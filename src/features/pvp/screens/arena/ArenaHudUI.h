#pragma once

#include "features/pvp/screens/PvpScreen.h"
#include "features/pvp/screens/arena/ArenaChallengerController.h"

namespace engine {
class Label;
}

namespace game {

class UIShowItem;

/// The arena's main screen: the player's rank and remaining challenges, and the opponents.
class ArenaHudUI : public PvpScreen {
    DESCRIBE(ArenaHudUI, PvpScreen)
public:
    Ref<Label> rankLabel;
    Ref<Label> timesLabel;
    Ref<SceneObject> logRedPoint;
    std::vector<Ref<ArenaChallengerController>> challengers;
    std::vector<Ref<UIShowItem>> awardItems;

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnBlur() override;
    void OnCancelButtonClick() override;

    void OnAdjustTeamClick();
    void OnFormationClick();
    void OnRefreshClick();
    void OnBuyTimesClick();
    void OnRefreshCooldownClick();
    void OnAwardClick() { OpenView("ZVArenaRankAwardUI"); }
    void OnRankClick() { ShowComingSoon(); }
    void OnLogClick() { OpenView("ArenaLogUI"); }
    void OnRulesClick() { OpenRules("ID_ARENA_RULES"); }
    void OnStoreClick() { OpenView("ZVStoreUI", "arena"); }

private:
    void OnArenaInfoListener(const std::string& path, INodeData& data);
    void ShowTimes(int64_t remaining);
    void ShowRankAward(int32_t place);
    void OnChallengeButtonClick(const ArenaChallenger& opponent);
    void OnCheckPlayerClick(const ArenaChallenger& opponent);
    void BuyTimes();
    void RefreshCooldown();

    bool IsFirstOpen = true;
    /// True if the formation screen was opened from here.
    bool IsCombatReadyOpen = false;
    /// True until the player is shown the best rank so far, which the last fight has brought.
    bool hasNewRecord = false;
};

}  // namespace game
