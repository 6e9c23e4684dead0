#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Label;
}  // namespace engine

namespace game {

/// The result of a battle for a resource. The amount is the level's yield, multiplied by the share of the damage dealt.
class ResourceRating : public RatingDialog {
    DESCRIBE(ResourceRating, RatingDialog)
public:
    Ref<SceneObject> m_VicFx;
    Ref<SceneObject> m_DefeatFx;
    Ref<Label> m_ProgressLabel;
    Ref<Label> m_DamageLabel;
    Ref<Label> m_TotolLabel;

    void OnEnabled() override;

private:
    /// The data path of the table with "damage" and "bar".
    virtual std::string GetFiguresPath() const = 0;
};

class ExpSpringRatingVQ : public ResourceRating {
    DESCRIBE(ExpSpringRatingVQ, ResourceRating)
    std::string GetFiguresPath() const override { return "combat.rewards[0]"; }
};

class TreasuryRatingVQ : public ResourceRating {
    DESCRIBE(TreasuryRatingVQ, ResourceRating)
    std::string GetFiguresPath() const override { return "combat.rewards[0].gold"; }
};

}  // namespace game
