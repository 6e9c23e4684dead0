#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Toggle;
}  // namespace engine

namespace game {

class FlyingComponent;
struct AutoPathEvent;
struct FlyingEvent;

/// The HUD of a campaign scene: the switch of the automatic walk, and the way out.
class CampaignViewHudController : public Component {
    DESCRIBE(CampaignViewHudController, Component)
public:
    Ref<Button> ExtBtn;
    Ref<Toggle> AutoPathButton;
    /// Shown in alliance dungeons, since other scenes have no such boss.
    Ref<SceneObject> BossHealth;
    /// Flies a reward's icon from an opened box to the HUD.
    Ref<FlyingComponent> m_FlyingComponent;

    bool AutoPathMode() const;
    void SetAutoPathMode(bool on);
    void OnAutoPathfindingChanged();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnAutoPathEvent(const AutoPathEvent& evt);
    void OnFlyingEvent(const FlyingEvent& evt);
};

}  // namespace game
