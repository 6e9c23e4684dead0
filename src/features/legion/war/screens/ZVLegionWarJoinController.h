#pragma once

#include "features/legion/war/screens/LegionWarScreen.h"
#include "features/legion/war/screens/RankCells.h"

namespace game {

/// "ZVLegionWarJoinView": the legions of each stage, and the buttons to enter it.
class ZVLegionWarJoinController : public LegionWarScreen {
    DESCRIBE(ZVLegionWarJoinController, LegionWarScreen)
public:
    /// One page for each tab.
    std::vector<Ref<SceneObject>> Pages;
    Ref<QualifyRankDynamicScroll> _QualifyRankDynamicScorll;
    Ref<SceneObject> JoinButton;
    Ref<SceneObject> EndButton;
    /// Two buttons for the pairings of the semi-final, then one for the final.
    std::vector<Ref<Button>> CheckButtons;
    Ref<Label> Time;
    /// The first and the fourth legion, then the second and the third.
    std::vector<Ref<FinalRankCell>> SemiFinalCellList;
    std::vector<Ref<FinalRankCell>> FinalCellList;
    std::vector<Ref<UIShowItem>> AwardList;

    void SetCurrentTabValue(ZVLegionWarTabValue tab);
    void OnClickQualifyGame() { SetCurrentTabValue(WarType::Qualify); }
    void OnClickSemifinal() { SetCurrentTabValue(WarType::Semifinal); }
    void OnClickFinal() { SetCurrentTabValue(WarType::Final); }
    void OnEnterBtnClick();
    /// The argument is the index in CheckButtons.
    void OnCheckButtonClick(int32_t pairing);
    void OnInfoBtnClick() { OpenView("ZVLegionWarAwardScreenView", _ZVLegionWarTabValue); }

    // For developers; not used by the layout.
    void OnOpenQualifyWar() { War().OnOpenQualifyWar(); }
    void OnOpenFinalWar() { War().startSemiOrFinalBattle(); }
    void OnQualifyBeginClick() { TestLegionRankData::SkipTo(LegionWarTimeLine::QualifyGame); }
    void OnSemiFinalBeginClick() { TestLegionRankData::SkipTo(LegionWarTimeLine::SemiFinalEnter); }
    void OnFinalBeginClick() { TestLegionRankData::SkipTo(LegionWarTimeLine::FinalEnter); }

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnCancelButtonClick() override;
    void OnFrame() override;

private:
    void OnLegionRankListListener();
    void OnSemiFinalInitListener();
    void OnFinalInitListener();
    void ShowButtons();
    std::array<LegionRankData, 2> GetPair(int32_t pairing) const;
    /// The pairing of the current tab that includes the player's legion.
    std::optional<int32_t> FindOwnPairing() const;
    void ChoosePairing(int32_t pairing) const;

    ZVLegionWarTabValue _ZVLegionWarTabValue = WarType::Qualify;
    /// The stage for which the buttons were last updated.
    LegionWarTimeLine shownStage{};
};

}  // namespace game
