/*
 * Shows the ranking of the qualifiers and the bracket of the finals. Both screens request their
 * data when they are added to the stack and listen for it while they have the focus. The ranking
 * is sorted before it goes to the scroll list, so a cell can take its rank and colour from its
 * index. The bracket is drawn round by round, with one slot per label.
 */
#include "features/alliance/screens/battle/Standings.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/constants/GameColorValue.h"

namespace game {

using namespace QZ;

using namespace GameColorValue;

DESCRIBE_MEMBERS(AllianceForwardSelectionCellController, Rank, NameLabel, OwnerLabel, LevelLabel, MemberCountLabel,
                 ScoreLabel)
DESCRIBE_MEMBERS(AllianceForwardSelectionScroll)
DESCRIBE_MEMBERS(AllianceForwardSelectionUI, Scroll)
DESCRIBE_MEMBERS(AllianceFinalsUI, QuarterLabels, HalfLabels, FinalsLabels, ChampionLabels)

void AllianceForwardSelectionCellController::Fill(const QualifierPtr& alliance) {
    Rank->SetRank(DataIndex);
    NameLabel->SetText(alliance->Name);
    OwnerLabel->SetText(alliance->Owner);
    LevelLabel->SetText(alliance->Level);
    MemberCountLabel->SetText(Format("{0}/{1}", alliance->MemberCount, alliance->MaxMemberCount));
    ScoreLabel->SetText(alliance->Score);

    // The first three places have their own colours and the rest share the fourth: index 1 gives
    // yellow, and index 7 is clamped to 3 and gives light yellow.
    static constexpr Colour kRankColours[] = {Red_Color, Yellow_Color, Green_Color, Yellow_Light_Color};
    for (const auto& label : {NameLabel, OwnerLabel, LevelLabel, MemberCountLabel, ScoreLabel})
        label->SetColour(kRankColours[std::clamp(DataIndex, 0, 3)]);
}

Task AllianceForwardSelectionUI::OnAddToStack() {
    RaceBattle().GetForwardSelectionInfo();
    co_await Super::OnAddToStack();
}

void AllianceForwardSelectionUI::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceRaceBattle::battleForwardSelectionId, this, &AllianceForwardSelectionUI::ShowRanking);
}

void AllianceForwardSelectionUI::ShowRanking() {
    auto& ranking = RaceBattle().ForwardSelectionMembers->Members;
    // Sorts the shared list itself, highest score first. Equal scores keep their order, so they
    // don't swap places when the list is drawn again: 50, 80, 50 becomes 80 followed by the two
    // 50s as they were.
    std::ranges::stable_sort(ranking, std::greater(), &AllianceForwardSelectionMember::Score);
    Scroll->SetDataItems(ranking);
}

// A slot is either open (no name yet), a bye or an alliance. An open slot shows the lock, a bye is
// grey without lines, and an alliance has the combine line, plus the win line if it has won or
// grey if it has lost.
static void ShowSlot(Label& label, const FinalsMember& member) {
    const bool isBye = member.Name == FinalsMember::kBye;
    const bool isAlliance = !member.Name.empty() && !isBye;
    const bool isOut = isBye || (isAlliance && member.State == eBattleResult::fail);
    // The name of a bye is a text id and has to be translated, while an alliance's name is shown
    // as it is.
    label.SetText(isBye ? Localizer::GetString(member.Name) : member.Name);
    label.SetColour(isOut ? Gray_Color : Yellow_Light_Color);

    // The label must have a parent, but the widget and the marks on it are optional.
    const SceneObject& slot = *label.GetSceneObject().GetParent();
    if (auto* surface = slot.Get<Widget>()) surface->SetColour(isOut ? Gray_Color : Colour::white);
    const auto showMark = [&](std::string_view name, bool isShown) {
        if (SceneObject* mark = slot.FindPath(name)) mark->SetActive(isShown);
    };
    showMark("Lock", member.Name.empty());
    showMark("WinLine", isAlliance && member.State == eBattleResult::win);
    showMark("CombineLine", isAlliance);
}

static void ShowRound(const std::vector<Ref<Label>>& labels, const std::vector<FinalsMember>& members) {
    // Labels beyond the known members are drawn from a default FinalsMember, so results of an
    // earlier draw don't remain. Members beyond the labels are left out.
    for (size_t i = 0; i < labels.size(); ++i) ShowSlot(*labels[i], i < members.size() ? members[i] : FinalsMember());
}

Task AllianceFinalsUI::OnAddToStack() {
    RaceBattle().GetFinalsInfo();
    co_await Super::OnAddToStack();
}

void AllianceFinalsUI::OnFocus() {
    Super::OnFocus();
    whileFocused.Add(AllianceRaceBattle::battleFinalsId, this, &AllianceFinalsUI::ShowBracket);
}

void AllianceFinalsUI::ShowBracket() {
    const AllianceFinalsMembers& bracket = *RaceBattle().FinalsMembers;
    ShowRound(QuarterLabels, bracket.QuarterMembers);
    ShowRound(HalfLabels, bracket.HalfMembers);
    ShowRound(FinalsLabels, bracket.FinalsMembers);
    ShowRound(ChampionLabels, bracket.ChampionMembers);
}

}  // namespace game
