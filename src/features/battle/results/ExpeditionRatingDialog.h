#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Grid;
class ProgressBar;
}  // namespace engine

namespace game {

class UIGameItem;

/// The result of an expedition battle: a banner, and the team with its remaining health.
class ExpeditionRatingDialog : public RatingDialog {
    DESCRIBE(ExpeditionRatingDialog, RatingDialog)
public:
    /// Both lists have one element per team member.
    std::vector<Ref<UIGameItem>> m_HeroItems;
    std::vector<Ref<ProgressBar>> m_HeroBloods;
    Ref<SceneObject> m_Heros;
    Ref<Grid> m_HerosGrid;
    Ref<SceneObject> m_Victory;
    Ref<SceneObject> m_VicFx;
    Ref<SceneObject> m_DefeatFx;

    void InitRating();
    void OnVictoryAnimFinished() { StartTask(DoHerosAnimation()); }

    void OnEnabled() override;

private:
    void ShowSlot(size_t slot, const Value& entry);
    Task DoHerosAnimation();
};

}  // namespace game
