#pragma once

#include "features/battle/results/RatingDialog.h"

namespace game {

/// A simple banner. The player can continue after a delay. No screen has it yet.
class RobRatingDialogYQ : public RatingDialog {
    DESCRIBE(RobRatingDialogYQ, RatingDialog)
public:
    Ref<SceneObject> m_Rating;
    /// In seconds.
    float m_ContinueCanClickDelay = 2;

    void OnEnabled() override;

private:
    Task DoShownVictoryAnimation();
};

}  // namespace game
