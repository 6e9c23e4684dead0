#pragma once

#include "engine/ui/Label.h"
#include "features/legion/war/LegionWarData.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

/// An opponent who drifts across the qualifying screen while active: the higher the score, the larger and slower.
class FlowEnemyHud : public Component {
    DESCRIBE(FlowEnemyHud, Component)
public:
    Ref<Label> PointLabel;
    Ref<ZVIconMaskHelper> Icon;
    /// Spreads the flight, which is measured for a wide screen, over a tall one.
    float heightStretch = 1;
    std::string Uid;
    float Scale = 1;
    /// Units a second.
    float Speed = 0;
    Delegate<void()> recycleCallback;

    /// Puts the marker at the right edge, and shows it.
    void Initialize(const FlowEnemyData& enemy);
    void StartChallenge();
    void OnFrame() override;

private:
    void MoveTo(const Vec2& position);

    Vec2 place{0};
};

/// The pool of the markers, which live below it.
class FlowEnemyHudController : public Component {
    DESCRIBE(FlowEnemyHudController, Component)
public:
    static constexpr int32_t MAX_NUM_TASK = 30;

    Ref<FlowEnemyHud> HUDTemplate;
    /// The markers in flight.
    int32_t num = 0;

    /// It comes back by itself when it has left the screen.
    FlowEnemyHud& GetHUD();
    void OnCreated() override;

private:
    FlowEnemyHud& CreateHUD();
    void PutHUDInPool(FlowEnemyHud& hud);

    std::vector<Ref<FlowEnemyHud>> hudsPool;
};

}  // namespace game
