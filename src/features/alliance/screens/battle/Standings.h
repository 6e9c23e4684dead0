/*
 * Declares the ranking list of the qualifiers and the bracket of the finals, two independent
 * screens of the race battle. The ranking goes through a scroll list whose cells draw one alliance
 * each, while the bracket writes straight into labels that are grouped by round.
 */
#pragma once

#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/AllianceScreen.h"
#include "features/common/ranks/RankIconOrNumber.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace game {

using QualifierPtr = std::shared_ptr<AllianceForwardSelectionMember>;

// A row of the ranking. It relies on the list being sorted, because its rank and colour come from
// DataIndex and not from the alliance's data.
class AllianceForwardSelectionCellController : public DynamicCellController<QualifierPtr> {
    DESCRIBE(AllianceForwardSelectionCellController, DynamicCellController<QualifierPtr>)
public:
    Ref<RankIconOrNumber> Rank;
    Ref<Label> NameLabel;
    Ref<Label> OwnerLabel;
    Ref<Label> LevelLabel;
    Ref<Label> MemberCountLabel;
    Ref<Label> ScoreLabel;

    // The alliance must not be null, since its fields are read without a test.
    void Fill(const QualifierPtr& alliance) override;
    void Clean() override { ClearTexts({NameLabel, OwnerLabel, LevelLabel, MemberCountLabel, ScoreLabel}); }
};

class AllianceForwardSelectionScroll : public DynamicGridScroll<AllianceForwardSelectionCellController> {
    DESCRIBE(AllianceForwardSelectionScroll, DynamicGridScroll<AllianceForwardSelectionCellController>)
};

/// The ranking of the qualifiers.
class AllianceForwardSelectionUI : public AllianceScreen {
    DESCRIBE(AllianceForwardSelectionUI, AllianceScreen)
public:
    Ref<AllianceForwardSelectionScroll> Scroll;

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    void OnFocus() override;

private:
    // Sorts the shared members by score before it passes them to the scroll list.
    void ShowRanking();
};

/// The bracket of the finals. The parent of each label can have the children "Lock", "WinLine" and "CombineLine".
class AllianceFinalsUI : public AllianceScreen {
    DESCRIBE(AllianceFinalsUI, AllianceScreen)
public:
    // The index of a label in these four lists is the index of the member in the same round, so
    // their order in the scene matters.
    std::vector<Ref<Label>> QuarterLabels;
    std::vector<Ref<Label>> HalfLabels;
    std::vector<Ref<Label>> FinalsLabels;
    std::vector<Ref<Label>> ChampionLabels;

    Task OnAddToStack() override;
    void OnFocus() override;

private:
    // Redraws the four rounds completely, including slots without a member.
    void ShowBracket();
};

}  // namespace game
