#pragma once

#include "engine/frame/Task.h"
#include "scenes/streaming/HudRootEntry.h"

#include <map>
#include <vector>

namespace game {

/// The HUDs of one state of the game's flow, by their templates' names.
struct HudLoadConfig {
    DESCRIBE_RECORD(HudLoadConfig)
    std::vector<std::string> Load;
    /// The HUDs that are shown when all have loaded.
    std::vector<std::string> Show;
    /// The HUDs that are shown in place of another one while UseSubstitutes is on, or if Show doesn't list that one.
    std::map<std::string, std::vector<std::string>> Substitutes;
};

/// Keeps the HUDs of the flow's current state loaded. One that the next state lists too is only hidden in between.
namespace HudLoadManager {

using HudLoadComplete = QZ::Action<bool /*NoError*/, const std::vector<std::string>& /*Show*/>;

/// Fetches the configuration; ends with IsReady() or an error line.
TaskHandle LoadConfigAsync();
bool IsReady();
bool IsLoadingConfig();
/// Null if there is none for the state.
const HudLoadConfig* GetHudLoadConfig(const std::string& stateName);

/// Hides all HUDs and loads those of the state. Calls back once: when all are there, or at the first failure.
void LoadHudAsync(const std::string& stateName, const HudLoadComplete& finish);
/// True once the last load has called back.
bool Completed();
/// Forgets the callback of the running load.
void Clear();

/// Null if the HUD was never requested.
HudRootEntry* GetHudRoot(const std::string& name);
/// Puts the shown HUDs that were closed together with other screens, as by a loading screen, back on the screen stack.
/// HUDs that have destroyed themselves meanwhile are loaded again.
void RestackShownHuds();
/// Switches between the listed HUDs and their substitutes, and returns the choice before. It lasts until the player
/// signs out.
bool UseSubstitutes(bool uses);
void HideAll();
bool DestroyHud(const std::string& name);
void DestroyAllHud();

}  // namespace HudLoadManager
}  // namespace game
