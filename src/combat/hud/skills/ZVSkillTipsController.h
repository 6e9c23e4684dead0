#pragma once

#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// Describes a skill for a while, when its icon has been pressed.
class ZVSkillTipsController : public Component {
    DESCRIBE(ZVSkillTipsController, Component)
public:
    Ref<Widget> Container;
    Ref<Label> SkillTypeLabel;
    Ref<Sprite> SkillTypeBG;
    Ref<Label> SkillNameLabel, SkillLevelLabel, SPCostLabel, SkillDescLabel;
    Ref<DynamicUISprite> IconSprite;
    Ref<TweenAlpha> FadeoutAlphaTween;
    /// Seconds before the tip fades.
    float ResidentTime = 2;
    std::string AoyiSkillFlagSpriteName = "Ty_Flag_1";
    std::string OtherSkillFlagSpriteName = "Ty_Flag_2";

    /// Does nothing for a skill that the tables lack.
    void Show(int32_t skillId);

private:
    Task FadeLater();
};

}  // namespace game
