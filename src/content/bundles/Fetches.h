#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"

#include <map>
#include <optional>
#include <string>

namespace engine {
class Texture;
}

namespace VQ::AssetManager {

/// Fetches the text that describes a level, from memory if it was fetched before. The callback gets the level's name
/// and the text, or none.
TaskHandle FetchSceneDescriptionFile(std::string levelName, std::string url,
                                     QZ::Action<std::string, std::optional<std::string>> callback);

/// Downloads a picture. The callback gets null if that fails.
TaskHandle RequestTexture2D(std::string url, QZ::Action<Texture*> callback);

}  // namespace VQ::AssetManager
