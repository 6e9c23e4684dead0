/*
 * Fills the four pages that raise a partner: attributes, grade, stars and skills. A new partner or
 * a new tab leads to InitCultivateInfo, which draws only the current page from partnerData. The
 * buttons for levels, grades and holes first ask the data manager whether the step is possible,
 * then send the request. Each request carries the handler from RedrawAndRaise, which draws the
 * page again and, if the server accepted, raises an event for the other screens. Skill breaks and
 * tooltips are left to other screens, which get the partner or its ids.
 */
#include "features/partners/screens/ZVPartnerCultivateController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "features/common/GameItemUtil.h"
#include "features/common/items/UIShowItem.h"
#include "features/partners/PartnerEvents.h"
#include "features/partners/ZVPartnerConfig.h"
#include "features/partners/ZVPartnerDataManager.h"
#include "features/partners/screens/ZVPartnerStarController.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "render/atlas/DynamicUISprite.h"
#include "shell/events/EventManager.h"
#include "ui/common/heroes/BuddyAttributesManager.h"
#include "ui/common/progress/GetShare.h"
#include "ui/common/util/ZVUIUtil.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

using namespace ZVPartnerConfig;
using enum ZVPartnerData::SkillType;

DESCRIBE_MEMBERS(ZVPartnerCultivateController, Pages, TabSprites, LevelLabel, ExpLabel, ExpSlider, AttackLabel,
                 DefLabel, LifeLabel, ComboLabel, CritLabel, AttackBonusLabel, DefBonusLabel, LifeBonusLabel,
                 CommonSkillSprite, PassiveSkillSprite, ActiveSkillSprite, ExIcon, CurIcon, ExQualitySprite,
                 CurQualitySprite, ExLevelLabel, CurLevelLabel, ConditionLabel, ExStarController, CurStarController,
                 UpGradeCostItemList, ShardNeedNumLabel, ShardOwnNumLabel, StarUpAttrTranList, StarUpBtn, StarHoleUpBtn,
                 CommonSkillBreakSprite, PassiveSkillBreakSprite, ActiveSkillBreakSprite, CommonSkillBreakNameLabel,
                 PassiveSkillBreakNameLabel, ActiveSkillBreakNameLabel, CommonSkillBreakLevelLabel,
                 PassiveSkillBreakLevelLabel, ActiveSkillBreakLevelLabel, OnTabBtnClick, OnLevelUpBtnClick,
                 OnMulitLevelUpBtnClick, OnUpGradeBtnClick, OnStarHoleUpBtnClick, OnStarUpBtnClick, OnShardBtnClick,
                 OnCommonSkillClick, OnPassiveSkillClick, OnActiveSkillClick, OnSkillBreakBtnClick)

static constexpr int32_t kMostStars = 6;
// Only the upper number in the label on the skill page; nothing here stops a skill at this level.
static constexpr int32_t kTopSkillLevel = 15;

static const CharacterTemplateManager& Characters() {
    return CharacterTemplateManager::Instance();
}

static ZVPartnerDataManager& Partners() {
    return ZVPartnerDataManager::Instance();
}

/// Returns an empty template if the tables lack the skill.
static SkillTemplate GetSkill(const ZVPartnerData& partner, ZVPartnerData::SkillType type) {
    const auto skill = SkillTemplateManager::Instance().GetTemplate(partner.SkillId(type));
    return skill ? *skill : SkillTemplate();
}

// Pages and TabSprites go by the same index as the values of CultivateType, so a change to one
// needs the same change in the others. A missing tab sprite makes at() throw.
void ZVPartnerCultivateController::SetCurType(CultivateType type) {
    curType = type;
    for (size_t tab = 0; tab < Pages.size(); ++tab) {
        const bool isChosen = tab == static_cast<size_t>(type);
        Pages[tab]->SetActive(isChosen);
        TabSprites.at(tab)->SetSpriteName(isChosen ? CULTIVATE_TAB_OPEN : CULTIVATE_TAB_CLOSE);
    }
    // A page is filled only while it is the current one, so the page just opened may still show an
    // earlier partner or older values. Before the first partner arrives this does nothing.
    InitCultivateInfo(partnerData);
}

