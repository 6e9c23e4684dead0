#pragma once

#include "core/util/Symbols.h"
#include "service/login/LoginConfig.h"

#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

namespace QZ::Lumox {

struct GameCenterConfig {
    bool Enabled = true;
    /// Prefixes of the names on the game centre. Without them nothing is reported.
    std::string LeaderboardPrefix;
    std::string AchievementPrefix;
};
struct GameManagerConfig {
    bool Enabled = false;
};

/// Holds one settings object of each type, created with its defaults at the first Get(). Copies share them.
class OtherConfigs {
public:
    template <class T>
    T& Get() const {
        std::shared_ptr<void>& config = (*configs)[typeid(T)];
        if (!config) config = std::make_shared<T>();
        return *static_cast<T*>(config.get());
    }

private:
    using ByType = std::map<std::type_index, std::shared_ptr<void>>;
    std::shared_ptr<ByType> configs = std::make_shared<ByType>();
};

/// Configuration of the service layer, passed to Hub::Create.
struct Config {
    /// The game server: "https://…". The scheme selects the kind of endpoint.
    std::string ApiEndpoint;
    /// Signs every request. Never log it.
    std::string ApiKey;
    /// Seconds without a reply after which the session is kept alive; 0 turns that off.
    int ApiKeepAlive = 45;
    Language Locale = Language::English;
    Lumox::LoginConfig LoginConfig;
    Lumox::GameCenterConfig GameCenterConfig;
    Lumox::GameManagerConfig GameManagerConfig;
    std::string DataCacheDirectory = "Caches";

    /// The classes of the managers that belong to the service layer and its platform, in the order in which they start.
    /// Those that the program doesn't contain are left out, as in the tests of lower folders.
    std::vector<std::string> Managers = {
        "TuningManager",       "TelemetryManager",    "UserManager",         "LoginManager",     "DataManager",
        "SaveLoadManager",     "WalletManager",       "LeaderboardManager",  "FacebookManager",  "RatingPromptManager",
        "GachaManager",        "PerformanceManager",  "ObjectivesManager",   "MOTDManager",      "WebViewManager",
        "RedeemerManager",     "LoginRewardsManager", "LevelRewardsManager", "DataCacheManager", "PushManager",
        "FetchPushMsgManager", "ChatManager",         "CombatEventManager"};
    /// The classes of the game's own managers, which start after those.
    std::vector<std::string> GameComponents;

    OtherConfigs Others;
    /// Settings of managers in higher folders, by their type: config.GetConfig<MOTDConfig>().url
    template <class T>
    T& GetConfig() const {
        return Others.Get<T>();
    }
};

}  // namespace QZ::Lumox
