#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "ui/framework/stack/UIController.h"

#include <string>

namespace game {

/// A place on the world map.
class MapViewCampaignData : public Component {
    DESCRIBE(MapViewCampaignData, Component)
public:
    /// A land or a campaign scene.
    std::string m_CampaignName;
    /// Where the player arrives; zero for the scene's start.
    Vec3 m_TargetPos{0};
    /// The parent of the marker that shows that the player is in this scene.
    Ref<SceneObject> m_AnimationContainer;

    void OnStarted() override;
};

/// The world map: the view "MapView". Its buttons pass the object of their MapViewCampaignData.
class MapViewScreen : public UIController {
    DESCRIBE(MapViewScreen, UIController)
public:
    void GoToMainLand(SceneObject* place);
    void GoToCampaign(SceneObject* place);
    void GoToCityView();

    bool ShowUIBlocker() const override { return !IsHudUI(); }
    Task OnRemoveFromStack() override;
};

}  // namespace game
