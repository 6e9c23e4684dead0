#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Panel;
class ParticleSystem;
}  // namespace engine

namespace game {

/// Base of the components that play particles in a screen, just above the panel that they belong to. The particles
/// rest while the component is disabled.
class PanelEffect : public Component {
    DESCRIBE(PanelEffect, Component)
public:
    bool playOnAwake = false;
    /// Stop also destroys the component's object.
    bool destroyOnStop = false;
    /// How far above the panel's sorting order the particles are.
    int sortingOrderOffset = 0;
    /// The nearest one above, unless a template names another. Without any, the particles keep their own order.
    Ref<Panel> panel;

    /// Begins anew when it is playing.
    void Play();
    void Stop();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override { Stop(); }

protected:
    /// The particles, at their place and ready to play; null when there are none, which is logged.
    virtual ParticleSystem* Take() = 0;
    virtual void GiveBack(ParticleSystem& effect) = 0;
    /// Gives back what is playing.
    void End();

    Ref<ParticleSystem> mFX;
};

}  // namespace game
