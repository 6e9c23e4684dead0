/*
 * Draws a match for the betting screens and turns a side into coloured text. Show puts either the
 * versus sprite or the score between the teams, depending on whether a score is given.
 */
#include "mining/betting/screens/MatchView.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "mining/screens/MineScreen.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MatchView, Nation_1Icon, Nation_2Icon, Nation_1Name, Nation_2Name, VsSprite, MainScoreLabel)

std::string DescribeSide(eResultState side) {
    switch (side) {
        case eResultState::Win: return JQBallQuizConfig::Sheng + Localizer::GetString("ID_FootBall_Sheng");
        case eResultState::Draw: return JQBallQuizConfig::Ping + Localizer::GetString("ID_FootBall_Ping");
        case eResultState::Fail: return JQBallQuizConfig::Fu + Localizer::GetString("ID_FootBall_Fu");
        // Without a chosen side the label stays blank.
        default: return "";
    }
}

void MatchView::Show(const MatchTeams& teams, const std::optional<std::string>& score) {
    Nation_1Icon->SetSpriteName(teams.Icon1);
    Nation_2Icon->SetSpriteName(teams.Icon2);
    Nation_1Name->SetText(teams.Team1Name);
    Nation_2Name->SetText(teams.Team2Name);
    VsSprite->SetActive(!score);
    SetShown(MainScoreLabel, score.has_value());
    // The text is also set without a score, so that a reused view doesn't keep the score of an
    // earlier match.
    MainScoreLabel->SetText("[fff348]" + score.value_or(""));
}

}  // namespace game
