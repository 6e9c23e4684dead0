#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "service/Response.h"

#include <map>
#include <string>
#include <vector>

namespace game {

class EnemyController;
class PatrolController;

/// A character that wanders through the city. All names of places are locators.
struct CityViewPlacement {
    std::string Locator;
    /// The character's model.
    std::string Encounter;
    /// The placement whose character this one follows; empty if there is none.
    std::string Followed;
    std::vector<std::string> PatrolPoint;
};

/// Leads into the player's city and out again, and fills its streets with soldiers.
class CityViewLogic : public Component {
    DESCRIBE(CityViewLogic, Component)
public:
    /// Created by the first call.
    static CityViewLogic& GetInstance();
    /// Null before that.
    static CityViewLogic* Find();

    void RequestEnterCityView();
    void RequestExitCityView();
    void OnSceneViewLoaded();
    void ClearCityView();

    void RegisterPlacementData();
    /// Each entry has "locator", "encounter_prefab", "followed" and "patrol_points".
    void RegisterNpcPlacementData(const Table& placements);
    /// Spawns one placement a frame, and then starts the patrols.
    void DoPlacementRegistry();
    void SpawnPlacement(const CityViewPlacement& placement);
    const std::map<std::string, Ref<EnemyController>>& EnemyControllers() const { return m_EnemyControllers; }

private:
    void OnEnterCityView(QZ::Lumox::Response& response);
    void OnExitCityView(QZ::Lumox::Response& response);
    Task SpawnPlacements();
    void InitPatrolFollow();
    void StartPatrol();

    std::map<std::string, CityViewPlacement> m_DungeonPlacements;
    std::map<std::string, Ref<EnemyController>> m_EnemyControllers;
    std::map<std::string, Ref<PatrolController>> m_PatolControllers;
};

}  // namespace game
