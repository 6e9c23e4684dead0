#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <string>

/// The load configurations and level descriptions of the update server. Without a server, those packaged in
/// assets/Streaming/ are used.
namespace game::UpdateFiles {

/// True if the name can't lead out of a folder. Level names come from the server, and the address may be a local one.
bool IsPlainFileName(std::string_view name);
std::string GetAddress(const std::string& fileName);

/// Fetches "SceneLoad" or "HudLoad" for this device's profile and hands its text to `parse`, which throws if that is
/// malformed. A failure is logged, with the kind as "scene" or "hud".
Task FetchLoadConfig(std::string name, std::string kind, QZ::Action<std::string> parse);

}  // namespace game::UpdateFiles
