#pragma once

#include "engine/scene/Component.h"
#include "features/partners/ZVPartnerData.h"

namespace engine {
class Button;
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

namespace game {

class DynamicUISprite;
class UIShowItem;
class ZVPartnerStarController;

/// The partner hub's panel that raises a partner's level, grade, stars and skills. The current tab is kept when the
/// player selects another partner.
class ZVPartnerCultivateController : public Component {
    DESCRIBE(ZVPartnerCultivateController, Component)
public:
    enum class CultivateType : int32_t { Info, UpGrade, StarUp, Skill };

    /// The pages and their tabs' sprites, in the order of CultivateType.
    std::vector<Ref<SceneObject>> Pages;
    std::vector<Ref<Sprite>> TabSprites;

    // Information. The bonuses are what level and stars add to the base values.
    Ref<Label> LevelLabel, ExpLabel;
    Ref<ProgressBar> ExpSlider;
    Ref<Label> AttackLabel, DefLabel, LifeLabel, ComboLabel, CritLabel;
    Ref<Label> AttackBonusLabel, DefBonusLabel, LifeBonusLabel;
    Ref<DynamicUISprite> CommonSkillSprite, PassiveSkillSprite, ActiveSkillSprite;

    // Grade-up: the partner before ("Ex") and after the step ("Cur"). Each cost item has a label "Label" beside it.
    Ref<DynamicUISprite> ExIcon, CurIcon;
    Ref<Sprite> ExQualitySprite, CurQualitySprite;
    Ref<Label> ExLevelLabel, CurLevelLabel, ConditionLabel;
    Ref<ZVPartnerStarController> ExStarController, CurStarController;
    std::vector<Ref<UIShowItem>> UpGradeCostItemList;

    // Star-up. Each hole has the children "Sprite" and "Label".
    Ref<Label> ShardNeedNumLabel, ShardOwnNumLabel;
    std::vector<Ref<SceneObject>> StarUpAttrTranList;
    Ref<Button> StarUpBtn, StarHoleUpBtn;

    // Skills
    Ref<DynamicUISprite> CommonSkillBreakSprite, PassiveSkillBreakSprite, ActiveSkillBreakSprite;
    Ref<Label> CommonSkillBreakNameLabel, PassiveSkillBreakNameLabel, ActiveSkillBreakNameLabel;
    Ref<Label> CommonSkillBreakLevelLabel, PassiveSkillBreakLevelLabel, ActiveSkillBreakLevelLabel;

    /// Draws the current tab for the partner. With null, keeps the previous partner.
    void InitCultivateInfo(const PartnerPtr& partner);
    CultivateType CurType() const { return curType; }
    void SetCurType(CultivateType type);

    void OnTabBtnClick(int32_t tab) { SetCurType(static_cast<CultivateType>(tab)); }
    void OnLevelUpBtnClick() { LevelUp(1); }
    void OnMulitLevelUpBtnClick() { LevelUp(5); }
    void OnUpGradeBtnClick();
    void OnStarHoleUpBtnClick();
    void OnStarUpBtnClick();
    void OnShardBtnClick();
    void OnCommonSkillClick() { ShowSkillTip(ZVPartnerData::SkillType::Common); }
    void OnPassiveSkillClick() { ShowSkillTip(ZVPartnerData::SkillType::Passive); }
    void OnActiveSkillClick() { ShowSkillTip(ZVPartnerData::SkillType::Active); }
    /// The skill is the value of a SkillType.
    void OnSkillBreakBtnClick(int32_t skill);

    void OnEnabled() override { SetCurType(curType); }

private:
    void ShowInfo();
    void ShowUpGrade();
    void ShowStarUp();
    void ShowSkills();
    void LevelUp(int32_t levels);
    void ShowSkillTip(ZVPartnerData::SkillType type) const;
    /// Returns a callback that redraws the tab, and raises the event if the server has accepted the request.
    template <class Event>
    QZ::Action<bool> RedrawAndRaise();

    CultivateType curType = CultivateType::Info;
    PartnerPtr partnerData;
};

}  // namespace game