void ZVPartnerCultivateController::InitCultivateInfo(const PartnerPtr& partner) {
    // A null partner leaves the previous one on the screen and in partnerData.
    if (!partner) return;
    // Stored before drawing, because the four Show methods read the member and take no parameter.
    partnerData = partner;
    switch (curType) {
        case CultivateType::Info: return ShowInfo();
        case CultivateType::UpGrade: return ShowUpGrade();
        case CultivateType::StarUp: return ShowStarUp();
        case CultivateType::Skill: return ShowSkills();
    }
}

// The four tabs

static void ShowAttribute(Label& baseLabel, Label& bonusLabel, float base, double total) {
    baseLabel.SetText(Format("{0}", base));
    // The bonus is rounded down: a base of 100 and a total of 112.7 show "100" and "+12". If the
    // total doesn't exceed the base, the label is emptied, which also removes the previous
    // partner's bonus.
    bonusLabel.SetText(total > base ? Format("+{0}", std::floor(total - base)) : "");
}

static std::string FormatPercent(float fraction) {
    // Cuts off the fraction and doesn't round: 0.257 gives "25%".
    return Format("{0}%", std::trunc(fraction * 100));
}

void ZVPartnerCultivateController::ShowInfo() {
    const ZVPartnerData& partner = *partnerData;
    // The limit comes from the grade and the character's type, so the same level can show as 20/20
    // before an upgrade and with a higher limit after it.
    const auto evolution = Characters().GetEvolutionInfo(partner.UpGradeId(), partner.HeroInfo->char_type);
    if (evolution)
        LevelLabel->SetText(Localizer::Format("ID_PARTNER_LEVEL_OF", partner.Level(), evolution->level_limit));

    // A partner that isn't owned has no level, but must still replace the previous partner's experience.
    const auto level = Characters().GetHeroLevelInfo(partner.Level());
    const int32_t exp = level ? Partners().GetPartnerCurLevelExp(partner.StatId) : 0;
    ExpLabel->SetText(level ? Format("{0}/{1}", exp, level->buddy_exp) : "");
    ExpSlider->SetValue(level ? GetShare(exp, level->buddy_exp) : 0);

    const HeroStatTemplate& stat = *partner.HeroStat;
    // Attributes are found by the path of an owned hero, such as "heroStats.101". If there are
    // none, the default values are used.
    const auto grown =
        BuddyAttributesManager::GetAttributsByBuddyInventoryID(Format("heroStats.{0}", partner.HeroId), false)
            .value_or(AttributesData());
    // The base values stay the same: without the bonus, training would seem to have no effect.
    ShowAttribute(*AttackLabel, *AttackBonusLabel, stat.base_ATK, grown.m_PATK);
    ShowAttribute(*DefLabel, *DefBonusLabel, stat.base_DEF, grown.m_PDEF);
    ShowAttribute(*LifeLabel, *LifeBonusLabel, stat.base_MaxHP, grown.m_MaxHP);
    // Combo and critical chance come from the template alone, so training doesn't change what is
    // shown here.
    ComboLabel->SetText(FormatPercent(stat.ChainAtk));
    CritLabel->SetText(FormatPercent(stat.CritP));

    CommonSkillSprite->SetSpriteName(GetSkill(partner, Common).Icon);
    PassiveSkillSprite->SetSpriteName(GetSkill(partner, Passive).Icon);
    ActiveSkillSprite->SetSpriteName(GetSkill(partner, Active).Icon);
}

