#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Grid;
class Label;
class ProgressBar;
}  // namespace engine

namespace game {

/// Shows a partner's level and the experience gained in the battle.
class CamapignVictoryExpDataSet : public Component {
    DESCRIBE(CamapignVictoryExpDataSet, Component)
public:
    Ref<Label> m_Level;
    Ref<Label> m_Exp_Label;
    Ref<ProgressBar> m_Exp_Progress;
    Ref<Label> m_Exp_Add_Label;
    /// The data path of the table whose "quantity" is the gained experience.
    std::string RewardsPath;

    void SetExp(const std::string& heroId);
};

/// The result of campaign battles, and of all battle types without their own dialog: a banner, then the team with its
/// experience, then the stars.
class CampaignRatingDialogYQ : public RatingDialog {
    DESCRIBE(CampaignRatingDialogYQ, RatingDialog)
public:
    Ref<SceneObject> m_XP;
    Ref<Grid> m_XPGrid;
    /// Both have a ResultBanner.
    Ref<SceneObject> m_Victory;
    Ref<SceneObject> m_Defeat;
    /// Optional. Has a CampaignStarController.
    Ref<SceneObject> m_Stars;
    /// Both lists have one element per team member.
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
