/*
 * Marks the player's present scene on the world map, and sends the player to the place whose
 * button is pressed. Each place compares its own name with the current scene when it starts, and
 * the one that matches gets the marker. The screen's handlers read the place from the object that
 * the button passes, then close the map and start a transfer or put a request behind a loading
 * screen.
 */
#include "scenes/maps/MapViewScreen.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Widget.h"
#include "gamedata/Messages.h"
#include "scenes/CampaignLogic.h"
#include "scenes/MainLandLogic.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/city/CityViewLogic.h"
#include "scenes/paths/AutoPathMove.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MapViewCampaignData, m_CampaignName, m_TargetPos, m_AnimationContainer)
DESCRIBE_MEMBERS(MapViewScreen, GoToMainLand, GoToCampaign, GoToCityView)

constexpr int32_t kNotWhileEscorting = 902053;

void MapViewCampaignData::OnStarted() {
    if (m_CampaignName != SceneLogicManager::CurrentSceneLogic().CurrentSceneName) return;
    const auto* original = LoadAsset<SceneObject>(std::string(AutoPathMove::AnimationPath));
    if (!original) return Debug::LogError("Can not load {0}", AutoPathMove::AnimationPath);
    SceneObject& marker = Clone(*original, m_AnimationContainer.Get());
    // The clone is put at the origin and unit scale of its container, whatever the asset's own
    // values are.
    marker.SetLocalPosition(Vec3(0));
    marker.SetLocalScale(Vec3(1));
    if (auto* picture = marker.Get<Widget>()) picture->SetDepth(100);
}

Task MapViewScreen::OnRemoveFromStack() {
    DestroySelf();
    co_return;
}

// An escorting player gets a message before the place is even looked at. Choosing the land where
// the player already stands does nothing, and leaves the map open.
void MapViewScreen::GoToMainLand(SceneObject* place) {
    const PlayerController* player = PlayerManager::LocalPlayerController();
    if (player && player->IsPlayerInDart())
        return ShowMessage(kNotWhileEscorting, {{"0", Localizer::GetString("ID_MAP_TRANSFER")}});
    const auto* land = place ? place->Get<MapViewCampaignData>() : nullptr;
    if (!land) return;
    const MainLandLogic* logic = MainLandLogic::Find();
    if (logic && SceneLogic::IsInScene() && SceneLogicManager::isMainlands() &&
        logic->CurrentSceneName == land->m_CampaignName)
        return;

    WorldMapPathManager::Instance().StopPath();
    Debug::Log("GoToCampaign!!!");
    // The name and position are read before Close(), because they belong to a component on one of
    // this map's buttons.
    SceneLogic::Transfer("mapview", SceneLogic::kTransferDeparture, 90, land->m_CampaignName, land->m_TargetPos, 90);
    Close();
}

void MapViewScreen::GoToCampaign(SceneObject* place) {
    const auto* campaign = place ? place->Get<MapViewCampaignData>() : nullptr;
    if (!campaign) return;
    // The name is captured by value: the loading screen gets this callback after the map has been
    // closed, when a pointer to the campaign's component might no longer hold.
    const auto create = [name = campaign->m_CampaignName] {
        Debug::Log("GoToCampaign!!!");
        CampaignLogic::GetInstance().RequestCreateCampaign(name);
    };
    Close();
    UIStack::Instance()->ShowLoadingScreen(create, false, false, false);
}

void MapViewScreen::GoToCityView() {
    Close();
    // The server must know where the player is, or a raid from the city's port would end in the main land.
    SceneScreens::ShowLoading([] { CityViewLogic::GetInstance().RequestEnterCityView(); });
}

}  // namespace game
