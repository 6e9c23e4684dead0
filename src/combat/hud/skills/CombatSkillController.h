#pragma once

#include "combat/hud/skills/ZVSkillTipsController.h"
#include "combat/sync/CombatSyncEvents.h"

namespace game {

class Combatant;
struct SkillTemplate;

/// Chooses a fighter's skill and target and sends them to the server: as the player selects in its panel, or by rules
/// in auto mode.
class CombatSkillController : public Component {
    DESCRIBE(CombatSkillController, Component)
public:
    /// The server's codes for the two skills of a fighter.
    static constexpr int32_t kCommonType = 0;
    static constexpr int32_t kSpecialType = 1;

    Ref<SceneObject> CommonObjct, PassiveObject, SpecialSkillObj;
    Ref<DynamicUISprite> CommonSkillIconSprite, PassiveSkillIconSprite, SpecialSkillIconSprite;
    Ref<BasicSprite> SpecialSkillCDMaskSprite;
    Ref<Label> SpecialSkillCDTurnLabel;
    Ref<SceneObject> CommonSkillSelectedFrame, SpecailSkillSelectedFrame;
    /// Shown, with its tweens playing, while the special skill could be chosen.
    Ref<SceneObject> SpecialSkillTweenObject;
    Ref<ZVSkillTipsController> SkillTipsCtrl;

    /// Preselects the common skill.
    void ShowSkill(const CombatCharacterPtr& characterData);
    void AutoSelectSkill(const CombatCharacterPtr& characterData);
    void AttackTargetUseAI(const CombatCharacterPtr& characterData);
    /// The weakest fighter of the team that the skill aims at; 0 if it aims at none.
    static int32_t GetAttackTargetActionIDUseAI(int32_t skillId);
    /// The living fighter with the fewest hit points, or the last one if all have fallen; 0 for an empty list.
    static int32_t FindMinHpOne(const CombatCharacterList& list);

    void OnCommonSkillSelect();
    void OnSpecialSkillSelect();
    void OnCommonSkillPress() { ShowDetails(&CombatCharacterSyncData::CommondSkill); }
    void OnSpecialSkillPress() { ShowDetails(&CombatCharacterSyncData::SpecialSkill); }
    void OnPassiveSkillPress() { ShowDetails(&CombatCharacterSyncData::PassiveSkill); }

    void Hide();
    /// Also ends the aiming.
    void Withdraw();

    void OnCreated() override;
    void OnFrame() override { UpdateSelect(); }

private:
    void SetTargetingInfo(int32_t skillId, int32_t type);
    /// Arms the target selection for a team, and gives the fighters that can be picked.
    std::vector<Combatant*> AimAt(int32_t team, const SkillTemplate* skill);
    void PlaySpecailSelectFXAnimation();
    void UpdateSelect();
    int32_t GetSelectedTargetActionId() const;
    void SetFocus(int32_t actionId);
    void Send(int32_t skillId, int32_t type, int32_t target) const;
    void ShowDetails(CombatCharacterSyncData::SkillCDData CombatCharacterSyncData::* skill) const;
    bool HasPointsForSpecial() const;
    bool IsSpecialRecovered() const { return chooser->SpecialSkill.CD < 1; }

    CombatCharacterPtr chooser;
    int32_t selectedSkill = 0;
    int32_t selectedType = kCommonType;
    /// The enemy that the player has touched in auto mode, on whom all further choices fall.
    CombatCharacterPtr focus;
};

}  // namespace game
