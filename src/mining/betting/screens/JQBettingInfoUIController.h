#pragma once

#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "mining/betting/BettingData.h"
#include "mining/betting/screens/MatchView.h"
#include "mining/screens/MineScreen.h"

namespace game {

/// Lets the player enter the amount of a bet ("JQBettingInfoUI"). The parameters are "matchData" and "choose", a side.
class JQBettingInfoUIController : public MineScreen {
    DESCRIBE(JQBettingInfoUIController, MineScreen)
public:
    Ref<MatchView> match;
    /// The chosen side.
    Ref<Label> BettingLabel;
    Ref<TextInput> Input;
    /// The estimated winnings.
    Ref<Label> ComputeLabel;

    void OnInputChange();
    void OnLeftBtnClick() { WriteStake(int64_t(curDorinCount) - 1); }
    void OnRightBtnClick() { WriteStake(int64_t(curDorinCount) + 1); }
    void OnSureBtnClick();

    void SetMenuData(const Value& param) override;

private:
    /// Clamps the amount to the range from 0 to the player's coins.
    void SetStake(int64_t wanted);
    /// Also shows the amount in the input.
    void WriteStake(int64_t wanted);

    QuizItemData MatchData;
    eResultState choose = eResultState::None;
    int32_t curDorinCount = 0;
};

}  // namespace game
