#pragma once

#include "core/Names.h"
#include "engine/ui/motion/PlayTween.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"

namespace game {

struct CombatSkillActionEvent;

/// Shows the step of a combo of the player's side, and the damage bonus that it has reached.
class ComboTipsController : public Component {
    DESCRIBE(ComboTipsController, Component)
public:
    Ref<SceneObject> container;
    Ref<Sprite> bgSprite;
    Ref<Label> comboIndexLabel, percentageLabel;
    /// By step. The last colours serve all further steps, and the backgrounds repeat.
    std::vector<Colour> gradientTopCols, gradientBottomCols;
    std::vector<std::string> bgTexes;
    std::vector<Flip> bgTexFlips;
    Ref<PlayTween> playTween;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnSkillAction(const CombatSkillActionEvent& event);
};

}  // namespace game
