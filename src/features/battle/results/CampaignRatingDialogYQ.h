#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Grid;
class Label;
class ProgressBar;
}  // namespace engine

namespace game {

/// A partner's level and the experience that the battle has brought.
class CamapignVictoryExpDataSet : public Component {
    DESCRIBE(CamapignVictoryExpDataSet, Component)
public:
    Ref<Label> m_Level;
    Ref<Label> m_Exp_Label;
    Ref<ProgressBar> m_Exp_Progress;
    Ref<Label> m_Exp_Add_Label;
    /// Where the table with the "quantity" of experience stands.
    std::string RewardsPath;

    void SetExp(const std::string& heroId);
};

/// Rates campaign battles, and all kinds without a dialog of their own: the banner, then the team with its experience,
/// then the stars.
class CampaignRatingDialogYQ : public RatingDialog {
    DESCRIBE(CampaignRatingDialogYQ, RatingDialog)
public:
    Ref<SceneObject> m_XP;
    Ref<Grid> m_XPGrid;
    /// Each carries a ResultBanner.
    Ref<SceneObject> m_Victory;
    Ref<SceneObject> m_Defeat;
    /// Optional; carries a CampaignStarController.
    Ref<SceneObject> m_Stars;
    /// One of each for every slot of the team.
    std::vector<Ref<UIBuddyShowItem>> m_BuddyShowItems;
    std::vector<Ref<CamapignVictoryExpDataSet>> m_ExpSetItems;

    void Reset();
    void ShowXP();
    void ShowBuddyData();
    void OnFXAnimFinished() { ShowXP(); }
    void OnXPAnimFinished() { StartTask(DoShownStarAnimation()); }

    /// Plays a particle effect on a medal, and destroys it afterwards.
    static Task SpawnMedalVFX(Ref<SceneObject> effect, Ref<SceneObject> medal, float delay);
    static std::string GetStarRatingText(int32_t star);

    void OnEnabled() override;

private:
    Task DoShownVictoryAnimation();
    Task DoShownStarAnimation();
};

}  // namespace game
