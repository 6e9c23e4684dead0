#pragma once

#include "engine/navigation/NavigationRoot.h"
#include "shell/events/LevelEvents.h"

namespace game {

/// Gives a level its navigation mesh, by default from the objects on the layers "Ground" and "Obstacle". Add it to the
/// level's top object, so that it exists before the level's characters.
///
/// Without a graph of its own it builds one from the walkable areas of the zones when those are populated.
class LevelNavigation : public NavigationRoot {
    DESCRIBE(LevelNavigation, NavigationRoot)
public:
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    NavGeometry CollectGeometry() const override;
    void OnStartupScan() override;
    void OnMeshChanged() override;

private:
    void OnPopulateZones(const PopulateZonesPlayingEvent&);
    void BuildFromInputMeshes();
};

}  // namespace game
