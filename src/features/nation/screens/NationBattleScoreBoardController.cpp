/*
 * Slides a panel of nation scores in and out and fills it on demand. Opening it calls ScoreRank
 * only if the last request is old enough, and UpdateList then sorts the answer into ranked cells.
 * The side of the panel and its open state together decide where the arrow points.
 */
#include "features/nation/screens/NationBattleScoreBoardController.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/data/Reading.h"
#include "features/nation/screens/NationScreen.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationBattleScoreBoardCell, RankLabel, NameLabel, ScoreLabel)
DESCRIBE_MEMBERS(NationBattleScoreBoardController, Arrow, MotionFrameTween, ScoreBoardCells, OnPullBtnClick,
                 OnSlideFinished)

static constexpr int64_t kScoreLifeSeconds = 120;

void NationBattleScoreBoardCell::Fill(const NationScore& scoreData) {
    const std::string nation = NationUtil::LocalizeNationName(scoreData.Name);
    RankLabel->SetText(scoreData.Rank);
    // A nation without a localized name is shown by its raw name.
    NameLabel->SetText(nation.empty() ? scoreData.Name : nation);
    ScoreLabel->SetText(scoreData.Score);
}

void NationBattleScoreBoardController::SetDirection(bool isLeft) {
    mLeftSide = isLeft;
    // Only the sign of x is set, so repeated calls are harmless: 300 becomes -300 for the left
    // side and stays so.
    for (Vec3* end : {&MotionFrameTween->from, &MotionFrameTween->to})
        end->x = std::copysign(end->x, isLeft ? -1.0f : 1.0f);
    ShowArrow();
}

void NationBattleScoreBoardController::ShowArrow() {
    // Flipped when the panel is open on the right or closed on the left.
    Arrow->SetFlip(mOpen != mLeftSide ? Flip::Horizontally : Flip::Nothing);
}

void NationBattleScoreBoardController::OnPullBtnClick() {
    mOpen = !mOpen;
    // Scores are kept for 120 seconds: after a request at 1000, opening at 1100 shows the old
    // ones, and opening at 1121 asks again.
    if (mOpen && Time::Now() - LastRequestTs > kScoreLifeSeconds) {
        LastRequestTs = Time::Now();
        Nation().ScoreRank(territoryIndex, {this, &Self::UpdateList});
    }
    // The panel must be active to slide, and OnSlideFinished has switched it off after the last
    // closing.
    SetShown(MotionFrameTween, true);
    MotionFrameTween->Play(mOpen);
    ShowArrow();
}

void NationBattleScoreBoardController::UpdateList(const Value& result) {
    if (!result) {
        // Request the scores again when the panel is opened next.
        LastRequestTs = 0;
        return;
    }
    const Value& entries = Dot::Find("nation.scoreRank", result);
    if (!entries) return Debug::LogError("nationScoreRank is null");
    std::vector<NationScore> scores;
    ForEachEntry(entries, [&](const std::string&, const Value& entry) {
        if (entry) scores.push_back({.Name = Dot::String("n", entry, ""), .Score = Dot::Integer("s", entry, 0)});
    });
    // Ascending, so scores of 10, 20 and 30 get the ranks 3, 2 and 1 below. Of two equal scores,
    // the later entry ranks higher.
    std::ranges::stable_sort(scores, {}, &NationScore::Score);

    // The loop writes to one cell for each score, so the cells have to exist before it. At least
    // the template must be in the layout.
    ZVUIUtil::SetNumTemplate(*ScoreBoardCells.at(0), ScoreBoardCells, std::ssize(scores), 0);
    // The highest score, which is the last one, goes to the top.
    for (size_t i = 0; i < scores.size(); ++i) {
        scores[i].Rank = int32_t(scores.size() - i);
        ScoreBoardCells[scores[i].Rank - 1]->Fill(scores[i]);
    }
}

}  // namespace game
