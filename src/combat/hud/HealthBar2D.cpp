/*
 * Stores whether the bar is hidden and passes particle effects on to the fighter's effect player.
 * The setters for health, shield, energy, buffs and flags accept their values and drop them, so
 * callers can use them in any order and nothing is kept.
 */
#include "combat/hud/HealthBar2D.h"

#include "characters/moves/effects/FXHelper.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(HealthBar2D)

// Without a widget there is nothing to show these on.
void HealthBar2D::InitHealthBar() {}
void HealthBar2D::SetMaxHp(int32_t) {}
void HealthBar2D::SetHp(int32_t) {}
void HealthBar2D::SetShield(int32_t) {}
void HealthBar2D::SetRoleAttr(eRoleAttr) {}
// Stays false even after SetConverge(true), as that value isn't stored.
bool HealthBar2D::GetConverge() const {
    return false;
}
void HealthBar2D::SetConverge(bool) {}
void HealthBar2D::UpdateBuff(const std::vector<CombatCharacterSyncData::BuffData>&) {}
void HealthBar2D::InitEnergyBar(int32_t, int32_t) {}
void HealthBar2D::UpdateEnergyBar(int32_t) {}
void HealthBar2D::SetRestrainFlag(eRoleAttr) {}
void HealthBar2D::SetGainFlag() {}
void HealthBar2D::HideRestrainFlag() {}
void HealthBar2D::ShowContainer(bool) {}

void HealthBar2D::DestroyHealthBar() {
    // Puts the flag back to its initial value, so Hidden() doesn't report a state from before.
    hidden = false;
}

void HealthBar2D::HideHealthBar(bool) {
    // The argument has no effect here; the flag is set either way.
    hidden = true;
}

ParticleSystem* HealthBar2D::PlayParticle(const MoveEditor::ParticleEventProperties& properties, bool forcePlay) {
    auto* effects = GetSceneObject().Get<MoveEditor::FXHelper>();
    return effects ? effects->PlayParticle(properties, forcePlay) : nullptr;
}

}  // namespace game
