#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"

#include <string>
#include <vector>

/// Loads levels by name, one at a time.
namespace QZ::Assets {

/// A level that lies in a bundle of its own, in the folder of its pack.
struct AssetSceneInfo {
    std::string packId;
    std::string id;
};
void AddAssetSceneInfo(const AssetSceneInfo& info);

/// These load a level in place of the present one, or in addition to it. The current level is only loaded again by the
/// Force functions.

TaskHandle LoadLevel(const std::string& name);
TaskHandle ForceLoadLevel(const std::string& name);
TaskHandle LoadLevelAdditive(const std::string& name);
TaskHandle ForceLoadLevelAdditive(const std::string& name);

/// The names of the registered levels, sorted.
std::vector<std::string> Scenes();
/// The level that was loaded last.
std::string CurrentScene();
bool IsLoadingScene();

}  // namespace QZ::Assets
