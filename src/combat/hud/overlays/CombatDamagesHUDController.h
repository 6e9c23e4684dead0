#pragma once

#include "combat/hud/WidgetPool.h"
#include "combat/hud/overlays/CombatDamagesHUD.h"

namespace game {

struct CombatDamageEvent;
struct CombatExitEvent;
struct CombatHealEvent;
struct CombatHitDamageEvent;
struct CombatHitEndEvent;
struct CombatRemoveCombatantEvent;

/// Shows a number for every hit, tick of damage and heal of a battle. It switches its object off when the battle is
/// left.
class CombatDamagesHUDController : public Component {
    DESCRIBE(CombatDamagesHUDController, Component)
public:
    static constexpr int MAX_NUM_COMBATANTS = 8;
    static constexpr int MAX_NUM_TEAMS = 2;

    Ref<CombatDamagesHUD> HUDTemplate;
    Ref<CombatDamagesUIHUD> UIHUDTemplate;
    /// The parent of the total-damage numbers.
    Ref<SceneObject> UIHUDPanel;

    void ShowDamages(SceneObject& spawn_point, const Vec3& offset, int32_t damage, eDamageTextType text_type);
    void ShowMiss(SceneObject& spawn_point, const Vec3& offset);
    void ShowUIDamages(SceneObject& spawn_point, int32_t damage);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowOnFighter(const Ref<SceneObject>& body, int32_t amount, eDamageTextType type);
    void OnHitDamage(const CombatHitDamageEvent& event);
    void OnDamage(const CombatDamageEvent& event);
    void OnHeal(const CombatHealEvent& event);
    void OnHitEnd(const CombatHitEndEvent& event);
    void OnRemoveCombatant(const CombatRemoveCombatantEvent& event);
    void OnCombatExit(const CombatExitEvent&) { GetSceneObject().SetActive(false); }

    WidgetPool<CombatDamagesHUD> numbers;
    WidgetPool<CombatDamagesUIHUD> totals;
};

}  // namespace game
