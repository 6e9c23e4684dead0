#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"

#include <string>

/// Loads levels by name, one at a time.
namespace QZ::Assets {

/// A level that lies in a bundle of its own, in the folder of its pack.
struct AssetSceneInfo {
    std::string packId;
    std::string id;
};
void AddAssetSceneInfo(const AssetSceneInfo& info);

/// These bring a level into the scene, in place of what is there or beside it. The level that is there already isn't
/// loaded again unless it is forced.

TaskHandle LoadLevel(const std::string& name);
TaskHandle ForceLoadLevel(const std::string& name);
TaskHandle LoadLevelAdditive(const std::string& name);
TaskHandle ForceLoadLevelAdditive(const std::string& name);

/// The level that was loaded last.
std::string CurrentScene();
bool IsLoadingScene();

}  // namespace QZ::Assets
