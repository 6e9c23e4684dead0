#pragma once

#include "scenes/streaming/SceneRootEntry.h"

namespace game {

/// The levels of one state of the game's flow.
struct SceneLoadConfig {
    DESCRIBE_RECORD(SceneLoadConfig)
    /// The file names of their descriptions.
    std::vector<std::string> Load;
    std::vector<std::string> HideLayers;
    /// The level that the state shows.
    std::string Show;

    /// All layers but the hidden ones.
    uint32_t GetHideLayerMask() const;
};

/// Keeps the levels of the flow's current state loaded, and no others.
namespace SceneLoadManager {

/// Fetches the configuration; ends with IsReady() or an error line.
TaskHandle LoadConfigAsync();
bool IsReady();
bool IsLoadingConfig();
/// Null if there is none for the state.
const SceneLoadConfig* GetSceneLoadConfig(const std::string& stateName);

/// The file name of the shown level, and the state that it was loaded for.
const std::string& CurrentSceneName();
const std::string& CurrentStateName();

/// Hides all levels and loads those of the state. The callbacks are for the level to show.
void LoadOTALevelGroupAsync(const std::string& stateName, const SceneRootEntry::Begin& begin,
                            const SceneRootEntry::Failed& failed, const SceneRootEntry::Loading& loading,
                            const SceneRootEntry::Finished& finish);
/// Null if the level was never requested.
SceneRootEntry* GetSceneRoot(const std::string& fileName);
bool DestroyLevel(const std::string& fileName);
void HideAll();
void DestroyAllLevel();

/// Mark the stages of a load for a profiler. None is attached, so they record nothing.
inline void RecordLoadTime(std::string_view /*tag*/) {}
inline void PrintMainLandTimeStat() {}

}  // namespace SceneLoadManager
}  // namespace game
