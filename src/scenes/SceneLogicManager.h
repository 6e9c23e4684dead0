#pragma once

#include <string>
#include <string_view>

namespace game {
class SceneLogic;
}

/// Where the player is according to the server; read from "playstate" on each call.
namespace game::SceneLogicManager {

inline constexpr std::string_view SCENE_CAMPAIGN_TYPE = "campaigns";
inline constexpr std::string_view SCENE_MAINLAND_TYPE = "mainlands";
inline constexpr std::string_view SCENE_CITY_TYPE = "city";
inline constexpr std::string_view SCENE_COMBAT = "combat";
inline constexpr std::string_view SCENE_VKCampaign = "VKCampaign";

/// "MainLand", "Campaign", "CityView", "Combat", "VKCampaign" or "init"; empty before the server has said one.
std::string GetPlayState();

/// The main land's logic in the play state "MainLand", and the campaign's in every other.
SceneLogic& CurrentSceneLogic();

/// One of the constants above, or else the play state itself.
std::string getSceneType();
/// The key in the player's data for the players of the scene; empty without a play state.
std::string getMultyPlayerSceneType();

inline bool isMainlands() {
    return getSceneType() == SCENE_MAINLAND_TYPE;
}
inline bool isCampaign() {
    return getSceneType() == SCENE_CAMPAIGN_TYPE;
}
inline bool isCombat() {
    return getSceneType() == SCENE_COMBAT;
}
inline bool isVKCampaign() {
    return getSceneType() == SCENE_VKCampaign;
}
/// True if the battle was entered from a campaign scene.
bool isCampaignCombat();

}  // namespace game::SceneLogicManager
