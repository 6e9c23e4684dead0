#pragma once

#include "engine/ui/widgets/Label.h"
#include "features/legion/war/LegionWarData.h"
#include "ui/common/textures/ZVIconMaskHelper.h"

namespace game {

/// The marker of an opponent, which drifts across the qualifying screen. With a higher score, it is larger and slower.
class FlowEnemyHud : public Component {
    DESCRIBE(FlowEnemyHud, Component)
public:
    Ref<Label> PointLabel;
    Ref<ZVIconMaskHelper> Icon;
    /// The movement is designed for a wide screen. This scales it vertically for a higher one.
    float heightStretch = 1;
    std::string Uid;
    float Scale = 1;
    /// In units per second.
    float Speed = 0;
    Delegate<void()> recycleCallback;

    /// Moves the marker to the right edge, and shows it.
    void Initialize(const FlowEnemyData& enemy);
    void StartChallenge();
    void OnFrame() override;

private:
    void MoveTo(const Vec2& position);

    Vec2 place{0};
};

/// A pool of markers, which are its children.
class FlowEnemyHudController : public Component {
    DESCRIBE(FlowEnemyHudController, Component)
public:
    static constexpr int32_t MAX_NUM_TASK = 30;

    Ref<FlowEnemyHud> HUDTemplate;
    /// The number of visible markers.
    int32_t num = 0;

    /// Takes a marker from the pool. It returns to the pool when it has left the screen.
    FlowEnemyHud& GetHUD();
    void OnCreated() override;

private:
    FlowEnemyHud& CreateHUD();
    void PutHUDInPool(FlowEnemyHud& hud);

    std::vector<Ref<FlowEnemyHud>> hudsPool;
};

}  // namespace game