void ZVPartnerCultivateController::ShowUpGrade() {
    const ZVPartnerData& partner = *partnerData;
    const int32_t grade = partner.UpGradeId();
    const auto current = Characters().GetEvolutionInfo(grade, partner.HeroInfo->char_type);
    // Null at the top grade, and also if the current grade isn't in the tables. Both the condition
    // text and the list of costs depend on it, and the pointer to the current grade is used only
    // if this one is set.
    const auto next = current ? Characters().GetEvolutionInfo(grade + 1, partner.HeroInfo->char_type) : nullptr;
    // Draws one side of the comparison. Both sides share icon, level and stars, so only the frame,
    // which follows the grade, tells them apart.
    const auto showSide = [&](DynamicUISprite& icon, Sprite& frame, Label& level, ZVPartnerStarController& stars,
                              int32_t step) {
        icon.SetSpriteName(partner.HeroInfo->icon);
        frame.SetSpriteName(UP_GRADE_SPRITE_NAME_DIC[ZVPartnerDataManager::GetPartnerQuality(step).quality]);
        level.SetText(partner.Level());
        stars.SetSrarList(partner.Star());
    };
    showSide(*ExIcon, *ExQualitySprite, *ExLevelLabel, *ExStarController, grade);
    // At the top grade there is nothing to compare with, so both sides show the current grade.
    showSide(*CurIcon, *CurQualitySprite, *CurLevelLabel, *CurStarController, next ? grade + 1 : grade);
    // Tells what the next grade is good for.
    ConditionLabel->SetText(
        next ? Localizer::Format("ID_PARTNER_GRADE_CONDITION", current->level_limit, next->level_limit)
             : Localizer::GetString("ID_PARTNER_TOP_GRADE"));

    // The parent of an item is its slot, which also holds the label with the amount. The slots are
    // hidden first, because the last partner may have needed more materials than this one.
    for (const Ref<UIShowItem>& item : UpGradeCostItemList) item->GetSceneObject().GetParent()->SetActive(false);
    if (!next) return;
    auto item = UpGradeCostItemList.begin();
    for (const auto& [id, needed] : next->materialDic) {
        // Materials beyond the number of slots aren't shown.
        if (item == UpGradeCostItemList.end()) break;
        SceneObject& slot = *(*item)->GetSceneObject().GetParent();
        slot.SetActive(true);
        // Reads as owned/needed: with 3 in the inventory and 10 required, "3/10".
        slot.FindPath("Label")->Get<Label>()->SetText(Format("{0}/{1}", GameItemUtil::GetInventoryItemNum(id), needed));
        (*item++)->SetItemData({.type = "gaminventory", .id = id});
    }
}

void ZVPartnerCultivateController::ShowStarUp() {
    const ZVPartnerData& partner = *partnerData;
    // For a partner that isn't owned, show its initial stars and the shards required to summon it.
    const bool isOwned = partner.HeroId > 0;
    const int32_t star = isOwned ? partner.Star() : partner.HeroInfo->init_star;
    const int32_t lit = partner.StarHole();
    // Holes are counted from 1 in the tables, so with 3 lit the next is number 4, and its price is
    // the one shown.
    const auto nextHole = Characters().GetStarInfoByLevelHole(star, lit + 1);
    ShardOwnNumLabel->SetText(partner.ShardNum());
    // Null means that this star has no further hole, and the price is then 0.
    ShardNeedNumLabel->SetText(!isOwned ? partner.HeroInfo->summon_shard : nextHole ? nextHole->cost_shard : 0);

    const auto holes = Characters().GetStarInfoListByStarLevel(star);
    ShowFirst(StarUpAttrTranList, std::ssize(holes));
    // Goes by the shorter of the two lists, so neither extra holes in the tables nor extra entries
    // on the screen lead out of range.
    for (int32_t i = 0; i < std::min(std::ssize(holes), std::ssize(StarUpAttrTranList)); ++i) {
        const Ref sprite = StarUpAttrTranList[i]->FindPath("Sprite")->Get<Sprite>();
        const Ref label = StarUpAttrTranList[i]->FindPath("Label")->Get<Label>();
        // With 3 holes lit, sprites 0 to 2 and labels 0 to 3 are shown: the label at index 3 tells
        // in advance what the next hole will give.
        SetShown(sprite, i < lit);
        SetShown(label, i <= lit);
        sprite->SetSpriteName(PARTNER_STAR_UP_ATTR_SPRITE_NAME_DIC[partner.HeroInfo->char_type]);
        label->SetText(
            Format("{0}+{1}", Localizer::GetString(PARTNER_STAR_UP_ATTR_NAME_DIC[holes[i]->attr]), holes[i]->param));
    }
    // Takes turns with StarUpBtn: the button for a hole is there while some are unlit, the one for
    // the star when the number is full.
    SetShown(StarHoleUpBtn, lit < ZVPartnerData::kHolesPerStar);
    // Here the button stays visible but grey at the highest star, so the player can tell that the
    // end is reached.
    ZVUIUtil::SetGreyButtonEnable(*StarHoleUpBtn, partner.Star() < kMostStars);
    SetShown(StarUpBtn, lit == ZVPartnerData::kHolesPerStar);
}

