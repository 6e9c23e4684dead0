/*
 * Fills the cells of the war's rankings from their data rows. The legion cells switch between a
 * filled and an empty look depending on whether the row has a name, and return early for an empty
 * one, so the widgets set after that check aren't updated.
 */
#include "features/legion/war/screens/RankCells.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceScreen.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ScoreBoardCell, Rank, Name, Score)
DESCRIBE_MEMBERS(ScoreBoardDynamicScroll)
DESCRIBE_MEMBERS(QualifyRankCell, Filled, Empty, Enter, Rank, Name, Score, RankSprite, Icon)
DESCRIBE_MEMBERS(QualifyRankDynamicScroll)
DESCRIBE_MEMBERS(FinalRankCell, Filled, Empty, Enter, Name, Icon)

void ScoreBoardCell::Fill(const ScoreBoardData& row) {
    // A rank of -1 stands for a place beyond the first hundred.
    Rank->SetText(row.Rank == -1 ? ">100" : ToText(row.Rank));
    Name->SetText(row.Name.value_or(""));
    Score->SetText(row.Score);
}

void ScoreBoardCell::Clean() {
    ClearTexts({Rank, Name, Score});
}

void QualifyRankCell::Fill(const LegionRankData& row) {
    // Set before the check for a name, so an empty place still gets its rank.
    SetRank(row.Rank);
    Filled->SetActive(row.Name.has_value());
    Empty->SetActive(!row.Name);
    if (!row.Name) return;
    Icon->SetSpriteName(row.Icon);
    Name->SetText(*row.Name);
    Score->SetText(row.Score);
    Enter->SetActive(row.enter);
}

void QualifyRankCell::SetRank(int32_t rank) {
    static constexpr std::array kMedals = {"Ty_Arena_Icon_Jin", "Ty_Arena_Icon_Yin", "Ty_Arena_Icon_Tong"};
    // Ranks 1 to 3 use the entries 0 to 2; 0, 4 and above get no medal.
    const bool hasMedal = rank >= 1 && rank <= std::ssize(kMedals);
    Rank->SetText(rank);
    SetShown(RankSprite, hasMedal);
    if (hasMedal) RankSprite->SetSpriteName(kMedals[rank - 1]);
}

void FinalRankCell::Fill(const LegionRankData& legion) {
    item = legion;
    Filled->SetActive(item.Name.has_value());
    Empty->SetActive(!item.Name);
    if (!item.Name) return;
    Icon->SetSpriteName(item.Icon);
    Name->SetText(*item.Name);
    Enter->SetActive(item.enter);
}

}  // namespace game
