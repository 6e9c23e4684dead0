/*
 * Declares the screen with the player's bets, the scroll list in it and the cell for a single bet.
 * The list reuses cells through Fill and Clean, so a cell holds no state of its own beyond the
 * match id that its button needs.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "mining/betting/BettingData.h"
#include "mining/betting/screens/MatchView.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

/// One of the player's bets.
class MyBettingItem : public DynamicCellController<MyBettingItemData> {
    DESCRIBE(MyBettingItem, DynamicCellController<MyBettingItemData>)
public:
    Ref<MatchView> match;
    Ref<Label> TimeLabel;
    Ref<Label> sideLabel;
    Ref<Label> oddsLabel;
    Ref<Label> stakeLabel;
    Ref<Label> winningsLabel;
    Ref<Label> stateLabel;
    // Active only while the bet can be claimed, so a bet that is undecided, lost or still being
    // checked shows no button.
    Ref<SceneObject> RewordBtn;
    /// Shown instead of the button when the winnings were claimed.
    Ref<SceneObject> BtnBG;

    void Fill(const MyBettingItemData& bet) override;
    // Hides a cell that has no bet to show. Fill activates it again.
    void Clean() override { GetSceneObject().SetActive(false); }
    void GetBtnClick();

private:
    // Set by each Fill, so that a click claims the bet that the cell shows now.
    int32_t matchId = 0;
};

class MyBettingItemDynamicScroll : public DynamicGridScroll<MyBettingItem> {
    DESCRIBE(MyBettingItemDynamicScroll, DynamicGridScroll<MyBettingItem>)
};

/// The player's bets ("JQMyBettingUI").
class JQMyBettingUIController : public MineScreen {
    DESCRIBE(JQMyBettingUIController, MineScreen)
public:
    Ref<MyBettingItemDynamicScroll> ScrollView;

    // Called by the cells with the id of their match.
    void Claim(int32_t matchId);

    Task OnAddToStack() override;

private:
    void OnResetItems();
    void MarkAsClaimed(int32_t matchId);
};

}  // namespace game
