#pragma once

#include "features/pvp/LadderData.h"
#include "features/pvp/screens/PvpScreen.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

namespace game {

class UIShowItem;

/// "LadderUI": the player's rank in the season, the daily box, and the search for an opponent.
class LadderController : public PvpScreen {
    DESCRIBE(LadderController, PvpScreen)
public:
    Ref<Label> StageLeftNameLabel;
    Ref<Sprite> StageLeftSprite;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Label> ProgressBarLabel;
    Ref<Label> LeftEndTimeLabel;
    Ref<Label> RankLabel;
    Ref<Label> WinNumLabel;
    Ref<Label> FailNumLabel;
    Ref<Label> TotalNumLabel;
    Ref<Label> WinRateLabel;
    std::vector<Ref<UIShowItem>> SeasonAwardItemList;

    // The daily box
    Ref<Label> HasMatchNumLabel;
    Ref<Label> NeedMatchNumLabel;
    Ref<Sprite> BoxSprite;

    // Only one of these is shown: the second while searching.
    Ref<SceneObject> MatchBtn;
    Ref<SceneObject> MatchingBtn;
    Ref<Label> MatchCountdownLabel;

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFocus() override;
    void OnBlur() override;
    void OnCancelButtonClick() override;

    void OnMatchBtnClick();
    void OnBoxBtnClick();
    void OnRankBtnClick() { ShowComingSoon(); }
    void OnStoreBtnClick() { OpenView("ZVStoreUI", "ladder"); }
    void OnRuleButtonClick() { OpenRules("ID_LADDER_RULES"); }
    void OnAdjustFormation();

private:
    void OnLadderInfoListener(const std::string& path, INodeData& data);
    void ShowProgress(const LadderInfo& info);
    void ShowRecord(const LadderInfo& info);
    void ShowBox();
    void ShowSeasonAward(int32_t rank);
    void ShowSeasonTime();
    void SetSearching(bool isSearching);
    Task CountdownEndTime();
    Task MatchTimer();

    /// True while searching for an opponent.
    bool _hasMatch = false;
    /// True until the server has answered the last start or end of a search.
    bool isWaiting = false;
    double _startMatchTime = 0;
    TaskHandle seasonCountdown;
    /// The end of the season after which the standing was last requested.
    int32_t fetchedEnd = -1;
    TaskHandle searchTimer;
};

}  // namespace game
