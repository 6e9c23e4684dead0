/*
 * Keeps the descriptions of levels in one shared map, where they are registered and looked up by
 * name.
 */
#include "content/LevelDescriptionPoolManager.h"

#include "engine/base/Global.h"

namespace game {

LevelDescriptionPoolManager& LevelDescriptionPoolManager::Instance() {
    static Global<LevelDescriptionPoolManager> instance;
    return *instance;
}

void LevelDescriptionPoolManager::RegisterLevelDescription(const std::string& levelName, const std::string& json) {
    // If the name is taken, emplace changes nothing and the first text stays.
    descriptions.emplace(levelName, json);
}

bool LevelDescriptionPoolManager::TryGetLevelDescription(const std::string& levelName, std::string& json) const {
    const auto found = descriptions.find(levelName);
    // For an unknown name, the caller's json is left as it was.
    if (found != descriptions.end()) json = found->second;
    return found != descriptions.end();
}

}  // namespace game
