#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Grid;
class ProgressBar;
}  // namespace engine

namespace game {

/// Rates a battle of the challenge camp: the banner and the team.
class ChallengeRatingDialogZV : public RatingDialog {
    DESCRIBE(ChallengeRatingDialogZV, RatingDialog)
public:
    /// One of each for every slot of the team.
    std::vector<Ref<UIBuddyShowItem>> m_HeroItems;
    std::vector<Ref<ProgressBar>> m_HeroBloods;
    Ref<SceneObject> m_Heros;
    Ref<SceneObject> m_VicFx;
    Ref<SceneObject> m_DefeatFx;
    Ref<Grid> m_HerosGrid;

    void ShowBuddyData();
    void InitRating() { ShowBuddyData(); }
    void OnVictoryAnimFinished() { StartTask(DoHerosAnimation()); }

    void OnEnabled() override;

private:
    Task DoHerosAnimation();
};

}  // namespace game
