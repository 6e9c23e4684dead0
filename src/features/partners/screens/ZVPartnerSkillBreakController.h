#pragma once

#include "features/partners/ZVPartnerData.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class Label;
class ProgressBar;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// "ZVPartnerSkillBreakView": raises the experience of a partner's three skills. Opened with a PartnerPtr,
/// or with a table of the "partner" and the "skill" that is selected at first.
class ZVPartnerSkillBreakController : public UIController {
    DESCRIBE(ZVPartnerSkillBreakController, UIController)
public:
    using SkillType = ZVPartnerData::SkillType;

    Ref<DynamicUISprite> CommonSkillIcon, ActiveSkillIcon, PassiveSkillIcon;
    /// These mark the selected skill.
    Ref<SceneObject> CommonSelect, ActiveSelect, PassiveSelect;
    Ref<DynamicUISprite> CurSelectSkillIcon;
    Ref<Label> NameLabel, DescLabel, LevelLabel;
    /// The progress within the level: now, and after the next break.
    Ref<ProgressBar> CurExpSlider, NextExpSlider;

    SkillType CurSelect() const { return curSelect; }
    void SetCurSelect(SkillType type);

    void OnCommonSkillBtnClick() { SetCurSelect(SkillType::Common); }
    void OnPassiveSkillBtnClick() { SetCurSelect(SkillType::Passive); }
    void OnActiveSkillBtnClick() { SetCurSelect(SkillType::Active); }
    void OnSkillBreakClick();

    bool ShowUIBlocker() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    void Draw();

    PartnerPtr curPartnerData;
    SkillType curSelect = SkillType::Active;
};

}  // namespace game
