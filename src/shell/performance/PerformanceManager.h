#pragma once

#include "shell/performance/PerformanceInfo.h"

namespace game {

/// The device's quality profile, and its settings for the view that is shown now.
class PerformanceManager {
public:
    PerformanceManager();
    static PerformanceManager& Instance();

    /// The server's profile, or that of a fast device until it arrives.
    game::PerformanceInfo PerformanceInfo;

    /// The last view that UseScene accepted.
    const std::string& CurrentScene() const { return currentScene; }
    /// Null before the first view.
    const EnvironmentInfo* CurrentEnvironmentInfo() const {
        return PerformanceInfo.EnvironmentInfoForScene(currentScene);
    }
    /// The record for the state that the game flow is in; null outside of the running game.
    const EnvironmentInfo* FlowEnvironmentInfo() const;
    /// Makes a view the current one and returns its record. If the profile doesn't list it, returns null and changes
    /// nothing.
    const EnvironmentInfo* UseScene(const std::string& sceneName);

    /// Takes the server's profile.
    void DataLoaded(const Value& data);
    static int32_t GetPlatform() { return int32_t(ePLATFORM::Android); }

    template <NamedEnum E>
    static std::string EnumArrayToString(const std::vector<E>& values) {
        std::string names;
        for (E value : values) names += (names.empty() ? "" : ", ") + ToText(value);
        return names;
    }

private:
    std::string currentScene;
};

}  // namespace game
