#pragma once

#include "characters/moves/events/EffectEvents.h"
#include "combat/sync/CombatSyncEvents.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

class HealthBarHUD;

/// Keeps a fighter's health bar above its head, and hides it while the camera plays a motion. Without a combat screen
/// there is no widget, and the setters do nothing.
class HealthBar2D : public Component {
    DESCRIBE(HealthBar2D, Component)
public:
    void InitHealthBar();
    void DestroyHealthBar();
    HealthBarHUD* HealthBar() const { return widget.Get(); }

    void SetMaxHp(int32_t value);
    void SetHp(int32_t value);
    void SetShield(int32_t value);
    void SetName(const std::string& name);
    void SetRoleAttr(eRoleAttr attr);
    void SetThreaten(bool shown);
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
    /// Lays the buff effects on the bar out in a centred row.
    void UpdateBuffAnchor(bool positionChanged);

    /// The fighter's slot faces along the world's forward direction, or against it.
    bool IsLeft() const { return GetFacing() > 0; }
    bool IsRight() const { return GetFacing() < 0; }

    /// Late, when the camera and the fighter have moved.
    void OnLateFrame() override;
    void OnDestroyed() override { DestroyHealthBar(); }

private:
    float GetFacing() const;
    bool ShouldShow() const;
    void Place();

    Ref<HealthBarHUD> widget;
    Ref<SceneObject> locator;
    bool hidden = false;
    /// The distance from the camera, in whole units, for which the widget's depths were set.
    std::optional<int> depthDistance;
    bool shouldRepositionBuffs = false;
    size_t laidOutBuffs = 0;
};

}  // namespace game
