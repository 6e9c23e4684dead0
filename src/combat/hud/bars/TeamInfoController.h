#pragma once

#include "combat/CombatLogic.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/widgets/Label.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

class Combatant;
struct CombatAddCombatantEvent;
struct CombatAttributesEvent;
struct CombatBatchNumberEvent;
struct CombatDamageEvent;
struct CombatHealEvent;
struct CombatHitDamageEvent;
struct CombatRemoveCombatantEvent;

/// One side of the battle as a whole: its leader, and the summed health of its fighters. Only game events drive it.
class TeamInfoController : public Component {
    DESCRIBE(TeamInfoController, Component)
public:
    FormationSide teamSide = FormationSide::PlayerOrChallenger;
    Ref<DynamicUISprite> portraitSprite;
    Ref<Label> levelLabel;
    Ref<Label> nameLabel;
    Ref<ProgressBar> healthBar;
    /// Trails the bar.
    Ref<BasicSprite> transitionSprite;
    Ref<Label> healthLabel;
    /// Where a skill's total damage to this side is shown.
    Ref<SceneObject> damageTextTarget;

    /// The enabled panel of a side, or null.
    static TeamInfoController* OfSide(FormationSide side);

    int32_t TargetTotalHp() const { return targetHp; }
    /// What the animation shows at this moment.
    int32_t TotalHp() const { return shownHp; }
    int32_t TotalMaxHp() const { return maxHp; }

    void OnCreated() override;
    void OnEnabled() override;

private:
    /// Handles an event while the panel is enabled.
    template <class Event>
    void Listen(void (TeamInfoController::*handler)(const Event&));
    void OnBatchNumber(const CombatBatchNumberEvent& event);
    void OnHitDamage(const CombatHitDamageEvent& event);
    void OnDamage(const CombatDamageEvent& event);
    void OnHeal(const CombatHealEvent& event);
    void OnAddCombatant(const CombatAddCombatantEvent& event);
    void OnRemoveCombatant(const CombatRemoveCombatantEvent& event);
    void OnAttributes(const CombatAttributesEvent& event);
    void OnCombatExit();

    /// Does nothing for null, or a fighter of the other side.
    void Change(const Combatant* fighter, int64_t hpChange, int64_t maxChange = 0);
    Task StartHealthBarAnimation();
    void UpdateStatus();

    int32_t targetHp = 0;
    int32_t shownHp = 0;
    int32_t maxHp = 0;
    TaskHandle animation;
};

}  // namespace game