void ZVPartnerCultivateController::ShowSkills() {
    // The three skills differ only in their type and widgets. A skill that the tables lack gives
    // an empty icon and name, which clears those of the previous partner.
    const auto show = [this](ZVPartnerData::SkillType type, DynamicUISprite& icon, Label& name, Label& level) {
        const SkillTemplate skill = GetSkill(*partnerData, type);
        icon.SetSpriteName(skill.Icon);
        name.SetText(skill.Name);
        level.SetText(Localizer::Format("ID_PARTNER_SKILL_LEVEL_OF", partnerData->SkillLevel(type), kTopSkillLevel));
    };
    show(Common, *CommonSkillBreakSprite, *CommonSkillBreakNameLabel, *CommonSkillBreakLevelLabel);
    show(Passive, *PassiveSkillBreakSprite, *PassiveSkillBreakNameLabel, *PassiveSkillBreakLevelLabel);
    show(Active, *ActiveSkillBreakSprite, *ActiveSkillBreakNameLabel, *ActiveSkillBreakLevelLabel);
}

// Requests

template <class Event>
Action<bool> ZVPartnerCultivateController::RedrawAndRaise() {
    // The page is drawn again after a refusal too, so it matches the data whatever the reply was.
    // It is drawn before the event, so listeners run when this panel is already up to date.
    // partnerData is read when the reply comes: if another partner has been chosen meanwhile, that
    // one is drawn.
    return {this, [this](bool accepted) {
                InitCultivateInfo(partnerData);
                if (accepted) EventManager::Raise(Event());
            }};
}

void ZVPartnerCultivateController::LevelUp(int32_t levels) {
    if (!partnerData) return;
    // The check spares a request that can't succeed and tells the player why. It goes by StatId,
    // while the request needs the HeroId, which only an owned partner has.
    if (const PartnerCheck check = Partners().IsCanLevelUp(partnerData->StatId); !check) return check.ShowMessage();
    Partners().LevelUp(partnerData->HeroId, levels, RedrawAndRaise<OnPartnerLevelUpSucc>());
}

void ZVPartnerCultivateController::OnUpGradeBtnClick() {
    if (!partnerData) return;
    // Like levels, but with its own event, so listeners can tell which kind of step was accepted.
    if (const PartnerCheck check = Partners().IsCanUpGrade(partnerData->StatId); !check) return check.ShowMessage();
    Partners().UpGrade(partnerData->HeroId, RedrawAndRaise<OnPartnerUpGradeSucc>());
}

void ZVPartnerCultivateController::OnStarHoleUpBtnClick() {
    if (!partnerData) return;
    // Only the check is special to holes. The request is the same as for a star, so the partner's
    // data decides which of the two it means.
    if (const PartnerCheck check = Partners().IsCanStarHoleUp(partnerData->StatId); !check) return check.ShowMessage();
    // A lit hole changes the rating on the screen, as a star does.
    Partners().StarUp(partnerData->InfoId, RedrawAndRaise<OnPartnerStarUpSucc>());
}

void ZVPartnerCultivateController::OnStarUpBtnClick() {
    // Needs no count of the holes here, because ShowStarUp offers this button only when they are
    // all lit.
    if (partnerData) Partners().StarUp(partnerData->InfoId, RedrawAndRaise<OnPartnerStarUpSucc>());
}

// Other screens

void ZVPartnerCultivateController::ShowSkillTip(ZVPartnerData::SkillType type) const {
    if (!partnerData) return;
    // The tooltip takes id and level in one text: skill 11003 at level 4 becomes "11003,4".
    const std::string skill = Format("{0},{1}", partnerData->SkillId(type), partnerData->SkillLevel(type));
    UITooltipManager::Instance()->DisplayTooltipForPress(skill, "Skill", "default", Vec3(0),
                                                         ePressTipAnchorType::LeftDown);
}

void ZVPartnerCultivateController::OnShardBtnClick() {
    // The tooltip looks things up by text, so the numeric StatId is converted first.
    if (partnerData) UITooltipManager::Instance()->DisplayTooltipSrc(ToText(partnerData->StatId), "Generic", "default");
}

void ZVPartnerCultivateController::OnSkillBreakBtnClick(int32_t skill) {
    if (!partnerData) return;
    // The skill's number from the button goes along with the partner, so that the screen opens on
    // the skill whose button was pressed.
    GlobalMenuManager::Instance()->Open("ZVPartnerSkillBreakView",
                                        Table{{"partner", Value::Of(partnerData)}, {"skill", skill}});
}

}  // namespace game
