#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <string>

/// The load configurations and level descriptions of the update server. Without a server, those packaged in
/// assets/Streaming/ are used.
namespace game::UpdateFiles {

/// True if the path, which comes from the server, can't lead out of the folder of levels and configurations.
bool IsSafePath(std::string_view path);
std::string GetAddress(const std::string& fileName);

/// Waits for this device's profile, fetches "SceneLoad" or "HudLoad" for it and hands its text to `parse`, which throws
/// if that is malformed. A failure is logged, with the kind as "scene" or "hud".
Task FetchLoadConfig(std::string name, std::string kind, QZ::Action<std::string> parse);

}  // namespace game::UpdateFiles
