#pragma once

#include "combat/fighter/BuffEffect.h"
#include "engine/stage/looks/Material.h"

namespace game {

/// Blends the fighter's materials to the stone values of the render settings, and slows its animation to a stop.
class StoneBuffEffect : public BuffEffect {
public:
    explicit StoneBuffEffect(std::optional<BuffEventProperties> props = {});

    void Update(Combatant& cb) override;
    void LerpIn(Combatant& cb) override;
    void LerpOut(Combatant& cb) override;
    // Starting one blend cancels the other.
    void StartLerpIn(Combatant& cb) override;
    void StartLerpOut(Combatant& cb) override;
    bool IsLerpingInEffect() const override { return EffectLerpInStartTime.has_value(); }
    bool IsLerpingOutEffect() const override { return EffectLerpOutStartTime.has_value(); }

private:
    struct Specular {
        float intensity = 0;
        float gloss = 0;
    };

    void RememberOwnLook(Combatant& cb);
    /// From the fighter's own look at 0 to stone at 1.
    void Blend(Combatant& cb, float weight) const;

    float m_grayscale = 0;
    float m_constract = 1;
    float m_brightness = 0;
    Colour m_finalcolor{1, 1, 1, 0};
    std::map<Ref<Material>, Specular> speculars;
    float m_animator_speed = 1;
};

}  // namespace game
