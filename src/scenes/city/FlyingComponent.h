#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/ui/controls/Button.h"

#include <vector>

namespace engine {
class Panel;
}

namespace game {

class UILabelDeltaTimeDataLookup;

/// Lets a burst of icons fly from the place where something was collected to its counter.
class FlyingComponent : public Component {
    DESCRIBE(FlyingComponent, Component)
public:
    Ref<SceneObject> startItem;
    Ref<SceneObject> targetItem;
    Ref<SceneObject> ItemPrefab;
    /// Optional: the icons take its sorting order.
    Ref<Panel> m_PanelContainer;
    /// Optional: the counter, which isn't updated until the icons arrive.
    Ref<UILabelDeltaTimeDataLookup> DeltTimeLabel;
    /// Called after each flight.
    Handlers CallBack;
    int ItemNum = 10;
    /// How far the paths spread.
    float randDirRatio = 0.7f;
    // In seconds
    float flyingTimer = 1.5f;
    float delayTimerStar = 0.1f;
    float delayTimerEnd = 0.6f;
    float outTimerMax = 5;
    /// The part of its flight after which an icon fades.
    float fadingStartRatio = 0.8f;

    /// Holds the counter until EndFlying, or for outTimerMax seconds.
    void PrepareFlying();
    /// The start item is an object of the UI, or else of the world.
    void StartFlying(bool StartIsUI);
    void EndFlying();
    /// Starts on the UI.
    void FlyTo(SceneObject& target);

    void OnEnabled() override;
    void OnFrame() override;

private:
    void LaunchIcon(SceneObject& group, const Vec3& start);
    void OnMoveComplete();
    Task DestroyCoinGroup(Ref<SceneObject> group, float timer);

    bool isWaiting = false;
    float outTimer = 0;
    std::vector<Ref<SceneObject>> groups;
};

/// The flights of the city's three currencies.
class CurrencyFlyingManager : public Component {
    DESCRIBE(CurrencyFlyingManager, Component)
public:
    Ref<FlyingComponent> m_Gold;
    Ref<FlyingComponent> m_Grain;
    Ref<FlyingComponent> m_Ore;

    /// Null while no such component is enabled.
    static CurrencyFlyingManager* Instance();

    void OnEnabled() override;
    void OnDisabled() override;
};

/// For trying a flight out: a tap on the start item hides it until its icons have arrived.
class FlyingCoinTest : public FlyingComponent {
    DESCRIBE(FlyingCoinTest, FlyingComponent)
public:
    void OnStarted() override;

private:
    Task PlayFlight();
};

}  // namespace game
