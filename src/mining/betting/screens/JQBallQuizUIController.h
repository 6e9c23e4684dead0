#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "mining/betting/BettingData.h"
#include "mining/betting/screens/MatchView.h"
#include "mining/screens/MineScreen.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

/// A match with the odds for each side.
class QuizItem : public DynamicCellController<QuizItemData> {
    DESCRIBE(QuizItem, DynamicCellController<QuizItemData>)
public:
    Ref<Label> TitleLabel;
    /// Shown if the match is closed, to make it grey.
    Ref<SceneObject> m_Bg;
    Ref<MatchView> match;
    // Buttons for team 1, a draw and team 2.
    Ref<Label> BtnLabel_1;
    Ref<Label> BtnLabel_2;
    Ref<Label> BtnLabel_3;

    void Fill(const QuizItemData& item) override;
    void Clean() override { GetSceneObject().SetActive(false); }
    void OnBettingBtnClick(eResultState side);

private:
    QuizItemData data;
};

class QuizItemDynamicScroll : public DynamicGridScroll<QuizItem> {
    DESCRIBE(QuizItemDynamicScroll, DynamicGridScroll<QuizItem>)
};

/// The list of matches that the player can bet on ("JQFootBallQuizUI").
class JQBallQuizUIController : public MineScreen {
    DESCRIBE(JQBallQuizUIController, MineScreen)
public:
    Ref<QuizItemDynamicScroll> m_ItemScroll;
    Ref<Label> TopLabel;
    Ref<MinePanel> RuleObj;

    void OnRuleOpenBtnClick() { RuleObj->Open(); }
    void OnRuleCloseBtnClick() { RuleObj->Close(); }
    void OnMyBettingBtnClick();

    void OnFocus() override;
};

}  // namespace game
