#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Grid;
class ProgressBar;
}  // namespace engine

namespace game {

/// The result of a battle in the challenge camp: a banner and the team.
class ChallengeRatingDialogZV : public RatingDialog {
    DESCRIBE(ChallengeRatingDialogZV, RatingDialog)
public:
    /// Both lists have one element per team member.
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
