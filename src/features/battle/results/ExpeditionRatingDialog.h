#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Grid;
class ProgressBar;
}  // namespace engine

namespace game {

class UIGameItem;

/// Rates a battle of an expedition: the banner, and the team with the health that it has left.
class ExpeditionRatingDialog : public RatingDialog {
    DESCRIBE(ExpeditionRatingDialog, RatingDialog)
public:
    /// One of each for every slot of the team.
    std::vector<Ref<UIGameItem>> m_HeroItems;
    std::vector<Ref<ProgressBar>> m_HeroBloods;
    Ref<SceneObject> m_Heros;
    Ref<Grid> m_HerosGrid;
    /// The title.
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
