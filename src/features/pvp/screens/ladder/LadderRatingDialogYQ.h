#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

namespace game {

/// The result of a ladder match: the points won or lost, and the progress towards the next stage.
class LadderRatingDialogYQ : public RatingDialog {
    DESCRIBE(LadderRatingDialogYQ, RatingDialog)
public:
    Ref<SceneObject> m_VictoryFx;
    Ref<SceneObject> m_DefeatFx;
    Ref<Label> m_StageNameLabel;
    Ref<Label> m_ScoreLabel;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Label> ProgressBarLabel;

    void Show();

    void OnEnabled() override;

private:
    void ShowProgress(const std::string& stage, int32_t points);
};

}  // namespace game
