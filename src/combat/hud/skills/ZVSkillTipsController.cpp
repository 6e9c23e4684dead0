/*
 * Fills a tip with a skill's texts, flag and icon, and lets it fade after ResidentTime seconds.
 * Show writes the labels, shows the container, rewinds the alpha tween and starts FadeLater, which
 * plays the tween when the time is up.
 */
#include "combat/hud/skills/ZVSkillTipsController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVSkillTipsController, Container, SkillTypeLabel, SkillTypeBG, SkillNameLabel, SkillLevelLabel,
                 SPCostLabel, SkillDescLabel, IconSprite, FadeoutAlphaTween, ResidentTime, AoyiSkillFlagSpriteName,
                 OtherSkillFlagSpriteName)

static const char* GetKindTextId(eSkillType type) {
    switch (type) {
        case eSkillType::ACTIVE: return "ID_COMBAT_SKILL_SPECIAL";
        case eSkillType::NORMAL: return "ID_COMBAT_SKILL_COMMON";
        case eSkillType::PASSIVE: return "ID_COMBAT_SKILL_PASSIVE";
        // Types without a text of their own give null, on which Show logs an error and still fills
        // in the rest.
        default: return nullptr;
    }
}

void ZVSkillTipsController::Show(int32_t skillId) {
    const auto skill = SkillTemplateManager::Instance().GetTemplate(skillId);
    if (!skill) return;
    if (const char* kind = GetKindTextId(skill->Type)) {
        SkillTypeLabel->SetText(Localizer::GetString(kind));
        SkillTypeBG->SetSpriteName(skill->Type == eSkillType::ACTIVE ? AoyiSkillFlagSpriteName
                                                                     : OtherSkillFlagSpriteName);
    } else {
        Debug::LogError("skillType error for skillid={0}", skillId);
    }
    SkillNameLabel->SetText(skill->Name);
    SkillLevelLabel->SetText("1");
    SPCostLabel->SetText(skill->SPCost);
    SkillDescLabel->SetText(skill->Description);
    IconSprite->SetSpriteName(skill->Icon);

    Container->GetSceneObject().SetActive(true);
    FadeoutAlphaTween->ResetToBeginning();
    FadeoutAlphaTween->SetEnabled(false);
    // A fade left over from an earlier call must go before the new one starts. With the default of
    // 2 seconds, a second press at 1.5 then fades at 3.5, not at 2.
    StopTasks();
    StartTask(FadeLater());
}

Task ZVSkillTipsController::FadeLater() {
    co_await Seconds(ResidentTime);
    FadeoutAlphaTween->PlayForward();
}

}  // namespace game
