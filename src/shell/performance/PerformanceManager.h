#pragma once

#include "shell/performance/PerformanceInfo.h"

namespace game {

/// The device's quality profile, and its settings for the view that is shown now.
class PerformanceManager {
public:
    PerformanceManager();
    static PerformanceManager& Instance();

    /// There always is one: until the server's arrives, that of a capable device.
    game::PerformanceInfo PerformanceInfo;

    /// The view that UseScene has last accepted.
    const std::string& CurrentScene() const { return currentScene; }
    /// Null before the first view.
    const EnvironmentInfo* CurrentEnvironmentInfo() const {
        return PerformanceInfo.EnvironmentInfoForScene(currentScene);
    }
    /// The record for the state that the game flow is in; null outside of the running game.
    const EnvironmentInfo* FlowEnvironmentInfo() const;
    /// Makes a view the current one and gives its record. Null, and no change, when the profile doesn't list it.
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
