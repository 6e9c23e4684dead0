#pragma once

#include "characters/moves/events/EffectEvents.h"
#include "combat/sync/CombatSyncEvents.h"
#include "engine/stage/ParticleSystem.h"

namespace game {

/// Keeps a fighter's health bar above its head.
class HealthBar2D : public Component {
    DESCRIBE(HealthBar2D, Component)
public:
    void InitHealthBar();
    void DestroyHealthBar();

    void SetMaxHp(int32_t value);
    void SetHp(int32_t value);
    void SetShield(int32_t value);
    void SetRoleAttr(eRoleAttr attr);
    bool GetConverge() const;
    void SetConverge(bool shown);
    void UpdateBuff(const std::vector<CombatCharacterSyncData::BuffData>& buffDatas);
    void InitEnergyBar(int32_t init_num, int32_t total_num);
    void UpdateEnergyBar(int32_t cd);
    void SetRestrainFlag(eRoleAttr attr);
    void SetGainFlag();
    void HideRestrainFlag();
    /// Switches the widget's container, which stays off from the set-up until the battle starts.
    void ShowContainer(bool shown);

    bool Hidden() const { return hidden; }
    void HideHealthBar(bool clean_transition);
    void ShowHealthBar() { hidden = false; }

    /// Plays through the fighter's effect player; null without one.
    ParticleSystem* PlayParticle(const MoveEditor::ParticleEventProperties& properties, bool forcePlay);

private:
    bool hidden = false;
};

}  // namespace game
