#pragma once

#include "combat/hud/WidgetPool.h"
#include "combat/hud/bars/HealthBarHUD.h"

namespace game {

/// Lends the fighters their health bar widgets.
class HealthBarHUDController : public Component {
    DESCRIBE(HealthBarHUDController, Component)
public:
    static constexpr int MAX_NUM_COMBATANTS = 8;

    Ref<HealthBarHUD> HUDTemplate;

    /// Null without a combat screen.
    static HealthBarHUDController* Instance();

    /// The widget's Recycle returns it to the pool.
    HealthBarHUD& GetHUDFromPool();

    void OnCreated() override;

private:
    WidgetPool<HealthBarHUD> pool;
};

/// Keeps the fighters' bars in step with their hit points.
class HealthBarMainController : public Component {
    DESCRIBE(HealthBarMainController, Component)
public:
    void OnCreated() override;
};

}  // namespace game
