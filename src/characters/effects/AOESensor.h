#pragma once

#include "characters/effects/Effect.h"
#include "characters/effects/EffectTargetType.h"

namespace game {

/// Keeps an effect on the characters inside a sphere. Its object has a sphere trigger.
class AOESensor : public Component {
    DESCRIBE(AOESensor, Component)
public:
    /// Applies the effect to the characters that are already inside, players first, each with a linked copy of the
    /// context.
    void Activate(SceneObject* source, float radius, int maxVictims, const EffectTargetType& targetType,
                  const EffectModel* effectModel, EffectContext& context);
    void Deactivate();
    /// False after Deactivate, even if the pooled sensor was activated again for another effect.
    bool IsActiveWith(const EffectContext& activation) const { return context.Get() == &activation; }
    void ApplyEffect(SceneObject& target);

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnDisabled() override { Deactivate(); }

private:
    Ref<SceneObject> source;
    EffectTargetType targetType;
    Ref<const EffectModel> effectModel;
    ContextHandle context;
    int maxVictims = 0;
    std::map<Ref<SceneObject>, EffectHandle> effectsCreated;
};

}  // namespace game
