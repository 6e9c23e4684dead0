#pragma once

#include "core/Names.h"

#include <map>
#include <string>

namespace game {

/// The texts that describe levels, by the levels' names. They stay for as long as the program runs.
class LevelDescriptionPoolManager {
public:
    static LevelDescriptionPoolManager& Instance();

    /// For a name that isn't registered yet.
    void RegisterLevelDescription(const std::string& levelName, const std::string& json);
    bool TryGetLevelDescription(const std::string& levelName, std::string& json) const;
    bool IsLevelRegitered(const std::string& levelName) const { return descriptions.contains(levelName); }

private:
    std::map<std::string, std::string> descriptions;
};

}  // namespace game
