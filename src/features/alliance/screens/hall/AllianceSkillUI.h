#pragma once

#include "features/alliance/AllianceScreen.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// One skill and the price of its next level.
class AllianceSkillItem : public Component {
    DESCRIBE(AllianceSkillItem, Component)
public:
    Ref<Label> SkillLevelLabel;
    Ref<Label> SkillNameLabel;
    Ref<Label> UpValueLabel;
    Ref<Label> UpCostLabel;
    Ref<DynamicUISprite> SkillIcon;
    Ref<Button> LearnBtn;

    void UpdateInfo(const std::string& skillName, int32_t level);
    void OnLearnClick();

private:
    std::string SkillName;
    int32_t SkillLevel = 0;
    int32_t CostGold = 0;
    /// False while waiting for the server's reply.
    bool IsLearnOver = true;
};

/// The nine skills that members can learn with alliance gold.
class AllianceSkillUI : public AllianceScreen {
    DESCRIBE(AllianceSkillUI, AllianceScreen)
public:
    Ref<Label> LearnLevelUpperLimitLabel;
    Ref<Label> CurAllianceDonateLabel;
    std::vector<Ref<AllianceSkillItem>> SkillItems;

    Task OnAddToStack() override;

private:
    void OnSkillInfoUpdate();
};

}  // namespace game
