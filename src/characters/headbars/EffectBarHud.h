#pragma once

#include "characters/headbars/HeadBarHud.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class SetSortingOrder;

/// Base of the bars that borrow a particle effect. They keep their size at any distance.
class EffectBarHud : public HeadBarHud {
    DESCRIBE(EffectBarHud, HeadBarHud)
public:
    /// The visible part.
    Ref<SceneObject> m_Obj;
    Ref<SetSortingOrder> m_SetSortingOrder;

    void UpdatePosition(const Vec3& pos, const Vec3&) override { PlaceAt(pos, m_Offset); }

protected:
    /// Plays the effect below a part of the bar, unless the bar has one already.
    void ProduceFx(std::string_view name, SceneObject& parent);
    void RecycleFx();

private:
    Ref<ParticleSystem> m_Fx;
};

}  // namespace game
