#pragma once

#include "ui/framework/view3d/PanelEffect.h"

#include <string>

namespace game {

/// Plays an effect that it borrows from the PSPoolManager, and gives it back when the last particle has gone.
class ParticleSystemComponent : public PanelEffect {
    DESCRIBE(ParticleSystemComponent, PanelEffect)
public:
    std::string fxName;

    void OnFrame() override;

protected:
    ParticleSystem* Take() override;
    void GiveBack(ParticleSystem& effect) override;

private:
    int mOriginSortingOrder = 0;
};

}  // namespace game
