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

/// Fetches the text that describes a level, from the LevelDescriptionPoolManager if it is registered there. The
/// callback gets the level's name and the text, or none.
///
/// Whoever loads a level registers its text when that has worked: an error page, kept as a description, would fail each
/// later login.
TaskHandle FetchSceneDescriptionFile(std::string levelName, std::string url,
                                     QZ::Action<std::string, std::optional<std::string>> callback);

/// Downloads a picture. The callback gets null if that fails.
TaskHandle RequestTexture2D(std::string url, QZ::Action<Texture*> callback);

}  // namespace VQ::AssetManager
