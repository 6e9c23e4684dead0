/*
 * Shows the result of a stage: the legions that won it, the heroes and the awards. SetMenuData
 * picks the stage through Type, and has to come before OnAddToStack, which reads it to choose
 * texts and winners. The qualifying stage takes its winners from the legion ranking, the
 * semi-final from the list of finalists. Another type yields no legions, so the title and the grid
 * are hidden.
 */
#include "features/legion/war/screens/ZVLegionWarAwardController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/battle/BattleResultScreenController.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AwardScreenLegionItem, Icon, Name)
DESCRIBE_MEMBERS(ZVLegionWarAwardController, WinAwards, JoinAwrds, WinAwardsLabel, JoinAwardsLabel, TitleLabel,
                 HeroLabel, LegionsGrid, LegionItems, Type, LeaveResultScreen)

void AwardScreenLegionItem::SetItemData(const LegionRankData& legion) {
    Icon->SetSpriteName(legion.Icon);
    Name->SetText(legion.Name.value_or(""));
}

void ZVLegionWarAwardController::LeaveResultScreen() {
    BattleResultScreenController::LeaveResultScreen();
}

void ZVLegionWarAwardController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    Type = Dot::Enum("", param, Type);
}

Task ZVLegionWarAwardController::OnAddToStack() {
    // The contents are filled in before the base class's step is awaited.
    ShowWinLegions();
    ShowAward();
    co_await Super::OnAddToStack();
}

std::vector<LegionRankData> ZVLegionWarAwardController::GetWinners() const {
    std::vector<LegionRankData> winners;
    if (Type == WarType::Qualify) {
        winners = War().LegionRankList->NumberPlaces();
        // Only shortens the list: resizing a shorter one would add blank legions.
        if (winners.size() > WarLegionRankList::kSemiFinalists) winners.resize(WarLegionRankList::kSemiFinalists);
    } else if (Type == WarType::Semifinal) {
        for (const auto& finalist : War().TheFinalLegionList->Rows) {
            // Places without a name are left out, so fewer legions than rows may be shown.
            if (finalist->Name) winners.push_back(*finalist);
        }
    }
    return winners;
}

void ZVLegionWarAwardController::ShowWinLegions() {
    const bool isQualify = Type == WarType::Qualify;
    TitleLabel->SetText(Localizer::GetString(isQualify ? "ID_LEGION_WAR_QUALIFIED_LEGIONS" : "ID_LEGION_WAR_WINNERS"));
    SetShown(HeroLabel, !isQualify && !HeroList.empty());
    HeroLabel->SetText(Localizer::GetString("ID_LEGION_WAR_HEROES") + HeroList);

    const std::vector<LegionRankData> legions = GetWinners();
    SetShown(TitleLabel, !legions.empty());
    LegionsGrid->SetActive(!legions.empty());
    // The first item serves as the template and must exist, even with no winners. The loop below
    // relies on there being an item for each legion afterwards.
    ZVUIUtil::SetNumTemplate(*LegionItems.at(0), LegionItems, std::ssize(legions), 0);
    for (size_t i = 0; i < legions.size(); ++i) LegionItems[i]->SetItemData(legions[i]);
}

void ZVLegionWarAwardController::ShowAward() {
    const bool isQualify = Type == WarType::Qualify;
    WinAwardsLabel->SetText(
        Localizer::GetString(isQualify ? "ID_LEGION_WAR_AWARD_QUALIFIED" : "ID_LEGION_WAR_AWARD_WON"));
    JoinAwardsLabel->SetText(
        Localizer::GetString(isQualify ? "ID_LEGION_WAR_AWARD_TOOK_PART" : "ID_LEGION_WAR_AWARD_LOST"));
    ShowAwards(WinAwards, TestLegionRankData::TheAwards);
    ShowAwards(JoinAwrds, TestLegionRankData::TheAwards);
}

}  // namespace game
