/*
 * Shows how a ladder match changed the player's points, using the values in the player data.
 * OnEnabled picks the effect for the outcome and calls Show, which writes the change and the
 * stage, lets ShowProgress fill the bar, and reports the end of the animation last.
 */
#include "features/pvp/screens/ladder/LadderRatingDialogYQ.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "features/pvp/LadderManager.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "ui/common/progress/GetShare.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LadderRatingDialogYQ, m_VictoryFx, m_DefeatFx, m_StageNameLabel, m_ScoreLabel, ProgressBar,
                 ProgressBarLabel)

static constexpr Colour kGainColour = GameColorValue::Read("2fff9f");

void LadderRatingDialogYQ::OnEnabled() {
    ShowOutcome(*m_VictoryFx, *m_DefeatFx);
    Show();
}

void LadderRatingDialogYQ::Show() {
    const int64_t change = Dot::Integer("ladder.changePoint", GetPlayerData(), 0);
    m_ScoreLabel->SetColour(change > 0 ? kGainColour : GameColorValue::Red_Color);
    // The sign is added by hand and the number formatted without one: -12 gives "-" and the text
    // for 12.
    m_ScoreLabel->SetText((change > 0 ? "+" : "-") + Localizer::Format("ID_RATING_LADDER_POINTS", std::abs(change)));

    const std::string stage = Dot::String("ladder.stage", GetPlayerData(), GameStringValue::Ladder_Stage_Names[0]);
    m_StageNameLabel->SetText(LadderStage::GetStageCharacterName(stage));
    ShowProgress(stage, Dot::Integer("ladder.point", GetPlayerData(), 0));
    onShownAnimCompleted();
}

void LadderRatingDialogYQ::ShowProgress(const std::string& stage, int32_t points) {
    const LadderConfig& config = *LadderManager::Instance().Config;
    const auto& stages = GameStringValue::Ladder_Stage_Names;
    const auto* current = std::ranges::find(stages, stage);
    // The distance to the end is 1 for the last stage and 0 for an unknown one, so neither reads
    // past the table.
    const bool hasNext = std::end(stages) - current > 1;
    const double start = config.GetStageNeedScore(stage);
    const double needed = hasNext ? config.GetStageNeedScore(current[1]) : start;
    if (hasNext && needed == start) Debug::LogError("ladder nextNeed - currentNeed = 0");
    // With stages at 100 and 200 points, 150 points are shown as 50 of 100. Equal bounds give a
    // full bar instead of a division by zero.
    ProgressBar->SetValue(needed == start ? 1 : GetShare(points - start, needed - start));
    ProgressBarLabel->SetText(Format("{0}/{1}", points, needed));
}

}  // namespace game
